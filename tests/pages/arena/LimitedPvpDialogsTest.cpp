#include "engine/ui/graphics/Text.h"
#include "pages/arena/LimitedPvpRankingRewardDialog.h"
#include "pages/arena/LimitedPvpScheduleDialog.h"
#include "pages/arena/LimitedPvpStageInfoDialog.h"
#include "pages/arena/LimitedPvpTop.h"
#include "tests/pages/arena/CupTest.h"
#include "ui/lists/DynamicElements.h"
#include "ui/widgets/SwitcherGroup.h"

namespace {

struct LimitedPvpDialogsTest : CupTest {
  LimitedPvpDialogsTest() {
    GoTo(99); // the final phase
    OpenCup();
    HearAll();
  }
  void OpenDialog(const std::string& event, const std::string& name) {
    On<LimitedPvpTop>().PostEvent(event);
    Settle();
    ASSERT_EQ(Front(), name);
    Picture(name);
  }
};

TEST_F(LimitedPvpDialogsTest, TheTimetableOpensOnThePhaseThatRuns) {
  OpenDialog("ToSchedule", "LimitedPvpScheduleDialog");
  const auto& page = On<LimitedPvpScheduleDialog>();
  const auto shown = [&page] {
    return std::ranges::count_if(page.cmp_Schedules, [](const auto& row) { return row->Object().IsActive(); });
  };
  EXPECT_EQ(page.swt_Tab->activeSwitcherIndex(), 2);
  EXPECT_EQ(shown(), 8);
  On<LimitedPvpScheduleDialog>().PostEvent("Tab", 0);
  Settle();
  EXPECT_EQ(shown(), 4) << "two days, each with its hours for the teams";
  Picture("schedule_first");
}

TEST_F(LimitedPvpDialogsTest, PrizesFollowPhaseAndClass) {
  OpenDialog("ToRankingReward", "LimitedPvpRankingRewardDialog");
  auto& page = On<LimitedPvpRankingRewardDialog>();
  EXPECT_EQ(page.swt_BattleIdxSwitcherGroup->activeSwitcherIndex(), 2);
  page.PostEvent("BattleIdxTab", 0);
  Settle();
  EXPECT_EQ(page.swt_RankSwitcherGroup->activeSwitcherIndex(), 4) << "the highest class comes first";
  Picture("rewards_first");
}

TEST_F(LimitedPvpDialogsTest, TicksNarrowWhomTheRoundMakesStronger) {
  OpenDialog("ToStageInfo", "LimitedPvpStageInfoDialog");
  auto& page = On<LimitedPvpStageInfoDialog>();
  page.PostEvent("Tab", 1);
  Settle();
  Picture("stage_bonuses");
  const auto cards = [&page] { return page.lst_ElementTagBonusCharacterList->elements.size(); };
  const size_t all = cards();
  ASSERT_GT(page.elementTagBonusList().size(), 1u);
  Tap("btn_Toggle");
  EXPECT_LT(cards(), all);
  EXPECT_GT(cards(), 1u);
  Picture("stage_ticked");
  page.PostEvent("ResetFilter");
  Settle();
  EXPECT_EQ(cards(), all);
  page.PostEvent("ChangeParam");
  Settle();
  EXPECT_EQ(page.elementTagBonusParamType(), CardSortType::PowerLv);
  page.PostEvent("Tab", 2);
  Settle();
  Picture("stage_characters");
}

TEST_F(LimitedPvpDialogsTest, OthersAndRulesAndTheRecord) {
  OpenDialog("ToBonusDetail", "LimitedPvpCharaBonusDetailDialog");
  GoBack();
  OpenDialog("ToHistory", "LimitedPvpMatchHistoryDialog");
  GoBack();
  On<LimitedPvpTop>().PostEvent("ToOpponent");
  Settle();
  Tap("btn_Base");
  EXPECT_EQ(Front(), "LimitedPvpOpponentUserDetailDialog");
  Picture("opponent");
  GoBack();
  GoBack();
  Refuse("GetEventLimitedPvpBattleHistory");
  On<LimitedPvpTop>().PostEvent("ToHistory");
  Settle();
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "HomeTop");
}

} // namespace
