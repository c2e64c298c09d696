/*
 * Measures posing a skeleton of 32 bones for one frame, through an Animator and by a plain loop
 * over the same curves. Figure builds the objects, the clip and a state machine with a single
 * state. Both benchmarks count bones as items, so their rates can be set side by side.
 */
#include <benchmark/benchmark.h>

#include "engine/math/Rotations.h"
#include "engine/motion/Animator.h"
#include "engine/objects/World.h"

namespace engine {
namespace {

constexpr int BoneCount = 32;
constexpr float FrameTime = 1.0f / 60;

// A figure with a motion of ten keys for each of its bones.
struct Figure {
  Figure() {
    for (int key = 0; key < 10; key++) clip.times.push_back(float(key) / 9);
    clip.loops = true;
    for (int i = 0; i < BoneCount; i++) {
      // Every fourth bone hangs on the figure itself and the others on the bone before, which
      // gives eight chains of four.
      bones.push_back(&SceneObject::Create("bone" + std::to_string(i), i % 4 ? bones.back() : &object));
      PlaceTrack track;
      // Walks up from the bone and puts each name in front, without the figure's own: bone6 gets
      // bone4/bone5/bone6.
      for (SceneObject* at = bones.back(); at != &object; at = at->Parent()) {
        track.path = at->Name() + (track.path.empty() ? "" : "/") + track.path;
      }
      for (int key = 0; key < 10; key++) track.rotations.push_back(AngleAxis(float(key * i % 90), Up));
      clip.places.push_back(track);
    }
    AnimatorState state;
    state.name = "idle";
    state.clip = &clip;
    machine.layers = {{"Base Layer", 1, {state}}};
  }

  // Members are initialised in this order, so the world exists before Create makes the figure.
  World world;
  AnimationClip clip;
  StateMachine machine;
  SceneObject& object = SceneObject::Create("figure");
  std::vector<SceneObject*> bones;
};

void PoseByAnimator(benchmark::State& state) {
  Figure figure;
  auto& animator = figure.object.Add<Animator>();
  animator.SetController(&figure.machine);
  for (auto _ : state) animator.Evaluate(FrameTime);
  state.SetItemsProcessed(state.iterations() * BoneCount);
}
BENCHMARK(PoseByAnimator);

// The least that anybody pays for the same curves.
void PoseByBareLoop(benchmark::State& state) {
  Figure figure;
  float time = 0;
  for (auto _ : state) {
    time = figure.clip.Wrap(time + FrameTime);
    AnimationClip::Moment moment = figure.clip.At(time);
    for (size_t i = 0; i < figure.bones.size(); i++) {
      // Tracks and bones were pushed in the same loop, so index i means the same bone in both.
      figure.bones[i]->SetLocalRotation(ValueAt(figure.clip.places[i].rotations, moment));
    }
  }
  state.SetItemsProcessed(state.iterations() * BoneCount);
}
BENCHMARK(PoseByBareLoop);

} // namespace
} // namespace engine
