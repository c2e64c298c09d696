/*
 * Times frames in which twelve figures turn their heads and their hair swings after them. Ten
 * frames pass before the loop; then each round turns all heads and runs the world for one frame.
 */
#include <benchmark/benchmark.h>

#include "engine/math/Rotations.h"
#include "engine/objects/World.h"
#include "stage/rig/Swinger.h"

namespace Kavik {
namespace {

using engine::SceneObject;

constexpr int Figures = 12;

// As much hair and skirt as figures have, on a head that turns: eight chains of four bones that keep out of a body of
// eight capsules.
struct Figure {
  Figure() {
    // Inactive while it is built, so that the swinger wakes only when all its chains and colliders
    // are there.
    object.SetActive(false);
    // Each bone is a child of the one before, and the head ends up as the sixth.
    for (int depth = 0; depth < 6; depth++) head = &SceneObject::Create("bone", head);
    auto& data = object.Add<Swinger>().data;
    std::vector<engine::Ref<SwingerCollision::Base>> body;
    for (int i = 0; i < 8; i++) body.push_back(&SceneObject::Create("limb", &object).Add<SwingerCollision::Capsule>());
    for (int i = 0; i < 8; i++) {
      auto& chain = data.rootDatas.emplace_back();
      chain.colliders = body;
      for (SceneObject* bone = head; chain.bones.size() < 4;) {
        bone = &SceneObject::Create("hair", bone);
        // The chains leave the head 45 degrees apart, so that eight fill the circle: chain 2
        // points to 90.
        bone->SetLocalPosition(engine::AngleAxis(float(i) * 45, engine::Up) * engine::Forward * 0.1f);
        chain.bones.emplace_back().target = bone;
      }
    }
    object.SetActive(true);
  }

  // Has to stand before the head, which starts as its address.
  SceneObject& object = SceneObject::Create("figure");
  SceneObject* head = &object;
};

void HairSwings(benchmark::State& state) {
  engine::World world;
  std::vector<Figure> figures(Figures);
  for (int i = 0; i < 10; i++) world.Frame();
  float angle = 0;
  for (auto _ : state) {
    // One angle runs on through all figures: each is turned a degree further than the one before,
    // and each by 12 degrees from frame to frame.
    for (Figure& figure : figures) figure.head->SetLocalRotation(engine::AngleAxis(angle += 1, engine::Up));
    world.Frame();
  }
  state.SetItemsProcessed(state.iterations() * Figures);
}
BENCHMARK(HairSwings)->Name("swing/12 figures")->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace Kavik
