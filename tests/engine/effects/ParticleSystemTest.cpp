/*
 * Tests how particles are born, fly, are drawn and end. The Particles fixture holds a system that
 * waits for Play() and a clock that moves only when told. Tests of numbers call Simulate() with
 * steps of their own, while tests of pixels go through Pass(), which moves the clock and draws
 * frames. Between rounds the tests clear, stop and play the system, so that each round begins
 * anew.
 */
#include <gtest/gtest.h>

#include "engine/device/ManualClock.h"
#include "engine/effects/ParticleSystem.h"
#include "tests/engine/draw/Studio.h"

namespace engine {
namespace {

class Particles : public Studio {
 protected:
  Particles() {
    system.materials = {white.get()};
    system.playsAtStart = false;
  }
  // The system gets a copy, so a later change has to go to system.emitters[0] and not to the
  // emitter passed in.
  ParticleEmitter& Use(ParticleEmitter emitter) { return system.emitters = {emitter}, system.emitters[0]; }
  void Pass(double seconds, double step = 0.1) {
    // The small amount taken off keeps a rounding error from adding a frame: Pass(0.1) draws
    // exactly one.
    for (double end = clock.realTime + seconds - 1e-6; clock.realTime < end;) {
      clock.Pass(step);
      world.Frame();
    }
  }

  ManualClock clock;
  std::unique_ptr<Material> white = std::make_unique<Material>("Unlit");
  ParticleSystem& system = SceneObject::Create("effect").Add<ParticleSystem>();
};

TEST_F(Particles, AsManyAreBornAtAnyFrameRate) {
  ParticleEmitter emitter;
  emitter.rate = 7;
  // The second burst repeats every 0.1 seconds from 0.3 until the run ends at 1: seven times two
  // particles.
  emitter.bursts = {{0, 5}, {0.3f, 2, 0.1f}};
  // Longer than the test, so that none dies and the number left is the number born.
  emitter.life = 100;
  system.duration = 1;
  for (double step : {1 / 60.0, 0.1, 0.24}) {
    for (bool loops : {false, true}) {
      Use(emitter);
      system.loops = loops;
      system.startDelay = 0.5f;
      system.Clear();
      system.Stop();
      system.Play();
      // After the delay of 0.5, 3.5 seconds leave three runs of one second. The added 0.001 saves
      // a step that rounding would lose. Steps of 0.24 don't fit evenly: 14 of them make 3.36
      // seconds, hence the bounds for loops.
      for (int i = 0; i < int(3.5 / step + 0.001); i++) system.Simulate(float(step));
      // Within a step of the end, a loop may have begun its next burst or not.
      size_t aRun = 7 + 5 + 7 * 2;
      if (loops) {
        EXPECT_GE(system.Particles().size(), aRun * 3 - 10) << step;
        EXPECT_LE(system.Particles().size(), aRun * 3 + 6) << step;
      } else {
        EXPECT_EQ(system.Particles().size(), aRun) << step;
      }
      EXPECT_EQ(system.IsPlaying(), loops);
    }
  }
}

TEST_F(Particles, FlyAsTheirEmitterSaysWhateverTheStep) {
  ParticleEmitter emitter;
  emitter.bursts = {{0, 1}};
  emitter.life = 2;
  emitter.speed = {4, 4, Curve::Linear(0, 1, 1, 0)}; // 4 metres in all, when it stands at the end
  emitter.move = {1, 0, 0};
  emitter.gravity = -2;
  emitter.spin = 90;
  Use(emitter);
  for (float step : {0.02f, 0.05f, 0.25f}) {
    system.Clear();
    system.Stop();
    system.Play();
    // The limit lies just below 1, so that rounding in the sum doesn't add a step.
    for (float time = 0; time < 0.999f; time += step) system.Simulate(step);
    ASSERT_EQ(system.Particles().size(), 1u);
    const Particle& particle = system.Particles()[0];
    EXPECT_NEAR(particle.left, 1, 1e-3f);
    EXPECT_NEAR(particle.position.y, 4 - 1 - 1, 0.01f) << step; // 4t - t² - gravity
    // The curve slows the move as well: over a life of 2 the speed is 1 - t/2, which makes t -
    // t²/4, or 0.75 after one second.
    EXPECT_NEAR(particle.position.x, 0.75f, 0.01f) << step;
    EXPECT_NEAR(particle.rotation.z, 90, 0.1f);
  }
  system.Particles()[0].left = 0.01f; // from outside
  // The step is longer than the 0.01 seconds left, so the particle dies within it.
  system.Simulate(0.02f);
  EXPECT_EQ(system.Particles().size(), 0u);
}

TEST_F(Particles, StayInTheWorldOrGoWithTheirObject) {
  ParticleEmitter emitter;
  emitter.bursts = {{0, 1}};
  emitter.life = 9;
  Use(emitter);
  for (ParticleSpace space : {ParticleSpace::World, ParticleSpace::Local}) {
    system.Object().SetPosition({0, 0, 0});
    system.space = space;
    system.Clear();
    system.Stop();
    system.Play();
    Pass(0.1);
    // Moves the object after the birth: a particle in the world stays at pixel 20, a local one
    // goes along to pixel 30.
    system.Object().SetPosition({1, 0, 0});
    Pass(0.1);
    EXPECT_FLOAT_EQ(system.WorldBounds().center.x, space == ParticleSpace::World ? 0 : 1);
    EXPECT_EQ(Pixel(20, 20) == Color32(255, 255, 255), space == ParticleSpace::World);
    EXPECT_EQ(Pixel(30, 20) == Color32(255, 255, 255), space == ParticleSpace::Local);
  }
}

TEST_F(Particles, AreDrawnWithTheirColourPictureAndTurn) {
  Picture sheet{4, 4, std::vector<Color32>(16)};
  // Each pixel is one picture of the sheet, and its red tells which: index times 16.
  for (int i = 0; i < 16; i++) sheet.pixels[size_t(i)] = Color32(uint8_t(i * 16), 0, 0);
  Texture digits(sheet);
  // Keeps neighbouring pictures from mixing, which would blur the numbers.
  digits.SetFilter(TextureFilter::Point);
  white->SetTexture(mainTextureId, &digits);
  ParticleEmitter emitter;
  emitter.bursts = {{0, 1}};
  emitter.columns = emitter.rows = 4;
  emitter.size = {2, 2, Curve::Linear(0, 1, 1, 0)};
  emitter.life = 1;
  Use(emitter);
  for (int frame : {0, 3, 4, 15}) {
    // The start is a fraction of the whole sheet: one of 16 pictures is 0.0625.
    system.emitters[0].startFrame = float(frame) * 0.0625f;
    system.Clear();
    system.Stop();
    system.Play();
    Pass(0.1);
    // Read like a page: the first picture is the upper left one.
    EXPECT_EQ(Pixel(20, 20).r, ((3 - frame / 4) * 4 + frame % 4) * 16) << frame;
    EXPECT_EQ(Pixel(28, 20).r, Pixel(20, 20).r);
  }
  Pass(0.5);
  // After 0.6 of its life the size is 0.8, which ends at pixel 24.
  EXPECT_EQ(Pixel(28, 20), Black); // it shrinks
  Pass(0.5);
  EXPECT_FALSE(system.IsPlaying() && system.Particles().size() > 0);

  white->SetTexture(mainTextureId, nullptr);
  emitter.columns = emitter.rows = 1;
  emitter.size = 2;
  emitter.aspect = 0.2f;
  // The aspect makes the particle five times as tall as wide, and the turn lays it on its side, so
  // it reaches pixel 28 across but not upwards.
  emitter.turn = 90;
  emitter.colorFrom = emitter.colorTo = {1, 0, 0, 1};
  Use(emitter);
  system.Stop();
  system.Play();
  Pass(0.1);
  EXPECT_EQ(Pixel(28, 20), Red);
  EXPECT_EQ(Pixel(20, 28), Black);
}

TEST_F(Particles, BeginOnTheSkinOfAModelAndEndWithTheirObject) {
  ParticleEmitter emitter;
  emitter.bursts = {{0, 3}};
  emitter.area = ParticleArea::Skin;
  Use(emitter);
  system.Play();
  Pass(0.1);
  EXPECT_EQ(system.Particles().size(), 0u); // no model yet

  SkinnedVertex vertex;
  vertex.position = {1, 0, 0};
  vertex.boneWeights = {1, 0, 0, 0};
  Mesh mesh;
  mesh.SetVertices(std::vector<SkinnedVertex>{vertex});
  mesh.bindPoses = {Matrix4(1)};
  auto& body = SceneObject::Create("body").Add<SkinnedMeshRenderer>();
  SceneObject& bone = SceneObject::Create("bone");
  bone.SetPosition({0, 5, 0});
  body.mesh = &mesh;
  body.bones = {&bone};
  system.skin = &body;
  system.Object().SetPosition({0, 1, 0});
  // The burst at time 0 went by without a model, so the run has to start again.
  system.Stop();
  system.Play();
  Pass(0.1);
  ASSERT_EQ(system.Particles().size(), 3u);
  // The bone lifts the vertex to (1, 5, 0) in the world; the position is kept relative to the
  // system, which stands at y 1.
  EXPECT_EQ(system.Particles()[0].position, Vector3(1, 4, 0));
  EXPECT_TRUE(system.IsAlive());
  system.Object().SetActive(false);
  EXPECT_FALSE(system.IsAlive());
}

} // namespace
} // namespace engine
