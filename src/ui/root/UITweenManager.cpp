/*
 * Runs the opening and closing of canvases as a queue whose front request alone is animated. The
 * static Play either switches the canvas on the spot or appends a request; PlayRequests starts the
 * front one, and OnCompleteRequest or the late step finishes it and moves on. isFrontPlaying_
 * tells whether the front has been started, and isAdvancing_ keeps callbacks from starting another
 * one in the middle of a change. The component is enabled just while a front request plays.
 */
#include "ui/root/UITweenManager.h"

#include <algorithm>
#include <utility>

#include "engine/base/Hold.h"
#include "ui/root/CanvasItem.h"
#include "ui/root/UISystemManager.h"

namespace {

// An attached group is searched on the canvas's own UI, any other among the shared groups. The
// latter needs a valid manager, which Play has checked before it calls.
TweenGroup* FindGroup(const CanvasItem& item, bool open) {
  const size_t type = static_cast<size_t>(item.tweenType);
  if (type >= std::size(UIOnScreen::openNames)) return nullptr; // a number out of a template
  const std::string_view name = open ? UIOnScreen::openNames[type] : UIOnScreen::closeNames[type];
  if (item.tweenType != UIOnScreen::TweenType::AttachedTweenGroup) {
    return UITweenManager::instance()->tweens().Item(name).Get();
  }
  TweenGroup* group = TweenGroup::Find(item.GetUI(), name);
  if (group) group->resetOnDisable = false; // or it would show its start again when it is over
  return group;
}

void UpdateHiddenCanvases() {
  if (UISystemManager::isValid()) UISystemManager::instance()->UpdateNoRenderingCanvases();
}

bool IsScreenCovered() {
  if (!UISystemManager::isValid()) return false;
  const MoveFloat& alpha = UISystemManager::instance()->fader->alpha;
  // Both values count: at now 1 and target 0 the cover is about to lift, and the animation will be
  // seen.
  return alpha.now == 1 && alpha.target == 1;
}

} // namespace

// Requests

bool UITweenManager::Play(const CanvasItem& item, bool open, const engine::Callback<void()>& onComplete,
                          const engine::Value& data, bool updateBlockers) {
  if (!item.isValid()) return false;
  // Done now and not when the request's turn comes, so a closing canvas takes no more input while
  // it waits in the queue.
  if (item.canvasGroup) item.canvasGroup->SetInteractable(open);
  if (item.tweenType == UIOnScreen::TweenType::None || !isValid()) {
    item.canvas->SetEnabled(open);
    // This path overtakes requests that still wait, and it does not set currentRequest for the
    // callback.
    onComplete();
    if (!isPlayingRequest()) UpdateHiddenCanvases();
    return false;
  }
  const bool isShared = item.tweenType != UIOnScreen::TweenType::AttachedTweenGroup;
  if (updateBlockers && UISystemManager::isValid()) UISystemManager::instance()->UpdateBlockers(false);
  instance()->Play({.tweenGroup = FindGroup(item, open),
                    .target = isShared ? item.GetUI() : nullptr,
                    .onComplete = onComplete,
                    .data = data,
                    .switchObject = item.canvas,
                    .switchFlag = open});
  UpdateHiddenCanvases();
  // Tells that a request was queued, not that it is still pending: if no group was found and
  // nothing was ahead, onComplete may already have run.
  return true;
}

void UITweenManager::Play(Request request) {
  requests_.Add(std::move(request));
  PlayRequests();
}

bool UITweenManager::IsPlayingRequest(const engine::Object* switchObject) {
  if (!isValid() || !switchObject) return false;
  return std::ranges::any_of(instance()->requests_.datas, [switchObject](const Request& request) {
    return request.switchObject.Get() == switchObject;
  });
}

// Starts the front request unless it plays, and those behind it as long as they are complete at once.
void UITweenManager::PlayRequests() {
  if (isAdvancing_) return; // a callback asks for more: their turn comes when it has returned
  {
    const engine::ScopedValue advancing(isAdvancing_, true);
    while (!isFrontPlaying_ && requests_.Count() > 0) PlayFrontRequest();
  }
  UISystemManager::UpdateSystemBlocker();
  // Between two animations in a row nothing changes here, so the hidden canvases are worked out
  // again only when the queue has run dry.
  if (IsEnabled() == isFrontPlaying_) return;
  SetEnabled(isFrontPlaying_);
  if (!isFrontPlaying_) UpdateHiddenCanvases();
}

void UITweenManager::PlayFrontRequest() {
  const Request request = requests_.Front();
  if (request.switchFlag) Switch(request);
  TweenGroup* group = request.tweenGroup.Get();
  if (group) group->SetEnabled(true);
  // A group that is missing, or does not run even when enabled, could not report an end and would
  // hold up the queue.
  if (!group || !group->IsRunning()) return CompleteFrontRequest();

  // Ends an earlier run before the group is aimed anew. isFrontPlaying_ is still false, so an
  // OnCompleteRequest left over from that run is ignored.
  if (group->isPlaying()) group->FinishImmediate();
  if (request.target) group->SetupTargetObject(*request.target);
  // Set before the group plays, or an end reported from within PlayTweens would be taken for
  // somebody else's.
  isFrontPlaying_ = true;
  group->PlayTweens({this, &UITweenManager::OnCompleteRequest});
  // Nobody sees the animation behind a full cover, so it jumps to its end.
  if (IsScreenCovered()) {
    group->FinishImmediate();
  } else {
    group->UpdateImmediate();
  }
}

void UITweenManager::OnCompleteRequest() {
  // Somebody else may play the group once more, with this callback still in it.
  if (!isFrontPlaying_ || requests_.Front().tweenGroup.Get() != TweenGroup::current) return;
  CompleteFrontRequest();
  PlayRequests();
}

// The next one is started by the caller.
void UITweenManager::CompleteFrontRequest() {
  // Requests made by onComplete must wait until the group is disabled below: the next one may use
  // the same shared group, which would then be switched off just after its start.
  const engine::ScopedValue advancing(isAdvancing_, true);
  isFrontPlaying_ = false;
  // Taken out before the callback, so isPlayingRequest no longer counts it there.
  const Request request = requests_.PopFront();
  if (!request.switchFlag) Switch(request);
  {
    // Points to the local copy: a callback may read it but must not keep the pointer.
    const engine::ScopedValue running(currentRequest, &request);
    request.onComplete();
  }
  if (request.tweenGroup) request.tweenGroup->SetEnabled(false);
}

// A component is enabled or disabled, a scene object is activated or deactivated; a null reference
// passes both casts without effect.
void UITweenManager::Switch(const Request& request) {
  engine::Object* object = request.switchObject.Get();
  if (auto* component = dynamic_cast<engine::Component*>(object)) component->SetEnabled(request.switchFlag);
  if (auto* sceneObject = dynamic_cast<engine::SceneObject*>(object)) sceneObject->SetActive(request.switchFlag);
}

bool UITweenManager::isPlayingManagedTweens() const {
  return std::ranges::any_of(tweens_.list.datas,
                             [](const auto& tween) { return tween.value && tween.value->IsEnabled(); });
}

// Hooks

void UITweenManager::OnCreated() {
  InitializeSingleton();
  SetEnabled(false);
  for (TweenGroup* group : Object().GetAll<TweenGroup>()) {
    // Before the group is disabled, here and after each request, so that what it moved keeps its
    // final state.
    group->resetOnDisable = false;
    group->SetEnabled(false);
    for (TweenAction& tween : group->tweenArray) tween.realTime = true; // also while a battle stands still
    tweens_.Add(group->groupName, group);
  }
}

// Not every group tells its end: its tweens may only loop, or its object be gone. The player would be locked out.
void UITweenManager::OnLateFrame() {
  if (!isFrontPlaying_) return;
  const engine::Ref<TweenGroup> group = requests_.Front().tweenGroup;
  if (group && group->IsRunning() && group->isUnderWay()) return;
  CompleteFrontRequest();
  PlayRequests();
}

void UITweenManager::OnObjectDisabled() {
  for (const auto& [name, hash, group] : tweens_.list.datas) {
    // A group that still plays keeps its target, as its tweens need it.
    if (group && !group->isPlaying()) group->ClearTargetObject();
  }
}
