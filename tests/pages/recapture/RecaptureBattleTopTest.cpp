#include "pages/recapture/RecaptureBattleTop.h"

#include <gmock/gmock.h>

#include "engine/device/Clock.h"
#include "engine/ui/graphics/Text.h"
#include "game/recapture/RecaptureBattleInfoEx.h"
#include "game/guild/GuildManager.h"
#include "game/home/HomeManager.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/recapture/RecaptureBattleRankings.h"
#include "pages/recapture/RecaptureBattleResult.h"
#include "pages/recapture/RecaptureBattleTotalResult.h"
#include "records/data/Guilds.h"
#include "records/methods/Cards.h"
#include "records/methods/RecaptureBattle.h"
#include "tests/battle/screen/BattlePageTest.h"
#include "tests/pages/WholeGame.h"
#include "tests/pages/recapture/RecaptureMap.h"
#include "ui/lists/DynamicList.h"

namespace {

// When the guild has taken the first places.
struct RecaptureBattleTopTest : RecaptureMap<WholeGame<BattlePageTest>> {
  RecaptureBattleTopTest() : RecaptureMap(5) {}

  // The map then glides there, and takes no touches until it has come.
  void ChooseStage(RecaptureBattleTop& page) {
    page.PostEvent("Stage", Recapture().selectStageNo);
    Settle();
    WaitUntil([until = engine::Clock::Current().GameTime() + 1] {
      return engine::Clock::Current().GameTime() > until;
    });
  }
};

TEST_F(RecaptureBattleTopTest, TheGuildHasFoughtAndAllIsTold) {
  auto& page = OpenMap();
  EXPECT_THAT(told, testing::IsSupersetOf({"RecaptureBattleReward", "RecaptureBattleRewardBonus"}));
  EXPECT_GT(Recapture().topData->total_gauge, 0);
  Picture("map");
  ChooseStage(page);
  EXPECT_EQ(page.mode(), RecaptureBattleTop::MODE::STAGE_INFO);
  Picture("place");
  for (const auto& [button, opened] : {std::pair("btn_DetailButton", "Detail"), std::pair("btn_DropButton", "Drop"),
                                       std::pair("btn_LogButton", "Log")}) {
    Tap(button);
    EXPECT_THAT(Front(), testing::HasSubstr(opened));
    Picture(button);
    GoBack();
  }
  GoBack();
  EXPECT_EQ(page.mode(), RecaptureBattleTop::MODE::TOP);
  for (const char* event : {"ToRanking", "ToRankingReward", "ToGroupHistory", "ToBonus", "ToLog"}) {
    page.PostEvent(event);
    Settle();
    EXPECT_THAT(Front(), testing::StartsWith("RecaptureBattle")) << event;
    Picture(event);
    GoBack();
  }
  const int32_t before = Recapture().topData->total_gauge;
  BeginDay(1);
  page.PostEvent("Refresh");
  Settle();
  EXPECT_GT(Recapture().topData->total_gauge, before);
}

// From the choice of a place to a brighter town.
TEST_F(RecaptureBattleTopTest, ATeamSetsOut) {
  constexpr int32_t strongestTeam = 3;
  SocialsvProtoGen::Send(proto::SetRentalDeckSendData{DeckType::RecaptureBattle, 1, strongestTeam});
  Settle();
  auto& page = OpenMap();
  ChooseStage(page);
  Tap("btn_EditButton");
  ASSERT_EQ(Front(), "DeckQuestTop");
  Tap("btn_Start");
  ASSERT_EQ(Front(), "RecaptureBattleStartConfirm");
  Picture("confirm");
  Tap("btn_Button1");
  ASSERT_EQ(Front(), "SystemYesNo") << "it is the first time";
  Tap("btn_Button1");
  WaitUntil([] { return Actor() != nullptr; });
  FightToTheEnd();
  WaitUntil([this] { return Front() == "InGameBattleResult"; });
  TapUntil("btn_NextButton", [this] { return Front() == "RecaptureBattleResult"; });
  const auto& result = On<RecaptureBattleResult>();
  const proto::EndEventRecaptureBattleReceiveData& end = *Recapture().endData;
  EXPECT_GT(end.get_gauge, 0);
  const bool isBoss = end.location_base.location_type != RecaptureBattleLocationType::RaidEnemy;
  const auto& panel = isBoss ? result.bossResultInfo : result.enemyResultInfo;
  WaitUntil([&] { return panel.go_ResultUI_1->IsActive(); });
  Settle();
  Picture("result_place");
  TapUntil("btn_Tap", [&] { return panel.go_ResultUI_2->IsActive(); });
  Settle();
  Picture("result_score");
  EXPECT_EQ(panel.txt_TotalScore->GetText(), std::to_string(end.score));
  TapUntil("btn_Tap", [&] { return panel.go_ResultUI_3->IsActive(); });
  WaitUntil([&] { return panel.go_NextBtn->IsActive(); });
  Settle();
  Picture("result_finds");
  Tap("btn_Next");
  WaitUntil([this] { return IsOnMap() || Front().starts_with("RecaptureBattle"); });
  Settle();
  EXPECT_EQ(Recapture().GetLocation()->location_base.gauge, end.location_base.gauge);
}

TEST_F(RecaptureBattleTopTest, TheGuildIsComparedWithOthers) {
  auto& page = OpenMap();
  page.PostEvent("ToRanking");
  Settle();
  Refuse("GetGuildDetailAndMemberGuild");
  Tap("lst_RankingList/btn_Button");
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  Tap("lst_RankingList/btn_Button", 1);
  EXPECT_EQ(Front(), "GuildStatus");
  Picture("other_guild");

  // Yesterday is told at home, the end in the guild.
  BeginDay(0);
  BeginDay(1);
  ASSERT_EQ(HomeManager::instance()->notices.recaptureBattleGroupRankingResults.size(), 1u);
  const auto& day = Open<RecaptureBattleGroupRankingResult>();
  Picture("yesterday");
  EXPECT_GT(day.lst_RewardList->settings.itemCount, 0);
  GoBack();

  BeginDay(9);
  Guilds().SendGetGuildParam({}, {});
  Settle();
  ASSERT_TRUE(Guilds().recaptureBattleResult);
  EXPECT_GT(Guilds().recaptureBattleResult->total_gauge, 0);
  const auto& total = Open<RecaptureBattleTotalResult>();
  Picture("total_title");
  TapUntil("btn_Next", [&] { return total.go_Tween02->IsActive(); });
  Settle();
  Picture("total_place");
  TapUntil("btn_Next", [&] { return total.go_Tween03->IsActive(); });
  Settle();
  Picture("total_town");
  TapUntil("btn_Next", [this] { return Front() != "RecaptureBattleTotalResult"; });
  EXPECT_FALSE(Guilds().recaptureBattleResult);
}

TEST_F(RecaptureBattleTopTest, TheMapIsThereWithoutItsLog) {
  auto& page = OpenMap();
  for (const char* event : {"Refresh", "StageLog"}) {
    Refuse("GetEventRecaptureBattleLog");
    page.PostEvent(event);
    Settle();
    EXPECT_EQ(Front(), "SystemMessage") << event;
    Tap("btn_Button1");
  }
  EXPECT_TRUE(Recapture().topData);
}

} // namespace
