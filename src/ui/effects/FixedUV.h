#pragma once

#include "engine/ui/graphics/MeshEffect.h"
#include "engine/ui/graphics/UiMesh.h"

// Keeps the pattern of a widget's picture as large and as upright as it is, however the widget is stretched and turned.
class FixedUV : public engine::MeshEffect {
 public:
  engine::Vector2 uvScale{1, 1};
  engine::Vector2 uvOffset{0, 0};
  engine::Vector2 baseSize{0, 0}; // that shows the picture once; 0 for the picture's own

  // The same for one corner of another widget.
  void ProcessUV(engine::UiVertex& vertex, const engine::Vector2& centre, const engine::Vector2& scale) const;

  void ModifyMesh(engine::UiMesh& mesh) override;
  void OnCreated() override;
  void OnLateFrame() override;

  COMPONENT(FixedUV, MeshEffect, uvScale, uvOffset, baseSize)

 private:
  engine::Vector2 ReferenceSize() const { return baseSize != engine::Vector2(0) ? baseSize : imageSize_; }
  engine::Vector2 Scale() const;
  engine::Vector2 MeasureImage() const;

  float angle_ = 0; // radians
  engine::Vector2 rectSize_{0};
  engine::Vector2 imageSize_{0};
};
