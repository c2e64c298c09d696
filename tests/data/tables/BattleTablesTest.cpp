#include "TableMaker.h"
#include "battle/state/InGameManager.h"
#include "data/tables/BattleTables.h"
#include "game/arena/ArenaManager.h"
#include "game/quests/CoopManager.h"
#include "game/story/StoryManager.h"
#include "records/data/Arena.h"
#include "tests/data/player/PlayerDataTest.h"

struct BattleTables : PlayerDataTest {
  template <class T>
  static T& Make() {
    return engine::SceneObject::Create("Manager").Add<T>();
  }
};

TEST_F(BattleTables, GiveTheContentOfABattle) {
  const TableMaker<BattleContentContainer> contents("battlecontent", R"(group,needPower,place
100000000001,10,Central
40000000012,20,Plant
20001000101,30,OldTown
90002000101,40,Downtown
70000000005,50,Central
)");
  using namespace BattleContentContainerEx;
  EXPECT_EQ(Get(contents.Get(), BattleType::LimitedPvp, 1)->needPower, 10); // its key takes more than 32 bits
  EXPECT_EQ(Get(contents.Get(), BattleType::Arena, 12)->needPower, 20);
  EXPECT_EQ(Get(contents.Get(), BattleType::Arena, 13), nullptr);
  EXPECT_EQ(GetRecaptureBattleBattleContent(contents.Get(), 5)->needPower, 50);

  const TableMaker<CoopContainer> coops("coop", "key\n1000101\n2000101\n1000102\n");
  EXPECT_EQ(Get(contents.Get(), BattleType::Coop, coops->Get(1000101))->needPower, 30);
  EXPECT_EQ(Get(contents.Get(), BattleType::Coop, coops->Get(7)), nullptr);
  using namespace CoopContainerItemEx;
  EXPECT_EQ(GetNeedPower(coops->Get(1000101), 0), 30);
  EXPECT_EQ(GetPlace(coops->Get(2000101), FavoritePlace::None), FavoritePlace::Downtown);
  EXPECT_EQ(GetNeedPower(coops->Get(1000102), -1) + GetNeedPower(nullptr, -1), -2);
}

TEST_F(BattleTables, FindTheWavesOfTheBattleBeingPlayed) {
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
  Make<CoopManager>().currentCoopInfo = std::make_shared<proto::CoopInfo>(proto::CoopInfo{.coopid = 1000101});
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
  for (auto [type, bgm] : cases) {
    EXPECT_EQ(BattleWaveContainerEx::Get(waves.Get(), type, 2)->bgm, bgm) << static_cast<int>(type);
  }
  EXPECT_EQ(BattleWaveContainerEx::Get(waves.Get(), Story, 3), nullptr);

  auto& battle = Make<InGameManager>();
  battle.workerType = Coop;
  EXPECT_EQ(BattleWaveContainerEx::Get(waves.Get(), battle), nullptr);
  battle.playerGame = std::make_unique<InGamePlayerGame>(battle);
  battle.playerGame->waveNow = 2;
  EXPECT_EQ(BattleWaveContainerEx::Get(waves.Get(), battle)->bgm, 2);
  battle.OnSetSimulator();
  EXPECT_EQ(BattleWaveContainerEx::Get(waves.Get(), battle)->bgm, 100);
}

TEST_F(BattleTables, KnowTheCoopQuestAlsoAfterARestart) {
  auto& manager = Make<CoopManager>();
  manager.comebackCoopId = 7;
  EXPECT_EQ(manager.coopId(), 7);
  Login();
  Receive(R"("user_battle":[{"modify":[{"worker_type":1,"battle_contentid":5}]}])");
  EXPECT_EQ(manager.coopId(), 7); // that is a story
  Receive(R"("user_battle":[{"modify":[{"worker_type":11,"battle_contentid":5}]}])");
  EXPECT_EQ(manager.coopId(), 5);

  const auto id = CoopManager::ParseCoopId(3012345);
  EXPECT_EQ(std::tuple(id.type, id.large, id.small), std::tuple(CoopType::EventFloodInfinity, 123, 45));
}
