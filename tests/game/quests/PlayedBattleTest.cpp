/*
 * Checks how the battle being played is found from the managers and the player's data: which waves
 * belong to it and which coop quest it is. The kind of battle decides where its number is read,
 * and kind and number together form the group in the wave table. A choice made in the running
 * client goes before what the server has recorded.
 */
#include "battle/state/InGameExtension.h"
#include "battle/state/InGameManager.h"
#include "game/arena/ArenaManager.h"
#include "game/quests/CoopManager.h"
#include "game/quests/PlayedBattle.h"
#include "game/story/StoryManager.h"
#include "records/data/Arena.h"
#include "tests/data/player/PlayerDataTest.h"
#include "tests/data/tables/TableMaker.h"

struct PlayedBattle : PlayerDataTest {
  template <class T>
  static T& Make() {
    return engine::SceneObject::Create("Manager").Add<T>();
  }
};

TEST_F(PlayedBattle, FindTheWavesOfTheBattleBeingPlayed) {
  // A group is the kind times 10,000,000,000 plus the number of the battle: story 100010101 gives
  // 10100010101. Each row has its own bgm, so that value tells which row was found.
  const TableMaker<BattleWaveContainer> waves("battlewave", R"(group,key,bgm
10100010181,1,100
10100010181,2,101
10100010101,2,1
20001000101,2,2
30000000005,2,3
40000000012,2,4
80000000012,2,8
70000000005,2,7
90001000101,2,9
100000000005,2,10
)");
  Make<StoryManager>().storyId = 100010101;
  StoryManager::instance()->coopToPlay().coopid = 1000101;
  // The two arena kinds use this 12, while the competitions, RecaptureBattle and EventLimitedPvp
  // use the 5 received below.
  Make<ArenaManager>().replayBattleContentId = 12;
  Login();
  Receive(R"("user_battle":[{"modify":[{"battle_contentid":5}]}])");

  using enum WorkerType;
  const std::pair<WorkerType, int32_t> cases[] = {{Story, 1},
                                                  {EventBoss, 1},
                                                  {Coop, 2},
                                                  {EventFloodCoop, 9},
                                                  {Arena, 4},
                                                  {ArenaTrinity, 8},
                                                  {EventCompetition, 3},
                                                  {TrainingCompetition, 3},
                                                  {RecaptureBattle, 7},
                                                  {EventLimitedPvp, 10},
                                                  {EventRaid, 101},
                                                  {None, 101}};
  // EventRaid and None have no group of their own and fall back to 10100010181, whose second wave
  // has bgm 101.
  for (auto [type, bgm] : cases) {
    EXPECT_EQ(BattleWaveContainerEx::Get(waves.Get(), type, 2)->bgm, bgm) << static_cast<int>(type);
  }
  // The group exists but has no third wave, which gives null.
  EXPECT_EQ(BattleWaveContainerEx::Get(waves.Get(), Story, 3), nullptr);

  auto& battle = Make<InGameManager>();
  battle.workerType = Coop;
  // Without a playerGame there is no current wave to look up.
  EXPECT_EQ(BattleWaveContainerEx::Get(waves.Get(), battle), nullptr);
  battle.playerGame = std::make_unique<InGamePlayerGame>(battle);
  battle.playerGame->waveNow = 2;
  EXPECT_EQ(BattleWaveContainerEx::Get(waves.Get(), battle)->bgm, 2);
  battle.OnSetSimulator();
  // The simulator gets the first wave of the fallback group instead of the second one of the coop
  // quest.
  EXPECT_EQ(BattleWaveContainerEx::Get(waves.Get(), battle)->bgm, 100);
}

TEST_F(PlayedBattle, KnowTheCoopQuestAlsoAfterARestart) {
  Make<StoryManager>();
  Login();
  // A recorded battle counts for coopId() only if its worker_type is a coop kind; the same content
  // number is ignored here and used below.
  Receive(R"("user_battle":[{"modify":[{"worker_type":1,"battle_contentid":5}]}])");
  EXPECT_EQ(CoopManager::coopId(), 0); // that is a story
  Receive(R"("user_battle":[{"modify":[{"worker_type":11,"battle_contentid":5}]}])");
  EXPECT_EQ(CoopManager::coopId(), 5);
  StoryManager::instance()->coopToPlay().coopid = 7;
  // The quest chosen in StoryManager wins over the recorded 5, so the record matters just while
  // nothing is chosen, as after a restart.
  EXPECT_EQ(CoopManager::coopId(), 7);

  // Read from the right, 45 is the small part, the four digits 0123 before it are the large part,
  // and the leading 3 is the type.
  const auto id = CoopManager::ParseCoopId(3012345);
  EXPECT_EQ(std::tuple(id.type, id.large, id.small), std::tuple(CoopType::EventFloodInfinity, 123, 45));
}
