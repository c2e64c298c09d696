/*
 * Draws from the gachas by way of requests and checks what is paid, what comes, and what is
 * remembered between draws. Draw expects a reply that can be read as JSON, while Refused hands
 * back the raw text so that a test can look for the refusal. Much depends on the day: gachas come
 * round in turns of 28 days, so tests first move the clock to the day they need. Stocks, steps,
 * boxes and medals all live in the same player, so the order of the draws within a test matters.
 */
#include <map>

#include "data/tables/CardId.h"
#include "data/tables/CardTables.h"
#include "data/tables/GachaPieces.h"
#include "records/methods/Gacha.h"
#include "servers/rules/Days.h"
#include "servers/rules/Draws.h"
#include "servers/rules/Events.h"
#include "servers/rules/Gachas.h"
#include "servers/rules/Goods.h"
#include "servers/rules/GoodsPages.h"
#include "tests/servers/ServerRulesTest.h"

using namespace servers;
using enum GachaPayType;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

namespace {

constexpr int32_t usual = 1, steps = 5, box = 6, daily = 7, promise = 8, festival = 3, stall = 9;
constexpr int32_t ticket = 1101, small = 1102;

// Gives the player gems of both kinds, free and bought, because the rules differ in which of them
// they take.
struct GachaRulesTest : ServerRulesTest {
  GachaRulesTest() {
    Grant<cache::RewardSimple>(turn, {{RewardType::PaypointFree, 0, 20000}});
    auto user = *turn.Find<proto::UserInfo>();
    user.paypoint_googleplay = 5000;
    turn.Put(user);
  }

  // Hides servers::Draw within the tests, which is why that one is called by its full name. A
  // refusal isn't JSON, so it fails here with its text as the message, but the test goes on with a
  // reply that wasn't filled.
  proto::ExecuteGachaReceiveData Draw(int32_t gachaid, GachaPayType type = PayPoint, int32_t typeid_ = 0,
                                      int32_t index = 0, int32_t times = 1) {
    proto::ExecuteGachaReceiveData reply;
    const std::string json = Ask(proto::ExecuteGachaSendData{gachaid, type, typeid_, index, times});
    EXPECT_TRUE(engine::FromJson(json, reply)) << json;
    return reply;
  }
  std::string Refused(int32_t gachaid, GachaPayType type = PayPoint, int32_t typeid_ = 0, int32_t index = 0,
                      int32_t times = 1) {
    return Ask(proto::ExecuteGachaSendData{gachaid, type, typeid_, index, times});
  }
  // Hides the pay type of the same name, so tests have to write GachaPayType::Free.
  int32_t Free() { return turn.Find<proto::UserInfo>()->paypoint_free; }
  int32_t Bought() { return turn.Find<proto::UserInfo>()->paypoint_googleplay; }
  // Moves forward to the wanted day, counted from 0, and into the next turn if that day has
  // passed: from day 22 to day 3 it is (3 - 22 + 28) % 28 = 9 days. On the day itself the clock
  // stays.
  void GoToDayOfTurn(int32_t gachaid, int32_t wanted) {
    const int32_t today = GameDay(turn, turn.Now());
    const int32_t now = today - FirstDayOfTurn(turn, "Gacha", gachaid, today);
    GoOn((wanted - now + 28) % 28);
  }
};

} // namespace

// As they are told to the player, who may count them.
TEST_F(GachaRulesTest, WhatIsDrawnKeepsTheOddsThatAreTold) {
  constexpr int draws = 100'000;
  struct Case {
    int32_t gachaid, step;
    bool isLastOfTen;
  };
  // Covers plain draws, and the last of ten, whose odds are told separately; the steps gacha is
  // taken at its third step.
  for (const Case& drawn : {Case{usual, 0, false}, {2, 0, false}, {festival, 0, true}, {steps, 3, true}}) {
    const GachaDraw draw = DrawOfCards(turn, drawn.gachaid, drawn.step, drawn.isLastOfTen);
    std::map<int32_t, double> told, came;
    int64_t all = 0;
    for (const auto& group : draw.odds) {
      int64_t sum = 0;
      for (const auto& card : group.lineups) {
        // Rates are whole numbers out of 10,000,000, so 300,000 means 3%. The sums below can
        // therefore be compared exactly.
        told[card.reward.id] = card.rate / 1e7;
        sum += card.rate;
      }
      // The cards of a rarity have to share out just what is told for the rarity as a whole.
      EXPECT_EQ(sum, group.gacha_rarity.rate);
      all += sum;
    }
    EXPECT_EQ(all, 10'000'000) << drawn.gachaid;
    for (int i = 0; i < draws; i++) came[servers::Draw(turn, draw.odds).reward.id] += 1.0 / draws;
    // Even the rarest card must be likely enough to turn up within the 100,000 draws, or the
    // counts differ.
    EXPECT_EQ(told.size(), came.size()) << "everybody comes";
    for (const auto& [card, share] : told) {
      // Five times the most that chance usually strays. For a share of 1% that is 5 * sqrt(0.01 /
      // 100000), about 0.0016, so a right table practically doesn't fail.
      EXPECT_NEAR(came[card], share, 5 * std::sqrt(share / draws)) << drawn.gachaid << " " << card;
    }
  }
  constexpr int32_t pickup = 100200103; // half of the battle cards with three stars
  std::vector<double> shares;
  for (const auto& group : DrawOfCards(turn, 2, 0, false).odds) {
    for (const auto& card : group.lineups) {
      // The share is taken within the card's own rarity. One single element is expected, so the
      // card may not be listed twice either.
      if (card.reward.id == pickup) shares.push_back(double(card.rate) / group.gacha_rarity.rate);
    }
  }
  EXPECT_THAT(shares, testing::ElementsAre(0.5));
}

TEST_F(GachaRulesTest, TenCardsCostTheirPriceAndKeepTheirPromise) {
  const int32_t gems = Free();
  // Ten rounds, so that the promise for the last card isn't kept by mere luck.
  for (int i = 1; i <= 10; i++) {
    const auto reply = Draw(usual, PayPoint, 0, 2);
    ASSERT_EQ(reply.rewards.size(), 10u);
    EXPECT_EQ(Free(), gems - 500 * i);
    EXPECT_EQ(reply.min_rarities.front(), Rarity::N);
    EXPECT_EQ(reply.min_rarities.back(), Rarity::R);
    const cache::RewardCommon& last = reply.rewards.back();
    // A card that the player already holds comes as an item instead, with the card's id in param1.
    const int32_t card = last.type == RewardType::Item ? last.param1 : last.id;
    const Rarity rarity = CardId::IsBattle(card) ? turn.Table<BattleCardContainer>().Get(card)->rarity
                                                 : turn.Table<AssistCardContainer>().Get(card)->rarity;
    // The reply's own min_rarities were checked above; this looks at the card that really came.
    EXPECT_GE(rarity, Rarity::R);
  }
  EXPECT_EQ(Bought(), 5000) << "free ones first";
  // One entry is kept for each request, not for each card.
  EXPECT_EQ(turn.player->draws.size(), 10u);
  EXPECT_EQ(turn.player->draws[0].rewards.size(), 10u);

  Grant<cache::RewardSimple>(turn, {{RewardType::Item, ticket, 12}});
  // Two draws at one button and one at another use up the twelve tickets exactly, and no gems go
  // with them.
  Draw(usual, Item, ticket, 1, 2);
  Draw(usual, Item, ticket, 2);
  EXPECT_EQ(Held(turn, RewardType::Item, ticket), 0);
  EXPECT_EQ(Free(), gems - 5000);
}

TEST_F(GachaRulesTest, WhoHasTheCardGetsItsKeyAndPieces) {
  std::vector<cache::RewardSimple> cards;
  // Fills the album with every card that is obtained the normal way, so whichever card comes next
  // is one the player already has.
  const auto addAll = [&cards](RewardType type, const auto& table) {
    for (const auto& card : table.items) {
      if (card.obtain == CardObtainType::Normal) cards.push_back({type, card.key, 1});
    }
  };
  addAll(RewardType::BattleCard, turn.Table<BattleCardContainer>());
  addAll(RewardType::AssistCard, turn.Table<AssistCardContainer>());
  Grant(turn, cards);
  constexpr int32_t invitation = 1103;
  Grant<cache::RewardSimple>(turn, {{RewardType::Item, invitation, 1}});
  const auto reply = Draw(promise, Item, invitation);
  ASSERT_EQ(reply.rewards.size(), 1u);
  EXPECT_EQ(reply.min_rarities[0], Rarity::Sr);
  const cache::RewardCommon& key = reply.rewards[0];
  EXPECT_EQ(key.type, RewardType::Item);
  // Keys share one item id and are told apart by the card in the parameter, so both have to be
  // given to count them.
  EXPECT_EQ(Held(turn, RewardType::Item, key.id, key.param1), 1);
  EXPECT_EQ(Held(turn, GachaPieces::TypeOf(key.param1), 0), 40);

  constexpr int32_t festive = 300100101, forMedals = 301;
  Grant<cache::RewardSimple>(turn, {{RewardType::BattleCard, festive, 1}});
  GoToDayOfTurn(festival, 22);
  // Sets the medals directly instead of drawing for them. This has to come after the change of
  // day, since medals belong to a turn.
  ProgressOf(turn, festival).medals = 300;
  EXPECT_EQ(Get(proto::ExecuteGachaPointTradeSendData{forMedals}).reward.param1, festive);
  // A trade for medals treats a card already held as a draw does: it gives the key and forty
  // pieces.
  EXPECT_EQ(Held(turn, RewardType::Item, key.id, festive), 1);
  EXPECT_EQ(Held(turn, GachaPieces::TypeOf(festive), 0), 40);
}

TEST_F(GachaRulesTest, WhatCantBeHadIsRefused) {
  // The fields are those of a request, in the same order. Most rows differ in one point from a
  // draw that other tests carry out, such as two times where the button allows one.
  struct Case {
    const char* what;
    int32_t gachaid;
    GachaPayType type;
    int32_t id, index, times;
  } cases[] = {
      {"no such button", usual, PayPoint, 0, 3, 1},
      {"twice where once is the most", usual, PayPoint, 0, 2, 2},
      {"another currency", usual, Money, 0, 2, 1},
      {"tickets that the player lacks", usual, Item, ticket, 1, 1},
      {"a ticket for what is only for gems", usual, Item, ticket, 0, 1},
      {"nothing at all", usual, PayPoint, 0, 1, 0},
      {"a gacha that isn't there", 99, PayPoint, 0, 0, 1},
  };
  const int32_t gems = Free();
  for (const Case& one : cases) {
    EXPECT_THAT(Refused(one.gachaid, one.type, one.id, one.index, one.times), StartsWith("refused")) << one.what;
  }
  // Neither a price nor an entry in the history may be left behind by a refused draw.
  EXPECT_EQ(Free(), gems);
  EXPECT_TRUE(turn.player->draws.empty());
}

TEST_F(GachaRulesTest, StocksAreNewEachDay) {
  const int32_t free = Free();
  EXPECT_EQ(Draw(usual).play_info.set_stock_remain, 0);
  // This button costs 20 bought gems, 5000 - 20 = 4980, and leaves the free ones alone even though
  // there are plenty.
  EXPECT_EQ(Bought(), 4980) << "only those that were paid for";
  EXPECT_EQ(Free(), free);
  EXPECT_THAT(Refused(usual), StartsWith("refused"));
  const auto treasure = Draw(daily, GachaPayType::Free);
  EXPECT_EQ(treasure.rewards.size(), 1u);
  EXPECT_GT(treasure.play_info.next_reset_time, turn.Now());
  EXPECT_THAT(Refused(daily, GachaPayType::Free), StartsWith("refused"));
  // After one day both stocks must be full again; Draw itself reports a failure if either is
  // refused.
  GoOn(1);
  Draw(usual);
  Draw(daily, GachaPayType::Free);

  // Days count from 0, so 27 ends a turn of 28. The day before it still names a time for the next
  // stock, the last one gives 0.
  constexpr int32_t lastDay = 27;
  GoToDayOfTurn(stall, lastDay - 1);
  EXPECT_GT(Draw(stall).play_info.next_reset_time, turn.Now());
  GoToDayOfTurn(stall, lastDay);
  EXPECT_EQ(Draw(stall).play_info.next_reset_time, 0) << "tomorrow it is gone";
}

TEST_F(GachaRulesTest, StepsComeRoundWithTheirBonuses) {
  const int32_t before = Free();
  // The reply tells the step that comes next, not the one just paid for.
  EXPECT_EQ(Draw(steps).play_info.step_now, 2);
  GoOn(28); // what was paid for leads on in the gacha's next turn
  const auto second = Draw(steps);
  EXPECT_EQ(second.play_info.step_now, 3);
  ASSERT_EQ(second.bonuses.size(), 1u);
  EXPECT_EQ(second.bonuses[0].bonus.send_type, GachaBonusSendType::Direct);
  const auto third = Draw(steps);
  EXPECT_EQ(third.min_rarities.back(), Rarity::Sr);
  // The third step is the last, so the count is back at 1.
  EXPECT_EQ(third.play_info.step_now, 1);
  EXPECT_EQ(Free(), before - 300 - 400 - 500);
}

TEST_F(GachaRulesTest, ABoxGivesAllThatIsInIt) {
  // A box counts down what is left in it, so its fifty things have to come out exactly once each.
  GoToDayOfTurn(box, 0);
  Grant<cache::RewardSimple>(turn, {{RewardType::Item, small, 300}});
  std::map<std::pair<RewardType, int32_t>, int> came;
  for (int i = 0; i < 5; i++) {
    const auto reply = Draw(box, Item, small, 0, 10);
    // Counts over all draws so far. The flag for a reset has to appear with the draw that brings
    // the ticket and stay from then on, so this must run before the check below.
    for (const auto& thing : reply.rewards) came[{thing.type, thing.id}]++;
    ASSERT_EQ(reply.box_info.size(), 1u);
    // Runs 40, 30, 20, 10, 0.
    EXPECT_EQ(reply.box_info[0].remain_num, 40 - 10 * i);
    EXPECT_EQ(reply.box_info[0].is_box_reset, int(came.contains({RewardType::Item, ticket})));
  }
  // The extra parentheses keep the macro from splitting its argument at the comma inside the
  // braces.
  EXPECT_EQ((came[{RewardType::Item, ticket}]), 1);
  EXPECT_EQ((came[{RewardType::Money, 0}]), 15);
  EXPECT_THAT(Refused(box, Item, small), StartsWith("refused"));
  EXPECT_THAT(Ask(proto::ResetGachaBoxSendData{box}), HasSubstr(R"("remain_num":50)"));
  // A box that has just been filled can't be reset again.
  EXPECT_THAT(Ask(proto::ResetGachaBoxSendData{box}), StartsWith("refused"));
}

TEST_F(GachaRulesTest, MedalsAreSharedSpentAndBecomeCoins) {
  constexpr int32_t invitation = 303;
  GoToDayOfTurn(festival, 22);
  // Festival and stall add to one purse of medals, so the 25 shown at the stall come from both
  // draws.
  Draw(festival, PayPoint, 0, 1);
  const auto atStall = Draw(stall);
  ASSERT_EQ(atStall.point_info.size(), 1u);
  EXPECT_EQ(atStall.point_info[0].point, 25);
  EXPECT_EQ(atStall.point_info[0].share_infos.size(), 2u);
  const int64_t tickets = Held(turn, RewardType::Item, ticket);
  EXPECT_THAT(Ask(proto::ExecuteGachaPointTradeSendData{invitation}), HasSubstr(R"("remain_num":4)"));
  EXPECT_EQ(Held(turn, RewardType::Item, ticket), tickets + 1);
  EXPECT_THAT(Ask(proto::ExecuteGachaPointTradeSendData{301}), StartsWith("refused")) << "too few";

  EXPECT_TRUE(TakeMedalResets(turn).empty());
  // Nine days on, in another turn, what was left of the medals is turned into coins.
  GoToDayOfTurn(festival, 3);
  const auto resets = TakeMedalResets(turn);
  ASSERT_EQ(resets.size(), 1u);
  // Of the 25 medals the trade took 10. The 15 left become 1500 coins, 100 for each.
  EXPECT_EQ(resets[0].past_point, 15);
  EXPECT_EQ(turn.player->presents.back().reward.num, 1500);
  EXPECT_THAT(turn.player->presents.back().comment, HasSubstr("灯火祭の夜"));
  EXPECT_TRUE(TakeMedalResets(turn).empty()) << "told once";
  EXPECT_THAT(Ask(proto::ExecuteGachaPointTradeSendData{invitation}), StartsWith("refused -10030000"));
}

TEST_F(GachaRulesTest, PagesOfTheWebTellOddsAndContents) {
  // The box has to be on offer for its page to be filled, so the clock goes to its first day.
  GoToDayOfTurn(box, 0);
  const struct {
    int32_t id;
    std::string page, told;
  } cases[] = {{usual, "{gacha}", "SR　3%　／　R　20%　／　N　77%"},
               {usual, "{gacha}", "10回めの確率"},
               {steps, "{gacha}", "ステップ3　"},
               {box, "{gacha}", "灯りの招待状　×1　1個"},
               {box, "{gacha}", "箱がいっぱいのときの確率"},
               {daily, "{gacha}", "コイン　×300　40%"},
               {106, "{goods}", "有償の宝石　×400"},
               {0, "{gacha}", "引けません"}};
  for (const auto& [id, page, told] : cases) EXPECT_THAT(FillGoods(page, common, id), HasSubstr(told)) << id;
  // Of a gacha for gems the odds are told first, and who can come on a tab of its own.
  EXPECT_THAT(FillGoods("{gacha}", common, usual), Not(HasSubstr("<li>")));
  // The last argument chooses the tab; without it the list isn't part of the page.
  EXPECT_THAT(FillGoods("{gacha}", common, usual, "odds"), HasSubstr("<li>"));
  // Text without a placeholder comes back unchanged.
  EXPECT_EQ(FillGoods("<h1>help</h1>", common, usual), "<h1>help</h1>");
}
