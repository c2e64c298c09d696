/*
 * Times a ray cast and a trigger step in a world of 200 boxes and capsules. Crowd scatters them
 * with a fixed seed, so both benchmarks start from the same arrangement.
 */
#include <array>

#include <benchmark/benchmark.h>

#include "engine/math/Random.h"
#include "engine/math/Rotations.h"
#include "engine/physics/PhysicsWorld.h"

namespace engine {
namespace {

PhysicsWorld Crowd(int count) {
  PhysicsWorld world;
  Random random(1);
  auto point = [&](float size) {
    return Vector3(random.Float(-size, size), random.Float(-size, size), random.Float(-size, size));
  };
  for (int i = 0; i < count; i++) {
    // Odd numbers become boxes and even ones capsules. The flag for every tenth shape therefore
    // falls on capsules only, 20 of them among 200.
    bool box = i % 2;
    world.Add({box ? CollisionShape::Box(point(20), FromEuler(point(180)), {1, 2, 1})
                   : CollisionShape::Capsule(point(20), FromEuler(point(180)), 0.5f, 2),
               0, i % 10 == 0, nullptr});
  }
  return world;
}

void RayThroughCrowd(benchmark::State& state) {
  PhysicsWorld world = Crowd(200);
  std::array<CastHit, 8> hits;
  for (auto _ : state) benchmark::DoNotOptimize(world.RayCast({-30, 0, 0}, Right, hits));
}
BENCHMARK(RayThroughCrowd);

void TriggerStepInCrowd(benchmark::State& state) {
  PhysicsWorld world = Crowd(200);
  for (auto _ : state) world.Step([](const TriggerNotice&) {});
}
BENCHMARK(TriggerStepInCrowd);

} // namespace
} // namespace engine
