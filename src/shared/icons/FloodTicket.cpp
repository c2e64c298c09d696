/*
 * Puts the item icon that the out-game settings name for the ticket into an image, if there is
 * one.
 */
#include "shared/icons/FloodTicket.h"

#include "settings/OutGameSettings.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"

void ShowFloodTicket(const engine::Ref<ImageEx>& image) {
  if (!image) return;
  const int32_t icon = OutGameSettings::Current().eventFloodCoopSettings.ticketIconID;
  ShowPicture(image, LoadSupportUtility::GetItemIconAssetPath(icon));
}
