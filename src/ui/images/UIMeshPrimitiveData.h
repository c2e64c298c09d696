#pragma once

#include <vector>

#include "ui/images/UIMeshDataBase.h"

// A form that keeps its size. Where one of the other lists is shorter than the positions, its last value goes on.
class UIMeshPrimitiveData final : public UIMeshDataBase {
 public:
  std::vector<engine::Vector2> positions;
  std::vector<engine::Color> colors;
  std::vector<engine::Vector3> normals;
  std::vector<engine::Vector4> tangents;
  std::vector<engine::Vector2> uv0s, uv1s, uv2s, uv3s;
  std::vector<int32_t> indexList; // three a triangle

  bool IsValid() const override { return !positions.empty() && !indexList.empty(); }
  void Draw(engine::UiMesh& mesh, const engine::Color& color, const engine::RectTransform& rect) override;

  DESCRIBE(UIMeshPrimitiveData, positions, colors, normals, tangents, uv0s, uv1s, uv2s, uv3s, indexList)

 private:
  void Build();
};
