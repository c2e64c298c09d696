#include <benchmark/benchmark.h>

#include "benchmarks/ui/FrameWork.h"
#include "engine/device/ManualClock.h"
#include "engine/device/Screen.h"
#include "engine/text/Format.h"
#include "stage/effect/EffectManagerEx.h"
#include "stage/objects/CharacterObject.h"
#include "stage/render/RenderManager.h"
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
    characters.push_back(content.AddCharacter(model, {float(i % 4) * 1.5f, 0, float(i / 4) * 1.5f}, 0));
  }
  const std::string effects[] = {"ef_btl_00000_002_003_00", "ef_btl_00000_000_008_00", "ef_btl_00000_000_001_03",
                                 "ef_btl_poison", "ef_com_00000_003_001_00"};
  for (const std::string& effect : effects) content.LoadEffect(effect);
  for (int i = 0; i < 10; i++) EffectManagerEx::instance()->Create(effects[i % 5], &characters[size_t(i)]->Object());

  FrameWork work(world);
  int frames = 0;
  const auto pass = [&] {
    for (size_t i = 0; i < characters.size(); i++) {
      const char* const motions[] = {"atk_atk", "skl_01_atk", "win_01", "buf_01_01"};
      if ((frames + int(i) * 7) % 90 == 0) characters[i]->ActGeneral(motions[i % 4]);
    }
    frames++;
    clock.Pass(1.0 / 60);
    return work.Frame();
  };
  for (int i = 0; i < 90; i++) pass(); // until all effects are at their fullest
  for (auto _ : state) state.SetIterationTime(pass());
}
BENCHMARK(CharactersAndEffects)
    ->Name("stage/12 characters, 10 effects")
    ->UseManualTime()
    ->Iterations(600)
    ->Unit(benchmark::kMillisecond);

} // namespace
