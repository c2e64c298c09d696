/*
 * Gives the mesh graphic on the same object a material of its own and writes the animated values
 * into it late in each frame.
 */
#include "ui/effects/UIDirectionFX.h"

#include "engine/draw/Material.h"
#include "engine/ui/graphics/MeshGraphic.h"

// Defined here because the unique_ptr needs the complete Material type.
UIDirectionFX::UIDirectionFX() = default;
UIDirectionFX::~UIDirectionFX() = default;

void UIDirectionFX::OnCreated() {
  graphic_ = Get<engine::MeshGraphic>();
  if (!graphic_) return SetEnabled(false);
  material_ = std::make_unique<engine::Material>("Quorin/UI/DirectionFX");
  graphic_->SetMaterial(material_.get());
}

void UIDirectionFX::OnLateFrame() {
  if (!graphic_ || !material_) return;
  static const int param1 = engine::PropertyId("_Param1"), param2 = engine::PropertyId("_Param2"),
                   blendId = engine::PropertyId("_Blend");
  constexpr float blurUnit = 0.0002f;
  // What draws may be a copy that a mask has made.
  engine::Material* drawn = graphic_->DrawnMaterial() ? graphic_->DrawnMaterial() : material_.get();
  // The blur is scaled down for the shader: 10 becomes 0.002.
  drawn->SetVector(param1, engine::Vector4(exposure, radialBlur * blurUnit, shiftR));
  drawn->SetVector(param2, engine::Vector4(shiftG, shiftB));
  drawn->SetFloat(blendId, blend);
}

void UIDirectionFX::OnTeardown() {
  // The graphic lets go of the material before it is destroyed.
  if (graphic_) graphic_->SetMaterial(nullptr);
  material_.reset();
}
