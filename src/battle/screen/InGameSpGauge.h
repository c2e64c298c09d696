#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"
#include "ui/WidgetClasses.h"

// The special points of a card: a gauge for the level that is being charged, and a pip for each full one. Where the
// gauges' object has the motions "Move", "Up" and "Down", they fill up and go over from level to level before the
// player's eyes.
class InGameSpGauge : public engine::Tracked {
 public:
  using Images = std::vector<engine::Ref<SplitAlphaImage>>;

  void Initialize(const engine::Ref<engine::SceneObject>& gauges, const Images& images,
                  const engine::Ref<engine::SceneObject>& pips);
  // Both in levels.
  void Show(engine::Tracked& runner, float rate, float max);

  // How full the gauge of a level is that doesn't move: only the one that is being charged, and all when no more fits.
  static float FillOf(size_t level, float rate, float max);

 private:
  engine::Task<> DoShow(float rate, float max);
  engine::Task<> DoPlay(engine::Ref<TweenGroup> motion);
  void SetPips(int count);

  Images images_; // the first one moves
  engine::Ref<engine::SceneObject> pips_;
  engine::Ref<TweenGroup> move_, up_, down_;
  float shown_ = -1;
  engine::TaskHandle showing_;
};
