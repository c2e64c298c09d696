/*
 * Tests lines, instanced meshes and the calls that tell a component who sees its renderer. The
 * first two compare pixels; the third lets a component write down each call as one character and
 * compares the string of each frame.
 */
#include <gtest/gtest.h>

#include "engine/draw/InstancedRenderer.h"
#include "engine/draw/Shader.h"
#include "engine/effects/LineRenderer.h"
#include "tests/engine/draw/Studio.h"

namespace engine {
namespace {

TEST_F(Studio, LinesShowTheirWidthToTheCamera) {
  Material white("Unlit");
  auto& line = SceneObject::Create("line").Add<LineRenderer>();
  line.materials = {&white};
  line.width = 0.6f;
  EXPECT_EQ(Center(), Black);
  line.points = {{-1.5f, 0, 0}, {1.5f, 0, 4}};
  line.color.colorKeys = {{{1, 0, 0}, 0}, {{0, 0, 1}, 1}};
  line.color.mode = GradientMode::Blend;
  world.Frame();
  EXPECT_GT(Pixel(7, 20).r, 200);
  EXPECT_GT(Pixel(33, 22).b, 200);
  // Half of the width 0.6 is 3 pixels, so the line ends at pixel 23, although it runs away from
  // the camera.
  EXPECT_EQ(Pixel(20, 24), Black);
  line.points = {{-1, -1, 0}, {-1, 1, 0}, {1, 1, 0}, {1, -1, 0}};
  EXPECT_EQ(Center(), Black);
  EXPECT_EQ(Pixel(20, 10), Black);
  // The four points leave the lower side open; closing draws it at y -1, which is pixel 10.
  line.isClosed = true;
  world.Frame();
  EXPECT_NE(Pixel(20, 10), Black);
  line.isInWorld = false;
  // The points now count from the object, so moving it up by 1 brings the lower side from -1 to
  // the centre.
  line.Object().SetPosition({0, 1, 0});
  EXPECT_NE(Center(), Black);
}

TEST_F(Studio, ManyOfOneMeshHaveValuesOfTheirOwn) {
  Shader shader("Lanterns", R"(
passed vec4 tint;
#vertex
uniform vec4 _Tints[4];
void main() {
#if INSTANCED
  tint = _Tints[gl_InstanceID];
#endif
  gl_Position = ToClip(WorldPosition());
}
#fragment
void main() { result = tint; }
)");
  Material material(&shader);
  auto& many = SceneObject::Create("many").Add<InstancedRenderer>();
  many.mesh = &Mesh::Square();
  many.materials = {&material};
  // Without places nothing is drawn, not even one mesh at the object.
  EXPECT_EQ(Center(), Black);
  many.places = {glm::translate(Matrix4(1), {-1, 0, 0}), glm::translate(Matrix4(1), {1, 0, 0})};
  // The shader picks by gl_InstanceID, so the tints stand in the order of the places.
  many.properties.SetVectors(PropertyId("_Tints"), {{1, 0, 0, 1}, {0, 1, 0, 1}});
  EXPECT_EQ(Center(), Black);
  EXPECT_EQ(Pixel(10, 20), Red);
  EXPECT_EQ(Pixel(30, 20), Green);
}

class SeenTeller : public Component, public IDrawnHandler {
 public:
  // Keeps the first letter of the camera's name: c for "camera", o for "other".
  void OnBeforeDrawn(Renderer&, const Camera& camera) override { told += camera.Name()[0]; }
  void OnBecameVisible(Renderer&) override { told += '+'; }
  void OnBecameInvisible(Renderer&) override { told += '-'; }
  std::string told;
  COMPONENT(SeenTeller, Component)
};

TEST_F(Studio, HandlersKnowWhoSeesTheirRenderer) {
  auto red = Colored({1, 0, 0});
  auto& renderer = Place(Mesh::Square(), red.get());
  auto& teller = renderer.Object().Add<SeenTeller>();
  auto& other = SceneObject::Create("other").Add<Camera>();
  other.Object().SetPosition({0, 0, -10});
  other.depth = 1;
  auto told = [&] {
    world.Frame();
    // Takes the string and leaves an empty one, so that each answer covers a single frame.
    return std::exchange(teller.told, {});
  };
  // The plus comes once, before both cameras; depth 1 puts the other camera second.
  EXPECT_EQ(told(), "+co");
  EXPECT_EQ(told(), "co");
  other.layers = 0;
  // One camera still sees it, so there is no minus yet.
  EXPECT_EQ(told(), "c");
  renderer.Object().SetPosition({90, 0, 0});
  EXPECT_EQ(told(), "-");
  EXPECT_EQ(told(), "");
  renderer.Object().SetPosition({0, 0, 0});
  EXPECT_EQ(told(), "+c");
  renderer.SetEnabled(false);
  // Switching the renderer off counts as vanishing too.
  EXPECT_EQ(told(), "-");
}

} // namespace
} // namespace engine
