#include "ui/navigation/PageBase.h"

#include "engine/device/Clock.h"
#include "engine/ui/graphics/Text.h"
#include "ui/navigation/PageContextBase.h"
#include "ui/navigation/PageData.h"
#include "ui/navigation/PageSceneBase.h"
#include "ui/navigation/PageSystemManager.h"
#include "ui/tweens/TweenGroup.h"

PageContextBase* PageBase::Context() const {
  return hierarchyData ? hierarchyData->context : nullptr;
}

PageMemory& PageBase::VisitMemory() const {
  return hierarchyData->context->history.MemoryOf(hierarchyData->name);
}

void PageBase::Busy() {
  busyCount_++;
  PageSystemManager::RefreshBlocker();
}

void PageBase::Unbusy() {
  if (busyCount_ == 0) return;
  busyCount_--;
  PageSystemManager::RefreshBlocker();
  if (busyCount_ > 0) return;
  if (eventState_ == EventState::OnQuery) {
    ProcessTransitionEvent();
  } else if (eventState_ == EventState::OnEvent) {
    ProcessOnEventAfter();
  }
}

engine::Hold PageBase::HoldBusy() {
  Busy();
  return engine::Hold(engine::Callback<void()>(this, [this] { Unbusy(); }));
}

engine::Callback<void()> PageBase::BusyUntilCalled() {
  return {this, [busy = HoldBusy()]() mutable { busy.GiveBack(); }};
}

bool PageBase::isQuiet() const {
  const PageContextBase* context = Context();
  return busyCount_ < 1 && !(context && context->isChanging);
}

void PageBase::CancelTransition() {
  if (PageContextBase* context = Context()) context->Cancel();
}

// Events and transitions. A hook may leave the page busy: the last Unbusy then goes on from `eventState_`. That is set
// only once the hook has returned: one that is busy for a moment is not overtaken by what comes after it.

void PageBase::OnReceive(PageEvent& ev) {
  PageContextBase* context = Context();
  if (!context || context->isBusyTotal()) return;
  if (engine::Clock::Current().FrameNumber() == ignoreReceiveEventFrameCount_) return;
  const auto& manager = PageSystemManager::instance();
  if (manager && manager->IsIgnoreReceiveEvent(*this, ev)) return;
  eventState_ = EventState::None;

  // "name>context" is for the top page of another context.
  if (const size_t mark = ev.name.find('>'); mark != std::string::npos && manager) {
    PageContextBase* named = manager->GetContext(std::string_view(ev.name).substr(mark + 1));
    if (named && named != context) {
      ev.name.resize(mark);
      return named->OnReceive(ev);
    }
  }

  if (ev.page.empty() && hierarchyData->pageData) ev.page = hierarchyData->pageData->name;
  processingEvent_.Set(&ev);
  lastEvent_.Set(&ev);

  const bool isConsumed = (context->currentScene && context->currentScene->OnEvent(ev)) || OnEvent(ev);
  if (isConsumed) {
    eventState_ = EventState::None;
    processingEvent_.Release();
  } else if (!isBusy()) {
    ProcessOnEventAfter();
  } else if (processingEvent_.obj() == &ev) {
    eventState_ = EventState::OnEvent;
  }
}

void PageBase::ProcessOnEventAfter() {
  const PageEvent::Var ev = processingEvent_;
  if (!ev) return;
  eventState_ = EventState::None;
  PageContextBase* context = Context();
  if (context && context->currentScene) context->currentScene->OnQuery(*ev.obj());
  OnQuery(*ev.obj());
  if (!isBusy()) {
    ProcessTransitionEvent();
  } else if (processingEvent_.obj() == ev.obj()) {
    eventState_ = EventState::OnQuery;
  }
}

PageEvent& PageBase::CreateTransitionEvent(std::string_view event_name, int event_id) {
  const PageEvent::Var ev = PageEvent::Make(&Object(), event_name, event_id);
  if (hierarchyData && hierarchyData->pageData) ev->page = hierarchyData->pageData->name;
  processingEvent_ = lastEvent_ = ev;
  return *processingEvent_.obj();
}

void PageBase::ProcessTransitionEvent(std::string_view event_name, int event_id) {
  CreateTransitionEvent(event_name, event_id);
  ProcessTransitionEvent();
}

void PageBase::ProcessTransitionEvent() {
  const PageEvent::Var ev = processingEvent_;
  if (!ev) return;
  eventState_ = EventState::None;
  RunTransition(*ev.obj());
  processingEvent_.Release();
}

void PageBase::RunTransition(PageEvent& ev) {
  using enum PageEvent::ChangeControlType;
  PageContextBase* context = Context();
  if (!context || ev.name.empty()) return;

  const PageData* pageData = hierarchyData->pageData;
  const PageData::TransitionData* transition = pageData ? pageData->FindTransition(ev.name) : nullptr;
  std::string nextPageName = ev.name;
  int nextContextId = -1;
  const PageData* nextPageData = nullptr;
  const PageSceneData* nextSceneData = nullptr;
  if (transition) {
    nextPageName = PageSystemManager::GUIDToName(transition->nextPage, nextSceneData, nextPageData);
    ev.SetChangeControlFlag(transition->commands);
    if (nextSceneData) nextContextId = nextSceneData->contextID();
  }
  context->OnProcessTransitionEvent(ev, hierarchyData->sceneData, pageData, nextSceneData, nextPageData, nextPageName,
                                    nextContextId);

  PageContextBase* target = context;
  if (nextContextId != -1 && nextContextId != context->id && !ev.GetChangeControlFlag(IgnoreContextChange, false)) {
    target = PageSystemManager::instance()->GetContext(nextContextId);
    if (!target) return;
    if (ev.GetChangeControlFlag(CloseUI, false)) hierarchyData->canvasItem.CloseUI(false, {}, true);
  }
  if (transition || PageEvent::IsSpecial(nextPageName)) target->Change(nextPageName, &ev, {});
}

bool PageBase::SendEvent(std::string_view ev_name, int ev_id) {
  PageContextBase* context = Context();
  if (!context || context->isBusyTotal()) return false;
  PageEvent::Send(*this, nullptr, ev_name, ev_id);
  return true;
}

void PageBase::PostEvent(std::string_view ev_name, int ev_id) {
  if (!hierarchyData) return;
  postEventList_.push_back(PageEvent::Make(nullptr, ev_name, ev_id));
  ignoreReceiveEventFrameCount_ = engine::Clock::Current().FrameNumber();
  if (!postEventTask_) postEventTask_ = StartTask(DoPostEvents());
}

engine::Task<> PageBase::DoPostEvents() {
  co_await engine::Until([this] { return bool(hierarchyData); });
  PageSystemManager::RefreshBlocker();
  while (!postEventList_.empty()) {
    co_await engine::NextFrame();
    const PageContextBase* context = Context();
    if (!context || context->isBusyTotal()) continue;
    const PageEvent::Var ev = std::move(postEventList_.front());
    postEventList_.erase(postEventList_.begin());
    engine::RunCaught("posted event", [&] { OnReceive(*ev.obj()); });
  }
  PageSystemManager::RefreshBlocker();
}

// Its life.

void PageBase::_Initialize(PageHierarchy::Data& data, PageEvent& ev, PageComplete on_complete) {
  sortingOrder_ = data.canvasItem.canvas ? data.canvasItem.canvas->sortingOrder : 0;
  PageSystemManager::instance()->AddPage(this, sortingOrder_);
  hierarchyData = &data;
  initEvent_.Set(&ev);
  onComplete_ = std::move(on_complete);
  _Initialize();
  SetupTextComponents(&Object());
}

void PageBase::_Finalize(PageEvent& ev) {
  std::exchange(onComplete_, {})(ev);
}

void PageBase::OnTeardown() {
  if (!PageSystemManager::isValid()) return;
  postEventList_.clear();
  postEventTask_.Stop();
  // What was being processed ends with the page: it must not go on when the page is no longer busy.
  eventState_ = EventState::None;
  initEvent_.Release();
  processingEvent_.Release();
  lastEvent_.Release();
  while (isBusy()) Unbusy();
  PageSystemManager::instance()->RemovePage(this, sortingOrder_);
}

// Strings, templates, motions.

namespace {

// One that loops, was stopped or is switched off has no end to wait for.
bool IsPlayingToItsEnd(const engine::Ref<TweenGroup>& group) {
  return group && group->IsRunning() && group->isUnderWay();
}

} // namespace

void PageBase::SetupTextComponents(engine::SceneObject* go) {
  if (!go || !hierarchyData) return;
  for (engine::Text* text : go->GetAllBelow<engine::Text>(true)) {
    const std::string& name = text->Object().Name();
    if (!name.starts_with("STR_")) continue;
    const std::string string = GetString(name);
    text->SetText(string.empty() ? engine::Format("??? ({0})", name) : string);
  }
}

std::string PageBase::GetString(std::string_view key) {
  return FindString(key).value_or("");
}

std::optional<std::string> PageBase::FindString(std::string_view key) {
  const PageData* data = hierarchyData ? hierarchyData->pageData : nullptr;
  const std::string* found = data ? data->FindString(key) : nullptr;
  if (!found) return std::nullopt;
  return ProcessString(*found);
}

engine::SceneObject* PageBase::GetTemplate(std::string_view name) {
  const auto* loaded = hierarchyData ? hierarchyData->GetLoadObject(name) : nullptr;
  return loaded ? loaded->GetTemplate() : nullptr;
}

const CommandData* PageBase::GetCommand(std::string_view name) const {
  const PageData* data = hierarchyData ? hierarchyData->pageData : nullptr;
  return data ? data->FindCommand(name) : nullptr;
}

void PageBase::PlayTweenGroup(std::string_view tween_group_name, bool is_playing_busy,
                              const engine::Callback<void()>& on_complete) {
  PlayTweenGroup(&Object(), tween_group_name, is_playing_busy, on_complete);
}

void PageBase::PlayTweenGroup(engine::SceneObject* go, std::string_view tween_group_name, bool is_playing_busy,
                              const engine::Callback<void()>& on_complete) {
  PlayTweenGroup(TweenGroup::Find(go, tween_group_name), is_playing_busy, on_complete);
}

void PageBase::PlayTweenGroup(TweenGroup* tween_group, bool is_playing_busy,
                              const engine::Callback<void()>& on_complete) {
  if (!tween_group) return;
  tween_group->PlayTweens(on_complete);
  if (is_playing_busy && IsPlayingToItsEnd(tween_group)) StartTask(BeBusyDuring(tween_group));
}

engine::Task<> PageBase::BeBusyDuring(engine::Ref<TweenGroup> group) {
  const engine::Hold busy = HoldBusy();
  co_await engine::Until([group] { return !IsPlayingToItsEnd(group); });
}

void PageBase::ResetTweenGroup(engine::SceneObject* go, std::string_view tween_group_name) {
  TweenGroup* group = TweenGroup::Find(go, tween_group_name);
  if (group) group->ResetTweens();
}
