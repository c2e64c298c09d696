/*
 * Checks where cameras see things, how several share the screen, and what happens when one draws
 * or is destroyed in the middle of drawing. Cameras draw in order of depth, each into its part of
 * the screen or into a RenderTexture that a material can show. Where the tests read pixels, the
 * Studio's own view is 4 units on 40 pixels, so one unit is 10 pixels.
 */
#include "Studio.h"
#include "engine/draw/Camera.h"

namespace engine {
namespace {

// Lets another camera draw while it is being drawn.
class Mirror : public MeshRenderer {
 public:
  Ref<Camera> eye;
  void Prepare(const Camera* camera) override {
    // The eye's own drawing may prepare this mirror too; without the comparison each Render would
    // then start another without end.
    if (camera != eye.Get()) eye->Render();
  }
  COMPONENT(Mirror, MeshRenderer)
};

void ExpectNear(const Vector3& a, const Vector3& b, float tolerance = 0.002f) {
  EXPECT_LT(length(a - b), tolerance) << a.x << ' ' << a.y << ' ' << a.z << " is not " << b.x << ' ' << b.y << ' '
                                      << b.z;
}

TEST_F(Studio, CameraFindsPointsOnTheScreenAndBack) {
  screen.Resize(200, 100);
  camera.Object().SetLocalPosition({1, 2, 3});
  camera.Object().SetLocalScale({3, 3, 3}); // does not count
  // At 90 degrees half the height of the view equals the distance, so 10 units aside at distance
  // 10 are 50 pixels.
  camera.fieldOfView = 90;

  struct Case {
    bool isOrthographic;
    float turn; // about y
    // The screen place counts pixels from the bottom left and has the distance along the view as
    // its z. Without perspective, 2 units are 50 pixels here.
    Vector3 world, screen;
  } cases[] = {
      {false, 0, {1, 2, 13}, {100, 50, 10}},
      {false, 0, {11, 12, 13}, {150, 100, 10}},
      {false, 0, {-19, 2, 13}, {0, 50, 10}},
      {false, 90, {11, 2, -7}, {150, 50, 10}}, // looks to the right: what was behind is at its right
      {true, 0, {1, 2, 13}, {100, 50, 10}},
      {true, 0, {3, 4, 5}, {150, 100, 2}},
      {true, 180, {3, 4, 1}, {50, 100, 2}},
  };
  for (const Case& test : cases) {
    camera.isOrthographic = test.isOrthographic;
    camera.Object().SetLocalEulerAngles({0, test.turn, 0});
    ExpectNear(camera.WorldToScreen(test.world), test.screen);
    ExpectNear(camera.ScreenToWorld(test.screen), test.world);
    Ray ray = camera.ScreenToRay(Vector2(test.screen));
    ExpectNear(Normalized(test.world - ray.origin), ray.direction);
    EXPECT_NEAR(camera.DistanceTo(ray.origin), camera.nearPlane, 1e-3f);
  }
}

TEST_F(Studio, ObliqueProjectionCutsAtThePlaneAndKeepsPlaces) {
  camera.isOrthographic = false;
  // Only what is more than 5 above the ground of the view and turned a little is seen.
  Vector4 plane(Normalized(Vector3(0, 0.2f, 1)), -5);
  Matrix4 oblique = camera.ObliqueProjection(plane), plain = camera.Projection();
  for (Vector3 point : {Vector3(0, 0, 5.2f), Vector3(1, 2, 4), Vector3(-1, -1, 6), Vector3(2, 1, 40)}) {
    Vector4 cut = oblique * Vector4(point, 1), whole = plain * Vector4(point, 1);
    EXPECT_NEAR(cut.x / cut.w, whole.x / whole.w, 1e-5f);
    // OpenGL cuts where z is below -w, so the given plane takes the place of the near plane. For
    // (0, 0, 5.2) it gives 5.10 - 5, which is kept; for (1, 2, 4) it gives 4.31 - 5, which is cut.
    EXPECT_EQ(dot(plane, Vector4(point, 1)) > 0, cut.z > -cut.w);
    EXPECT_LT(cut.z, cut.w);
  }
}

TEST_F(Studio, CamerasShareTheScreenByDepthLayerAndPart) {
  auto red = Colored({1, 0, 0}), green = Colored({0, 1, 0});
  Place(Mesh::Square(), red.get(), {}, 4);
  Place(Mesh::Square(), green.get(), {}, 1).Object().SetLayer(5);
  camera.layers = 1;
  auto& above = SceneObject::Create("above").Add<Camera>();
  above.Object().SetLocalPosition({0, 0, -10});
  above.isOrthographic = true;
  above.orthographicSize = 1;
  above.layers = 1 << 5;
  above.depth = 1;
  // This is the upper right quarter, pixels 20 to 39 both ways. A unit is 10 pixels here too, so
  // the green square covers 25 to 34 and leaves 22 to the background.
  above.viewportCorner = {0.5f, 0.5f};
  above.viewportSize = {0.5f, 0.5f};
  above.backgroundColor = Color(0, 0, 1);
  camera.depth = 0;
  world.Frame();
  EXPECT_EQ(Pixel(10, 10), Red);
  EXPECT_EQ(Pixel(19, 39), Red);
  EXPECT_EQ(Pixel(22, 22), Blue); // its background
  EXPECT_EQ(Pixel(30, 30), Green);

  above.clear = CameraClear::Depth;
  world.Frame();
  EXPECT_EQ(Pixel(22, 22), Red);
  above.SetEnabled(false);
  EXPECT_EQ(Center(), Red);
}

TEST_F(Studio, CameraDrawsIntoTextureForAnother) {
  RenderTexture monitor(16, 16, TextureFormat::RgbaHalf);
  Material shows("Unlit");
  shows.SetTexture(mainTextureId, &monitor);
  Place(Mesh::Square(), &shows, {}, 4);
  auto& filming = SceneObject::Create("filming").Add<Camera>();
  filming.depth = -1;
  // Without layers it sees nothing, so its picture is plain background.
  filming.layers = 0;
  filming.target = &monitor;
  filming.backgroundColor = Color(0, 1, 0);
  EXPECT_EQ(Center(), Green);
  EXPECT_EQ(RenderTarget{&monitor}.Read().At(3, 3), Green);
  filming.target = nullptr;
  filming.SetEnabled(false);
  EXPECT_EQ(Center(), Green); // keeps its last picture
}

TEST_F(Studio, CameraDrawsAsItselfAfterAnotherOneDrewForIt) {
  auto red = Colored({1, 0, 0});
  RenderTexture reflection(16, 16);
  auto& eye = SceneObject::Create("eye").Add<Camera>();
  eye.Object().SetLocalPosition({100, 0, 0});
  eye.SetEnabled(false);
  eye.target = &reflection;
  auto& mirror = SceneObject::Create("mirror").Add<Mirror>();
  mirror.mesh = &Mesh::Square();
  mirror.materials = {red.get()};
  mirror.eye = &eye;
  // Rendering the eye changes the target and the view in the middle of the first camera's drawing.
  // That camera must get its own back, or the red square would miss the screen.
  EXPECT_EQ(Center(), Red);
}

TEST_F(Studio, CameraMayBeDestroyedWhileItDraws) {
  for (auto* moment : {&Camera::onBeforeRender, &Camera::onAfterRender}) {
    Ref<Camera> drawing = &SceneObject::Create("short-lived").Add<Camera>();
    // The event belongs to all cameras, so while this is connected it destroys whichever one
    // draws. The connection lasts for one turn of the loop.
    Connection listening = moment->Connect({&world, [](Camera& camera) { DestroyNow(&camera.Object()); }});
    drawing->Render();
    EXPECT_FALSE(drawing);
  }
}

} // namespace
} // namespace engine
