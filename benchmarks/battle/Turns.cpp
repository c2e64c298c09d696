/*
 * Plays an offline battle through the simulator and times how the client works off its messages.
 * Two small tables, a clock moved by hand and the needed scene objects come first, and frames run
 * untimed until the stage has started. Each iteration queues all its turns at once and then runs
 * frames until the hub has nothing queued. The battle isn't begun anew between iterations.
 */
#include <benchmark/benchmark.h>

#include "battle/net/MatchingManager.h"
#include "battle/simulator/InGameSimulator.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameMediator.h"
#include "data/tables/SkillTables.h"
#include "engine/device/ManualClock.h"
#include "engine/objects/World.h"
#include "net/NetworkTmpl.h"
#include "stage/settings/InGameSettings.h"

// A battle of some 700 messages that shows nothing and waits for nothing: all that the client itself needs for them.
namespace {

// Makes the table the current instance once it is filled and prepared. It holds the table itself,
// so it has to outlive the battle that looks rows up in it.
template <class Table>
struct Loaded {
  explicit Loaded(std::vector<typename Table::Row> rows) {
    table.Fill(std::move(rows));
    table.Prepare();
    table._SetInstance();
  }
  Table table;
};

void PlaysTurns(benchmark::State& state) {
  const Loaded<BattleCardContainer> cards({{.key = 1, .modelid = -1, .attackSkillid = 11}});
  const Loaded<SkillContainer> skills({{.key = 11}});
  engine::ManualClock clock;
  engine::World world;
  const auto frame = [&] {
    // A frame counts as a thirtieth of a second, however long it really takes.
    clock.Pass(1.0 / 30);
    world.Frame();
  };
  engine::SceneObject::Create("Network").Add<Network>();
  engine::SceneObject::Create("Settings").Add<InGameSettings>().times = {0, 0, 0, 0, 0, 0, 0, 0};
  auto& matching = engine::SceneObject::Create("Matching").Add<MatchingManager>();

  InGameMediator::CreateSimulator();
  const InGameManager& battle = *InGameMediator::manager();
  InGameSimulator& simulator = *battle.simulator;
  constexpr int32_t hp = 1'000'000;
  for (GameSide side : {GameSide::A, GameSide::B}) {
    for (int32_t number = 1; number <= 4; number++) {
      simulator.parameters.AddBattleCardParam(side, number, 1, 0, 0);
      simulator.parameters.SetLastBattleCardParam(hp, number * 100);
    }
  }
  matching.CreateRoomOffline(WorkerType::Story);
  while (!battle.playerGame || battle.playerGame->stageState != GameStageState::Start) frame();

  const auto card = [&](GameSide side, int32_t number) {
    return battle.entities->GetCardFromSideAndNumber(side, number);
  };
  // 37 turns of 19 messages make 703.
  constexpr int turns = 37, messagesATurn = 19;
  int frames = 0;
  for (auto _ : state) {
    for (int32_t turn = 0; turn < turns; turn++) {
      // Even turns belong to A and odd ones to B. As the card follows from turn % 4, A acts with 1
      // and 3, B with 2 and 4: turn 5 is that of B2.
      const GameSide own = turn % 2 ? GameSide::B : GameSide::A, other = turn % 2 ? GameSide::A : GameSide::B;
      InGameCard* actor = card(own, turn % 4 + 1);
      simulator.OnReceiveActionSkillCmd(actor, 0, false);
      for (int32_t number = 1; number <= 3; number++)
        simulator.OnReceiveActionDefenceCmd(*card(other, number), 1, false);
      simulator.OnReceiveActionTurnCmd();
      simulator.OnReceiveActionNextActionTime(*actor, actor->param().next_action_time + 400);
    }
    for (; simulator.Hub().LastQueued(); frames++) frame();
  }
  // B1 defends in each turn of side A, so its hit points must have fallen if the messages took
  // effect.
  if (card(GameSide::B, 1)->param().hp_now == hp) state.SkipWithError("nobody was hit");
  state.SetItemsProcessed(state.iterations() * turns * messagesATurn);
  state.counters["frames"] = benchmark::Counter(frames, benchmark::Counter::kAvgIterations);
}
BENCHMARK(PlaysTurns)->Name("battle/700 messages")->Unit(benchmark::kMillisecond);

} // namespace
