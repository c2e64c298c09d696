#include <algorithm>

#include <benchmark/benchmark.h>

#include "battle/net/MatchingManager.h"
#include "battle/screen/InGamePartyStatus.h"
#include "battle/screen/InGameTop.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameMediator.h"
#include "benchmarks/ui/FrameWork.h"
#include "game/decks/DeckUtility.h"
#include "game/story/StoryManager.h"
#include "tests/pages/RunningGame.h"

// The page of a battle in the whole game, while the player chooses a skill: party, enemies, turns, targets and the
// skill's details are shown. Each figure is the client's work for a frame up to the end of its layout; a counter tells
// what of it is left when the page is hidden, which is that of the stage.

namespace {

class BattleOnPage {
 public:
  BattleOnPage() {
    constexpr int32_t story = 100010101;
    const auto battle = [] { MatchingManager::instance()->CreateRoom(WorkerType::Story, {.storyid = story}, {}); };
    StoryManager::instance()->StartStory(story, DeckUtility::GetDeckTypeSelectDeckID(DeckType::Common), true,
                                         {StoryManager::instance().Get(), battle}, {});
    const auto canChoose = [] {
      const InGameManager* manager = InGameMediator::manager();
      const InGameActiveCharacter* panel = manager ? PartOf(*manager, &InGameTop::cmp_ActiveCharacter) : nullptr;
      return panel && panel->card && panel->canTouch() && !panel->isPlayingSlide();
    };
    if (!game_.Reaches(canChoose, 300)) throw std::runtime_error("the battle doesn't begin");
    page().PostEvent("Skill", 1);
    Pass(60);
  }

  static InGameTop& page() { return *InGameMediator::manager()->pageTop; }
  static const InGameEntities& entities() { return *InGameMediator::manager()->entities; }

  double Frame() {
    game_.Frame();
    return work_.TakeLongest();
  }
  // The mean of so many frames.
  double Pass(int frames) {
    double sum = 0;
    for (int i = 0; i < frames; i++) sum += Frame();
    return sum / frames;
  }
  double WithoutPage() {
    page().SetUIGroupVisible(false);
    Pass(10);
    const double rest = Pass(100);
    page().SetUIGroupVisible(true);
    return rest;
  }

 private:
  RunningGame game_{RunningGame::Player::Grown};
  FrameWork work_{engine::World::Current()};
};

void Still(benchmark::State& state) {
  BattleOnPage battle;
  for (auto _ : state) state.SetIterationTime(battle.Frame());
  state.counters["without the page ms"] = battle.WithoutPage() * 1000;
}
BENCHMARK(Still)->Name("battle/the page, still")->UseManualTime()->Iterations(300)->Unit(benchmark::kMillisecond);

// All gauges rise and fall, and the turns change all the time.
void Moving(benchmark::State& state) {
  BattleOnPage battle;
  int frames = 0;
  for (auto _ : state) {
    if (frames++ % 10 == 0) {
      for (InGameCard* card : battle.entities().cards) {
        auto& param = card->cache.param;
        param.hp_now = param.hp_max * (frames % 20 == 1 ? 1 : 2) / 3;
        param.sp_now = param.sp_max * (frames % 20 == 1 ? 2 : 1) / 3;
        param.next_action_time += 700 * (card->objid() % 3);
        if (!card->partyStatus) continue;
        card->partyStatus->UpdateHp();
        card->partyStatus->UpdateSp();
      }
      battle.page().cmp_Timeline->PlayNextLineup();
    }
    state.SetIterationTime(battle.Frame());
  }
  state.counters["without the page ms"] = battle.WithoutPage() * 1000;
}
BENCHMARK(Moving)
    ->Name("battle/the page, all gauges and turns moving")
    ->UseManualTime()
    ->Iterations(300)
    ->Unit(benchmark::kMillisecond);

// A hundred within a second. The longest frame is where the fight would jerk; what others do on the machine meanwhile
// doesn't count, so a frame takes as long as the shortest time that it took.
void DamageNumbers(benchmark::State& state) {
  BattleOnPage battle;
  constexpr size_t frames = 30, numbers = 100;
  std::vector<double> shortest(frames, 1);
  const auto& cards = battle.entities().cards;
  for (auto _ : state) {
    size_t popped = 0;
    for (size_t i = 0; i < frames; i++) {
      for (; popped < numbers * (i + 1) / frames; popped++) {
        battle.page().templates->PopDamageNum(*cards.datas[popped % cards.datas.size()], 99999999 - int(popped), true,
                                              ElementResult::Weak, int32_t(popped % 5));
      }
      shortest[i] = std::min(shortest[i], battle.Frame());
    }
    state.SetIterationTime(*std::ranges::max_element(shortest));
    battle.Pass(60);
  }
  state.counters["longest frame ms"] = std::ranges::max(shortest) * 1000;
}
BENCHMARK(DamageNumbers)
    ->Name("battle/100 damage numbers in a second")
    ->UseManualTime()
    ->Iterations(5)
    ->Unit(benchmark::kMillisecond);

} // namespace
