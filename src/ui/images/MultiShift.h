#pragma once

#include <vector>

#include "engine/ui/graphics/MeshEffect.h"

// Draws a widget several times behind itself, moved and in other colours: shadows, outlines.
class MultiShift : public engine::MeshEffect {
 public:
  struct Data {
    engine::Vector2 offset{0, 0};
    engine::Color color;

    DESCRIBE(Data, offset, color)
  };
  std::vector<Data> shifts; // from the back to the front

  const engine::Vector2& OffsetScale() const { return m_OffsetScale; }
  void SetOffsetScale(const engine::Vector2& scale) { Set(m_OffsetScale, scale); }
  // Multiplied with the colours of all.
  engine::Color32 BaseColor() const { return engine::Color32(m_BaseColor); }
  void SetBaseColor(const engine::Color32& color) { Set(m_BaseColor, engine::Color(color)); }
  // Whether they fade with the widget's own colour.
  bool UsesGraphicAlpha() const { return m_UseGraphicAlpha; }
  void SetUseGraphicAlpha(bool uses) { Set(m_UseGraphicAlpha, uses); }

  void ModifyMesh(engine::UiMesh& mesh) override;
  void OnCanvasGroupChanged() override;

 private:
  template <class T>
  void Set(T& field, const T& value) {
    field = value;
    SetDirty();
  }
  engine::Color ColorOf(const Data& shift, float groupAlpha) const;

  engine::Vector2 m_OffsetScale{1, 1};
  engine::Color m_BaseColor = engine::Color::Black;
  bool m_UseGraphicAlpha = true;
  float canvasGroupAlpha_ = -1; // of the last mesh

  COMPONENT(MultiShift, MeshEffect, shifts, m_OffsetScale, m_BaseColor, m_UseGraphicAlpha)
};
