#pragma once

#include "engine/objects/Component.h"
#include "records/enums/Cards.h"
#include "ui/WidgetClasses.h"

// The blinking mark of a card whose element is favoured. All of them blink together, whenever they began.
class BonusEffectIcon : public engine::Component {
 public:
  engine::Ref<ImageEx> img_Icon;
  engine::Ref<ImageEx> img_EffectIcon;
  engine::Ref<TweenGroup> cmp_FadeInTween;
  engine::Ref<TweenGroup> cmp_FadeOutTween;
  engine::Ref<TweenGroup> cmp_LoopTween;
  float changeInterval = 1.5f; // seconds from one look to the other

  void PlayTween();
  void ResetTween();
  void PlayFadeInAnime(bool immediate);
  void PlayFadeOutAnime(bool immediate);
  // Joins the others in the look that they have now.
  void ResumeAnime();
  void LoadElementIconImage(ElementType /*element*/) {}

  bool isPlayTween() const;
  bool isOnEffect() const { return isOnEffect_; }
  float timer() const { return timer_; }

  COMPONENT_CLASS(BonusEffectIcon, Component)

 private:
  float timer_ = -1; // since start-up, when the look that it has began
  bool isOnEffect_ = false;
};
