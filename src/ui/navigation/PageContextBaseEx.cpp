#include "ui/navigation/PageContextBaseEx.h"

namespace {

constexpr int NoSuchPage = -1;

// How many pages lie above the named one.
int PagesAbove(const PageContextBase& context, std::string_view page_name) {
  if (page_name.empty()) return 1;
  const int index = context.hierarchy.GetIndex(page_name);
  return index == -1 ? NoSuchPage : context.hierarchy.count() - 1 - index;
}

std::vector<PageBase::AutoEventData> Backs(int count) {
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
  const int count = PagesAbove(context, page_name);
  if (count == NoSuchPage) return false;
  auto events = Backs(count);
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
  const int count = PagesAbove(context, page_name);
  BackToCallback(context, count, cb, need_fadeout);
  return count != NoSuchPage;
}

} // namespace PageContextBaseEx
