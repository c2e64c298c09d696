/*
 * Gives the dialog's first button the event Info, which opens the news about the maintenance, and
 * turns a tap on the blocker into [CLOSE]; other events go to the common dialog.
 */
#include "pages/start/Maintenance.h"

#include "game/system/Websites.h"
#include "settings/OutGameSettings.h"
#include "ui/widgets/ButtonEx.h"

engine::Task<> Maintenance::OnInitialize(PageEvent& ev) {
  btn_Button1->clickEventName = "Info";
  return CommonMessage::OnInitialize(ev);
}

bool Maintenance::OnEvent(PageEvent& ev) {
  if (ev.name == "Info") {
    Utility::ShowWebsite(OutGameSettings::Current().maintenanceNews, BusyUntilCalled());
  } else if (ev.name == "BLOCKER") {
    PostEvent("[CLOSE]");
  } else {
    return CommonMessage::OnEvent(ev);
  }
  return true;
}
