#pragma once

#include <vector>

#include "engine/math/Rect.h"
#include "ui/images/UIMesh.h"
#include "ui/images/UIMeshDataBase.h"

// A form that takes the size of its widget.
class UIMeshProcessData final : public UIMeshDataBase {
 public:
  std::vector<UIMeshStaticDraw> draws; // from the back to the front

  bool IsValid() const override { return !draws.empty(); }
  void Draw(engine::UiMesh& mesh, const engine::Color& color, const engine::RectTransform& rect) override;

  DESCRIBE(UIMeshProcessData, draws)

 private:
  void Build(const engine::Vector2& size);

  engine::Vector2 builtSize_{0, 0};
};
