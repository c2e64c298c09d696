#include <array>

#include <benchmark/benchmark.h>

#include "benchmarks/pages/PageBench.h"
#include "engine/text/Strings.h"
#include "game/story/StoryManager.h"
#include "shared/story/AdventureTop.h"
#include "stage/story/AdventureFacade.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/RichText.h"

// Stories on their stage, in the whole game.

namespace {

class StoryBench : public PageBench {
 public:
  StoryBench() { HaveBeenHome(); }

  // Until its first words, with all that is fetched and made for it.
  void Begin() {
    constexpr int32_t story = 100010101;
    StoryManager::instance()->storyId = story;
    AdventureTop::PlayAdventure(story, {}, {});
    WaitUntil([] {
      const auto* page = PageManager::instance()->skitContext->FindPage<AdventureTop>();
      return page && AdventureTop::IsPlaying() && !page->txt_TalkText_01->GetText().empty();
    });
  }
  void End() {
    AdventureTop::Skip();
    Settle();
  }
};

// What the client does between the touch and the first words; the fades only add frames.
void Begin(benchmark::State& state) {
  StoryBench game;
  game.Begin(); // brings everything into the cache
  for (auto _ : state) {
    state.PauseTiming();
    game.End();
    state.ResumeTiming();
    game.Begin();
  }
}
BENCHMARK(Begin)
    ->Name("stories/from the touch to the first words")
    ->MeasureProcessCPUTime()
    ->Iterations(5)
    ->Unit(benchmark::kMillisecond);

// All speak, move, look around and change their faces.
void PeopleWhoSpeak(benchmark::State& state) {
  constexpr std::array people{"chr_001_001_01", "chr_002_001_01", "chr_003_001_01", "chr_004_001_01", "chr_005_001_01"};
  StoryBench game;
  game.Begin();
  AdventureFacade& stage = *AdventureFacade::instance();
  stage.DeleteCharacterModelAll();
  size_t loaded = 0;
  std::string all;
  for (size_t i = 0; i < people.size(); i++) {
    stage.LoadCharacterModel(people[i], people[i], people[i], {&stage, [&loaded] { loaded++; }});
    stage.SetCharacterSpike(people[i], int32_t(i) + 1);
    all += (i ? ";" : "") + std::string(people[i]);
  }
  game.WaitUntil([&] { return loaded == people.size(); });

  int frames = 0;
  const auto pass = [&] {
    for (size_t i = 0; i < people.size(); i++) {
      const int turn = frames + int(i) * 23;
      if (turn % 60 != 0) continue;
      stage.PlayMotion(people[i], 1 + turn / 60 % 7, 0, {});
      stage.SetCharacterFace(people[i], turn % 120 ? FaceType::Smile : FaceType::Surprise, true, 1);
      stage.SetLookAtAngles(people[i], {turn % 120 ? 30 : -30, 0}, 0.3f, {}, false);
    }
    stage.SetTalkChara(all);
    stage.SetRandomMouth(true, true);
    frames++;
    return game.Frame();
  };
  for (int i = 0; i < 120; i++) pass();
  for (auto _ : state) state.SetIterationTime(pass());
}
BENCHMARK(PeopleWhoSpeak)
    ->Name("stories/a frame with 5 people who speak and move")
    ->UseManualTime()
    ->Iterations(600)
    ->Unit(benchmark::kMillisecond);

} // namespace
