/*
 * Steps that pages of events share: leaving for home with a reason, opening the event's web page,
 * and waiting for pages above to close.
 */
#include "shared/dialogs/EventScreens.h"

#include "data/tables/TextTables.h"
#include "engine/text/Format.h"
#include "game/system/Websites.h"
#include "records/SvErr.h"
#include "settings/OutGameSettings.h"
#include "ui/navigation/Page.h"
#include "ui/navigation/PageManager.h"

void EventScreens::Leave(Page& page, int64_t code, const std::string& text) {
  // Maintenance has its own way home, so it is sorted out before the code is read as a server
  // error.
  if (code == Page::MaintenanceCode) return page.CommonWarningCallbackWithMaintenanceToHome(code, text);
  // An event that is over gets a fixed text of the table, other codes the text passed in.
  const bool isOver = SvErr(code) == SvErr::EventScheduleEndWarn;
  PageManager::instance()->OpenSystemMessageAndChangeHomeTop(isOver ? Words("event_deadline_caution", 2) : text);
}

void EventScreens::OpenInfo(Page& page, int32_t event_topid) {
  const OutGameSettings& settings = OutGameSettings::Current();
  Utility::ShowWebsiteAddQuery(settings.eventInfo, engine::Format(settings.miscSettings.event_info_path, event_topid),
                               page.BusyUntilCalled());
}

engine::Task<> EventScreens::AboveClosed(Page& page) {
  // Gives pages just asked for a frame to open; otherwise the page could still be on top and the
  // wait end at once.
  co_await engine::NextFrame();
  // Holds the page by reference, so it has to live until the wait is over.
  co_await engine::Until([&page] {
    const auto pages = PageManager::instance();
    return pages->isQuitTotal() && pages->mainContext->TopPage() == &page;
  });
}
