/*
 * Opens the terms of use on the Agreement event and leaves other events to CommonMessage.
 */
#include "pages/start/Agreement.h"

#include "game/system/Websites.h"
#include "settings/OutGameSettings.h"

bool Agreement::OnEvent(PageEvent& ev) {
  if (ev.name != "Agreement") return CommonMessage::OnEvent(ev);
  Utility::ShowWebsite(OutGameSettings::Current().agreement, BusyUntilCalled());
  return true;
}
