// Office work: orders, who is sent to them, and what they bring home.
#include "records/methods/OfficeWork.h"

#include <algorithm>

#include "data/tables/CardTables.h"
#include "data/tables/OfficeTables.h"
#include "game/room/OfficeWorkUtility.h"
#include "records/player/Items.h"
#include "records/player/ServerConst.h"
#include "servers/battle/Parties.h"
#include "servers/battle/Passives.h"
#include "servers/rules/Goods.h"
#include "servers/rules/HomeNews.h"
#include "servers/rules/Missions.h"
#include "servers/rules/OfficeOrders.h"
#include "servers/rules/Passes.h"
#include "servers/rules/Stories.h"
#include "servers/rules/Tutorials.h"

namespace servers {
namespace {

using proto::OfficeWorkWorkerInfo;
using proto::OfficeWorkWorkerSlotInfo;
using proto::UserOfficeWorkInfo;

// Moves orders from the day's board into the slots where cards work, and pays when the work is
// done. The slots are in UserOfficeWorkInfo, which OfficeOf hands out as a copy: a change counts
// only after turn.Put, and has to be stored before UpdateSlots reads the record again. The board
// from TodaysOrders is a reference and is changed in place. StartOfficeWork takes an order off the
// board, StopOfficeWork may put it back, and FinishOfficeWork empties the slot, draws how well it
// went and grants the rewards.
constexpr int32_t exchangePrices[] = {500, 1000, 2000}; // the first one of a day, the second, the third

// A player without a record gets an empty one, which has no slots, so that SlotOf turns away any
// number.
UserOfficeWorkInfo OfficeOf(const SocialTurn& turn) {
  return turn.Find<UserOfficeWorkInfo>().value_or(UserOfficeWorkInfo());
}

// Opens and closes the further slots, and brings what is told of those at work.
void UpdateSlots(SocialTurn& turn) {
  // This has to come before the copy is taken, or the copy would miss what it changes and
  // overwrite it when stored.
  RenewOfficeSlot(turn);
  UserOfficeWorkInfo office = OfficeOf(turn);
  // The text from before is compared with the one afterwards, so the record is stored only if
  // something in it has changed.
  const std::string before = engine::ToJson(office);
  // The constant counts from 1, so 3 means index 2. A constant of 0 would become a huge index,
  // which the check of the size keeps out.
  const auto own = size_t(turn.Constants().office_work_worker_expansion_slot_no - 1);
  if (own < office.worker_slots.size() && IsCleared(turn, storyThatExpands)) office.worker_slots[own].is_lock.clear();
  for (OfficeWorkWorkerSlotInfo& slot : office.worker_slots) {
    for (OfficeWorkWorkerInfo& work : slot.worker_info) {
      const auto log = LogUntilNow(turn, work);
      // Only the last line is kept with the slot. If there is none yet, what was there stays.
      if (!log.empty()) work.log = std::make_shared<cache::OfficeWorkProgressLogCache>(log.back());
    }
  }
  if (engine::ToJson(office) != before) turn.Put(office);
}

// Slots count from 1.
OfficeWorkWorkerSlotInfo& SlotOf(UserOfficeWorkInfo& office, int32_t number) {
  // The sign is checked before the cast, as a negative number would turn into a huge one. The
  // reference points into the caller's copy, which the caller has to store.
  if (number < 1 || size_t(number) > office.worker_slots.size()) throw ProtocolError("there is no such slot");
  return office.worker_slots[size_t(number - 1)];
}

// A slot holds one piece of work at most, so the first entry is the one. An empty slot is refused.
OfficeWorkWorkerInfo& WorkOf(UserOfficeWorkInfo& office, int32_t number) {
  OfficeWorkWorkerSlotInfo& slot = SlotOf(office, number);
  if (slot.worker_info.empty()) Refuse(SvErr::Generic, "そこでは、だれも働いていません。");
  return slot.worker_info[0];
}

// Orders

proto::OfficeWorkOrderResetInfo ResetInfo(const OfficeBoard& board) {
  proto::OfficeWorkOrderResetInfo info;
  info.reset_max = int32_t(std::size(exchangePrices));
  // With no exchange made, 3 remain and the next costs 500; after two, 1 remains at 2000. After
  // three, need_money stays empty, which keeps the index within the prices and tells
  // ResetOfficeWorkOrder that no exchange is left.
  info.reset_remain = std::max(info.reset_max - board.exchanged, 0);
  if (info.reset_remain > 0) info.need_money = {exchangePrices[board.exchanged]};
  return info;
}

proto::GetOfficeWorkOrderListReceiveData GetOfficeWorkOrderList(SocialTurn& turn,
                                                                const proto::GetOfficeWorkOrderListSendData&) {
  UpdateSlots(turn);
  const OfficeBoard& board = TodaysOrders(turn);
  return {board.orders, ResetInfo(board)};
}

proto::RemoveOfficeWorkOrderNewReceiveData RemoveOfficeWorkOrderNew(
    SocialTurn& turn, const proto::RemoveOfficeWorkOrderNewSendData& request) {
  // The loop goes over references into the board, so the marks vanish there and nothing has to be
  // stored. Ids that aren't on the board have no effect.
  for (auto& info : TodaysOrders(turn).orders) {
    if (std::ranges::count(request.office_work_orderids, info.order.office_work_orderid) > 0) info.order.is_new.clear();
  }
  return {};
}

proto::ResetOfficeWorkOrderReceiveData ResetOfficeWorkOrder(SocialTurn& turn,
                                                            const proto::ResetOfficeWorkOrderSendData& request) {
  OfficeBoard& board = TodaysOrders(turn);
  const auto price = ResetInfo(board).need_money;
  if (price.empty()) Refuse(SvErr::Generic, "今日はもう入れかえられません。");
  // The player pays what the page showed or nothing. A page from before another exchange still
  // names the lower price and is refused.
  if (price[0] != request.money) Refuse(SvErr::Generic, "値段が変わりました。");
  Spend(turn, {RewardOf(RewardType::Money, 0, price[0])});
  // Raised before the reply is made, so that ResetInfo tells the next price: after paying 500 the
  // player sees 1000.
  board.exchanged++;
  PostOrders(turn);
  return {board.orders, ResetInfo(board)};
}

// Who is sent

// The words that work now: its own ones, one for each limit break, and those that it wears.
std::vector<std::string> WorkingTags(const SocialTurn& turn, const AssistCardRow& row,
                                     const proto::UserAssistCardInfo& card) {
  std::vector<std::string> tags = SkillTagsOf(row);
  // The list is cut before the empty words are dropped, because an empty one still takes up its
  // limit break. With "a", "" and "b" and two limit breaks, only "a" works. A negative count is
  // taken as 0.
  tags.resize(std::min(tags.size(), size_t(std::max<int32_t>(card.card_grow_limit_break_count, 0))));
  std::erase(tags, "");
  for (const CardSkilltagRow& tag : turn.Table<CardSkilltagContainer>().items) {
    // An id of 0 marks a word that can't be worn, so it isn't matched with the card's list.
    const bool isWorn =
        tag.uniqueSkilltagId != 0 && std::ranges::count(card.equip_unique_skilltagids, tag.uniqueSkilltagId) > 0;
    if (isWorn) tags.push_back(tag.key);
  }
  return tags;
}

// Records the card as it is at the start. This copy is stored with the work, so a card that grows
// meanwhile doesn't change it. A character without a record counts as rank 1.
cache::OfficeWorkAssistCardCache WorkerOf(const SocialTurn& turn, int64_t uniqid) {
  const auto card = turn.Find<proto::UserAssistCardInfo>(uniqid);
  const auto row = card ? turn.Table<AssistCardContainer>().Get(card->assist_cardid) : nullptr;
  if (!row) Refuse(SvErr::Generic, "そのカードは持っていません。");
  const auto chara = turn.Find<proto::UserCharaInfo>(row->charaid);
  return {uniqid,
          card->assist_cardid,
          card->card_grow_rank,
          card->card_grow_limit_break_count,
          WorkingTags(turn, *row, *card),
          PowerOf(turn, *card),
          chara ? chara->chara_rank : 1};
}

// What the workers' skills add, of what the order brings anyway. Per mille.
void AddSkills(SocialTurn& turn, OfficeWorkWorkerInfo& work) {
  using enum OfficeWorkSkillType;
  constexpr int32_t whole = 1000;
  const proto::OfficeWorkOrderInfo& order = work.order_info;
  int32_t rate = 0;
  // The share is worked out in whole numbers and rounded down: 250 at 150 per mille gives 37. A
  // share that comes to 0 is left out. Each skill is rounded by itself.
  const auto boost = [&](cache::RewardSimple reward, int32_t share) {
    reward.num = reward.num * share / whole;
    if (reward.num > 0) work.boost_rewards.push_back(reward);
  };
  for (const auto& worker : work.worker.assist_cards) {
    for (const auto& skill : SkillsFor(turn, work.worker.order_base.work_type, worker.skilltags)) {
      const int32_t value = skill->skillTypeParam1;
      if (skill->skillType == AddBigSuccessRate) rate += value;
      if (skill->skillType == BoostMoney) boost(order.money_reward, value);
      if (skill->skillType == BoostOrderAddExpChara) boost(order.cp_reward, value);
      if (skill->skillType == BoostWorkerAddExpCard) {
        const cache::RewardSimple& exp = order.card_exp_reward;
        // One worker's skill raises the experience of all who went along, so each of them gets an
        // entry under the id of their card.
        for (const auto& fellow : work.worker.assist_cards) boost({exp.type, fellow.assist_cardid, exp.num}, value);
      }
      // The chance is drawn only if the order has a present. A hit adds the whole first present
      // once more, so here the value is a chance and not a share.
      if (skill->skillType == BoostDrop && !order.rewards.empty() && turn.common.chance.Happens(value, whole)) {
        work.boost_rewards.push_back(order.rewards[0]);
      }
    }
  }
  if (rate > 0) work.add_big_success_rate = {rate};
}

proto::StartOfficeWorkReceiveData StartOfficeWork(SocialTurn& turn, const proto::StartOfficeWorkSendData& request) {
  UpdateSlots(turn);
  UserOfficeWorkInfo office = OfficeOf(turn);
  OfficeWorkWorkerSlotInfo& slot = SlotOf(office, request.office_work_worker_slot_no);
  if (!slot.worker_info.empty() || !slot.is_lock.empty()) Refuse(SvErr::Generic, "この枠は、いま使えません。");
  OfficeBoard& board = TodaysOrders(turn);
  const auto order = std::ranges::find(board.orders, request.office_work_orderid,
                                       [](const auto& info) { return info.order.office_work_orderid; });
  if (order == board.orders.end()) {
    // An order of today that isn't on the board is no longer open; one of another day has run out
    // of time. The client gets a different error for each.
    const bool isOfToday = DayOfOrder(request.office_work_orderid) == board.day;
    Refuse(isOfToday ? SvErr::OfficeWorkOrderNotOpen : SvErr::OfficeWorkOrderLimitTimeOver);
  }

  // Gathers the cards at work in all slots, since a card can't be in two places.
  std::vector<int64_t> busy;
  for (const auto& other : office.worker_slots) {
    for (const auto& work : other.worker_info) {
      for (const auto& card : work.worker.assist_cards) busy.push_back(card.assist_card_uniqid);
    }
  }
  if (request.assist_card_uniqids.empty() || request.assist_card_uniqids.size() > 4) {
    throw ProtocolError("one to four go to work");
  }
  OfficeWorkWorkerInfo work;
  // The order is copied because it leaves the board below. The iterator lasts only while the board
  // stays as it is, so nothing in between may add or remove orders.
  work.order_info = *order;
  work.worker.slot_no = request.office_work_worker_slot_no;
  work.worker.office_work_orderid = request.office_work_orderid;
  work.worker.order_base = order->order.order_base;
  work.worker.start_time = int32_t(turn.Now());
  for (const int64_t uniqid : request.assist_card_uniqids) {
    if (std::ranges::count(busy, uniqid) > 0) Refuse(SvErr::Generic, "ほかの仕事に行っている人がいます。");
    // Each card joins the list at once, so one named twice in the same request is refused as well.
    busy.push_back(uniqid);
    work.worker.assist_cards.push_back(WorkerOf(turn, uniqid));
  }
  // Needs the order and all the workers in place, since some skills give to every one of them.
  AddSkills(turn, work);
  slot.worker_info = {std::move(work)};
  board.orders.erase(order);
  // UpdateSlots reads the stored record, so the new work has to be there before it can get its
  // first line of the log.
  turn.Put(office);
  UpdateSlots(turn);
  Count(turn, RecordCountType::OfficeWorkStart);
  return {};
}

proto::StopOfficeWorkReceiveData StopOfficeWork(SocialTurn& turn, const proto::StopOfficeWorkSendData& request) {
  UserOfficeWorkInfo office = OfficeOf(turn);
  // A copy and not a reference, because the slot is emptied next and the work is still needed
  // after that.
  const OfficeWorkWorkerInfo work = WorkOf(office, request.office_work_worker_slot_no);
  // Work that has reached its end can't be stopped any more; it waits for FinishOfficeWork.
  if (turn.Now() >= EndOf(work)) Refuse(SvErr::OfficeWorkComplete);
  SlotOf(office, request.office_work_worker_slot_no).worker_info.clear();
  turn.Put(office);
  if (Guild* guild = GuildOf(turn, turn.player->userid)) {
    // The order may return to the board with the same id. Help left behind would still match if
    // the player took it again.
    std::erase_if(guild->office_helps, [&](const OfficeHelp& help) {
      return help.userid == turn.player->userid && help.office_work_orderid == work.worker.office_work_orderid;
    });
  }
  // Until the day ends somebody else can take it.
  OfficeBoard& board = TodaysOrders(turn);
  if (DayOfOrder(work.worker.office_work_orderid) == board.day) board.orders.push_back(work.order_info);
  UpdateSlots(turn);
  return {};
}

// What they bring home

// It never fails.
OfficeWorkResult DrawResult(SocialTurn& turn, const OfficeWorkWorkerInfo& work) {
  Chance& chance = turn.common.chance;
  // The rate is per mille, and one in ten of the great successes is a still greater one. A rate of
  // 200 gives 80% plain, 18% big and 2% super successes.
  if (!chance.Happens(OfficeWorkUtility::GetWorkRate(turn.Constants(), work), 1000)) return OfficeWorkResult::Success;
  return chance.Happens(1, 10) ? OfficeWorkResult::SuperSuccess : OfficeWorkResult::BigSuccess;
}

// What a worker learns is one reward with all that skills add: pages show a single number for it.
std::vector<cache::RewardSimple> RewardsFor(const OfficeWorkWorkerInfo& work) {
  const proto::OfficeWorkOrderInfo& order = work.order_info;
  std::vector<cache::RewardSimple> rewards{order.cp_reward, order.money_reward};
  const auto isExp = [](const cache::RewardSimple& reward) { return reward.type == RewardType::ExpCardUnique; };
  for (const auto& worker : work.worker.assist_cards) {
    // The reference lasts until the next emplace_back, so the entry is finished within its round.
    // With 100 from the order and boosts of 15 and 10 for this card, it becomes 125.
    cache::RewardSimple& exp = rewards.emplace_back(order.card_exp_reward);
    exp.id = worker.assist_cardid;
    for (const cache::RewardSimple& more : work.boost_rewards) {
      if (isExp(more) && more.id == exp.id) exp.num += more.num;
    }
  }
  rewards.insert(rewards.end(), order.rewards.begin(), order.rewards.end());
  // The boosts of experience are already in the workers' entries, so copying them here would give
  // them twice.
  std::ranges::remove_copy_if(work.boost_rewards, std::back_inserter(rewards), isExp);
  return rewards;
}

// A great success brings half the money and a set of presents more, a still greater one twice as much of both.
std::vector<cache::RewardSimple> MoreFor(const SocialTurn& turn, const OfficeWorkWorkerInfo& work,
                                         OfficeWorkResult result) {
  // Counts the steps above Success, so the order of the enum's values matters. One step on 1000
  // money brings 500 more, two bring 1000.
  const int32_t times = int32_t(result) - int32_t(OfficeWorkResult::Success);
  std::vector<cache::RewardSimple> more;
  if (times <= 0) return more;
  more.push_back(work.order_info.money_reward);
  more.back().num = more.back().num * times / 2;
  const auto row = turn.Table<OfficeOrderContainer>().Get(work.worker.order_base.groupid);
  // If the order's group isn't in the table, the extra money is given without presents.
  for (int32_t i = 0; row && i < times; i++) {
    const auto set = DrawRewards(turn, row->add);
    more.insert(more.end(), set.begin(), set.end());
  }
  return more;
}

proto::OfficeWorkWorkerResultInfo Finish(SocialTurn& turn, const OfficeWorkWorkerInfo& work) {
  proto::OfficeWorkWorkerResultInfo info;
  info.worker_info = work;
  // Drawn once and kept, because the extra rewards have to match the result that the client shows.
  info.result = DrawResult(turn, work);
  info.rewards = Grant(turn, RewardsFor(work));
  info.add_rewards = Grant(turn, MoreFor(turn, work, info.result));
  info.logs = LogOf(turn, work);
  for (const OfficeHelper& helper : HelpersOf(turn, work.worker)) {
    info.supports.push_back({helper.name, helper.profile_cardid});
    // Set only if there was a helper, so that there is somebody to thank.
    info.cannable_guild_thanks = {1};
  }
  return info;
}

proto::FinishOfficeWorkReceiveData FinishOfficeWork(SocialTurn& turn, const proto::FinishOfficeWorkSendData& request) {
  proto::FinishOfficeWorkReceiveData reply;
  if (request.office_work_worker_slot_no.empty()) throw ProtocolError("no slot is named");
  for (const int32_t number : request.office_work_worker_slot_no) {
    // Read anew for every slot, as the round before has stored its change. A slot named twice is
    // empty the second time and is refused.
    UserOfficeWorkInfo office = OfficeOf(turn);
    const OfficeWorkWorkerInfo work = WorkOf(office, number);
    if (turn.Now() < EndOf(work)) Refuse(SvErr::OfficeWorkNotComplete);
    // The slot is emptied and stored before the rewards are given, so the same work can't be paid
    // again.
    SlotOf(office, number).worker_info.clear();
    turn.Put(office);
    reply.result_infos.push_back(Finish(turn, work));
    Count(turn, RecordCountType::OfficeWorkFinish);
  }
  UpdateSlots(turn);
  TodaysOrders(turn);
  // Drawn once for the request, however many slots it finishes. The client hears of a rare order
  // only if one was really posted.
  if (turn.common.chance.Happens(1, 8) && PostRareOrder(turn)) reply.is_rare_order = {1};
  return reply;
}

proto::GetOfficeWorkProgressLogReceiveData GetOfficeWorkProgressLog(
    SocialTurn& turn, const proto::GetOfficeWorkProgressLogSendData& request) {
  UpdateSlots(turn); // the list of slots shows the last line that was read here
  UserOfficeWorkInfo office = OfficeOf(turn);
  return {LogUntilNow(turn, WorkOf(office, request.office_work_worker_slot_no))};
}

// GetHome runs this with its other news, so the slots are up to date whenever the player comes
// home. It adds nothing to the reply itself.
const HomeNews<proto::GetHomeReceiveData> slotNews([](SocialTurn& turn, proto::GetHomeReceiveData&) {
  UpdateSlots(turn);
});

// A new handler has to be added here to be reached, as the functions above are local to this file.
const SocialMethods officeWork{answers<GetOfficeWorkOrderList>,  answers<RemoveOfficeWorkOrderNew>,
                               answers<ResetOfficeWorkOrder>,    answers<StartOfficeWork>,
                               answers<StopOfficeWork>,          answers<FinishOfficeWork>,
                               answers<GetOfficeWorkProgressLog>};

} // namespace
} // namespace servers
