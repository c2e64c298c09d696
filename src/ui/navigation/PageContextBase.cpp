/*
 * Runs what a layer of pages does around its page changes: it covers and uncovers the screen,
 * counts who keeps it busy, hands events to the top page and plays queued ones in turn. Change and
 * PlayAutoEvents only start a task on the page system manager; the steps of a change lie in
 * PageChange. Code here that alters the busy count or isAutoEventPlaying has the manager's blocker
 * brought up to date right after. FadeOut and FadeIn are paired by isFadeOut_, while the automatic
 * events cover the screen past that flag.
 */
#include "ui/navigation/PageContextBase.h"

#include "core/objects/ObjectPool.h"
#include "engine/ui/UiComponent.h"
#include "ui/navigation/PageChange.h"
#include "ui/navigation/PageData.h"
#include "ui/navigation/PageSystemManager.h"
#include "ui/root/UISystemManager.h"
#include "ui/widgets/ScrollRectEx.h"

using engine::NextFrame;
using engine::Until;

// The cover of the screen.

void PageContextBase::FadeOut() {
  // A second call must return before TakeFadeType, which may use up the type: PageContext hands it
  // out once and then falls back to 0.
  if (std::exchange(isFadeOut_, true)) return;
  const int32_t type = TakeFadeType();
  if (UISystemManager::isValid()) UISystemManager::instance()->FadeOut(type, false);
}

void PageContextBase::FadeIn() {
  // Without a FadeOut of this context before it, this does nothing, so a cover that somebody else
  // put up stays.
  if (!std::exchange(isFadeOut_, false)) return;
  if (UISystemManager::isValid()) UISystemManager::instance()->FadeIn();
}

bool PageContextBase::IsWaitFade() {
  return UISystemManager::isValid() && UISystemManager::instance()->isFadeAnimPlaying();
}

engine::Task<> PageContextBase::AutoEventsFadeOut() {
  // This leaves isFadeOut_ alone, so FadeIn doesn't know of this cover; AutoEventsFadeIn is its
  // counterpart.
  UISystemManager::instance()->FadeOut(false);
  co_await Until([this] { return !IsWaitFade(); });
}

engine::Task<> PageContextBase::AutoEventsFadeIn() {
  UISystemManager::instance()->FadeIn();
  co_await Until([this] { return !IsWaitFade(); });
}

// Its state.

bool PageContextBase::isSystemContextActive() {
  const auto& manager = PageSystemManager::instance();
  // A context is active while it changes, so without the comparison with `this` the system context
  // would wait for itself.
  return manager && manager->systemContext && manager->systemContext != this && manager->systemContext->isActive();
}

bool PageContextBase::isPageOrSceneBusy() const {
  if (currentScene && currentScene->isBusy()) return true;
  // Pages below the top count as well. An entry of the stack may have no page object yet.
  return std::ranges::any_of(hierarchy.dataList.datas,
                             [](const PageHierarchy::Data* data) { return data->page && data->page->isBusy(); });
}

bool PageContextBase::isEventPosting() const {
  return std::ranges::any_of(hierarchy.dataList.datas, [](const PageHierarchy::Data* data) {
    return data->page && data->page->isEventPosting();
  });
}

void PageContextBase::Busy() {
  busyCount_++;
  PageSystemManager::RefreshBlocker();
}

void PageContextBase::Unbusy() {
  // Holders may overlap: after two Busy calls, one Unbusy leaves the context busy. The count stops
  // at 0, since at -1 the next Busy would only bring it back to 0 and hold nothing.
  if (busyCount_ > 0) busyCount_--;
  PageSystemManager::RefreshBlocker();
}

engine::Hold PageContextBase::HoldBusy() {
  Busy();
  return engine::Hold(engine::Callback<void()>(this, [this] { Unbusy(); }));
}

PageBase* PageContextBase::FindPage(std::string_view page_name) const {
  for (const PageHierarchy::Data* data : hierarchy.dataList.datas) {
    if (data->page && data->name == page_name) return data->page.Get();
  }
  return nullptr;
}

PageBase* PageContextBase::FindPage(const Int4& page_guid) const {
  for (const PageHierarchy::Data* data : hierarchy.dataList.datas) {
    // Either pointer may be null in an entry, so both are checked before the guid is compared.
    if (data->page && data->pageData && data->pageData->guid == page_guid) return data->page.Get();
  }
  return nullptr;
}

// Events.

void PageContextBase::OnReceive(PageEvent& ev) {
  if (PageBase* page = TopPage()) page->OnReceive(ev);
}

bool PageContextBase::SendEvent(std::string_view ev_name, int ev_id) {
  // A refused event is dropped, not kept for later. True only says that the context was not busy;
  // with no page on top nobody receives the event.
  if (isBusyTotal()) return false;
  // The temporary Var holds the event until the whole statement is done, so it lasts through the
  // delivery.
  OnReceive(*PageEvent::Make(nullptr, ev_name, ev_id).obj());
  return true;
}

void PageContextBase::PostEvent(std::string_view ev_name, int ev_id) {
  if (PageBase* page = TopPage()) page->PostEvent(ev_name, ev_id);
}

void PageContextBase::PlayAutoEvents(std::vector<PageBase::AutoEventData> datas,
                                     const engine::Callback<void()>& on_complete, bool need_fadeout) {
  // While a sequence plays, a second one is dropped whole and its on_complete never runs;
  // PageContextBaseEx::PlayInTurn waits first.
  if (isAutoEventPlaying) return;
  PageSystemManager::instance()->StartTask(DoAutoEvents(std::move(datas), on_complete, need_fadeout));
}

engine::Task<> PageContextBase::DoAutoEvents(std::vector<PageBase::AutoEventData> datas,
                                             engine::Callback<void()> on_complete, bool need_fadeout) {
  isAutoEventPlaying = true;
  PageSystemManager::RefreshBlocker();
  engine::Hold playing([this] {
    isAutoEventPlaying = false;
    PageSystemManager::RefreshBlocker();
  });
  const auto isAsked = [this] { return PageSystemManager::instance()->IsPlayerAskedAbove(*this); };
  bool isCovered = need_fadeout;
  if (isCovered) co_await AutoEventsFadeOut();
  // There is one turn more than events. With two events, turns 0 and 1 deliver them, and turn 2
  // only waits for what the last one set going. An empty list thus just waits.
  for (int i = 0;; i++) {
    co_await NextFrame();
    co_await Until([this, isAsked] { return isAsked() || IsQuietForAutoEvent(); });
    // A page may ask before it is done: the player has to see where they are.
    if (isAsked() && std::exchange(isCovered, false)) co_await AutoEventsFadeIn();
    if (i == int(datas.size())) break;
    // The wait above also ends when the player is asked something, so the next event still has to
    // wait here for the answer.
    co_await Until([this] { return IsQuietForAutoEvent(); });
    PageBase* page = TopPage();
    // Without a name or a page on top, the event is skipped but its turn is used up.
    if (datas[i].eventName.empty() || !page) continue;
    const PageEvent::Var ev = PageEvent::Make(nullptr, datas[i].eventName, datas[i].eventID);
    engine::RunCaught("automatic event", [&] {
      page->OnQueryAuto(*ev.obj(), datas, i);
      // OnQueryAuto sees the event first and can call off its delivery by emptying the name.
      if (!ev->name.empty()) page->OnReceive(*ev.obj());
    });
  }
  if (isCovered) co_await AutoEventsFadeIn();
  // The flag has to go down before the last wait, because the blocker it keeps up would stop
  // isQuiet from coming true. It also lets on_complete start a new sequence.
  playing.GiveBack();
  co_await Until([] { return PageSystemManager::instance()->isQuiet(); });
  on_complete();
}

// Quiet but for the blocker that this sequence holds itself.
bool PageContextBase::IsQuietForAutoEvent() {
  PageSystemManager& manager = *PageSystemManager::instance();
  // The flag is down for this one look only, with no co_await before it is up again. Call this
  // only while a sequence plays, since it leaves the flag set.
  isAutoEventPlaying = false;
  manager.UpdateBlocker();
  const bool isQuiet = manager.isQuiet();
  isAutoEventPlaying = true;
  manager.UpdateBlocker();
  return isQuiet;
}

// Page changes.

void PageContextBase::Change(const std::string& page_name, PageEvent* ev, const PageComplete& on_complete) {
  // An empty name starts nothing, and on_complete is not called.
  if (page_name.empty()) return;
  PageSystemManager::instance()->StartTask(DoChange(page_name, PageEvent::Var(ev), on_complete));
}

// The arguments come by value because the task runs on after the caller's variables are gone.
engine::Task<> PageContextBase::DoChange(std::string page_name, PageEvent::Var ev, PageComplete on_complete) {
  PageChange change(*this, std::move(page_name), std::move(ev), std::move(on_complete));
  co_await change.Run();
}

void PageContextBase::EndChange(PageEvent::Var& ev) {
  // This comes before EndChange2, so that the blocker is refreshed from the new state.
  isChanging = false;
  changingEvent.Release();
  EndChange2(ev);
}

void PageContextBase::EndChange2(PageEvent::Var& ev) {
  PageSystemManager::RefreshBlocker();
  ev.Release();
  // The preference outlasts a single change: it holds until the last page of the context is gone.
  if (hierarchy.count() == 0) isPreferential = false;
}

engine::Task<> PageContextBase::DoClearMamory() {
  // The hook ends before the pools are deleted, so objects that it puts back into them go too.
  co_await OnClearMemory();
  ObjectPoolBase::DeleteAllPools();
  // Assets go with their last user; what is given back in these frames is gone when the change goes on.
  for (int i = 0; i < 3; i++) co_await NextFrame();
}

void PageContextBase::EndDrag() {
  ScrollRectEx::EndDragForce();
}
