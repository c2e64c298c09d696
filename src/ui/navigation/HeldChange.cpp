#include "pages/decks/HeldChange.h"

#include "ui/navigation/PageData.h"
#include "ui/navigation/PageGate.h"
#include "ui/navigation/PageManager.h"
#include "ui/navigation/PageSurroundings.h"

namespace {

std::string target; // of the change under way

const PageGate everyWay(PageGate::EveryWay, [](const PageStep& step) {
  target = step.page ? step.page->name : step.back ? step.back->name : "";
});

// The change ends first: until then the pages are busy.
engine::Task<> AskAfterwards(engine::Callback<void()> ask) {
  co_await engine::Until([] { return !PageManager::instance()->mainContext->isChanging; });
  ask();
}

} // namespace

void HeldChange::Hold(PageBase& page, const engine::Callback<void()>& ask) {
  page_ = target;
  event_ = PageManager::instance()->mainContext->changingEvent;
  page.CancelTransition();
  page.StartTask(AskAfterwards(ask));
}

void HeldChange::GoOn() {
  PageManager::instance()->mainContext->Change(page_, event_.obj());
  event_.Release();
}
