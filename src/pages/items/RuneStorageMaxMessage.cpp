/*
 * Greys out the second button of a common message when rune storage can't be extended, and answers
 * "[NO]" with a hint then.
 */
#include "pages/items/RuneStorageMaxMessage.h"

#include "engine/ui/graphics/Text.h"
#include "game/items/RuneManager.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"

engine::Task<> RuneStorageMaxMessage::OnInitialize(PageEvent& ev) {
  engine::Task<> base = CommonMessage::OnInitialize(ev);
  ZunUIUtility::ShowButtonDisable(btn_Button2.Get(), !RuneManager::CanExtendStorage()); // a touch says why
  return base;
}

bool RuneStorageMaxMessage::OnEvent(PageEvent& ev) {
  // Handled here, so the message stays open.
  if (ev.name == "[NO]" && !RuneManager::CanExtendStorage()) {
    ShowBelt("rune_storage_max_caution", 3);
    return true;
  }
  return CommonMessage::OnEvent(ev);
}
