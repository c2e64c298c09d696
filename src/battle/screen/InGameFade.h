#pragma once

#include "engine/base/Callback.h"
#include "engine/objects/SceneObject.h"
#include "ui/WidgetClasses.h"

// Covers the battle, while the pages and what lies above them stay.
class InGameFade : public engine::Component {
 public:
  engine::Ref<engine::CanvasGroup> cmp_canbasGroup;

  void Initialize(); // covered
  void FadeOut();    // covers it, unless it is covered or about to be
  void FadeIn();
  bool IsPlaying() const;
  void OnInitializedBattleResult() { Object().SetActive(false); }

  COMPONENT_CLASS(InGameFade, Component)

 private:
  void Play(std::string_view name, const engine::Callback<void()>& onComplete);

  engine::Ref<TweenGroup> playing_;
};
