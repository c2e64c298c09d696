/*
 * Tests shadows, the choice of a light for a camera, and lens flares by the brightness of single
 * pixels. The Shadows fixture builds one scene with a caster, a receiver and a light; its tests
 * change one setting at a time and draw again. The flare test moves a clock by hand, since flares
 * fade with time.
 */
#include "Studio.h"
#include "engine/device/ManualClock.h"
#include "engine/draw/Light.h"
#include "engine/effects/LensFlare.h"
#include "engine/physics/ObjectCollider.h"

namespace engine {
namespace {

// A wall that faces the camera, and before it, to the left, a small thing; the light comes from the left.
class Shadows : public Studio {
 protected:
  // The light turns 45 degrees to the right, so a shadow moves one unit sideways for each unit of
  // depth. The thing covers x from -0.75 to -0.25, its shadow on the wall one unit behind 0.25 to
  // 0.75, which is pixels 22 to 27. Black ambient light keeps that spot dark.
  Shadows() {
    GlobalProperties().SetColor(PropertyId("AmbientColor"), Color::Black);
    light.Object().SetLocalEulerAngles({0, 45, 0});
    light.intensity = 2;
    light.shadowResolution = 256;
    thing.Object().SetLayer(20);
  }
  bool IsDark() {
    // Draws a new frame, which the Pixel calls after IsDark() then read.
    world.Frame();
    return Pixel(25, 20).g < 50;
  }

  std::unique_ptr<Material> white = Colored({1, 1, 1}, "Lit");
  MeshRenderer& wall = Place(Mesh::Square(), white.get(), {0, 0, 1}, 4);
  MeshRenderer& thing = Place(Mesh::Square(), white.get(), {-0.5f, 0, 0}, 0.5f);
  Light& light = SceneObject::Create("light").Add<Light>();
};

TEST_F(Shadows, FallFromWhatCastsThemOnWhatReceivesThem) {
  EXPECT_TRUE(IsDark());
  EXPECT_GT(Pixel(35, 20).g, 200);
  EXPECT_GT(Pixel(15, 20).g, 200); // the thing itself
  light.shadowStrength = 0.5f;
  EXPECT_FALSE(IsDark());
  EXPECT_LT(Pixel(25, 20).g, 200);
  light.shadowStrength = 1;

  wall.receivesShadow = false;
  EXPECT_FALSE(IsDark());
  wall.receivesShadow = true;
  thing.castsShadow = ShadowCasting::Off;
  EXPECT_FALSE(IsDark());
  thing.castsShadow = ShadowCasting::Only;
  EXPECT_TRUE(IsDark());
  EXPECT_GT(Pixel(15, 20).g, 200); // the wall behind it
  // The layers are a bit mask: 1 holds layer 0 alone, 1 << 20 the thing's layer 20.
  light.layers = 1;                // not the thing's
  EXPECT_FALSE(IsDark());
  light.layers = 1 << 20; // the wall is no caster, and beyond all of them
  EXPECT_TRUE(IsDark());
  {
    // Holds until the brace, so that the check of the resolution below runs with shadows on again.
    ScopedValue off(Light::areShadowsOn, false);
    EXPECT_FALSE(IsDark());
  }
  light.shadowResolution = 0;
  EXPECT_FALSE(IsDark());
}

TEST_F(Shadows, EachCameraSeesByALightOfItsLayers) {
  auto& other = SceneObject::Create("other").Add<Light>();
  other.color = {1, 0, 0};
  other.layers = 1 << 20;
  world.Frame();
  // No green means that the red light alone is used here, not both together.
  EXPECT_EQ(Pixel(35, 20).g, 0);
  // The camera now shares no layer with the red light, so the white one serves.
  camera.layers = 1;
  world.Frame();
  EXPECT_GT(Pixel(35, 20).g, 200);
  light.layers = 2;
  world.Frame();
  EXPECT_EQ(Pixel(35, 20), Black);
}

TEST_F(Studio, FlaresLieOnTheLineThroughTheMiddleUntilSomethingIsBefore) {
  ManualClock clock;
  Material white("Unlit");
  camera.isOrthographic = false;
  camera.fieldOfView = 90;
  auto& flare = SceneObject::Create("sun").Add<LensFlare>();
  flare.materials = {&white};
  flare.fadeSpeed = 2;
  flare.spots = {{0, 0.1f, {1, 0, 0, 1}}, {2, 0.1f, {0, 1, 0, 1}}};
  // The sun stands opposite to where it shines, at (1, 0, 2). With 90 degrees of view that is half
  // way to the edge, pixel 30; the spot at 2 lies mirrored at pixel 10.
  flare.Object().SetRotation(LookRotation({-1, 0, -2})); // it stands half way to the right
  auto pass = [&](double seconds) {
    clock.Pass(seconds);
    world.Frame();
  };
  pass(0.3);
  // 0.3 seconds at a speed of 2 make 0.6 of the full brightness; the next 0.3 reach the limit of
  // 1.
  EXPECT_NEAR(Pixel(30, 20).r, 0.6 * 255, 2);
  pass(0.3);
  EXPECT_EQ(Pixel(30, 20), Red);
  EXPECT_EQ(Pixel(10, 20), Green);
  auto& lid = camera.Object().Add<BoxCollider>();
  lid.isTrigger = true;
  lid.size = {1, 1, 0.01f};
  lid.center = {0, 0, 0.02f};
  pass(0.6);
  EXPECT_EQ(Pixel(30, 20), Black);
  lid.SetEnabled(false);
  pass(0.6);
  EXPECT_EQ(Pixel(30, 20), Red);
  // At (3, 0, 1) the sun is outside the picture, and nothing may stick to its edge.
  flare.Object().SetRotation(LookRotation({-3, 0, -1}));
  pass(0.6);
  EXPECT_EQ(Pixel(39, 20), Black);
}

} // namespace
} // namespace engine
