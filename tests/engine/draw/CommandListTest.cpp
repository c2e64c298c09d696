/*
 * Records commands in a CommandList, adds them to a point of the camera's drawing and reads the
 * pixels. The commands run when the frame is drawn and not when they are recorded, so a material
 * changed or a texture lost in between makes a difference. A list works only while it exists and
 * is added to the camera. Temporary textures come from a pool and go back to it.
 */
#include "Studio.h"
#include "engine/draw/CommandList.h"
#include "engine/draw/Shader.h"

namespace engine {
namespace {

// Turns red to green, green to blue and blue to red.
Shader& Rotating() {
  // The swizzle brga puts blue into red, red into green and green into blue, so (1, 0, 0) becomes
  // (0, 1, 0).
  return Shader::Add("Rotating", R"(
#cull Off
#depth Always ReadOnly
passed vec2 uv;
#vertex
void main() {
  uv = uv0.xy;
  gl_Position = WholeTarget();
}
#fragment
uniform sampler2D _MainTex;
void main() { result = texture(_MainTex, uv).brga; })");
}

TEST_F(Studio, CommandsRunAtTheirPoint) {
  auto red = Colored({1, 0, 0}), veil = Colored({0, 0, 0, 0}, "Unlit");
  Place(Mesh::Square(), red.get(), {0, 0, 5}, 2);
  Place(Mesh::Square(), veil.get(), {0, 0, 0}, 1);
  Material rotating(&Rotating());
  // Before the opaque things there is only the green background to turn blue, and the red square
  // is then drawn over it unturned. The later points turn both.
  struct Case {
    CameraPoint point;
    Color32 center, corner; // over a green background
  } cases[] = {
      {CameraPoint::BeforeOpaque, Red, Blue},
      {CameraPoint::AfterOpaque, Green, Blue},
      {CameraPoint::AfterTransparent, Green, Blue},
      {CameraPoint::AfterEverything, Green, Blue},
  };
  camera.backgroundColor = Color(0, 1, 0);
  RenderTexture texture(40, 40);
  for (RenderTexture* target : {(RenderTexture*)nullptr, &texture}) {
    camera.target = target;
    for (const Case& test : cases) {
      CommandList commands("rotate");
      commands.Copy(CommandTexture::CameraTarget(), CommandTexture::CameraTarget(), &rotating);
      camera.AddCommands(test.point, commands);
      world.Frame();
      Picture picture = camera.Target().Read();
      EXPECT_EQ(picture.At(20, 20), test.center) << int(test.point);
      EXPECT_EQ(picture.At(2, 2), test.corner) << int(test.point);
    } // a list that is gone runs no more
  }
  world.Frame();
  EXPECT_EQ(camera.Target().Read().At(20, 20), Red);
}

TEST_F(Studio, CommandsUseTemporariesTargetsAndRenderers) {
  static const int half = PropertyId("HalfSize"), shown = PropertyId("Shown");
  auto red = Colored({1, 0, 0}), green = Colored({0, 1, 0});
  MeshRenderer& renderer = Place(Mesh::Square(), red.get(), {}, 2);
  auto depth = std::make_unique<RenderTexture>(20, 20, TextureFormat::Depth);
  auto gone = std::make_unique<Texture>(1, 1);

  CommandList commands("map");
  // Negative sizes divide the camera's: -2 makes 20 of 40 pixels, which matches the depth texture.
  commands.TakeTemporary(half, -2, -2);
  commands.SetTarget(half, depth.get());
  commands.ClearTarget(Color(0, 0, 1), true);
  commands.DrawRenderer(renderer, *green);
  commands.DrawMesh(Mesh::Square(), glm::scale(Matrix4(1), {9, 9, 1}), *red); // no nearer: the first one stays
  commands.SetGlobalTexture(shown, half);
  commands.Copy(gone.get(), CommandTexture::CameraTarget());
  commands.Copy(half, CommandTexture::Screen());
  commands.GiveBackTemporary(half);
  // The recorded copy finds its source gone when it runs, and the commands after it must still
  // work.
  gone.reset();
  green->state = RenderState();
  // Both squares lie at the same depth, which Less refuses, so green stays in the middle and red
  // fills the rest.
  red->state = RenderState{.depthTest = DepthTest::Less};
  camera.AddCommands(CameraPoint::AfterEverything, commands);
  world.Frame();
  EXPECT_EQ(Pixel(20, 20), Green);
  EXPECT_EQ(Pixel(2, 2), Red);
  EXPECT_EQ(GlobalProperties().GetTexture(shown)->Size(), Vector2(20, 20));

  camera.RemoveCommands(CameraPoint::AfterEverything, commands);
  world.Frame();
  EXPECT_EQ(Pixel(20, 20), Red);
  EXPECT_EQ(Pixel(2, 2), Black);
}

TEST_F(Studio, TemporaryTexturesAreUsedAgain) {
  // The handle dies with this statement and gives the texture back, so first serves only for
  // comparing.
  RenderTexture* first = RenderTexture::Temporary(32, 16).get();
  auto again = RenderTexture::Temporary(32, 16), another = RenderTexture::Temporary(32, 16);
  EXPECT_EQ(again.get(), first);
  EXPECT_NE(another, again);
  EXPECT_NE(RenderTexture::Temporary(32, 16, TextureFormat::R8).get(), first);
}

} // namespace
} // namespace engine
