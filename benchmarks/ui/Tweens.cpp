/*
 * Measures what a frame costs while a thousand tweens run, for one type of action at a time. The
 * objects are set up before the timed loop, so that only the passing of the clock and the frame
 * itself are counted.
 */
#include <benchmark/benchmark.h>

#include "engine/device/ManualClock.h"
#include "engine/objects/World.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/graphics/Image.h"
#include "ui/tweens/TweenGroup.h"

namespace {

using Type = TweenAction::ActionType;

// A thousand objects, each with a group that moves back and forth for ever.
void RunTweens(benchmark::State& state, Type type) {
  engine::ManualClock clock;
  engine::World world;
  for (int i = 0; i < 1000; i++) {
    engine::SceneObject& object = engine::SceneObject::Create("object");
    // The two alpha types get the component whose alpha they change; scale and angle belong to the
    // object itself.
    if (type == Type::UICanvasGroupAlpha) object.Add<engine::CanvasGroup>();
    if (type == Type::UIGraphicAlpha) object.Add<engine::Image>();
    auto& group = object.Add<TweenGroup>();
    TweenAction& tween = group.tweenArray.emplace_back(type);
    tween.to = 1;
    tween.animType = Tween::AnimType::PingPong;
    group.PlayTweens();
  }
  for (auto _ : state) {
    // Each frame advances the tweens by a sixtieth of a second, however long the last one really
    // took.
    clock.Pass(1 / 60.0);
    world.Frame();
  }
}

BENCHMARK_CAPTURE(RunTweens, scale, Type::LocalScaleX)
    ->Name("tweens/1000 running, scale")
    ->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(RunTweens, turn, Type::LocalAngleZ)
    ->Name("tweens/1000 running, angle")
    ->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(RunTweens, group, Type::UICanvasGroupAlpha)
    ->Name("tweens/1000 running, alpha of canvas groups")
    ->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(RunTweens, alpha, Type::UIGraphicAlpha)
    ->Name("tweens/1000 running, alpha of pictures")
    ->Unit(benchmark::kMicrosecond);

} // namespace
