/*
 * Gives drawing tests a small screen, a world and a camera, and reads back what was drawn. A test
 * places objects, draws with world.Frame() or Center(), and compares pixels with the named
 * colours.
 */
#pragma once

#include "engine/base/Hold.h"
#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/draw/GraphicsContext.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/objects/World.h"
#include "tests/LogCapture.h"

namespace engine {

inline const int colorId = PropertyId("_Color");
inline const int mainTextureId = PropertyId("_MainTex");

constexpr Color32 Red(255, 0, 0), Green(0, 255, 0), Blue(0, 0, 255), Black(0, 0, 0), Violet(255, 0, 255);

// GoogleTest calls this for its failure messages; the casts print numbers instead of characters.
inline void PrintTo(const Color32& color, std::ostream* out) {
  *out << int(color.r) << ' ' << int(color.g) << ' ' << int(color.b) << ' ' << int(color.a);
}

// A screen of 40 x 40 pixels; the camera looks at the square from (-2, -2) to (2, 2), 10 to a unit.
// The driver may not complain in any test.
class Studio : public testing::Test {
 protected:
  Studio() {
    screen.Resize(40, 40);
    camera.isOrthographic = true;
    camera.orthographicSize = 2;
    camera.Object().SetLocalPosition({0, 0, -10});
  }
  // Runs while the members still exist. A test that provokes a message has to clear the log
  // itself.
  ~Studio() override { EXPECT_EQ(log.entries, ""); }

  std::unique_ptr<Material> Colored(const Color& color, std::string_view shader = "Color") {
    auto material = std::make_unique<Material>(shader);
    material->SetColor(colorId, color);
    return material;
  }
  MeshRenderer& Place(Mesh& mesh, Material* material, const Vector3& position = {}, float size = 2) {
    SceneObject& object = SceneObject::Create("thing");
    object.SetLocalPosition(position);
    object.SetLocalScale({size, size, size});
    auto& renderer = object.Add<MeshRenderer>();
    renderer.mesh = &mesh;
    // A bare pointer: the material has to outlive the frames drawn with it.
    renderer.materials = {material};
    return renderer;
  }
  // Reads what the last frame left and draws nothing, so call Center() or world.Frame() after a
  // change.
  Color32 Pixel(int x, int y) { return GraphicsContext::Current().ReadScreen().At(x, y); }
  Color32 Center() {
    world.Frame();
    return Pixel(20, 20);
  }

  // Stands first, so that it is there before the screen, world and camera are made.
  LogCapture log;
  Screen screen;
  ScopedValue<Screen*> used{Screen::replacement, &screen};
  World world;
  Camera& camera = SceneObject::Create("camera").Add<Camera>();
};

} // namespace engine
