#pragma once

#include <cstdint>

#include "engine/objects/SceneObject.h"
#include "ui/WidgetClasses.h"

// Shines around a rune that works together with others of its set, in the set's colour.
class RuneIconSetEffect : public engine::Component {
 public:
  engine::Ref<engine::Image> img_EffectImage;
  engine::Ref<TweenGroup> tweenGroup;

  void SetColor(int32_t colorId); // of the settings; any other changes nothing
  void SetActive(bool isActive) { Object().SetActive(isActive); }

  void OnCreated() override;

  COMPONENT_CLASS(RuneIconSetEffect, Component)
};
