#include <utility>

#include <gtest/gtest.h>

#include "engine/ui/graphics/UiMesh.h"

namespace engine {
namespace {

// A long text adds glyph after glyph: if each one made the lists grow by itself, that would take quadratic time.
TEST(UiMesh, GrowsInLargeSteps) {
  const UiVertex corners[4];
  const int32_t indices[] = {0, 1, 2};
  UiMesh mesh;
  int steps = 0;
  const int32_t* place = nullptr;
  for (int i = 0; i < 5000; i++) {
    mesh.AddQuads(corners);
    mesh.AddVertices(corners, indices);
    steps += mesh.Indices().data() != std::exchange(place, mesh.Indices().data());
  }
  EXPECT_EQ(mesh.Indices().size(), 5000u * 9);
  EXPECT_LT(steps, 40);
}

} // namespace
} // namespace engine
