/*
 * Moves one object about and checks the ribbon it draws, then checks the components that turn its
 * particles or carry them to a target. MoveTo places the object and lets time pass, and Points
 * then reads the length of the ribbon from the mesh on show. The particle tests make their
 * particles with AddParticle and either call the component's own hook or let Pass run the frames.
 */
#include "engine/draw/Camera.h"
#include "engine/math/Rotations.h"
#include "stage/effect/ParticleBillboard.h"
#include "stage/effect/ParticleLookAtVelocity.h"
#include "stage/effect/TargetLine.h"
#include "stage/effect/Trail.h"
#include "tests/stage/effect/EffectStage.h"

using engine::SceneObject;
using engine::Vector3;

namespace {

class TrailTest : public EffectStage {
 protected:
  // Points: two corners each.
  size_t Points() const { return renderer.ShownMesh()->VertexCount() / 2; }
  void MoveTo(float x, double seconds = 0.02) {
    object.SetPosition({x, 0, 0});
    Pass(seconds);
  }

  // The order of these three counts: the object must exist before the renderer and the trail are
  // added to it.
  SceneObject& object = SceneObject::Create("weapon");
  engine::MeshRenderer& renderer = object.Add<engine::MeshRenderer>();
  Trail& trail = object.Add<Trail>();
};

engine::ParticleSystem& AddParticle(SceneObject& object, const engine::Particle& particle) {
  auto& system = object.GetOrAdd<engine::ParticleSystem>();
  // Only the first call makes an emitter; a second one adds its particle to the same system.
  if (system.emitters.empty()) system.emitters.emplace_back().life = 100;
  system.Emit(0, 1);
  // Emit takes no particle, so the wanted values are written into the newest one. Only velocity,
  // rotation and spin are taken over.
  engine::Particle& made = system.Particles().back();
  made.velocity = particle.velocity;
  made.rotation = particle.rotation;
  made.spin = particle.spin;
  return system;
}

} // namespace

TEST_F(TrailTest, FollowsAMovementAndFadesAway) {
  MoveTo(0);
  MoveTo(0.05f); // too little
  EXPECT_FALSE(trail.isAlive());
  MoveTo(1);
  EXPECT_TRUE(trail.isAlive());
  EXPECT_EQ(Points(), 0u); // one point is no ribbon
  MoveTo(2);
  EXPECT_EQ(Points(), 2u);
  MoveTo(3);
  // Both gaps are filled: from the first to the second point, and from there to the third.
  EXPECT_EQ(Points(), 7u);
  // Leaps between 0 and 2 are each long enough for a point. With filled gaps, 30 of them would go
  // far beyond 32 if old points stayed.
  for (int i = 0; i < 30; i++) MoveTo(float(i % 2) * 2);
  EXPECT_LE(Points(), 32u);

  // The ribbon outlives the switch: some of it is left after 0.2 seconds, nothing after 0.53.
  trail.SetActive(false);
  MoveTo(9, 0.2);
  EXPECT_TRUE(trail.isAlive());
  MoveTo(10, 0.33);
  EXPECT_FALSE(trail.isAlive());
  EXPECT_EQ(Points(), 0u);
}

TEST_F(TrailTest, BeginsAnewWithItsObject) {
  for (int i = 0; i < 4; i++) MoveTo(float(i));
  const size_t points = Points();
  EXPECT_GT(points, 2u);
  object.SetActive(false);
  EXPECT_FALSE(trail.isAlive());
  object.SetPosition({50, 0, 0});
  object.SetActive(true);
  // The same steps as before, 50 further on. A point left over from the first run, or a ribbon
  // across the leap from 3 to 50, would change the count.
  for (int i = 0; i < 4; i++) MoveTo(50 + float(i));
  EXPECT_EQ(Points(), points);
}

// Time stands still, or the object has no size: there is nothing to divide by.
TEST_F(TrailTest, StandsTimeAndScaleOfNothing) {
  for (int i = 0; i < 5; i++) MoveTo(float(i), 0);
  EXPECT_EQ(Points(), 0u);
  object.SetActive(false);
  // The scale changes while the object is off, so the trail starts anew with it.
  object.SetLocalScale({0, 0, 0});
  object.SetActive(true);
  for (int i = 0; i < 5; i++) MoveTo(float(i));
  EXPECT_LE(Points(), 5u); // none between them
}

TEST_F(TrailTest, ParticlesLookWhereTheyFly) {
  engine::Particle flying, resting;
  flying.velocity = {1, 0, 0};
  resting.velocity = {0, 0, 0};
  resting.rotation = {7, 8, 9};
  AddParticle(object, flying);
  auto& system = AddParticle(object, resting);
  object.Add<ParticleLookAtVelocity>().OnLateFrame();
  // Yaw 90 turns forward, which is z, to x. The resting particle has no direction and keeps its
  // rotation.
  EXPECT_NEAR(system.Particles()[0].rotation.y, 90, 0.01);
  EXPECT_EQ(system.Particles()[1].rotation, Vector3(7, 8, 9));
}

TEST_F(TrailTest, ParticlesFaceTheCameraThatDrawsThem) {
  object.SetLocalRotation(engine::FromEuler({0, 30, 0}));
  engine::Particle rolled;
  rolled.rotation.z = 20;
  auto& system = AddParticle(object, rolled);
  auto& billboard = object.Add<ParticleBillboard>();
  auto& camera = SceneObject::Create("camera").Add<engine::Camera>();
  camera.Object().SetLocalRotation(engine::FromEuler({10, 70, 0}));
  // Keeping the roll must be tried first, as the other case overwrites the 20 with 0.
  for (const bool keepsRoll : {true, false}) {
    billboard.enableRotateZ = keepsRoll;
    // The billboard writes the rotation that it reads the roll from, so a second call shows
    // whether anything adds up.
    for (int i = 0; i < 2; i++) billboard.OnBeforeDrawn(system, camera);
    const engine::Quaternion inWorld = object.Rotation() * engine::FromEuler(system.Particles()[0].rotation);
    EXPECT_LT(engine::AngleBetween(inWorld * engine::Forward, camera.Object().Forward()), 0.1f);
    EXPECT_NEAR(system.Particles()[0].rotation.z, keepsRoll ? 20 : 0, 0.1);
  }
}

TEST_F(TrailTest, ParticlesFlyAlongAnArcToTheirTarget) {
  auto& system = AddParticle(object, {});
  auto& line = object.Add<TargetLine>();
  const auto place = [&] { return object.ToWorld(system.Particles()[0].position); };
  line.OnFrame();
  EXPECT_EQ(place(), Vector3(0, 0, 0)); // nobody has started it
  // From 0 to 4 in 0.4 seconds: after two steps of 0.1 it is about halfway and near the top of an
  // arc about 1 high.
  line.Setup({{0, 0, 0}, {4, 0, 0}, 0.4f, 1});
  clock.SetTargetFrameRate(10);
  Pass(0);
  for (int i = 0; i < 2; i++) Pass(0.1);
  EXPECT_GT(place().x, 1.5f);
  EXPECT_GT(place().y, 0.9f);
  // Six steps make 0.6 seconds, more than the flight takes, and it must not fly past its target.
  for (int i = 0; i < 4; i++) Pass(0.1);
  EXPECT_NEAR(place().x, 4, 1e-4);
  line.Setup({{0, 0, 0}, {9, 0, 0}, 0, 1}); // at once
  Pass(0.01);
  EXPECT_NEAR(place().x, 9, 1e-4);
}
