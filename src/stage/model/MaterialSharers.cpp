/*
 * On the first frame the base material is copied and the copy handed to the target renderers; on
 * each late frame the subclass writes its property from curves evaluated at the current game time.
 * If the setup fails, the component turns itself off.
 */
#include "stage/model/MaterialSharers.h"

#include "engine/device/Clock.h"

namespace {

float Now(const engine::Curve& curve) {
  return curve.Evaluate(static_cast<float>(engine::Clock::Current().GameTime()));
}

} // namespace

MaterialSharerBase::~MaterialSharerBase() = default;

void MaterialSharerBase::OnFirstFrame() {
  propertyID_ = engine::PropertyId(propertyName);
  // Checked before anything is copied, so a wrong property name leaves the renderers with their
  // own materials.
  if (!baseMaterial || targetRenderers.empty() || !baseMaterial->Has(propertyID_)) {
    SetEnabled(false);
    return;
  }
  material_ = std::make_unique<engine::Material>(*baseMaterial);
  for (const auto& renderer : targetRenderers) {
    if (renderer) renderer->SetMaterial(material_.get());
  }
}

void MaterialSharerBase::OnLateFrame() {
  // There is no copy before a successful first frame or after teardown.
  if (material_) UpdateMaterial(*material_, propertyID_);
}

void MaterialSharerBase::OnTeardown() {
  material_.reset();
}

void TweenMaterialColorSharer::UpdateMaterial(engine::Material& material, int property) {
  material.SetColor(property, {Now(curveR), Now(curveG), Now(curveB), Now(curveA)});
}

void TweenMaterialFloatSharer::UpdateMaterial(engine::Material& material, int property) {
  material.SetFloat(property, Now(curve));
}

void TweenMaterialVectorSharer::UpdateMaterial(engine::Material& material, int property) {
  material.SetVector(property, {Now(curveX), Now(curveY), Now(curveZ), Now(curveW)});
}
