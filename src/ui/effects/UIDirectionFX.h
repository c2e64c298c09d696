#pragma once

#include <memory>

#include "engine/math/Vectors.h"
#include "engine/objects/Component.h"
#include "ui/WidgetClasses.h"

// Makes the widget beside it look as if a camera saw it in a great moment. Animations move the values.
class UIDirectionFX : public engine::Component {
 public:
  UIDirectionFX();
  ~UIDirectionFX() override;

  float exposure = 1; // brightness
  float radialBlur = 0;
  engine::Vector2 shiftR{0}; // of the colours, as shares of the picture
  engine::Vector2 shiftG{0};
  engine::Vector2 shiftB{0};
  float blend = 0; // 0 leaves the widget as it is

  void OnCreated() override;
  void OnLateFrame() override;
  void OnTeardown() override;

  COMPONENT(UIDirectionFX, Component, exposure, radialBlur, shiftR, shiftG, shiftB, blend)

 private:
  engine::Ref<engine::MeshGraphic> graphic_;
  std::unique_ptr<engine::Material> material_;
};
