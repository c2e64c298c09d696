#include "pages/start/Agreement.h"

#include "game/system/Websites.h"
#include "settings/OutGameSettings.h"

engine::Task<> Agreement::OnInitialize(PageEvent& ev) {
  ev.objects.Clear(); // the titles are the page's own
  return CommonMessage::OnInitialize(ev);
}

bool Agreement::OnEvent(PageEvent& ev) {
  if (ev.name != "Agreement") return CommonMessage::OnEvent(ev);
  Utility::ShowWebsite(OutGameSettings::instance()->agreement, BusyUntilCalled());
  return true;
}
