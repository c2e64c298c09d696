#include "pages/recapture/RecaptureBattleTop.h"

#include <gmock/gmock.h>

#include "data/time/UnixTime.h"
#include "engine/device/Clock.h"
#include "engine/ui/graphics/Text.h"
#include "game/recapture/RecaptureBattleInfoEx.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/recapture/RecaptureBattleBossAppearance.h"
#include "records/methods/Cards.h"
#include "records/methods/RecaptureBattle.h"
#include "records/player/Events.h"
#include "tests/battle/screen/BattlePageTest.h"

namespace {

struct RecaptureBattleTopTest : BattlePageTest {
  static constexpr int64_t day = 86400;

  // In the middle of the event, when the guild has taken the first places.
  RecaptureBattleTopTest() {
    Recapture().UpdateCache();
    const auto& event = Recapture().recaptureBattleCache;
    const int64_t passed = event ? (UnixTime::Now() - event->main_schedule.start_time) / day : 0;
    if (passed < 4) PassDays(4);
    if (passed > 9) PassDays(int32_t(18 - passed));
  }

  // With all that it has to tell.
  RecaptureBattleTop& OpenMap() {
    auto& page = Open<RecaptureBattleTop>();
    SkipStory();
    constexpr size_t most = 20;
    while (told.size() < most) {
      if (page.lastBossCutin->ui->IsActive()) {
        told.push_back("boss");
        Picture("boss");
        page.lastBossCutin->OnReceive(*PageEvent::Make().obj());
        Settle();
      } else if (Front().starts_with("RecaptureBattle") && Front().ends_with("Top")) {
        break;
      } else {
        told.push_back(Front());
        Picture(Front());
        GoBack();
      }
    }
    return page;
  }
  // The map then glides there, and takes no touches until it has come.
  void ChooseStage(RecaptureBattleTop& page) {
    page.PostEvent("Stage", Recapture().selectStageNo);
    Settle();
    WaitUntil([until = engine::Clock::Current().GameTime() + 1] {
      return engine::Clock::Current().GameTime() > until;
    });
  }
  std::vector<std::string> told;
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
  PassDays(1);
  page.PostEvent("Refresh");
  Settle();
  EXPECT_GT(Recapture().topData->total_gauge, before);
}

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
  EXPECT_EQ(Front(), "SystemYesNo") << "it is the first time";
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
