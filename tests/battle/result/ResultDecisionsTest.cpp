/*
 * Checks the decisions behind the result pages without a page or a battle: how a gauge fills,
 * which result and which word are shown, how drops are added up, where a story leads and which
 * conditions are listed. The functions are called directly with small made-up values, so each
 * expectation can be worked out by hand. Only the conditions need a table, which TableMaker sets
 * up for that one test.
 */
#include <gtest/gtest.h>

#include "battle/result/ExpSteps.h"
#include "battle/result/InGameBattleResult01.h"
#include "battle/result/InGameBattleResultAuction.h"
#include "battle/result/InGameBattleResultCoop.h"
#include "battle/result/InGameBattleResultTop.h"
#include "battle/result/StoryReturn.h"
#include "battle/screen/InGameResultCutin.h"
#include "records/data/Arena.h"
#include "shared/icons/CompetitionIcons.h"
#include "tests/data/tables/TableMaker.h"

using ExpSteps::Step;

namespace {

// 0, 100, 300: the third level is the highest.
int32_t TotalExp(int32_t level) {
  // Indexed by level, with -1 for level 0 since levels start at 1. Levels outside the table give
  // -1 as well, so TotalExp(2) is 100 and TotalExp(7) is -1.
  constexpr int32_t table[] = {-1, 0, 100, 300};
  return level >= 0 && level < 4 ? table[level] : -1;
}

cache::RewardSimple Reward(RewardType type, int32_t id, int32_t num) {
  cache::RewardSimple reward;
  reward.type = type;
  reward.id = id;
  reward.num = num;
  return reward;
}

} // namespace

TEST(ResultDecisionsTest, AGaugeGoesLevelByLevel) {
  // Level 1 reaches from 0 to 100, so 20 and 50 become 0.2 and 0.5 of a gauge of 100; the last
  // field is false as no level is gained.
  EXPECT_EQ(ExpSteps::Between({1, 20}, {1, 50}, 3, TotalExp), (std::vector<Step>{{1, 0.2f, 0.5f, 100, false}}));
  // Crossing a level takes two steps: the rest of level 1 from 50 of 100 up to full, then level 2
  // from empty to (200 - 100) / 200 = 0.5.
  EXPECT_EQ(ExpSteps::Between({1, 50}, {2, 200}, 3, TotalExp),
            (std::vector<Step>{{1, 0.5f, 1, 100, true}, {2, 0, 0.5f, 200, false}}));
  EXPECT_EQ(ExpSteps::Between({2, 200}, {3, 900}, 3, TotalExp), (std::vector<Step>{{2, 0.5f, 1, 200, true}}))
      << "there is no way beyond the highest level";
  EXPECT_TRUE(ExpSteps::Between({1, 50}, {1, 50}, 3, TotalExp).empty());
  // Level 7 lies beyond the highest level, so there is no gauge to move although the points
  // differ.
  EXPECT_TRUE(ExpSteps::Between({7, 50}, {7, 90}, 3, TotalExp).empty());
  // Level 2 reaches from 100 to 300, so 150 is 50 / 200 = 0.25 of it.
  EXPECT_EQ(ExpSteps::RateOf({2, 150}, 3, TotalExp), 0.25f);
  // The highest level has no next total to measure against and counts as full.
  EXPECT_EQ(ExpSteps::RateOf({3, 300}, 3, TotalExp), 1);
}

TEST(ResultDecisionsTest, EachKindOfBattleHasItsResult) {
  using Top = InGameBattleResultTop;
  using Type = InGameResultType;
  // The outcome of the battle, the outcome as it is shown, and the kind of result page that
  // follows from the latter.
  struct Case {
    WorkerType kind;
    GameResult result;
    GameResult shown;
    Type type;
  };
  constexpr Case cases[] = {
      {WorkerType::Story, GameResult::Win, GameResult::Win, Type::Normal},
      {WorkerType::Story, GameResult::Retire, GameResult::Lose, Type::DirectOnly},
      {WorkerType::Coop, GameResult::Lose, GameResult::Draw, Type::Coop},
      {WorkerType::EventBoss, GameResult::Win, GameResult::Win, Type::Normal},
      {WorkerType::EventBoss, GameResult::Draw, GameResult::Draw, Type::EventBossLose},
      {WorkerType::EventCompetition, GameResult::Lose, GameResult::Lose, Type::DirectOnly},
      {WorkerType::EventLimitedPvp, GameResult::Lose, GameResult::Draw, Type::LimitedPvp},
      {WorkerType::Arena, GameResult::Win, GameResult::Win, Type::DirectOnly},
  };
  for (const Case& one : cases) {
    // Names the kind of battle in a failure, since all rows share the same two checks.
    SCOPED_TRACE(int(one.kind));
    EXPECT_EQ(Top::ToGameResult(one.kind, one.result), one.shown);
    // Takes the translated outcome, not the raw one: a lost Coop battle first becomes a Draw, and
    // the type Coop is then chosen for that Draw.
    EXPECT_EQ(Top::GetResultTypeImpl(one.kind, one.shown, false), one.type);
  }
  // With the last argument true, even a won story, which is Normal in the table above, gets
  // DirectOnly.
  EXPECT_EQ(Top::GetResultTypeImpl(WorkerType::Story, GameResult::Win, true), Type::DirectOnly);
}

TEST(ResultDecisionsTest, OneWordTellsHowItEnded) {
  using Cutin = InGameResultCutin;
  using Type = Cutin::Type;
  EXPECT_EQ(Cutin::ToType(GameResult::Win, WorkerType::Story, false, false), Type::Win);
  // The same Draw with the same flags is a defeat in a story, but in Coop, on the next line, it is
  // only the time that ran out.
  EXPECT_EQ(Cutin::ToType(GameResult::Draw, WorkerType::Story, true, false), Type::Lose);
  EXPECT_EQ(Cutin::ToType(GameResult::Draw, WorkerType::Coop, true, false), Type::TimeUp);
  EXPECT_EQ(Cutin::ToType(GameResult::Lose, WorkerType::Coop, false, false), Type::Finish);
  EXPECT_EQ(Cutin::ToType(GameResult::Win, WorkerType::EventFloodCoop, false, true), Type::Finish);
  EXPECT_EQ(Cutin::ToType(GameResult::Win, WorkerType::EventLimitedPvp, false, false), Type::Finish);
}

TEST(ResultDecisionsTest, EqualDropsAreOne) {
  const auto gem = Reward(RewardType::Item, 5, 2);
  const auto all =
      InGameBattleResultDropItem::Collect({gem}, {},
                                          {gem, Reward(RewardType::ExpUser, 0, 90), Reward(RewardType::Money, 0, 70),
                                           gem, Reward(RewardType::Item, 6, 1), Reward(RewardType::Money, 0, 30)});
  // Both sums of money are added, 70 + 30, and neither they nor the ExpUser reward take a place
  // among the items.
  EXPECT_EQ(all.money, 100);
  ASSERT_EQ(all.items.size(), 3u) << "what comes once stands apart";
  EXPECT_EQ(all.items[0].label, QuestDropListItem::RewardLabel::Once);
  // The two equal drops of the last list become one of 2 + 2 = 4. The gem of the first list stays
  // out of that sum, or it would be 6.
  EXPECT_EQ(all.items[1].reward.num, 4);
  EXPECT_EQ(all.items[2].reward.id, 6);
}

TEST(ResultDecisionsTest, AStoryLeadsToItsOwnPages) {
  for (const auto& [storyId, page] : {std::pair{100010101, "QuestSelectTop"},
                                      {200000101, "StoryScenarioTop"},
                                      {500000101, "StoryScenarioTop"},
                                      {700000101, "StoryScenarioTop"},
                                      {1000000101, "QuestSelectTop"}}) {
    EXPECT_EQ(StoryReturn::PageOf(storyId), page);
  }
}

TEST(ResultDecisionsTest, WhoeverDidMostForTheOthersIsTold) {
  EXPECT_TRUE(InGameBattleResultCoop::IsTop({30, 20, 30}, 30)) << "also two of them";
  EXPECT_FALSE(InGameBattleResultCoop::IsTop({30, 20, 30}, 20));
  // The highest value here is 0, and whoever did nothing is not named even when nobody did more.
  EXPECT_FALSE(InGameBattleResultCoop::IsTop({0, 0}, 0));
}

TEST(ResultDecisionsTest, ChosenConditionsComeInTheOrderOfTheirTable) {
  // Never used by name below: the rows are read through the container's instance().
  const TableMaker<CompetitionBattleRegulationConditionContainer> conditions(
      "competitionbattleregulationcondition",
      "group,key,condType,condValue\n1,2,EnemyHpUp,15\n1,3,EnemyHpUp,25\n1,5,DeckCostLimit,40\n2,5,EnemyHpUp,99");
  proto::CompetitionDetailInfo detail;
  detail.cond_groupid = 1;
  // Neither sorted nor complete on purpose: 2 comes before 5 in the table, 7 has no row and is
  // left out, and the key 5 of group 2 with its 99 must not be taken. That leaves 15 and then 40.
  detail.cond_settings = std::vector{5, 2, 7};
  const auto chosen = CompetitionBattleRegulationConditionContainerEx::GetChosen(
      CompetitionBattleRegulationConditionContainer::instance(), detail);
  ASSERT_EQ(chosen.size(), 2u);
  EXPECT_EQ(chosen[0].condValue, 15);
  EXPECT_EQ(chosen[1].condValue, 40);

  using CompetitionUtility::ConditionValueText;
  // This condition is written in tenths, so 15 reads 1.5. On the next line -250 loses its sign and
  // the empty decimal and reads 25.
  EXPECT_EQ(ConditionValueText(BattleRegulationConditionType::EnemyHpUp, 15), "1.5");
  EXPECT_EQ(ConditionValueText(BattleRegulationConditionType::EnemyHpUp, -250), "25");
  // Here the sign stays and nothing is divided; the limit of 120 below is also written as it is.
  EXPECT_EQ(ConditionValueText(BattleRegulationConditionType::AllyChargeTurnUp, -1), "-1");
  EXPECT_EQ(ConditionValueText(BattleRegulationConditionType::DeckCostLimit, 120), "120");
}
