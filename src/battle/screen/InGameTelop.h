#pragma once

#include <string>
#include <string_view>

#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"
#include "stage/effect/EffectCtrl.h"
#include "ui/WidgetClasses.h"

// A short caption over the battle, or over another screen: it shows itself, plays one of its motions, with an effect
// where it has one, and hides again.
class InGameTelop : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> go_Anime; // has the motions, where the telop itself has not
  std::string tweenGroupName = "Action";
  float stopTime = 0; // seconds; above 0 it ends then, whatever still plays
  std::string screenFxName;
  engine::Ref<engine::SceneObject> t_screenFxParent;
  int32_t screenFxSortingOrderOffset = -1; // from that of the canvas

  engine::Ref<EffectCtrl> createEffectCtrl; // of the last play
  engine::Callback<void(EffectCtrl& effect)> onCreateFx;

  // Over when the telop has gone. Without `isHiddenAfter` it stays, and its effect with it.
  engine::Task<> DoPlay(engine::Callback<void()> onFinish = {}, engine::Ref<EffectCtrl> effect = {},
                        bool isHiddenAfter = true);
  // Outside of battles; the telop stays.
  engine::Task<> DoOutGamePlay(engine::Canvas& canvas, engine::Callback<void()> onFinish);

  TweenGroup* GetTweenGroup(std::string_view name) const;
  TweenGroup* PlayTweenGroup(std::string_view name, const engine::Callback<void()>& onComplete);
  void DeleteLastPlayedFx();
  // In front of or behind what the canvas shows; null for an effect that isn't loaded.
  static engine::Ref<EffectCtrl> PlayScreenFx(const std::string& name, engine::SceneObject& parent,
                                              int32_t sortingOrderOffset, engine::Canvas& canvas);

  COMPONENT(InGameTelop, Component, go_Anime, tweenGroupName, stopTime, screenFxName, t_screenFxParent,
            screenFxSortingOrderOffset)

 protected:
  virtual engine::Task<> OnFinishBefore() { return {}; } // what still plays before it goes
  virtual bool NeedsPlayImmediate() const { return true; }

 private:
  engine::Ref<EffectCtrl> CreateOwnFx();

  engine::Ref<EffectCtrl> lastPlayedFx_;
};
