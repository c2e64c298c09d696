/*
 * Opens the dialogs that can be reached from the cup's page and checks what each tells in the
 * final phase. The fixture moves the time on, opens the cup and hears out its opening before a
 * test begins, so the tests need not do so. OpenDialog then sends an event, checks which page came
 * to the front and keeps a picture of it.
 */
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
  // A failed ASSERT leaves only this helper: the picture is skipped, but the calling test goes on.
  void OpenDialog(const std::string& event, const std::string& name) {
    TapFor(event);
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
  // Tabs count from zero, so 2 is the third one.
  EXPECT_EQ(page.swt_Tab->activeSwitcherIndex(), 2);
  EXPECT_EQ(shown(), 8);
  TapFor("Tab", 0);
  EXPECT_EQ(shown(), 4) << "two days, each with its hours for the teams";
  Picture("schedule_first");
}

TEST_F(LimitedPvpDialogsTest, PrizesFollowPhaseAndClass) {
  OpenDialog("ToRankingReward", "LimitedPvpRankingRewardDialog");
  auto& page = On<LimitedPvpRankingRewardDialog>();
  EXPECT_EQ(page.swt_BattleIdxSwitcherGroup->activeSwitcherIndex(), 2);
  TapFor("BattleIdxTab", 0);
  EXPECT_EQ(page.swt_RankSwitcherGroup->activeSwitcherIndex(), 4) << "the highest class comes first";
  Picture("rewards_first");
}

TEST_F(LimitedPvpDialogsTest, TicksNarrowWhomTheRoundMakesStronger) {
  OpenDialog("ToStageInfo", "LimitedPvpStageInfoDialog");
  auto& page = On<LimitedPvpStageInfoDialog>();
  TapFor("Tab", 1);
  Picture("stage_bonuses");
  const auto cards = [&page] { return page.lst_ElementTagBonusCharacterList->elements.size(); };
  const size_t all = cards();
  // With a single bonus a tick could not narrow the list, and the comparisons below would prove
  // nothing.
  ASSERT_GT(page.elementTagBonusList().size(), 1u);
  Tap("btn_Toggle");
  EXPECT_LT(cards(), all);
  EXPECT_GT(cards(), 1u);
  Picture("stage_ticked");
  TapFor("ResetFilter");
  EXPECT_EQ(cards(), all);
  TapFor("ChangeParam");
  EXPECT_EQ(page.elementTagBonusParamType(), CardSortType::PowerLv);
  TapFor("Tab", 2);
  Picture("stage_characters");
}

TEST_F(LimitedPvpDialogsTest, OthersAndRulesAndTheRecord) {
  OpenDialog("ToBonusDetail", "LimitedPvpCharaBonusDetailDialog");
  GoBack();
  OpenDialog("ToHistory", "LimitedPvpMatchHistoryDialog");
  GoBack();
  TapFor("ToOpponent");
  Tap("btn_Base");
  EXPECT_EQ(Front(), "LimitedPvpOpponentUserDetailDialog");
  Picture("opponent");
  GoBack();
  GoBack();
  // The same event opened the history above, so the message below comes from this refusal. Its
  // button leads home and not back to the cup.
  Refuse("GetEventLimitedPvpBattleHistory");
  TapFor("ToHistory");
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "HomeTop");
}

} // namespace
