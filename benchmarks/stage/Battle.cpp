/*
 * Measures the battle's stage in two ways. One benchmark switches the camera off and times the
 * frames of twelve characters with ten effects; the other times frames of the square that are
 * drawn to the end, with ten characters or none. Both set up a world and its managers themselves
 * and move a manual clock, so that game time goes on in even steps however long a frame takes.
 */
#include <benchmark/benchmark.h>

#include "benchmarks/ui/FrameWork.h"
#include "engine/device/ManualClock.h"
#include "engine/device/Screen.h"
#include "engine/draw/GraphicsContext.h"
#include "engine/math/Rotations.h"
#include "engine/text/Format.h"
#include "stage/effect/EffectManagerEx.h"
#include "stage/objects/CharacterObject.h"
#include "stage/render/InGameQualitySettings.h"
#include "stage/render/RenderManager.h"
#include "stage/scene/StageGroundManager.h"
#include "tests/gallery/BattleContent.h"

namespace {

using engine::SceneObject;

// As many as a battle of three players has, all in motion, under effects that go on.
void CharactersAndEffects(benchmark::State& state) {
  engine::Screen::Current().Resize(64, 64);
  engine::ManualClock clock;
  engine::World world;
  gallery::BattleContent content("content", "build/content/drawn");
  content.AddManagers(SceneObject::Create("main"));
  RenderManager::instance()->mainCamera->SetEnabled(false); // drawing isn't measured
  std::vector<CharacterObject*> characters;
  for (int i = 0; i < 12; i++) {
    const std::string model = engine::Format("chr_{0:D3}_001_01", i + 1);
    // Four in a row, 1.5 apart: character 5 stands at x = 1.5 and z = 1.5.
    characters.push_back(content.AddCharacter(model, {float(i % 4) * 1.5f, 0, float(i / 4) * 1.5f}, 0));
  }
  const std::string effects[] = {"ef_btl_00000_002_003_00", "ef_btl_00000_000_008_00", "ef_btl_00000_000_001_03",
                                 "ef_btl_poison", "ef_com_00000_003_001_00"};
  for (const std::string& effect : effects) content.LoadEffect(effect);
  // Each of the five effects is made twice, for the first ten characters: effect 0 for characters
  // 0 and 5.
  for (int i = 0; i < 10; i++) EffectManagerEx::instance()->Create(effects[i % 5], &characters[size_t(i)]->Object());

  FrameWork work(world);
  int frames = 0;
  const auto pass = [&] {
    for (size_t i = 0; i < characters.size(); i++) {
      const char* const motions[] = {"atk_atk", "skl_01_atk", "win_01", "buf_01_01"};
      // Each character begins a motion every 90 frames, 7 frames apart from its neighbour:
      // character 0 in frame 0, character 1 in frame 83. With twelve of them the shifts reach 77,
      // so no two begin in the same frame.
      if ((frames + int(i) * 7) % 90 == 0) characters[i]->ActGeneral(motions[i % 4]);
    }
    frames++;
    clock.Pass(1.0 / 60);
    return work.Frame();
  };
  for (int i = 0; i < 90; i++) pass(); // until all effects are at their fullest
  // In the 90 frames before, each character has begun its motion once. The time is what the frame
  // itself reports, not what the loop takes.
  for (auto _ : state) state.SetIterationTime(pass());
}
BENCHMARK(CharactersAndEffects)
    ->Name("stage/12 characters, 10 effects")
    ->UseManualTime()
    ->Iterations(600)
    ->Unit(benchmark::kMillisecond);

// A whole frame of the square, up to its last pixel.
void DrawSquare(benchmark::State& state) {
  engine::Screen::Current().Resize(1136, 640);
  engine::ManualClock clock;
  engine::World world;
  gallery::BattleContent content("content", "build/content/drawn");
  SceneObject& main = SceneObject::Create("main");
  // The managers live on this object, which has to stay if the stage brings another scene.
  main.KeepAcrossScenes();
  content.AddManagers(main);
  content.LoadStage("bg_00_001_01");
  const auto pass = [&] {
    clock.Pass(1.0 / 30);
    world.Frame();
  };
  for (int i = 0; i < 3; i++) pass();
  // Comes after a few frames, which give the stage time to appear.
  StageGroundManager::instance()->OnStageLoaded();
  InGameQualitySettings::instance()->ApplyPostProcess();
  for (int i = 0; i < state.range(0); i++) {
    // Five in a row around the middle, at x = -2.4, -1.2, 0, 1.2 and 2.4; characters 5 to 9 stand
    // one unit farther back.
    content.AddCharacter(engine::Format("chr_{0:D3}_001_01", i + 1), {float(i % 5) * 1.2f - 2.4f, 0, float(i / 5)},
                         180);
  }
  SceneObject& camera = RenderManager::instance()->mainCamera->Object();
  camera.SetLocalPosition({0, 1.9f, -7.6f});
  camera.SetLocalRotation(engine::FromEuler({5, 0, 0}));

  // Without reading the picture back, a round could end while the drawing still goes on, and its
  // time would be too short.
  const auto draw = [&] {
    pass();
    engine::RenderTarget{RenderManager::instance()->renderTex()}.Read(); // waits until all is drawn
  };
  for (int i = 0; i < 5; i++) draw(); // until all shaders are there
  for (auto _ : state) draw();
}
// The processor time of all threads in the process counts, not only that of the thread which runs
// the loop.
BENCHMARK(DrawSquare)
    ->Name("stage/drawing the square with so many characters")
    ->Arg(0)
    ->Arg(10)
    ->MeasureProcessCPUTime()
    ->Unit(benchmark::kMillisecond);

} // namespace
