#pragma once

#include "engine/objects/SceneObject.h"
#include "ui/WidgetClasses.h"

// Moves a gauge in two steps: the value itself, and behind it in another colour what was lost or is being gained.
class InGameGaugeAnim : public engine::Component {
 public:
  engine::Ref<engine::Image> img_GaugeMain;
  engine::Ref<engine::Image> img_GaugePreview;
  engine::Color colorDamage{1, 0, 0};
  engine::Color colorHeal{0, 1, 0};

  bool canPlay() const { return bool(motion_); }
  void Play(float rate);
  void Stop();

  void OnCreated() override;

  COMPONENT_CLASS(InGameGaugeAnim, Component)

 private:
  engine::Ref<TweenGroup> motion_;
};

namespace InGameGaugeImage {

// Fills a gauge, 0 to 1: by its picture where that is made for it, else by its width.
void SetRate(engine::Image& image, float rate);

} // namespace InGameGaugeImage
