#pragma once

#include "ui/tweens/TweenComponentBase.h"

enum class TweenRendererPropertyType : int32_t { Float, Vector, Color };
ENUM_NAMES(TweenRendererPropertyType, Float, Vector, Color)

// Animates any property of the material of its object's renderer, by the name that it has in the shader.
class TweenRendererGeneral : public TweenComponentBase {
 public:
  using PropertyType = TweenRendererPropertyType;

  PropertyType propertyType = PropertyType::Float;
  std::string propertyName;

  TweenRendererGeneral() : TweenComponentBase(TweenAction::ActionType::_Renderer, {}, {}) {}

  void OnCreated() override;

  COMPONENT(TweenRendererGeneral, TweenComponentBase, propertyType, propertyName)

 private:
  void Write();

  int propertyID_ = 0;
};
