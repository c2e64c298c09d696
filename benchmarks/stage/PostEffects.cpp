/*
 * Times what effects on a camera's picture cost. Each run makes a scene, applies a short code that
 * names the effect, lets a few frames pass and then times whole frames. A plain copy between two
 * textures of the same size gives a measure to compare them with.
 */
#include <benchmark/benchmark.h>

#include "engine/device/Screen.h"
#include "engine/draw/GraphicsContext.h"
#include "engine/objects/World.h"
#include "stage/posteffect/CameraEffect.h"

namespace {

using engine::RenderTexture;

// An empty scene with effects on its picture, as large as on a phone.
struct Scene {
  explicit Scene(const char* code) {
    engine::Screen::Current().Resize(64, 64);
    effect.Initialize(&picture, &depth);
    effect.controller().ApplyCode(code, 0);
    // What happens only in the first frames stays out of the timing.
    for (int i = 0; i < 3; i++) world.Frame();
  }

  // Members are made in the order in which they stand here: the world has to be there before the
  // last one creates its camera object.
  engine::World world;
  RenderTexture picture{1280, 576, engine::TextureFormat::Rgba8, engine::DepthBuffer::No};
  RenderTexture depth{1280, 576, engine::TextureFormat::Depth};
  CameraEffect& effect = engine::SceneObject::Create("camera").Add<engine::Camera>().Object().Add<CameraEffect>();
};

void DrawFrames(benchmark::State& state, const char* code) {
  Scene scene(code);
  for (auto _ : state) {
    scene.world.Frame();
    // Drawing may lag behind the code that orders it; without this the loop would time little more
    // than the orders.
    engine::RenderTarget{&scene.picture}.Read(); // waits until all is drawn
  }
}
BENCHMARK_CAPTURE(DrawFrames, none, "")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(DrawFrames, fxaa, "Fxaa('fade', 1)")->Unit(benchmark::kMillisecond);
void DrawFramesOfLowQuality(benchmark::State& state) {
  // Set before the scene is made, so that its first frames already run with it.
  engine::GlobalKeywords().Set(engine::PropertyId("QUALITY_LOW"), true);
  DrawFrames(state, "Fxaa('fade', 1)");
  // The keyword is global: left on, it would also change the benchmarks that run after this one.
  engine::GlobalKeywords().Set(engine::PropertyId("QUALITY_LOW"), false);
}
BENCHMARK(DrawFramesOfLowQuality)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(DrawFrames, bloom, "Bloom('fade', 1)")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(DrawFrames, depthOfField, "DepthOfField('fade', 1)")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(DrawFrames, blur, "Blur('fade', 1)")->Unit(benchmark::kMillisecond);

// The least that an effect costs: the whole picture once from one texture into another.
void CopyPicture(benchmark::State& state) {
  Scene scene("");
  // Of the same size and format as the scene's picture, so that nothing has to be scaled or
  // converted.
  RenderTexture other(1280, 576, engine::TextureFormat::Rgba8, engine::DepthBuffer::No);
  for (auto _ : state) {
    engine::CopyTexture(&scene.picture, {&other});
    engine::RenderTarget{&other}.Read();
  }
}
BENCHMARK(CopyPicture)->Unit(benchmark::kMillisecond);

} // namespace
