/*
 * Plays a list of tweens and a list of timed events as one. With onComplete set, PlayTweens has
 * the tweens that run once report their end to OnComplete; OnFrame then steps the events and the
 * playing tweens. OnComplete calls the user's callback just when isPlaying finds nothing left.
 * CopyParams and ClearTweens exchange the lists through Replace, since a callback may ask for that
 * in the middle of a step.
 */
#include "ui/tweens/TweenGroup.h"

#include <algorithm>
#include <utility>

#include "engine/base/Hold.h"

namespace {

bool IsPlayingOnce(const TweenAction& tween) {
  return tween.isPlaying() && tween.animType == Tween::AnimType::Once;
}

// Tweens and events that were taken away: one of them may be running.
struct Replaced final : engine::Tracked {
  std::vector<TweenAction> tweens;
  TweenEvents events;
};

} // namespace

TweenGroup* TweenGroup::Find(const engine::SceneObject* object, std::string_view name) {
  if (!object) return nullptr;
  for (const auto& component : object->Components()) {
    auto* group = component->IsDoomed() ? nullptr : component->As<TweenGroup>();
    if (group && group->groupName == name) return group;
  }
  return nullptr;
}

TweenGroup* TweenGroup::Find(const std::vector<engine::Ref<TweenGroup>>& groups, std::string_view name) {
  for (const engine::Ref<TweenGroup>& group : groups) {
    if (group && group->groupName == name) return group.Get();
  }
  return nullptr;
}

// Playing

void TweenGroup::PlayTweens(const engine::Callback<void()>& completeAction) {
  onComplete = completeAction;
  PlayTweens();
}

void TweenGroup::PlayTweens() {
  if (!onCompleteFunc_) onCompleteFunc_ = {this, &TweenGroup::OnComplete};
  for (TweenAction& tween : tweenArray) {
    // Looping tweens get null, which also takes away a callback left from an earlier play.
    const bool tellsEnd = onComplete && tween.animType == Tween::AnimType::Once;
    tween.onComplete = tellsEnd ? onCompleteFunc_ : nullptr;
  }
  for (TweenAction& tween : tweenArray) {
    // A target that is already set stays, so a group lent to several objects has to be aimed anew
    // with SetupTargetObject before each play.
    if (!tween.targetObject) tween.SetupTargetObject(Object());
    if (applyDelayed) tween.Reset(true);
    tween.Play();
  }
  tweenEvents.SetData(this);
  tweenEvents.SetHandler(this, false);
  tweenEvents.Reset();
  tweenEvents.Play();
  loopSoundWork_.Clear();
}

void TweenGroup::StopTweens() {
  for (TweenAction& tween : tweenArray) tween.Stop();
  tweenEvents.Stop();
  loopSoundWork_.Clear();
}

void TweenGroup::ResetTweens() {
  for (TweenAction& tween : tweenArray) tween.Reset(applyDelayed);
  tweenEvents.Reset();
  loopSoundWork_.Clear();
}

void TweenGroup::FinishImmediate(bool isEventsReset) {
  // Events go first: the tweens that end below lead to OnComplete, which still holds back while an
  // event plays.
  if (isEventsReset) {
    tweenEvents.Reset();
  } else {
    tweenEvents.FinishImmediate();
  }
  for (TweenAction& tween : tweenArray) {
    // One step over the whole length: a delay of 0.2 and a duration of 0.3 make it 0.5 seconds.
    if (IsPlayingOnce(tween)) tween.Update(tween.delay + tween.duration);
  }
}

void TweenGroup::UpdateImmediate() {
  for (TweenAction& tween : tweenArray) {
    if (applyDelayed && tween.isDelayTime()) {
      tween.ApplyDelayed();
    } else {
      tween.Update(0);
    }
  }
}

void TweenGroup::Advance(float seconds) {
  // An event's handler may change the list, so the size is read again for each index.
  for (size_t i = 0; i < tweenEvents.events.size(); i++) tweenEvents.events[i].Update(seconds);
  for (TweenAction& tween : tweenArray) {
    if (tween.isPlaying()) tween.Update(seconds);
  }
}

void TweenGroup::OnComplete() {
  // Called for each tween that ends. With tweens of 0.2 and 0.5 seconds, the first call finds the
  // second still playing and returns; the second call gets through.
  if (!onComplete || isPlaying()) return;
  const engine::ScopedValue running(current, this);
  onComplete();
}

// State

bool TweenGroup::isPlaying() const {
  return std::ranges::any_of(tweenArray, IsPlayingOnce) || tweenEvents.isPlaying();
}

bool TweenGroup::isUnderWay() const {
  return std::ranges::any_of(tweenArray, [](const auto& tween) { return tween.active && IsPlayingOnce(tween); }) ||
         std::ranges::any_of(tweenEvents.events,
                             [](const auto& event) { return event.isPlaying && !event.HasPasses(); });
}

void TweenGroup::SetSpeed(float speed) {
  for (TweenAction& tween : tweenArray) tween.speed = speed;
  tweenEvents.SetSpeed(speed);
}

// Targets

void TweenGroup::SetupTargetObject(engine::SceneObject& base) {
  for (TweenAction& tween : tweenArray) tween.SetupTargetObject(base);
}

void TweenGroup::ClearTargetObject() {
  for (TweenAction& tween : tweenArray) tween.targetObject = nullptr;
}

bool TweenGroup::CheckTargetObjects() {
  bool haveAll = true;
  // Uses &= because && would skip the remaining tweens after the first failure, and the check also
  // stops those without a target.
  for (TweenAction& tween : tweenArray) haveAll &= tween.CheckTargetObject();
  return haveAll;
}

// Content

void TweenGroup::ClearReference() {
  ClearTargetObject();
  onComplete = nullptr;
  for (TweenAction& tween : tweenArray) tween.onComplete = nullptr;
}

void TweenGroup::ClearTweens() {
  Replace({}, {});
}

void TweenGroup::CopyParams(const TweenGroup& source) {
  groupName = source.groupName;
  playOnCreated = source.playOnCreated;
  resetOnDisable = source.resetOnDisable;
  applyDelayed = source.applyDelayed;
  std::vector<TweenAction> tweens(source.tweenArray.size());
  for (size_t i = 0; i < tweens.size(); i++) tweens[i].CopyParams(source.tweenArray[i]);
  TweenEvents events;
  engine::typeOf<TweenEvents>.Copy(&events, &source.tweenEvents); // not their progress and handlers
  Replace(std::move(tweens), std::move(events));
}

void TweenGroup::Replace(std::vector<TweenAction> tweens, TweenEvents events) {
  auto* before = new Replaced;
  // Moving a vector keeps its elements where they are, so a tween whose callback led here, and the
  // loop that steps it, go on with the old elements until the tracked holder is gone.
  before->tweens = std::exchange(tweenArray, std::move(tweens));
  before->events = std::exchange(tweenEvents, std::move(events));
  delete before; // what is tracked outlives its running functions
}

// Hooks

void TweenGroup::OnCreated() {
  if (playOnCreated) PlayTweens();
}

void TweenGroup::OnFrame() {
  // Events step before tweens, so when the last tween ends, OnComplete judges them by the time of
  // this frame.
  tweenEvents.Update();
  for (TweenAction& tween : tweenArray) {
    if (tween.isPlaying()) tween.Update();
  }
}

void TweenGroup::OnObjectDisabled() {
  // Rewound and set to play while disabled, it waits at its start for the next frame it gets.
  if (resetOnDisable) {
    ResetTweens();
    PlayTweens();
  }
  loopSoundWork_.Clear();
}
