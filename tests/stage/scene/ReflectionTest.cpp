/*
 * Checks planar mirrors: one picture is made for the nearest mirror and handed to its material.
 * The scene is drawn by the render manager's main camera, with the fixture's own camera switched
 * off. Tests place mirrors below a red ball, and InMirror lets two frames pass and reads the pixel
 * where the reflection should be. The picture and the switch for it are static, so they are shared
 * by all mirrors.
 */
#include "engine/device/ManualClock.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Shader.h"
#include "stage/render/RenderManager.h"
#include "stage/scene/SinglePlanarReflection.h"
#include "tests/engine/draw/Studio.h"

namespace {

using namespace engine;
using Kavik::SinglePlanarReflection;

// Shows the reflection picture at the pixel's own place on the screen and adds no light or colour,
// so the ball appears in its plain red.
constexpr const char* mirrorShader = R"(
#property _PlanarRefTex white
#vertex
void main() { gl_Position = ToClip(WorldPosition()); }
#fragment
uniform sampler2D _PlanarRefTex;
void main() { result = texture(_PlanarRefTex, gl_FragCoord.xy * TargetSize.zw); }
)";

// Remembers the last camera for which its renderer was made ready.
struct Watcher : Component, IDrawnHandler {
  // Each camera that draws the object overwrites the last, so what remains tells which one came
  // last in the frame.
  void OnBeforeDrawn(Renderer&, const Camera& camera) override { last = &camera; }
  const Camera* last = nullptr;
  COMPONENT(Watcher, Component)
};

// A red ball above mirrors on the ground.
struct ReflectionTest : Studio {
  ReflectionTest() {
    camera.SetEnabled(false);
    render.InitializeRender();
    render.mainCamera->Object().SetLocalPosition({0, 3, -6});
    // Looks down at the origin, where the first mirror is placed.
    render.mainCamera->Object().SetLocalRotation(LookRotation({0, -3, 6}));
    ball.SetLayer(20);
  }
  // The switch is static; a test that stops early would otherwise leave the mirrors off for the
  // next one.
  ~ReflectionTest() override { SinglePlanarReflection::isEnabled = true; }

  MeshRenderer& AddMirror(const Vector3& place, Material& material) {
    MeshRenderer& floor = Place(Mesh::Cube(), &material, place);
    // Squashes the cube into a sheet, so that its upper side is practically at the height of the
    // mirror.
    floor.Object().SetLocalScale({4, 0.001f, 4});
    floor.Object().Add<SinglePlanarReflection>();
    return floor;
  }
  // Where the ball is seen upside down below the ground.
  Color32 InMirror() {
    for (int i = 0; i < 2; i++) {
      clock.Pass(0.1);
      world.Frame();
    }
    // The ball is at (0, 1, 1), so its reflection in the ground is at (0, -1, 1). Projecting that
    // point gives the pixel to read.
    const Vector3 place = render.mainCamera->WorldToScreen({0, -1, 1});
    return RenderTarget{render.renderTex()}.Read().At(int(place.x), int(place.y));
  }

  ManualClock clock;
  std::unique_ptr<Material> red = Colored({1, 0, 0});
  SceneObject& ball = Place(Mesh::Cube(), red.get(), {0, 1, 1}, 0.8f).Object();
  RenderManager& render = SceneObject::Create("render").Add<RenderManager>();
  Shader& shader = Shader::Add("MirrorForTests", mirrorShader);
  Material near{&shader}, far{&shader};
};

TEST_F(ReflectionTest, OnlyTheNearestMirrorGetsThePicture) {
  MeshRenderer& mirror = AddMirror({0, 0, 0}, near);
  // The camera is at z = -6, so this mirror at z = 4 is farther away than the one at 0 and has to
  // go without the picture.
  AddMirror({0, 0, 4}, far);
  EXPECT_EQ(InMirror(), Red);
  EXPECT_EQ(near.GetTexture(PropertyId("_PlanarRefTex")), SinglePlanarReflection::renderTex());
  EXPECT_NE(far.GetTexture(PropertyId("_PlanarRefTex")), SinglePlanarReflection::renderTex());

  SinglePlanarReflection::SetRenderTexSize(64);
  // A new size drops the old picture at once, and the next frames make one of 64 pixels.
  EXPECT_EQ(SinglePlanarReflection::renderTex(), nullptr);
  EXPECT_EQ(InMirror(), Red);
  EXPECT_EQ(SinglePlanarReflection::renderTex()->Width(), 64);

  SinglePlanarReflection::isEnabled = false;
  EXPECT_EQ(InMirror(), Black);
  SinglePlanarReflection::isEnabled = true;
  mirror.Object().SetActive(false); // now the other one is the nearest
  InMirror();
  // The picture moves on to the other material when the mirror that had it is no longer active.
  EXPECT_EQ(far.GetTexture(PropertyId("_PlanarRefTex")), SinglePlanarReflection::renderTex());
}

TEST_F(ReflectionTest, ComesBeforeThingsTurnToTheViewer) {
  const auto& watcher = ball.Add<Watcher>();
  AddMirror({0, 0, 0}, near);
  EXPECT_EQ(InMirror(), Red);
  // The reflection draws the ball with a camera of its own. If that came last, things that turn to
  // the viewer would face the wrong camera in the main picture.
  EXPECT_EQ(watcher.last, render.mainCamera.Get());
}

TEST_F(ReflectionTest, TheLastMirrorTakesThePictureWithIt) {
  MeshRenderer& mirror = AddMirror({0, 0, 0}, near);
  InMirror();
  EXPECT_NE(SinglePlanarReflection::renderTex(), nullptr);
  // With no mirror left to use it, the shared picture must be released together with the mirror.
  DestroyNow(&mirror.Object());
  EXPECT_EQ(SinglePlanarReflection::renderTex(), nullptr);
}

} // namespace
