/*
 * Works out when recurring things take place and what a new turn of them resets. Their records
 * hold hours from the beginning of a turn; FirstDayOfTurn finds the day on which the turn began,
 * and Move adds its start to the schedules in a record. Events, FindEvent and EverybodyNow do this
 * to copies, so the data in turn.Everybody() keeps its hours and can be moved again for another
 * day. RenewEvents needs the player's day to be set already, and clears the progress in events
 * whose turn began after the former day.
 */
#include "Events.h"

#include "data/tables/BattleTables.h"
#include "data/tables/RowTables.h"
#include "data/tables/StoryId.h"
#include "engine/describe/WholeNumber.h"
#include "records/ConstGen.h"
#include "records/player/Battles.h"
#include "records/player/Items.h"
#include "records/player/ServerConst.h"
#include "servers/ContentFiles.h"
#include "servers/battle/Parties.h"
#include "servers/rules/Days.h"
#include "servers/rules/Goods.h"

namespace servers {
namespace {

// For the kind "Store", key 0 stands for all ids without a row of their own. FirstDayOfTurn
// divides by days, so it must not be 0.
struct TurnLength {
  int32_t key = 0;
  int32_t days = 0;
  DESCRIBE(TurnLength, key, days)
};
using TurnsContainer = NotValueKeyContainerBase<GroupRow<std::string, TurnLength>>;
const TableClass<TurnsContainer> turns("turns");

// Counts in 64 bits, then stores the sum in the field's own type. Afterwards the field holds a
// time and no longer hours, so a second call on the same record would add the start twice.
void AddStart(const engine::Field& time, void* record, int64_t start) {
  engine::WithWholeNumber(time.type->kind, time.In(record), [start](auto& hours) {
    hours = std::remove_reference_t<decltype(hours)>(start + int64_t(hours) * hour);
    return true;
  });
}

// Walks through the described type, its elements and its inner records, so that a schedule is
// found at any depth without being named.
void Move(const engine::Type& type, void* field, int64_t start) {
  if (type.elements) {
    const std::span<std::byte> elements = type.elements(field);
    for (size_t at = 0; at < elements.size(); at += type.element->size) Move(*type.element, &elements[at], start);
  }
  if (type.kind != engine::Kind::Record) return;
  const engine::Description& record = type.record();
  const engine::Field *begin = record.Find("start_time"), *end = record.Find("end_time");
  // An end of 0 means that there is none, as in IsRunning; such a pair stays as it is.
  if (begin && end && engine::LoadWhole(end->type->kind, end->In(field)).bits != 0) {
    for (const engine::Field* time : {begin, end}) AddStart(*time, field, start);
  }
  for (const engine::Field& inner : record.fields) Move(*inner.type, inner.In(field), start);
}

void MoveToTurn(const SocialTurn& turn, const engine::Type& type, void* record, std::string_view kind, int32_t id,
                int32_t gameDay) {
  const int32_t firstDay = FirstDayOfTurn(turn, kind, id, gameDay);
  // Without a turn the record keeps the times that it came with.
  if (firstDay != 0) Move(type, record, StartOfDay(turn, firstDay));
}

void MoveToTurn(const SocialTurn& turn, proto::EventTopCacheInfo& event, int32_t gameDay) {
  MoveToTurn(turn, engine::typeOf<proto::EventTopCacheInfo>, &event, "Event", event.event_topid, gameDay);
  // Move changes only start_time and end_time, so the opening times are taken from them
  // afterwards.
  for (cache::ScheduleSimple* schedule : {&event.schedule, &event.main_schedule}) {
    schedule->open_time = schedule->start_time;
    schedule->close_time = schedule->end_time;
  }
}

// What was read stays read, and battles once won give no first reward again, but for competitions.
void BeginAnew(SocialTurn& turn, const proto::EventTopCacheInfo& event) {
  // Goes over a copy, because Put changes the player's records during the loop.
  for (proto::UserMoneyInfo money : std::vector(turn.All<proto::UserMoneyInfo>())) {
    if (money.param != event.event_topid || money.num == 0) continue;
    money.num = 0;
    turn.Put(money);
  }
  if (turn.Find<proto::UserFloodCoopInfo>(event.event_topid)) {
    turn.Put(proto::UserFloodCoopInfo{.event_topid = event.event_topid});
  }
  constexpr int32_t partsOfEvent = 100;
  for (proto::UserEventInfo part : std::vector(turn.All<proto::UserEventInfo>())) {
    // The division drops the last two digits: part 1203 belongs to event 12.
    if (part.eventid / partsOfEvent != event.event_topid || part.received_total == 0) continue;
    part.received_total = 0;
    turn.Put(part);
  }
  std::erase_if(turn.player->boss_bonuses,
                [&](const BossBonus& boss) { return StoryId::LargeId(boss.storyid) == event.event_topid; });
  for (const proto::UserBattleKeepEnemyInfo& boss : std::vector(turn.All<proto::UserBattleKeepEnemyInfo>())) {
    if (StoryId::LargeId(boss.contentid) != event.event_topid) continue;
    turn.Remove<proto::UserBattleKeepEnemyInfo>(boss.battle_type, boss.contentid);
  }
  for (const cache::EventCache& competition : event.competitions) {
    const int32_t id = ConstGen::CompetitionIdGroupSNum + competition.eventid;
    // Battles of competitions are kept under a base number plus the eventid. With the win
    // forgotten, the next one counts as the first again.
    std::erase(turn.player->won_battles, BattleContentKey(BattleType::Competition, id));
    std::erase_if(turn.player->competitions, [id](const auto& progress) { return progress.competitionid == id; });
  }
}

// Lent teams are the stronger the better the player knows who is in them.
void WeighLentTeams(const SocialTurn& turn, std::vector<proto::EventTopCacheInfo>& events) {
  const auto teams = turn.common.content.Read<RentalDecks>("rentaldecks").rental_decks;
  // Collects the offered team into a deck of its own, where it is team 0 for PartyOf, and adds up
  // the power that its fighters have for this player.
  const auto powerOf = [&](const cache::EventRentalDeckOneCache& offer) {
    proto::UserDeckInfo deck;
    std::ranges::copy_if(teams, std::back_inserter(deck.rental_decks),
                         [&](const auto& team) { return team.rental_deckid == offer.rental_deckid; });
    int32_t power = 0;
    for (const Fighter& lent : PartyOf(turn, deck, 0, FavoritePlace::None)) power += PowerOf(turn.Constants(), lent);
    return power;
  };
  for (proto::EventTopCacheInfo& event : events) {
    for (cache::EventRentalDeckCache& lent : event.rental_decks) {
      for (auto& offer : lent.rental_deck_infos) offer.rental_deck_total_power = powerOf(offer);
    }
  }
}

} // namespace

int32_t FirstDayOfTurn(const SocialTurn& turn, std::string_view kind, int32_t id, int32_t day) {
  constexpr int32_t firstMonday = 4; // the first turns began on 5 January 1970
  const auto ofKind = turn.Table<TurnsContainer>().Get(kind);
  if (!ofKind) return 0;
  const auto& lengths = ofKind->container.items;
  constexpr int32_t allOthers = 0; // what the store sells for real money comes and goes together
  auto length = std::ranges::find(lengths, id, &TurnLength::key);
  if (length == lengths.end() && kind == "Store") length = std::ranges::find(lengths, allOthers, &TurnLength::key);
  // With 7 days, day 20 gives 20 - 16 % 7 = 18, two turns after day 4. An id without a length
  // gives 0.
  return length != lengths.end() ? day - (day - firstMonday) % length->days : 0;
}

int32_t FirstDayOfNextTurn(const SocialTurn& turn, std::string_view kind, int32_t id, int32_t day) {
  const int32_t first = FirstDayOfTurn(turn, kind, id, day);
  // When this turn began on day 18 and the one before on day 11, the next begins on 2 * 18 - 11 =
  // 25. For what has no turns both are 0, and so is the answer.
  return 2 * first - FirstDayOfTurn(turn, kind, id, first - 1); // all turns are as long as the last one
}

void MoveToThisTurn(const SocialTurn& turn, const engine::Type& type, void* record, std::string_view kind, int32_t id) {
  MoveToTurn(turn, type, record, kind, id, GameDay(turn, turn.Now()));
}

bool IsRunning(const SocialTurn& turn, const cache::ScheduleSimple& schedule) {
  // The start belongs to the schedule, the end doesn't.
  return turn.Now() >= schedule.start_time && (schedule.end_time == 0 || turn.Now() < schedule.end_time);
}

std::vector<proto::EventTopCacheInfo> Events(const SocialTurn& turn) {
  std::vector<proto::EventTopCacheInfo> events = turn.Everybody().event_top_cache.at(0).modify;
  for (proto::EventTopCacheInfo& event : events) MoveToTurn(turn, event, GameDay(turn, turn.Now()));
  return events;
}

std::optional<proto::EventTopCacheInfo> FindEvent(const SocialTurn& turn, int32_t event_topid) {
  return FindEvent(turn, event_topid, GameDay(turn, turn.Now()));
}

std::optional<proto::EventTopCacheInfo> FindEvent(const SocialTurn& turn, int32_t event_topid, int32_t gameDay) {
  const auto& events = turn.Everybody().event_top_cache.at(0).modify;
  const auto found = std::ranges::find(events, event_topid, &proto::EventTopCacheInfo::event_topid);
  if (found == events.end()) return std::nullopt;
  proto::EventTopCacheInfo event = *found;
  MoveToTurn(turn, event, gameDay);
  return event;
}

// Expects an event with the times of the turn that runs now, as Events gives them, and shifts them
// by the time between the beginnings of both turns. When this turn began on day 25 and the other
// on day 18, all four times go back by those seven days. An event without turns isn't shifted.
cache::ScheduleSimple PlayedOn(const SocialTurn& turn, const proto::EventTopCacheInfo& event, int32_t gameDay) {
  const auto begin = [&](int32_t day) {
    return StartOfDay(turn, FirstDayOfTurn(turn, "Event", event.event_topid, day));
  };
  const int64_t earlier = begin(GameDay(turn, turn.Now())) - begin(gameDay);
  cache::ScheduleSimple played = event.main_schedule;
  for (int64_t* time : {&played.start_time, &played.end_time, &played.open_time, &played.close_time}) *time -= earlier;
  return played;
}

void GiveTicketsOfDay(SocialTurn& turn, RewardType tickets, int32_t event_topid) {
  constexpr int32_t ticketsADay = 3;
  auto& visited = turn.player->visited_events;
  // While the event is in this list, another visit gives nothing.
  if (std::ranges::count(visited, event_topid) > 0) return;
  visited.push_back(event_topid);
  AddMoney(turn, tickets, event_topid, ticketsADay);
}

int32_t ExchangeRate(const SocialTurn& turn) {
  for (const proto::EventTopCacheInfo& event : Events(turn)) {
    // The first running event that has a rate decides, and of its rates the first.
    if (IsRunning(turn, event.schedule) && !event.powerup_item_rate_up_info.empty()) {
      return event.powerup_item_rate_up_info[0].exchange_rate;
    }
  }
  return turn.Constants().exchange_powerupitem_rate;
}

proto::DiffResultReceiveData EverybodyNow(const SocialTurn& turn) {
  proto::DiffResultReceiveData now = turn.Everybody();
  now.event_top_cache.at(0).modify = Events(turn);
  // The events must be in place by now, as their lent teams get their power right in this copy.
  WeighLentTeams(turn, now.event_top_cache[0].modify);
  now.server_const.at(0).modify.at(0).exchange_powerupitem_rate = ExchangeRate(turn);
  return now;
}

void RenewEvents(SocialTurn& turn, int32_t formerDay) {
  const proto::DiffResultReceiveData now = EverybodyNow(turn);
  turn.Told().event_top_cache = now.event_top_cache;
  turn.Told().server_const = now.server_const;
  for (const proto::EventTopCacheInfo& event : now.event_top_cache[0].modify) {
    // A turn that began on day 18 is new after a former day of 17, but not after 18. An event
    // without turns has 0 here and is never cleared; a former day of 0 clears nothing either.
    const bool isNew = FirstDayOfTurn(turn, "Event", event.event_topid, turn.player->day) > formerDay;
    if (isNew && formerDay != 0) BeginAnew(turn, event);
  }
}

} // namespace servers
