/*
 * Turns a way back over several pages into a list of "[BACK]" events, which PlayAutoEvents gives
 * one by one to the page on top at that moment. StepsBackTo reads the number of steps from the
 * stack, and an event of the caller goes behind them, so that it meets the page reached. Only
 * PlayInTurn waits for a sequence that is already playing; the other functions lose their events
 * and callback then.
 */
#include "ui/navigation/PageContextBaseEx.h"

#include "ui/navigation/PageData.h"

namespace {

// It differs from 0, which means that the page is on top already.
constexpr int NoSuchPage = -1;

// How many steps back lead to the named page. One from a dialog that the history doesn't know passes all such below it.
int StepsBackTo(const PageContextBase& context, std::string_view page_name) {
  if (page_name.empty()) return 1;
  const int index = context.hierarchy.GetIndex(page_name), top = context.hierarchy.count() - 1;
  if (index == -1) return NoSuchPage;
  int count = 0;
  for (int i = index + 1; i <= top; i++) {
    const PageData* page = context.hierarchy.Get(i)->pageData;
    // With A, B, C and D in the stack, C and D marked noHistory, the way to A takes 2 steps: B
    // counts, C doesn't, and D counts because it is on top.
    if (i == top || !page || !page->noHistory) count++;
  }
  return count;
}

std::vector<PageBase::AutoEventData> Backs(int count) {
  // The count must not be negative, as it becomes the size of the vector.
  return std::vector(count, PageBase::AutoEventData{.eventName = "[BACK]"});
}

engine::Task<> DoPlayInTurn(PageContextBase& context, std::vector<PageBase::AutoEventData> events,
                            engine::Callback<void()> cb, bool need_fadeout) {
  co_await engine::Until([&context] { return !context.isAutoEventPlaying; });
  context.PlayAutoEvents(std::move(events), cb, need_fadeout);
}

} // namespace

namespace PageContextBaseEx {

void PlayInTurn(PageContextBase& context, const engine::Callback<void()>& cb) {
  // Without events the sequence only waits for quiet and then calls back.
  PlayInTurn(context, {}, cb);
}

void PlayInTurn(PageContextBase& context, std::vector<PageBase::AutoEventData> events,
                const engine::Callback<void()>& cb, bool need_fadeout) {
  context.StartTask(DoPlayInTurn(context, std::move(events), cb, need_fadeout));
}

bool BackToAndSendEvent(PageContextBase& context, std::string_view page_name, std::string_view ev_name, int id,
                        const engine::Callback<void()>& cb) {
  return BackToAndSendEvent(context, page_name, {.eventName = std::string(ev_name), .eventID = id}, cb);
}

bool BackToAndSendEvent(PageContextBase& context, std::string_view page_name, PageBase::AutoEventData ev,
                        const engine::Callback<void()>& cb) {
  const int count = StepsBackTo(context, page_name);
  if (count == NoSuchPage) return false;
  auto events = Backs(count);
  // For two steps the list is "[BACK]", "[BACK]", ev; for none, the current top page gets ev.
  events.push_back(std::move(ev));
  context.PlayAutoEvents(std::move(events), cb, false);
  return true;
}

bool BackToCallback(PageContextBase& context, int back_count, const engine::Callback<void()>& cb, bool need_fadeout) {
  if (back_count > 0) {
    context.PlayAutoEvents(Backs(back_count), cb, need_fadeout);
  } else {
    cb();
  }
  return true;
}

bool BackToCallback(PageContextBase& context, std::string_view page_name, const engine::Callback<void()>& cb,
                    bool need_fadeout) {
  const int count = StepsBackTo(context, page_name);
  // For an unknown page the count is -1, which the other overload treats as nothing to close: cb
  // runs at once, and the answer is false.
  BackToCallback(context, count, cb, need_fadeout);
  return count != NoSuchPage;
}

} // namespace PageContextBaseEx
