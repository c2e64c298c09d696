/*
 * Tests office work from the list of orders to the pay. Most tests ask for the orders, send assist
 * cards to slot 1, move the clock by the order's minutes and then finish or stop the work,
 * comparing the answers with what the player holds. The log test builds its work by hand instead,
 * and the last test only reads the card tables. Time moves only when a test passes it, so a worker
 * is back exactly when the test says so.
 */
#include "data/tables/CardId.h"
#include "data/tables/CardTables.h"
#include "records/methods/OfficeWork.h"
#include "records/player/ServerConst.h"
#include "servers/battle/Passives.h"
#include "servers/rules/Goods.h"
#include "servers/rules/OfficeOrders.h"
#include "tests/servers/ServerRulesTest.h"

using namespace servers;
using testing::StartsWith;

namespace {

struct OfficeWorkServerTest : ServerRulesTest {
  auto Orders() { return Get(proto::GetOfficeWorkOrderListSendData()); }
  // Counts from 0, while the requests count slots from 1: Slot(0) is what the requests call slot
  // 1.
  const proto::OfficeWorkWorkerSlotInfo& Slot(size_t index) {
    return turn.All<proto::UserOfficeWorkInfo>().at(0).worker_slots.at(index);
  }
  void Pass(int32_t minutes) { clock.Pass(minutes * 60.0); }

  // The base class is set up before this member, so the player's cards are already there to choose
  // from.
  const int64_t worker = turn.All<proto::UserAssistCardInfo>().at(0).assist_card_uniqid;
};

} // namespace

// Follows one order all the way. The refused requests come first and must leave slot and order
// free, since the valid start after them has to succeed with the same order.
TEST_F(OfficeWorkServerTest, AnOrderIsCarriedOutAndPaid) {
  const auto offer = Orders().office_work_orders;
  ASSERT_GE(offer.size(), 4u);
  std::vector<int32_t> clients;
  for (const auto& order : offer) clients.push_back(CardId::GetCharaId(order.order.order_base.battle_cardid));
  // Sorting brings equal clients next to each other, which adjacent_find needs to notice a client
  // who asks twice.
  std::ranges::sort(clients);
  EXPECT_EQ(std::ranges::adjacent_find(clients), clients.end()) << "nobody asks twice";

  const auto& order = offer[0].order;
  const proto::StartOfficeWorkSendData start{1, order.office_work_orderid, {worker}};
  EXPECT_THAT(Ask(proto::StartOfficeWorkSendData{2, order.office_work_orderid, {worker}}), StartsWith("refused"))
      << "locked";
  EXPECT_THAT(Ask(proto::StartOfficeWorkSendData{1, order.office_work_orderid, {worker, worker}}),
              StartsWith("refused"));
  // An id that isn't the worker's own, so the card can't be found among the player's.
  EXPECT_THAT(Ask(proto::StartOfficeWorkSendData{1, order.office_work_orderid, {worker + 12345}}),
              StartsWith("refused"));
  // An order that isn't on the list is refused as one whose time is over, not with just any error.
  EXPECT_THAT(Ask(proto::StartOfficeWorkSendData{1, order.office_work_orderid - 1000, {worker}}),
              StartsWith("refused " + std::to_string(int(SvErr::OfficeWorkOrderLimitTimeOver))));
  ASSERT_EQ(Ask(start).find("refused"), std::string::npos);
  EXPECT_THAT(Ask(start), StartsWith("refused")) << "once";
  EXPECT_GT(Slot(0).worker_info.at(0).worker.assist_cards.at(0).power, 0);
  // An order being worked on is taken off the list, and no other fills its place at once.
  EXPECT_EQ(Orders().office_work_orders.size(), offer.size() - 1);

  // Stops one minute short of the end to test the border from both sides: finishing is refused
  // now, and one minute later it is stopping that is refused.
  Pass(order.order_base.work_minute - 1);
  const proto::FinishOfficeWorkSendData finish{{1}};
  EXPECT_THAT(Ask(finish), StartsWith("refused " + std::to_string(int(SvErr::OfficeWorkNotComplete))));
  const auto told = Get(proto::GetOfficeWorkProgressLogSendData{1}).logs;
  Pass(1);
  EXPECT_THAT(Ask(proto::StopOfficeWorkSendData{1}),
              StartsWith("refused " + std::to_string(int(SvErr::OfficeWorkComplete))));
  // Read just before the finish, so that the difference is the pay of this work alone. The pay may
  // be more than the order promised, but not less.
  const int64_t money = Held(turn, RewardType::Money, 0);
  const auto result = Get(finish).result_infos.at(0);
  EXPECT_GE(Held(turn, RewardType::Money, 0), money + offer[0].money_reward.num);
  EXPECT_GE(result.result, OfficeWorkResult::Success);
  ASSERT_GT(result.logs.size(), told.size()) << "its end is told, too";
  // What was told on the way must stand unchanged at the start of the final log. A log that is
  // made anew on each request has to come out the same each time.
  for (size_t i = 0; i < told.size(); i++) EXPECT_EQ(engine::ToJson(told[i]), engine::ToJson(result.logs[i]));
  EXPECT_TRUE(Slot(0).worker_info.empty());
  // Once paid, the slot is empty and the same work can't be collected again.
  EXPECT_THAT(Ask(finish), StartsWith("refused"));
}

TEST_F(OfficeWorkServerTest, WhoIsCalledBackBringsNothingAndOthersCanGo) {
  const auto order = Orders().office_work_orders.at(0).order;
  const proto::StartOfficeWorkSendData start{1, order.office_work_orderid, {worker}};
  Ask(start);
  // Read after the start and before the stop, so only what the stop itself brings could change it.
  const int64_t money = Held(turn, RewardType::Money, 0);
  EXPECT_EQ(Ask(proto::StopOfficeWorkSendData{1}).find("refused"), std::string::npos);
  EXPECT_TRUE(Slot(0).worker_info.empty());
  EXPECT_EQ(Held(turn, RewardType::Money, 0), money);
  EXPECT_EQ(Ask(start).find("refused"), std::string::npos) << "the order hangs out again";
}

TEST_F(OfficeWorkServerTest, OrdersAreExchangedForMoreAndMoreCoins) {
  // Enough for all three exchanges, which cost 500 + 1000 + 2000 = 3500 together.
  Grant(turn, std::vector<cache::RewardSimple>{RewardOf(RewardType::Money, 0, 10000)});
  std::vector<int32_t> prices;
  auto info = Orders().order_reset_info;
  // The request names the price that the player agrees to. A price of 1 is not the one asked, so
  // it is refused and uses up none of the exchanges.
  EXPECT_THAT(Ask(proto::ResetOfficeWorkOrderSendData{1}), StartsWith("refused"));
  std::vector<int64_t> seen;
  // An empty price list means that no exchange is left today. The ids are noted before each
  // exchange, so seen holds the three lists that were given away but not the last one, which must
  // share no order with them.
  while (!info.need_money.empty()) {
    for (const auto& one : Orders().office_work_orders) seen.push_back(one.order.office_work_orderid);
    prices.push_back(info.need_money[0]);
    info = Get(proto::ResetOfficeWorkOrderSendData{info.need_money[0]}).order_reset_info;
  }
  EXPECT_THAT(prices, testing::ElementsAre(500, 1000, 2000));
  for (const auto& one : Orders().office_work_orders) {
    EXPECT_EQ(std::ranges::count(seen, one.order.office_work_orderid), 0);
  }
  GoOn(1);
  // The next day all three exchanges are back.
  EXPECT_EQ(Orders().order_reset_info.reset_remain, 3);
}

// What a worker learns is told in one number: the order's, with all that those bring who look after the others.
TEST_F(OfficeWorkServerTest, WhoCaresForOthersLetsAllLearnMore) {
  constexpr int32_t caring = 200600102; // by its second word
  Grant(turn, std::vector<cache::RewardSimple>{RewardOf(RewardType::AssistCard, caring, 1)});
  // The card just granted is expected to be the last one; the check below it stops the test if
  // another card stands there.
  auto card = turn.All<proto::UserAssistCardInfo>().back();
  ASSERT_EQ(card.assist_cardid, caring);
  card.card_grow_limit_break_count = 2;
  // The change was made to a copy, so it has to be put back before the work starts.
  turn.Put(card);
  const auto order = Orders().office_work_orders.at(0);
  Ask(proto::StartOfficeWorkSendData{1, order.order.office_work_orderid, {card.assist_card_uniqid, worker}});
  Pass(order.order.order_base.work_minute);
  const auto results = Get(proto::FinishOfficeWorkSendData{{1}}).result_infos;
  std::vector<int32_t> learned;
  for (const auto& reward : results.at(0).rewards) {
    if (reward.type == RewardType::ExpCardUnique) learned.push_back(reward.num);
  }
  // One caring worker adds a tenth, rounded down: 105 would become 105 + 10 = 115. Both workers
  // get the same sum, the caring one included, and it comes as one reward for each and not as two.
  const int32_t exp = order.card_exp_reward.num, all = exp + exp / 10;
  EXPECT_THAT(learned, testing::ElementsAre(all, all));
}

// The log says that a skill has helped when it did.
TEST_F(OfficeWorkServerTest, TheLogTellsOfSkillsWhatTheyBring) {
  struct Case {
    std::string word;
    OfficeWorkType work;
    std::vector<cache::RewardSimple> more;
    OfficeWorkProgressEventType told;
  };
  using enum OfficeWorkProgressEventType;
  const auto coins = RewardOf(RewardType::Money, 0, 80), find = RewardOf(RewardType::Item, 4001, 2);
  // The same word helps or misses depending on what the work brings besides its pay: coins alone
  // are a miss for the third case, while an item among them makes the fourth a success. The first
  // helps without any further reward.
  const Case cases[] = {{"戸締まり上手", OfficeWorkType::Security, {}, SkillEffect},
                        {"目利き", OfficeWorkType::Slay, {coins}, SkillEffect},
                        {"拾いもの名人", OfficeWorkType::Search, {coins}, SkillMiss},
                        {"拾いもの名人", OfficeWorkType::Search, {coins, find}, SkillEffect}};
  for (const Case& one : cases) {
    proto::OfficeWorkWorkerInfo work;
    work.worker.order_base.work_type = one.work;
    work.worker.order_base.work_minute = 60;
    work.worker.assist_cards = {{.skilltags = {one.word}}};
    work.boost_rewards = one.more;
    for (int32_t id = 1; id <= 9; id++) { // each order has its own log
      work.worker.office_work_orderid = id;
      int told = 0;
      for (const auto& entry : LogOf(turn, work)) {
        const auto event = turn.Table<OfficeWorkProgressEventContainer>().Get(entry.progress_eventid);
        // Other entries of the log are passed over. Of those about skills there must be exactly
        // one in each log, and of the expected type, for all nine order ids.
        if (event->eventType != SkillEffect && event->eventType != SkillMiss) continue;
        EXPECT_EQ(event->eventType, one.told) << one.word << " " << one.more.size();
        told++;
      }
      EXPECT_EQ(told, 1);
    }
  }
}

TEST_F(OfficeWorkServerTest, OnlyWhoHasMetThePlayerPromisesFriendship) {
  const auto offer = Orders().office_work_orders;
  // The friendship reward carries the client's character id even when its number is 0, so it can
  // be looked up among the characters the player has met.
  const auto isStranger = [&](const auto& order) { return !turn.Find<proto::UserCharaInfo>(order.cp_reward.id); };
  const auto stranger = std::ranges::find_if(offer, isStranger);
  ASSERT_NE(stranger, offer.end());
  EXPECT_EQ(stranger->cp_reward.num, 0);
  const int32_t card = stranger->order.order_base.battle_cardid;
  Grant(turn, std::vector<cache::RewardSimple>{RewardOf(RewardType::BattleCard, card, 1)});
  // The list is asked for again and the order found by its old place, which relies on the orders
  // keeping their sequence. Owning the client's card is enough to turn the 0 into a promise.
  EXPECT_GT(Orders().office_work_orders.at(size_t(stranger - offer.begin())).cp_reward.num, 0);
}

TEST_F(OfficeWorkServerTest, OnlyCardsThatGoToWorkHaveWordsForIt) {
  for (const BattleCardRow& card : turn.Table<BattleCardContainer>().items) {
    for (const std::string& word : SkillTagsOf(card)) {
      // Words without a row in the tag table pass; only a word known to be about office work fails
      // the battle card that has it.
      const auto tag = turn.Table<CardSkilltagContainer>().Get(word);
      EXPECT_FALSE(tag && tag->skilltagType == SkilltagType::OfficeWork) << card.key << ": " << word;
    }
  }
}
