/*
 * Picks the tween's value type by the place of the property type in a table, and has the tween
 * call Write to pass its value to the material.
 */
#include "ui/tweens/TweenRendererGeneral.h"

#include <iterator>

#include "engine/draw/Material.h"

void TweenRendererGeneral::OnCreated() {
  propertyID_ = engine::PropertyId(propertyName);
  constexpr Tween::ValueType valueTypes[] = {Tween::ValueType::Float, Tween::ValueType::Vector4,
                                             Tween::ValueType::Clamp01_4};
  const auto kind = static_cast<size_t>(propertyType);
  // A negative type becomes a huge number in the cast, so it ends here too.
  if (kind >= std::size(valueTypes)) return;
  tween.SetCustomAction(valueTypes[kind], {this, &TweenRendererGeneral::Write}, TweenAction::ActionType::_Renderer);
}

void TweenRendererGeneral::Write() {
  auto* material = static_cast<engine::Material*>(tween.Target());
  if (material) material->SetVector(propertyID_, tween.value.Vector4()); // a number is the first of four
}
