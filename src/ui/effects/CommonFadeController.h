#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "ui/tweens/Tween.h"

namespace engine {
class CanvasGroup;
}

// Shows several widgets in one place, one after the other, each fading into the next. Those on the global timer are all
// in step, on whatever page they are.
class CommonFadeController : public engine::Component {
 public:
  std::vector<engine::Ref<engine::CanvasGroup>> cmp_FadeObjects;
  bool isGlobalTimer = true;

  void AddFadeObject(engine::CanvasGroup* canvasGroup) { cmp_FadeObjects.push_back(canvasGroup); }
  void ClearFadeObjects();
  int fadeObjectCount() const { return static_cast<int>(cmp_FadeObjects.size()); }
  void SetAllVisible(bool isVisible);

  void Play(); // does nothing for a single one
  void Stop(bool immediate);
  void Reset(int newIndex); // shows only that one
  void StartAnime();
  bool isAnime() const { return isAnime_; }
  int index() const { return index_; }

  void OnCreated() override;
  void OnFrame() override;

  COMPONENT_CLASS(CommonFadeController, Component)

 private:
  int Next(int index) const { return (index + 1) % fadeObjectCount(); }
  void SetAlpha(int index, float alpha);
  void ShowGlobalTime();

  Tween tween_{Tween::ValueType::Float};
  int index_ = 0;
  bool isAnime_ = false;
};
