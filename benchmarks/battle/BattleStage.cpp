/*
 * Plays scripted battles in a running game and measures the client's work during special skills,
 * the time to draw frames in software, and the memory in use after each battle. BattleOnStage
 * turns its card lists and skills into script rows, and the script calls onFrame whenever it needs
 * a frame. A benchmark that times frames puts its own function there, which has to call Frame
 * itself, or the game would stand still.
 */
#include <algorithm>
#include <chrono>
#include <numeric>

#include <benchmark/benchmark.h>
#include <malloc.h>

#include "app/start/Visitor.h"
#include "battle/stage/InGameCardStageObjects.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameMediator.h"
#include "benchmarks/ui/FrameWork.h"
#include "engine/draw/GraphicsContext.h"
#include "engine/draw/RenderCameras.h"
#include "engine/text/Format.h"
#include "stage/render/InGameQualitySettings.h"
#include "tests/battle/BattleScript.h"
#include "tests/pages/RunningGame.h"
#include "ui/navigation/PageManager.h"

// Battles on their stage and their page, in the whole game. A script decides them: each time the same happens.

namespace {

class BattleOnStage {
 public:
  // The party size counts one side and may be at most 4, the length of the lists. Each card's row
  // is followed by its parameters: the third pair, A3 and B3, gets 9000 and 300.
  void Begin(int32_t partySize) {
    constexpr int32_t own[] = {100500101, 100800101, 101100101, 100100101};
    constexpr int32_t enemies[] = {1090100101, 1090200101, 1090300101, 1090100101};
    std::vector<std::string> rows{"InGameInitBegin", "InGameInitStage 101", "InGameInitSkipMajorDirection true"};
    for (int32_t i = 0; i < partySize; i++) {
      for (const auto& [side, cards] : {std::pair("A", own), std::pair("B", enemies)}) {
        rows.push_back(engine::Format("InGameInitBattleCard {0}{1} {2}", side, i + 1, cards[i]));
        rows.push_back(engine::Format("InGameInitBattleCardParam 9000 {0}", (i + 1) * 100));
      }
    }
    rows.push_back("InGameInitEnd");
    Play({rows.begin(), rows.end()});
  }
  // The number picks the card of side A that acts, so it must lie within the party. The defending
  // card is B1 whichever acts.
  void SpecialSkill(int32_t number) {
    const std::string skill = engine::Format("InGameActionSkill A{0} Special", number);
    Play({skill, "InGameActionDefence B1 50 true", "InGameActionTurn"});
  }
  void Leave() {
    InGameMediator::Destroy();
    PageManager::instance()->mainContext->Change("HomeTop");
    // Frames run until the page is gone and the visitor rests, so that Memory doesn't measure in
    // the middle of leaving.
    game_.Reaches([] { return !PageManager::instance()->mainContext->FindPage("InGameTop") && Visitor::IsResting(); });
  }
  static bool IsSpecial() {
    return std::ranges::any_of(InGameMediator::manager()->entities->cards, [](const InGameCard* card) {
      return card->characterObject() && card->characterObject()->IsPlayingSPSkillMotion();
    });
  }

  void Frame() { game_.Frame(); }

  // Play looks this up anew for each frame, so it can be replaced at any time between scripts.
  std::function<void()> onFrame = [this] { Frame(); };

 private:
  void Play(const std::vector<std::string_view>& rows) {
    script_.Play(rows, 3000, [this] { onFrame(); });
  }

  RunningGame game_{RunningGame::Player::Grown};
  BattleScript script_;
};

// An empty list gives 0, because the divisor is at least 1.
double Mean(const std::vector<double>& values) {
  return std::accumulate(values.begin(), values.end(), 0.0) / double(std::max<size_t>(values.size(), 1));
}

// The client's work for a frame up to the end of its layout.
void SpecialSkill(benchmark::State& state) {
  BattleOnStage battle;
  battle.Begin(4);
  FrameWork work(engine::World::Current());
  std::vector<double> frames;
  battle.onFrame = [&] {
    battle.Frame();
    const double seconds = work.TakeLongest();
    // Frames of the same turn without a special motion are played but left out of the mean.
    if (battle.IsSpecial()) frames.push_back(seconds);
  };
  for (auto _ : state) {
    for (int32_t number = 1; number <= 3; number++) battle.SpecialSkill(number);
    state.SetIterationTime(Mean(frames));
  }
  state.counters["frames"] = double(frames.size());
}
BENCHMARK(SpecialSkill)
    ->Name("battle/8 characters, a frame of a special skill")
    ->UseManualTime()
    ->Iterations(1)
    ->Unit(benchmark::kMillisecond);

// With the quality with which the game begins where no graphics card draws it.
void Drawing(benchmark::State& state) {
  BattleOnStage battle;
  InGameQualitySettings& quality = *InGameQualitySettings::instance();
  // Set before the battle begins, so that each of the three levels means the lowest quality.
  quality.low = quality.middle = quality.high = quality.lowest;
  // The argument counts both sides: 8 puts four characters on each.
  battle.Begin(int32_t(state.range(0)) / 2);
  using Clock = std::chrono::steady_clock;
  std::vector<double> frames;
  // Replaced only after Begin, so the frames that set up the battle aren't in the mean.
  battle.onFrame = [&] {
    const Clock::time_point start = Clock::now();
    battle.Frame();
    engine::RenderCameras();
    engine::GraphicsContext::Current().Present();
    frames.push_back(std::chrono::duration<double>(Clock::now() - start).count());
  };
  for (auto _ : state) {
    battle.SpecialSkill(2);
    state.SetIterationTime(Mean(frames));
  }
  // The mean is in seconds, so 0.05 would give 20 frames a second.
  state.counters["frames a second"] = 1 / Mean(frames);
}
BENCHMARK(Drawing)
    ->Name("battle/drawing so many characters in software")
    ->Arg(4)
    ->Arg(8)
    ->UseManualTime()
    ->Iterations(1)
    ->Unit(benchmark::kMillisecond);

// What one battle leaves behind, ten leave ten times.
void Memory(benchmark::State& state) {
  BattleOnStage battle;
  std::vector<double> used; // MB, after each battle
  for (auto _ : state) {
    battle.Begin(3);
    battle.SpecialSkill(1);
    battle.Leave();
    // The sum of the bytes in use within the heap and of those in blocks mapped on their own;
    // large allocations would be missing without the second.
    const struct mallinfo2 memory = mallinfo2();
    used.push_back(double(memory.uordblks + memory.hblkhd) / (1 << 20));
  }
  // Needs at least two iterations, and the registration below asks for ten. The difference between
  // the two figures is what the eight later battles left behind.
  state.counters["MB after two"] = used[1];
  state.counters["MB after ten"] = used.back();
}
BENCHMARK(Memory)->Name("battle/memory after ten")->Iterations(10)->Unit(benchmark::kMillisecond);

} // namespace
