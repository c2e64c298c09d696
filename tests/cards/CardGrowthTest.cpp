/*
 * Tries the ways in which a card grows: level, limit break, rune slots, power, skill, and all in
 * one go. Grow() gives the condition for the next step and creates an edit status, a preview that
 * is moved up and down without changing the card. Send turns the preview into a request, and only
 * the server's answer changes the card. Begin has to fill in the cards, the things held, the rank
 * and the money first, since the conditions are worked out from them. The costs come from the
 * small tables of the fixture.
 */
#include "CardsTest.h"
#include "cards/growth/GrowBulkCardStatus.h"
#include "cards/growth/GrowLimitBreakCardStatus.h"
#include "cards/growth/GrowOpenRuneSlotCardStatus.h"
#include "ui/navigation/PageManager.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using Flags = GrowCardConditionFlags;

namespace {

struct CardGrowthTest : CardsTest {
  CardGrowthTest() {
    // The three contexts are one object, so a cancel shows in context.isCancel() whichever of them
    // it goes to.
    pages.mainContext = pages.systemContext = pages.systemTopContext = &context;
    log.Allow("is not found"); // here are no pages
  }

  // Mira has a rarity for which levels take half as much again; the player's rank lets cards reach level 5.
  void Begin(const std::string& things, const std::string& grown = "", int32_t rank = 5, int64_t money = 0) {
    // Mira is held under the unique id 1 and the helper under 2. Requests name a card by this id,
    // not by its card id.
    ReceiveBattleCards(BattleCard(1, mira, grown));
    ReceiveAssistCards(AssistCard(2, helper));
    ReceiveThings(rank, money, things);
    manager.OnUserRankMaxInfoReceive();
  }
  // Writes down its word when called, so a test can tell which callback ran, how often and in what
  // order.
  IGrowCardStatus::Done Note(const std::string& what) {
    return {network, [this, what] { heard.push_back(what); }};
  }
  const GrowCardInfo& Grow(int32_t cardId = mira) const { return Card(cardId)->grow(); }

  std::vector<std::string> heard;
  PageContext context;
  PageManager& pages = engine::SceneObject::Create("Pages").Add<PageManager>();

  // Limit breaks count from 1, so needNum1 pays for the step from 1 to 2. The Sr costs double each
  // time, which gives each run of steps a sum of its own.
  const TableMaker<CardLimitBreakCostContainer> breakCosts{
      "cardlimitbreakcost", "key,needNum1,needNum2,needNum3,needNum4,needNum5\nSr,1,2,4,8,16\nR,1,1,1,1,1\n"};
  // The first slot asks for a limit break of 3 and one item, the second for a limit break of 5 and
  // two.
  const TableMaker<CardOpenRuneSlotContainer> slots{"cardopenruneslot",
                                                    "key,needLimitBreakCount,itemid,num\n1,3,30,1\n2,5,30,2\n"};
  // Each line is the cost of leaving the power level in its key: going from 2 to 3 needs card rank
  // 2 and 200 money for a battle card, 20 for an assist card.
  const TableMaker<CardPowerupRankContainer> steps{
      "cardpoweruprank",
      "key,needCardRank,battleUseMoney,assistUseMoney\n1,1,100,10\n2,2,200,20\n3,4,400,40\n4,5,800,80\n"};
  // Item 42 stands before 41 on purpose of order: the request has to list them by id. There is no
  // line for the third step, which then costs money only.
  const TableMaker<CardPowerupRankCostContainer> costs{
      "cardpoweruprankcost", "key,itemId1,num1,itemId2,num2\ncommon_1_1,42,1,41,2\ncommon_1_2,42,3,0,0\n"};
  // The three columns stand for the items 11, 12 and 13. Only the step from 3 to 4 asks for the
  // third, rare one.
  const TableMaker<CardSkillRankCostContainer> skillCosts{
      "cardskillrankcost", "key,itemNum1,itemNum2,itemNum3\n1,1,0,0\n2,2,1,0\n3,3,0,1\n4,4,0,0\n"};
};

} // namespace

// Levels take 150, 1501, 7500 and 30000 in all; items give 100, 1000 and 10000.
TEST_F(CardGrowthTest, ChoosesItemsForALevel) {
  struct Case {
    std::array<int32_t, 3> held;
    int32_t level; // the highest that they reach
    GrowLevelCardStatus::ItemNums used;
  };
  // The highest level comes first, then the least waste. Level 3 needs 1501: with two small and
  // two middle items, 1000 + 200 falls short, so both middle ones go. With ten small ones, 1000 +
  // 600 is enough and saves 400.
  for (const Case& wanted : {
           Case{{1, 0, 0}, 1, {0, 0, 0}},
           Case{{2, 0, 0}, 2, {2, 0, 0}},
           Case{{0, 0, 1}, 4, {0, 0, 1}},  // too much, but there is nothing else
           Case{{2, 2, 0}, 3, {0, 2, 0}},  // the small ones can't fill the gap
           Case{{10, 2, 0}, 3, {6, 1, 0}}, // here they can
           Case{{30, 9, 9}, 5, {0, 0, 3}},
       }) {
    Begin(Item(110001001, wanted.held[0]) + "," + Item(110001002, wanted.held[1]) + "," +
          Item(110001003, wanted.held[2]));
    const auto status = Grow().level.CreateEditStatus();
    // LimitMax answers whether it got anywhere. One small item gives 100 of the 150 needed, so the
    // level stays 1 and no item is spent.
    EXPECT_EQ(status->LimitMax(), wanted.level > 1);
    EXPECT_EQ(status->level(), wanted.level);
    EXPECT_EQ(status->useItemNums, wanted.used);
    EXPECT_EQ(Grow().level.condition().IsSuccess(), wanted.level > 1);
  }
}

TEST_F(CardGrowthTest, StepsThroughLevels) {
  Begin(Item(110001001, 50) + "," + Item(110001002, 9));
  const auto status = Grow().level.CreateEditStatus();
  // The card's own level is the floor of the preview.
  EXPECT_FALSE(status->Decrement());
  EXPECT_TRUE(status->Increment());
  EXPECT_TRUE(status->Increment());
  // The first step took two small items, 200 in all. The second doesn't add to them but chooses
  // anew: one middle and six small, 1600.
  EXPECT_EQ(std::pair(status->level(), status->exp()), std::pair(3, 1600));
  EXPECT_EQ(status->hp(), 1200);
  EXPECT_TRUE(status->Decrement());
  // Going down chooses the items afresh too, and so returns exactly to the two small ones.
  EXPECT_EQ(status->useItemNums, (GrowLevelCardStatus::ItemNums{2, 0, 0}));
  // With 200 the card is 50 past the start of level 2 at 150, and that level is 1501 - 150 = 1351
  // long.
  EXPECT_EQ(std::pair(status->expCondition()->nextExp, status->expCondition()->nextExpRate),
            std::pair(1501 - 200, 50.0f / 1351));
  // 50 small and 9 middle items give 14000, which is past 7500 for level 4 but short of 30000 for
  // level 5.
  EXPECT_EQ(status->GetLimitLevel(), 4);

  // What exactly reaches a level is enough for it.
  EXPECT_TRUE(status->SetGrowValue(1501));
  EXPECT_EQ(status->level(), 3);

  // The player's rank ends it, whatever is held.
  ReceiveThings(1, 0, Item(110001003, 9));
  EXPECT_EQ(Grow().level.condition().failureFlags, Flags::CounterStop | Flags::Exp | Flags::Reward);
  EXPECT_FALSE(Grow().level.CreateEditStatus()->Increment());
  // A card that can't grow further only blocks the way to the page where it would be grown. Other
  // pages stay open, and the refusal is told in a message belt.
  manager.OnBeforeChangeCancel("DeckTop", Card(mira).get());
  EXPECT_FALSE(context.isCancel());
  manager.OnBeforeChangeCancel("CharacterDetailTop_Quorin", Card(mira).get());
  EXPECT_TRUE(context.isCancel());
  EXPECT_TRUE(log.Has("SystemMessageBelt"));
}

TEST_F(CardGrowthTest, AsksTheServer) {
  Begin(Item(110001001, 2));
  const auto status = Grow().level.CreateEditStatus();
  status->LimitMax();
  // The preview's power is kept to be compared with that of the real card once the server has
  // answered.
  const int32_t promised = status->totalPower();

  status->Send(Note("done"), Note("failed"));
  EXPECT_EQ(requests.front().method, 42);
  EXPECT_THAT(requests.front().json, HasSubstr(R"("uniqid":1,"is_assist":0,"items":[{"itemid":110001001,"num":2}])"));
  Answer(Warning(-10000003));
  EXPECT_THAT(heard, ElementsAre("failed"));
  EXPECT_TRUE(log.Has("SystemTopMaintenanceContent")); // there is no such page here

  // A refusal leaves the status usable, so the same one can be sent again.
  status->Send(Note("done"), Note("failed"));
  std::string grown = BattleCard(1, mira, R"(,"card_grow_exp":200)");
  // Experience and rank are separate fields of the card and have to agree: 200 lies past the 150
  // of level 2, so the rank is raised in the text as well.
  grown.replace(grown.find("rank\":1"), 7, "rank\":2");
  Answer(Diff(R"("user_battle_card":[{"modify":[)" + grown + "]}]"));
  EXPECT_EQ(heard.back(), "done");
  EXPECT_EQ(Card(mira)->status()->totalPower(), promised);
}

TEST_F(CardGrowthTest, BreaksLimits) {
  // Item 20 is kept apart for each card. The helper's 99 are there to show if they were counted
  // for Mira.
  Begin(Item(20, 11, mira) + "," + Item(20, 99, helper));
  EXPECT_TRUE(Grow().limitBreak.condition().IsSuccess());
  const auto status = Grow().limitBreak.CreateEditStatus();
  // Mira stands at 3, and a new status already shows the next step. For the same reason 3 itself
  // can't be set: it would be no growth.
  EXPECT_EQ(status->limitBreak(), 4);
  EXPECT_EQ(status->hp(), 1105);
  EXPECT_FALSE(status->SetGrowValue(3));
  // Nine steps are cut off at the highest limit break, 6, and the call still succeeds because it
  // moved.
  EXPECT_TRUE(status->Increment(9));
  EXPECT_EQ(status->limitBreak(), 6);
  // Going from 3 to 6 takes the third, fourth and fifth cost, 28 together. Only 11 are held, so
  // just the reward is missing.
  EXPECT_EQ(status->rewardCondition().NeedReward().num, 4 + 8 + 16);
  EXPECT_EQ(status->rewardCondition().HaveRewardNum(), 11); // those of this card only
  EXPECT_EQ(status->conditionInfo()->failureFlags, Flags::Reward);
  // Back at the first step, 4, which costs 4 and is covered by the 11.
  EXPECT_TRUE(status->Decrement(9));
  status->Send({}, {});
  EXPECT_THAT(requests.front().json, HasSubstr(R"("need_num":4)"));
  EXPECT_EQ(requests.front().method, 44);
}

TEST_F(CardGrowthTest, OpensRuneSlots) {
  Begin(Item(30, 1));
  EXPECT_TRUE(Grow().openRuneSlot.condition().IsSuccess());
  // A card without rune slots has no edit status, so callers have to be ready for null.
  EXPECT_EQ(Grow(helper).openRuneSlot.condition().failureFlags, Flags::CanNot);
  EXPECT_EQ(Grow(helper).openRuneSlot.CreateEditStatus(), nullptr);

  const auto both = Grow().openRuneSlot.CreateEditStatus();
  both->Increment(5);
  // The second slot asks for a limit break of 5, where Mira has 3, and for two items, where one is
  // held.
  EXPECT_EQ(both->conditionInfo()->failureFlags, Flags::LimitBreakCount | Flags::Reward);
  both->Send({}, {});
  EXPECT_THAT(requests.front().json, HasSubstr(R"("open_rune_slot_count":1,"items":[{"itemid":30,"num":2}])"));
  EXPECT_EQ(requests.front().method, 48);
  // Cleared so that the check at the end speaks only of the last Send.
  requests.clear();

  ReceiveBattleCards(BattleCard(1, mira, R"(,"card_grow_open_rune_slot_count":2)"));
  EXPECT_EQ(Grow().openRuneSlot.condition().failureFlags, Flags::CounterStop | Flags::LimitBreakCount);
  // With both slots open there is nothing left to ask for: Send calls the failure callback at once
  // and makes no request.
  Grow().openRuneSlot.CreateEditStatus()->Send(Note("done"), Note("failed"));
  EXPECT_THAT(heard, ElementsAre("failed"));
  EXPECT_THAT(requests, IsEmpty());
}

TEST_F(CardGrowthTest, RaisesThePower) {
  Begin(Item(41, 9) + "," + Item(42, 9), R"(,"card_grow_exp":1501)", 5, 700);
  EXPECT_TRUE(Grow().power.condition().IsSuccess());
  const auto status = Grow().power.CreateEditStatus();
  EXPECT_EQ(status->hp(), 1100);
  EXPECT_FALSE(status->IsCanPowerupSelectLevel()); // the card has level 1
  EXPECT_FALSE(status->LimitMax());
  // The status began one step up, at 2, and now stands at 4. That makes three steps to pay, from 1
  // to 4.
  EXPECT_TRUE(status->Increment(2));
  EXPECT_EQ(status->moneyCondition().NeedValue(), 100 + 200 + 400);
  EXPECT_EQ(status->levelCondition().NeedValue(), 4);
  // The three steps cost exactly the 700 that are held, so money is no obstacle. The third asks
  // for card rank 4, and only the level is missing.
  EXPECT_EQ(status->conditionInfo()->failureFlags, Flags::Level);
  status->Send({}, {});
  // Items by their ids; the third step has no line in the table.
  EXPECT_THAT(requests.front().json,
              HasSubstr(R"("count":3,"use_money":700,"items":[{"itemid":41,"num":2},{"itemid":42,"num":4}])"));
  EXPECT_TRUE(status->Increment(99));
  EXPECT_EQ(status->powerLv(), 5);
  // An assist card reads the other money column of the same line: 10 instead of 100.
  EXPECT_EQ(Grow(helper).power.CreateEditStatus()->moneyCondition().NeedValue(), 10);
}

TEST_F(CardGrowthTest, RaisesTheSkill) {
  Begin(Item(11, 6) + "," + Item(12, 1));
  const auto status = Grow().skill1.CreateEditStatus();
  // Rank 2 takes one of item 11, and rank 3 two more and one of item 12. Rank 4 would take another
  // three, which are there, but also item 13, which is not.
  EXPECT_EQ(status->GetLimitLevel(), 3);
  EXPECT_TRUE(status->LimitMax());
  EXPECT_TRUE(status->conditionInfo()->IsSuccess());
  EXPECT_TRUE(status->Increment(2));
  // The target is now rank 5, which asks for a limit break of 4, one more than Mira has.
  EXPECT_EQ(status->conditionInfo()->valueConditions[0]->NeedValue(), 4);
  EXPECT_EQ(status->conditionInfo()->failureFlags, Flags::LimitBreakCount | Flags::Reward);
  status->Send({}, {});
  // The number sent is that of the ranks gained, from 1 to 5, not the rank reached.
  EXPECT_THAT(requests.front().json, HasSubstr(R"("skill_up_ranks":[4])"));
  // A card at the top of its limit break.
  ReceiveAssistCards(AssistCard(2, helper, R"(,"card_grow_skill_rank1":2)"));
  EXPECT_TRUE(Grow(helper).skill1.CreateEditStatus()->IsMax());
}

TEST_F(CardGrowthTest, GrowsInOneGo) {
  Begin(Item(110001002, 2) + "," + Item(11, 9) + "," + Item(12, 9) + "," + Item(13, 9) + "," + Item(41, 9) + "," +
            Item(42, 9),
        "", 5, 1000);
  // Permission to spend the rare item chooses no kind of growth, so there is nothing to do.
  const auto nothing = Grow().bulk.CreateEditStatus({.usesRareItem = true});
  EXPECT_EQ(nothing->conditionInfo().failureFlags, Flags::CanNot);
  // The rare item makes a rank more; the second power level needs the level that grows with it.
  EXPECT_EQ(Grow().bulk.CreateEditStatus({.hasSkill = true, .usesRareItem = true})->skillRank1(), 4);
  // Alone, the power stops at 2, since the next step needs card rank 2. Together with the level it
  // gets to 3, and then the step after that would need card rank 4.
  EXPECT_EQ(Grow().bulk.CreateEditStatus({.hasPower = true, .usesRareItem = true})->powerLv(), 2);
  const auto all = Grow().bulk.CreateEditStatus({.hasLevel = true, .hasPower = true, .hasSkill = true});
  EXPECT_EQ(std::tuple(all->level(), all->powerLv(), all->skillRank1()), std::tuple(3, 3, 3));
  // One kind of item for the level, two for the power and two for the skill.
  EXPECT_EQ(all->conditionInfo().rewardConditions.size(), 1 + 2 + 2);

  all->Send(Note("done"), Note("failed"));
  // The requests go out one at a time: level, power, skill. The level has to lead because the
  // power needs the new rank. Each answer releases the next request, and "done" comes only after
  // the third.
  for (const int method : {42, 43, 45}) {
    EXPECT_THAT(heard, IsEmpty());
    ASSERT_EQ(requests.size(), 1);
    EXPECT_EQ(requests.front().method, method);
    Answer("", "{}");
  }
  EXPECT_THAT(heard, ElementsAre("done"));
  all->Send(Note("done"), Note("failed"));
  // A refusal ends the row: the two requests behind it are never sent.
  Answer(Warning(-1));
  EXPECT_EQ(heard.back(), "failed");
  EXPECT_THAT(requests, IsEmpty());
}
