#pragma once

#include <array>
#include <optional>

#include "engine/objects/MakeTemplate.h"
#include "ui/tweens/TweenGroup.h"

// The value is the number of groups.
enum class UITweenAnimUseGroupType : int32_t { Start_End = 2, Start_Loop_End = 3 };
ENUM_NAMES(UITweenAnimUseGroupType, Start_End, Start_Loop_End)

// Plays the tween groups "Start", "End" and "Loop" of its object. A direction without a group does nothing.
class UITweenAnimDirector : public engine::Component {
 public:
  using UseGroupType = UITweenAnimUseGroupType;
  enum class DirectionType : int32_t { Start, End, Loop };

  bool resetOnCreated = false;
  UseGroupType useGroupType = UseGroupType::Start_End;

  void PlayDirection(DirectionType direction, const engine::Callback<void()>& onComplete = {});
  void ResetDirection(DirectionType direction);
  void ResetDirections();
  void StopDirection(DirectionType direction);
  void FinishImmediateDirection(DirectionType direction);

  std::optional<bool> IsPlay(DirectionType direction) const; // nothing without a group
  bool IsPlaySomething() const;
  TweenGroup* GetTween(DirectionType direction) const;

  void OnCreated() override;
  void Needs(engine::TemplateNeeds& needs);

 private:
  std::array<engine::Ref<TweenGroup>, 3> tweenGroup_; // by direction

  COMPONENT(UITweenAnimDirector, Component, resetOnCreated, useGroupType)
};
