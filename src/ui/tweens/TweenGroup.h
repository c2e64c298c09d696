#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/objects/SceneObjectPool.h"
#include "ui/tweens/TweenAction.h"
#include "ui/tweens/TweenEvent.h"
#include "ui/tweens/TweenSounds.h"

// A named animation of an object: tweens and timed events that play together. An object may have several; code finds
// one by its name:
//
//   if (TweenGroup* open = TweenGroup::Find(&panel, "Open")) open->PlayTweens({this, &Page::OnOpened});
class TweenGroup : public engine::Component, public TweenEvent::IHandler, public IWorksForUser {
 public:
  static inline TweenGroup* current = nullptr; // whose completion callback runs

  bool playOnCreated = false;
  bool resetOnDisable = true; // rewinds it when it is disabled; enabled again, it plays from the start
  bool applyDelayed = true;   // shows the start values at once, not only when the delays are over
  std::string groupName;
  std::vector<TweenAction> tweenArray;
  TweenEvents tweenEvents;
  // When the last tween that runs once ends while no event is left. It stays for the next time.
  engine::Callback<void()> onComplete;

  // The first group of that name on the object itself.
  static TweenGroup* Find(const engine::SceneObject* object, std::string_view name);
  static TweenGroup* Find(const std::vector<engine::Ref<TweenGroup>>& groups, std::string_view name);

  void PlayTweens(const engine::Callback<void()>& completeAction);
  virtual void PlayTweens();
  void StopTweens();
  void ResetTweens();
  // Brings the tweens that run once to their end. The events still to come are dropped, or happen now.
  void FinishImmediate(bool isEventsReset = true);
  // Shows at once what it would show at its next step.
  void UpdateImmediate();

  // Goes on as if that many seconds had passed.
  void Advance(float seconds);

  // Whether something that runs once, or any event, still plays.
  bool isPlaying() const;
  // Whether something still plays that ends by itself. Without it the completion callback won't come any more.
  bool isUnderWay() const;
  void SetSpeed(float speed);

  // Aims all tweens at another object.
  void SetupTargetObject(engine::SceneObject& base);
  void ClearTargetObject();
  // Whether every tween has its target; stops those that have lost theirs.
  bool CheckTargetObjects();

  void ClearReference();
  void ClearTweens();
  // Takes over what designers set, with the targets.
  void CopyParams(const TweenGroup& source);

  void OnTweenEvent(TweenEvent& event) override { loopSoundWork_.OnTweenEvent(event); }
  virtual void OnComplete();

  void OnUseEnded() override {
    StopTweens();
    onComplete = nullptr;
  }

  void OnCreated() override;
  void OnFrame() override;
  void OnObjectDisabled() override;
  void OnTeardown() override { ClearReference(); }

 private:
  void Replace(std::vector<TweenAction> tweens, TweenEvents events);

  engine::Callback<void()> onCompleteFunc_; // OnComplete, for the tweens
  TweenSounds loopSoundWork_;

  COMPONENT(TweenGroup, Component, playOnCreated, resetOnDisable, applyDelayed, groupName, tweenArray, tweenEvents)
};
