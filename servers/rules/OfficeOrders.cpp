/*
 * Keeps the board of office orders that hang out for a player and tells what happens in a work
 * while it is carried out. TodaysOrders empties the board when the game day changes and lets
 * PostOrders fill it; an order goes up through PostOne, which draws a table row among those that
 * fit and makes an order of it. The log of a work isn't kept on the board: Diary writes it anew
 * from the work's order id and start time, and LogUntilNow cuts off what is still to come.
 */
#include "OfficeOrders.h"

#include <algorithm>
#include <map>

#include "Days.h"
#include "Events.h"
#include "Goods.h"
#include "data/tables/CardId.h"
#include "data/tables/CardTables.h"
#include "data/tables/OfficeTables.h"
#include "records/player/Cards.h"
#include "records/player/Events.h"
#include "records/player/Items.h"

namespace servers {
namespace {

using cache::OfficeWorkProgressLogCache;
using Kind = OfficeWorkProgressEventKind;
using Moment = OfficeWorkProgressEventType;

const TableClass<OfficeOrderContainer> officeOrders("officeorders");

// An order's id is its day times this plus its row key, and DayOfOrder divides it out again: key
// 37 on day 20000 gives 20000037, and 20000037 / 1000 is 20000. Keys in the table have to stay
// below 1000, or the id would read as one of a later day.
constexpr int64_t idsOfADay = 1000;

bool HasOfficeEvent(const SocialTurn& turn) {
  return std::ranges::any_of(Events(turn), [&](const proto::EventTopCacheInfo& event) {
    return !event.event_office_works.empty() && IsRunning(turn, event.main_schedule);
  });
}

// Nobody becomes the friend of a player whom they haven't met.
int32_t CharaPointsOf(const SocialTurn& turn, const OfficeOrderRow& row) {
  const bool isMet = turn.Find<proto::UserCharaInfo>(CardId::GetCharaId(row.battle_cardid)).has_value();
  return isMet ? row.charaPoints : 0;
}

// The rewards from the row's sets are drawn here, when the order is posted, and the board keeps
// them with it.
proto::OfficeWorkOrderInfo OrderOf(const SocialTurn& turn, const OfficeOrderRow& row, int32_t day) {
  proto::OfficeWorkOrderInfo info;
  cache::OfficeWorkOrderCache& order = info.order;
  order.office_work_orderid = day * idsOfADay + row.key;
  // The row's key goes in as groupid, by which TodaysOrders finds the row again and OrderLine the
  // lines that belong to the order.
  order.order_base = {row.order_type, row.work_type, row.work_minute, row.key, row.battle_cardid};
  order.name = row.name;
  order.description = row.description;
  for (const std::string& tag : {row.skilltag1, row.skilltag2, row.skilltag3}) {
    if (!tag.empty()) order.skilltags.push_back(tag);
  }
  order.limit_time = int32_t(StartOfDay(turn, day + 1));
  order.is_new = {1};
  info.cp_reward =
      RewardOf(RewardType::ExpCharaUnique, CardId::GetCharaId(row.battle_cardid), CharaPointsOf(turn, row));
  info.money_reward = RewardOf(RewardType::Money, 0, row.money);
  info.card_exp_reward = RewardOf(RewardType::ExpCardUnique, 0, row.cardExp);
  info.rewards = DrawRewards(turn, row.rewards);
  return info;
}

// Posts one of those that fit: nobody asks twice at a time, and nothing comes again on the same day.
bool PostOne(SocialTurn& turn, OfficeBoard& board, auto fits) {
  // Those who ask already, on the board or in a work that is in one of the offices. They are
  // compared by character and not by card, so another card of the same character is held back too.
  std::vector<int32_t> clients;
  for (const auto& info : board.orders) clients.push_back(CardId::GetCharaId(info.order.order_base.battle_cardid));
  for (const auto& office : turn.All<proto::UserOfficeWorkInfo>()) {
    for (const auto& slot : office.worker_slots) {
      for (const auto& work : slot.worker_info) {
        clients.push_back(CardId::GetCharaId(work.worker.order_base.battle_cardid));
      }
    }
  }
  std::vector<const OfficeOrderRow*> fitting;
  for (const OfficeOrderRow& row : turn.Table<OfficeOrderContainer>().items) {
    // PostOrders clears the orders but not board.posted, so a row that was taken down stays barred
    // until TodaysOrders resets the whole board.
    const bool isTaken = std::ranges::count(board.posted, row.key) > 0 ||
                         std::ranges::count(clients, CardId::GetCharaId(row.battle_cardid)) > 0;
    if (!isTaken && fits(row)) fitting.push_back(&row);
  }
  // All weights are 1, so each fitting row has the same chance. A negative result means that
  // nothing was drawn.
  const int drawn = turn.common.chance.Draw(std::vector<int32_t>(fitting.size(), 1));
  if (drawn < 0) return false;
  board.posted.push_back(fitting[size_t(drawn)]->key);
  board.orders.push_back(OrderOf(turn, *fitting[size_t(drawn)], board.day));
  return true;
}

// Draws what is told of a work. The order and its start decide, so that it is the same whenever it is asked for.
class Diary {
 public:
  // Turn and work are held by reference and must outlive the diary. client_ reads work_, which
  // therefore has to be declared before it.
  Diary(const SocialTurn& turn, const proto::OfficeWorkWorkerInfo& work)
      : turn_(turn),
        info_(work),
        work_(work.worker),
        chance_(uint32_t(work.worker.office_work_orderid * 31 + work.worker.start_time)),
        client_(CardId::GetCharaId(work_.order_base.battle_cardid)) {}

  // Each draw moves chance_ on, so the order of these calls is part of the result: a draw added or
  // left out changes those after it, also for works under way. The log is moved out at the end, so
  // a diary writes only once.
  std::vector<OfficeWorkProgressLogCache> Write() {
    const int32_t end = work_.order_base.work_minute;
    const OfficeWorkOrderType type = work_.order_base.order_type;
    Announce(0, type == OfficeWorkOrderType::Rare    ? Moment::RareOrder
                : type == OfficeWorkOrderType::Event ? Moment::Campaign
                                                     : Moment::Start);
    Client(0, Moment::Start);
    Worker(1, Moment::Start);
    // For a work of 60 minutes the eighths round down to 7, 15, 22, 30, 37, 45 and 52, and the
    // skill comes at 24.
    constexpr int32_t parts = 8; // the order's own lines come at the quarters, what people say between them
    Worker(end / parts, Moment::Mood);
    OrderLine(end * 2 / parts, 0);
    Client(end * 3 / parts, Moment::Mood);
    Skill(end * 2 / 5);
    OrderLine(end * 4 / parts, 1);
    Worker(end * 5 / parts, Moment::Mood);
    OrderLine(end * 6 / parts, 2);
    Worker(end * 7 / parts, Moment::Mood);
    Worker(end, Moment::Finish);
    Client(end, Moment::Finish);
    Announce(end, Moment::Finish);
    // Guild members can help while the work runs, so the number of draws here may differ from one
    // call to the next.
    for (const OfficeHelper& helper : HelpersOf(turn_, work_)) { // drawn last: they change nothing of all else
      Announce(helper.minute, Moment::Support);
      Tell(helper.minute, Draw(Kind::SupporterReaction, Moment::Support, 0), helper.profile_cardid);
    }
    // Helpers were written after the finish but belong earlier. The sort has to be stable, so that
    // entries of the same minute stay as written, such as the announcement before the client at
    // minute 0.
    std::ranges::stable_sort(log_, {}, &OfficeWorkProgressLogCache::minute);
    return std::move(log_);
  }

 private:
  // 0 for nothing. `who` is the character or the order that it belongs to, 0 for any.
  int32_t Draw(Kind kind, Moment moment, int32_t who) {
    // A row that is in the log already doesn't fit again, so the choice shrinks as the log grows.
    std::vector<int32_t> fitting;
    for (const OfficeWorkProgressEventRow& row : turn_.Table<OfficeWorkProgressEventContainer>().items) {
      const bool isNew = std::ranges::count(log_, row.key, &OfficeWorkProgressLogCache::progress_eventid) == 0;
      if (row.eventKind == kind && row.eventType == moment && row.eventParam == who && isNew) {
        fitting.push_back(row.key);
      }
    }
    const int drawn = chance_.Draw(std::vector<int32_t>(fitting.size(), 1));
    return drawn < 0 ? 0 : fitting[size_t(drawn)];
  }

  // Event 0 is what Draw returns for nothing, so its result can be passed on unchecked. A card or
  // skill of 0 leaves its field unset.
  void Tell(int32_t at, int32_t event, int32_t card, int32_t skill = 0) {
    if (event == 0) return;
    auto& entry = log_.emplace_back();
    entry.minute = at;
    entry.progress_eventid = event;
    if (card != 0) entry.cardid = {card};
    if (skill != 0) entry.skillid = {skill};
  }

  // The game speaks; lists show beside it who is at work.
  void Announce(int32_t at, Moment moment, int32_t skill = 0) {
    Tell(at, Draw(Kind::Announce, moment, 0), FirstWorker(), skill);
  }
  void Client(int32_t at, Moment moment) {
    Tell(at, Draw(Kind::OrderReaction, moment, client_), work_.order_base.battle_cardid);
  }
  // Each worker has the same chance to speak. If the chosen one's character has no line left,
  // nobody else is asked and the moment passes in silence.
  void Worker(int32_t at, Moment moment) {
    const int drawn = chance_.Draw(std::vector<int32_t>(work_.assist_cards.size(), 1));
    if (drawn < 0) return;
    const int32_t card = work_.assist_cards[size_t(drawn)].assist_cardid;
    Tell(at, Draw(Kind::WorkerReaction, moment, CardId::GetCharaId(card)), card);
  }
  // They follow each other as the table has them.
  void OrderLine(int32_t at, int32_t line) {
    for (const OfficeWorkProgressEventRow& row : turn_.Table<OfficeWorkProgressEventContainer>().items) {
      const bool isOfOrder = row.eventKind == Kind::Announce && row.eventType == Moment::Mood &&
                             row.eventParam == work_.order_base.groupid;
      if (isOfOrder && line-- == 0) return Tell(at, row.key, FirstWorker());
    }
  }
  // Only the first worker with a skill for this type of work is shown, and only the first such
  // skill. Its outcome follows a minute later: 24 and 25 in a work of an hour.
  void Skill(int32_t at) {
    for (const auto& worker : work_.assist_cards) {
      const auto skills = SkillsFor(turn_, work_.order_base.work_type, worker.skilltags);
      if (skills.empty()) continue;
      Announce(at, Moment::Skill, skills[0]->key);
      return Announce(at + 1, Helps(*skills[0]) ? Moment::SkillEffect : Moment::SkillMiss, skills[0]->key);
    }
  }
  // What skills bring was settled when they left.
  bool Helps(const OfficeWorkSkillRow& skill) const {
    // The reward type that must be among boost_rewards for a skill to have worked. Skill types
    // that aren't listed count as helping.
    static const std::map<OfficeWorkSkillType, RewardType> boosts{
        {OfficeWorkSkillType::BoostMoney, RewardType::Money},
        {OfficeWorkSkillType::BoostOrderAddExpChara, RewardType::ExpCharaUnique},
        {OfficeWorkSkillType::BoostWorkerAddExpCard, RewardType::ExpCardUnique},
        {OfficeWorkSkillType::BoostDrop, RewardType::Item}};
    const auto boost = boosts.find(skill.skillType);
    return boost == boosts.end() ||
           std::ranges::count(info_.boost_rewards, boost->second, &cache::RewardSimple::type) > 0;
  }
  int32_t FirstWorker() const { return work_.assist_cards.empty() ? 0 : work_.assist_cards[0].assist_cardid; }

  const SocialTurn& turn_;
  const proto::OfficeWorkWorkerInfo& info_;
  const cache::OfficeWorkWorkerCache& work_;
  Chance chance_;
  int32_t client_;
  std::vector<OfficeWorkProgressLogCache> log_;
};

} // namespace

int32_t DayOfOrder(int64_t orderid) {
  return int32_t(orderid / idsOfADay);
}

OfficeBoard& TodaysOrders(SocialTurn& turn) {
  OfficeBoard& board = turn.player->office_board;
  // The empty board also forgets the posted keys, so rows of the former day can come again. The
  // day must be set before PostOrders runs, since PostOne makes ids and time limits from it.
  if (const int32_t today = GameDay(turn, turn.Now()); board.day != today) {
    board = {};
    board.day = today;
    PostOrders(turn);
  }
  for (proto::OfficeWorkOrderInfo& info : board.orders) { // the player meets people meanwhile
    // If the row is no longer in the table, the order keeps the points it had.
    const auto row = turn.Table<OfficeOrderContainer>().Get(info.order.order_base.groupid);
    if (row) info.cp_reward.num = CharaPointsOf(turn, *row);
  }
  return board;
}

// Something short, something for the night, and what lies between.
void PostOrders(SocialTurn& turn) {
  using enum OfficeWorkOrderType;
  constexpr int32_t hour = 60, night = 480;
  OfficeBoard& board = turn.player->office_board;
  board.orders.clear();
  Chance& chance = turn.common.chance;
  const auto isShort = [](const auto& row) { return row.order_type == Normal && row.work_minute <= hour; };
  const auto isLong = [](const auto& row) { return row.order_type == Normal && row.work_minute >= night; };
  const auto isBetween = [&](const auto& row) { return row.order_type == Normal && !isShort(row) && !isLong(row); };
  // The loop below leaves a place for the long order: with count 5 and one short order up, it adds
  // three and the long one is the fifth. Two short ones, an event one and a rare one make four
  // already, so the loop adds nothing and the long one makes five even when count is 4.
  const size_t count = chance.Happens(1, 2) ? 5 : 4;
  PostOne(turn, board, isShort);
  if (chance.Happens(1, 2)) PostOne(turn, board, isShort);
  if (HasOfficeEvent(turn)) PostOne(turn, board, [](const auto& row) { return row.order_type == Event; });
  if (chance.Happens(1, 4)) PostRareOrder(turn);
  // PostOne returns false once no row fits, which ends the loop before count is reached.
  while (board.orders.size() + 1 < count && PostOne(turn, board, isBetween)) {
  }
  PostOne(turn, board, isLong);
}

// The id and the limit come from board.day as it stands, so the board has to be today's, as it is
// after TodaysOrders.
bool PostRareOrder(SocialTurn& turn) {
  OfficeBoard& board = turn.player->office_board;
  const auto isRare = [](const proto::OfficeWorkOrderInfo& info) {
    return info.order.order_base.order_type == OfficeWorkOrderType::Rare;
  };
  return std::ranges::none_of(board.orders, isRare) &&
         PostOne(turn, board, [](const auto& row) { return row.order_type == OfficeWorkOrderType::Rare; });
}

// Both parts are widened before the arithmetic, so it isn't done in 32 bits.
int64_t EndOf(const proto::OfficeWorkWorkerInfo& work) {
  return int64_t{work.worker.start_time} + int64_t{work.worker.order_base.work_minute} * minute;
}

// Players do it by themselves; of all others somebody comes to every third work, late in it.
std::vector<OfficeHelper> HelpersOf(const SocialTurn& turn, const cache::OfficeWorkWorkerCache& work) {
  std::vector<OfficeHelper> helpers;
  const Guild* guild = GuildOf(turn, turn.player->userid);
  if (!guild) return helpers;
  const auto add = [&](int32_t userid, int64_t at) {
    if (const auto who = FindNeighbour(turn, userid)) {
      helpers.push_back({who->name, who->profile_cardid, int32_t(at)});
    }
  };
  for (const OfficeHelp& help : guild->office_helps) {
    const bool isMeant = help.userid == turn.player->userid && help.office_work_orderid == work.office_work_orderid;
    if (isMeant) add(help.helper, (help.time - work.start_time) / minute);
  }
  // A chance of its own, seeded by the work, so that asking here or through the log gives the same
  // draws and the diary's aren't disturbed. The visitor comes at 21/32 of the time: minute 315 of
  // 480.
  Chance chance(uint32_t(work.office_work_orderid * 17 + work.start_time));
  const std::vector<int32_t> people = PeopleNotLost(turn, *guild);
  const int drawn = chance.Happens(1, 3) ? chance.Draw(std::vector<int32_t>(people.size(), 1)) : -1;
  if (drawn >= 0) add(people[size_t(drawn)], work.order_base.work_minute * 21 / 32);
  return helpers;
}

std::vector<OfficeWorkProgressLogCache> LogOf(const SocialTurn& turn, const proto::OfficeWorkWorkerInfo& work) {
  return Diary(turn, work).Write();
}

std::vector<OfficeWorkProgressLogCache> LogUntilNow(const SocialTurn& turn, const proto::OfficeWorkWorkerInfo& work) {
  // Written whole and then cut, so what has been told never depends on when it is asked for.
  // Minutes round down: an entry of minute 7 shows once seven whole minutes have passed.
  auto log = LogOf(turn, work);
  const int64_t minutes = (turn.Now() - work.worker.start_time) / minute;
  std::erase_if(log, [minutes](const OfficeWorkProgressLogCache& entry) { return entry.minute > minutes; });
  return log;
}

std::vector<Found<OfficeWorkSkillRow>> SkillsFor(const SocialTurn& turn, OfficeWorkType work,
                                                 const std::vector<std::string>& skilltags) {
  std::vector<Found<OfficeWorkSkillRow>> skills;
  // The result keeps the order of the tags, of which the diary's Skill takes the first. Tags that
  // are unknown, not for office work or without a skill row are passed over.
  for (const std::string& name : skilltags) {
    const auto tag = turn.Table<CardSkilltagContainer>().Get(name);
    if (!tag || tag->skilltagType != SkilltagType::OfficeWork) continue;
    const auto skill = turn.Table<OfficeWorkSkillContainer>().Get(tag->skillid);
    // Some help everywhere.
    if (skill && (skill->officeWorkType == OfficeWorkType::None || skill->officeWorkType == work)) {
      skills.push_back(skill);
    }
  }
  return skills;
}

} // namespace servers
