/*
 * Remembers where a running page change was going, cancels it and asks the player; GoOn then
 * starts it again.
 */
#include "ui/navigation/HeldChange.h"

#include "ui/navigation/PageManager.h"

namespace {

// The change ends first: until then the pages are busy.
engine::Task<> AskAfterwards(engine::Callback<void()> ask) {
  co_await engine::Until([] { return !PageManager::instance()->mainContext->isChanging; });
  ask();
}

} // namespace

void HeldChange::Hold(PageBase& page, const engine::Callback<void()>& ask) {
  const PageContextBase& context = *PageManager::instance()->mainContext;
  wish_ = context.changingWish;
  event_ = context.changingEvent;
  page.CancelTransition();
  // A second call still replaces the wish and event above, so GoOn follows the latest way out
  // though the question isn't repeated.
  if (!asking_) asking_ = page.StartTask(AskAfterwards(ask));
}

void HeldChange::AskToLeave(PageBase& page, const engine::Callback<void()>& ask) {
  if (!PageManager::instance()->mainContext->needDestroyAllPage) Hold(page, ask);
}

void HeldChange::GoOn() {
  PageManager::instance()->mainContext->Change(wish_, event_.obj());
  event_.Release();
}
