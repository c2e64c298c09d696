/*
 * Works out how a guild's map stands at a given time by replaying its battles from the beginning
 * of the event's turn. MapOf reads the untouched places from the content, gathers the battles of
 * the guild's people and the recorded fights of players, and applies them in the order in which
 * they end. The map itself is not stored; what lasts is each player's RecaptureProgress, with
 * their fights, the rewards received and the last visit. TakeRewards compares a map with that
 * progress to find what is still owed. A fight has to be in the progress before MapOf is called,
 * or the map won't show it.
 */
#include "Recapture.h"

#include <algorithm>

#include "records/methods/RecaptureBattle.h"
#include "records/player/Battles.h"
#include "servers/rules/Days.h"
#include "servers/rules/Events.h"
#include "servers/rules/GuildChat.h"
#include "servers/rules/Guilds.h"
#include "servers/rules/InstantGuilds.h"
#include "servers/rules/Opponents.h"
#include "servers/rules/People.h"
#include "servers/rules/Plays.h"

namespace servers {
namespace {

// A place counts as taken once its gauge gets here, and no gauge goes beyond it.
constexpr int32_t fullGauge = 1000;
constexpr int64_t halfDay = 12 * hour;
constexpr int64_t fightTime = 120; // what the others take for a battle

// The battle's time is when it ends, and `begin` when it started. A place number of 0 means that
// MapOf still has to choose the place. People keep the default and win.
struct Attack {
  MapBattle battle;
  int64_t begin = 0;
  bool isWon = true;
};

// The best of the guild's people fight twice a day, each at a minute of their own; where, they see when they come. More
// of them would leave nothing to the players.
void AddPeople(const SocialTurn& turn, int64_t guildid, int64_t start, int64_t until, std::vector<Attack>& attacks) {
  constexpr size_t most = 6;
  const Guild* guild = FindGuild(turn, guildid);
  // An instant guild is looked up by the game day on which the turn began.
  if (!guild) guild = FindInstantGuild(turn, guildid, GameDay(turn, start));
  if (!guild) return; // the player is alone
  for (int64_t halfDayStart = start; halfDayStart < until; halfDayStart += halfDay) {
    std::vector<const PersonRow*> people = PeopleAndGuestsAt(turn, *guild, halfDayStart);
    // Sorted by rank before the cut, so that the highest six remain; being stable, it picks the
    // same ones among equals each time the map is replayed.
    std::ranges::stable_sort(people, std::greater(), &PersonRow::rank);
    people.resize(std::min(people.size(), most));
    for (const PersonRow* person : people) {
      // The minute lies between 5 and 54. With 15 hours and key 10 it is 5 + 70 % 50 = 25, so
      // `first` is 15:25, and the remainder by half a day puts the battles 3:25 after the start of
      // each half.
      const int64_t first = person->hours * hour + (5 + person->key * 7 % 50) * minute;
      const int64_t begin = halfDayStart + first % halfDay;
      // Nobody fights before their own hour has come for the first time: in the example, 3:25 on
      // the first day is dropped and 15:25 is the first battle. A battle that begins before
      // `until` but ends after it is kept, as MapOf shows it as going on.
      if (begin < start + first || begin >= until) continue;
      attacks.push_back({{.userid = -person->key, .time = begin + fightTime}, begin});
    }
  }
}

// Another player does, right now.
bool IsFighting(const SocialTurn& turn, const Player& player, const RecaptureProgress& progress, int64_t guildid,
                int64_t now) {
  constexpr int64_t longest = 30 * minute; // who doesn't come back keeps nobody from the place
  // The player who asks is left out, and so is who has no recent beginning.
  if (player.userid == turn.player->userid || progress.begin_time < now - longest) return false;
  const auto theirs = TurnOf(turn, player.userid);
  // A recent beginning isn't enough: the battle must still be open in their own turn, and their
  // map of today must be the one asked for.
  return theirs && FindPlay(*theirs, BattleType::RecaptureBattle) && MapOwner(*theirs, GameDay(turn, now)) == guildid;
}

// Goes through all players and not just the members, because a fight carries the guild it was
// fought for. What someone did still counts after they have left.
void AddPlayers(const SocialTurn& turn, int64_t guildid, int64_t start, int64_t until, std::vector<Attack>& attacks) {
  for (const Player& player : turn.common.state.Players()) {
    for (const RecaptureProgress& progress : player.recaptures) {
      if (progress.start_time != start) continue;
      for (const RecaptureFight& fight : progress.fights) {
        // A fight that ended exactly at `until` is included; RememberVictories relies on this for
        // its last one.
        if (fight.guildid != guildid || fight.time > until) continue;
        attacks.push_back({{.userid = player.userid,
                            .number = fight.number,
                            .time = fight.time,
                            .score = fight.score,
                            .deck_power = fight.deck_power,
                            .deck = fight.deck},
                           fight.begin_time != 0 ? fight.begin_time : fight.time,
                           fight.is_won != 0});
      }
      // The end is set after `until`, so MapOf lists the player at the place without changing its
      // gauge.
      if (IsFighting(turn, player, progress, guildid, until)) {
        attacks.push_back({{.userid = player.userid, .number = progress.last_number, .time = until + fightTime},
                           progress.begin_time});
      }
    }
  }
}

bool IsTaken(const proto::RecaptureBattleLocationInfo& location) {
  return location.location_base.complete_count > 0;
}

// The map has two branches. Some go along the one, some along the other, and nobody where a player is fighting already.
proto::RecaptureBattleLocationInfo* ChoosePlace(GuildMap& map, const Attack& attack,
                                                const std::vector<Attack>& attacks) {
  proto::RecaptureBattleLocationInfo* chosen = nullptr;
  for (proto::RecaptureBattleLocationInfo& location : map.locations) {
    // Players alone, who have positive ids, keep a place busy, from their beginning up to but not
    // including their end. What counts is the moment at which this attack begins.
    const bool isBusy = std::ranges::any_of(attacks, [&](const Attack& other) {
      return other.battle.userid > 0 && other.battle.number == location.location_base.number &&
             other.begin <= attack.begin && attack.begin < other.battle.time;
    });
    // Whether the place is open is asked for the end of the attack, when it takes effect.
    if (isBusy || IsTaken(location) || !map.IsOpen(location, attack.battle.time)) continue;
    chosen = &location;
    // Even ids stop at the first free place, odd ones go on to the last: with 2 and 5 free, -10
    // goes to 2 and -11 to 5. If nothing is free, the result is null.
    if (attack.battle.userid % 2 == 0) break;
  }
  return chosen;
}

// Applies one battle to the place and notes in the battle what it did. A lost one changes neither,
// so it stays plain damage with a gauge of 0.
void Brighten(proto::RecaptureBattleLocationInfo& location, bool isWon, MapBattle& battle) {
  using enum RecaptureBattleDamageLogType;
  proto::RecaptureBattleLocationBaseInfo& base = location.location_base;
  if (!isWon) return;
  if (IsTaken(location)) {
    // A place that is taken gains no more gauge; a victory there is marked as a repeated one only
    // where the place allows it.
    if (base.is_defeat_again) battle.type = DefeatAgain;
    return;
  }
  // Only what was missing is credited: at 900, a victory worth 250 adds 100. The battle that fills
  // the gauge is the one marked as complete.
  battle.gauge = std::min(location.add_gauge, fullGauge - base.gauge);
  base.gauge += battle.gauge;
  if (base.gauge < fullGauge) return;
  base.complete_count = 1;
  battle.type = Complete;
}

} // namespace

// Null for an unknown number. The pointer leads into `locations` and holds only as long as that
// list isn't changed.
proto::RecaptureBattleLocationInfo* GuildMap::Find(int32_t number) {
  const auto found = std::ranges::find(locations, number, [](const auto& one) { return one.location_base.number; });
  return found != locations.end() ? &*found : nullptr;
}

bool GuildMap::IsOpen(const proto::RecaptureBattleLocationInfo& location, int64_t time) const {
  const auto isTaken = [this](int32_t number) {
    return std::ranges::any_of(locations,
                               [=](const auto& one) { return one.location_base.number == number && IsTaken(one); });
  };
  // A place without conditions is open as soon as its time has come, since all_of holds for an
  // empty list.
  return time >= location.open_time && std::ranges::all_of(location.location_base.condition_numbers, isTaken);
}

// The average over all places, rounded down: gauges of 1000, 500 and 0 give 500. A map without
// places gives 0.
int32_t GuildMap::TotalGauge() const {
  int32_t sum = 0;
  for (const auto& location : locations) sum += location.location_base.gauge;
  return locations.empty() ? 0 : sum / int32_t(locations.size());
}

// `from` is included and `to` is not, so a battle at the very change of day counts for one day
// only.
int64_t GuildMap::ScoreSince(int64_t from, int64_t to) const {
  int64_t sum = 0;
  for (const MapBattle& battle : battles) {
    if (battle.time >= from && battle.time < to) sum += battle.score;
  }
  return sum;
}

std::optional<proto::EventTopCacheInfo> RecaptureEvent(const SocialTurn& turn) {
  for (proto::EventTopCacheInfo& event : Events(turn)) {
    if (!event.recapture_battle.empty() && IsRunning(turn, event.schedule)) return std::move(event);
  }
  return std::nullopt;
}

int64_t MapOwner(const SocialTurn& turn, int32_t day) {
  const auto event = RecaptureEvent(turn);
  // An instant guild for this event goes before the ordinary one, which is looked at only if there
  // is none.
  const Guild* instant = event ? InstantGuildFor(turn, event->event_topid, day) : nullptr;
  if (instant) return instant->info.guildid;
  const auto guild = turn.Find<proto::UserGuildInfo>();
  return guild && guild->cache_guildid != 0 ? guild->cache_guildid : -int64_t(turn.player->userid);
}

GuildMap MapOf(const SocialTurn& turn, int64_t guildid, int64_t start, int64_t until) {
  auto top = turn.common.content.Read<proto::GetEventRecaptureBattleTopReceiveData>("recapture");
  GuildMap map{.info = std::move(top.recapture_battle),
               .locations = std::move(top.locations),
               .rank_gauges = std::move(top.guild_stamina_trade_rank_need_total_gauge),
               .battles = {}};
  for (proto::RecaptureBattleLocationInfo& location : map.locations) { // told as hours from the beginning
    // A time of 0 stays as it is, which leaves the place open from the beginning; 24 becomes the
    // start plus one day.
    if (location.open_time > 0) location.open_time = int32_t(start + location.open_time * hour);
  }
  std::vector<Attack> attacks;
  AddPeople(turn, guildid, start, until, attacks);
  AddPlayers(turn, guildid, start, until, attacks);
  // Battles take effect when they end. In this order, the places that another one depends on are
  // already taken when its turn comes.
  std::ranges::stable_sort(attacks, {}, [](const Attack& attack) { return attack.battle.time; });
  for (Attack& attack : attacks) {
    MapBattle& battle = attack.battle;
    // Besides people, this holds for victories from RememberVictories, which are kept without a
    // place; their place and score are worked out here too.
    const bool isPerson = battle.number == 0;
    proto::RecaptureBattleLocationInfo* place = isPerson ? ChoosePlace(map, attack, attacks) : map.Find(battle.number);
    if (!place) continue; // they have taken everything
    battle.number = place->location_base.number;
    // Not over yet: whoever it is appears as fighting there, and neither the gauge nor the list of
    // battles changes.
    if (battle.time > until) {
      place->battle_user.push_back({battle.userid, NameOf(turn, battle.userid), attack.begin});
      continue;
    }
    // Reckoned without event bonus and with half of the turns left. Fights at a known place bring
    // their own score.
    if (isPerson) battle.score = SumOf(ScoresOf(place->location_base, 0, place->location_base.turn_max / 2));
    Brighten(*place, attack.isWon, battle);
    // The move leaves id, place and times readable in `attacks`, which ChoosePlace still looks at
    // for later attacks.
    map.battles.push_back(std::move(battle));
  }
  return map;
}

// The time is capped at the end of the turn, so the map stands still afterwards.
GuildMap MapNow(const SocialTurn& turn, const proto::EventTopCacheInfo& event) {
  const cache::ScheduleSimple& played = event.main_schedule;
  return MapOf(turn, MapOwner(turn, GameDay(turn, played.start_time)), played.start_time,
               std::min<int64_t>(turn.Now(), played.end_time));
}

RecaptureProgress& ProgressIn(const SocialTurn& turn, const proto::EventTopCacheInfo& event) {
  constexpr size_t kept = 2;
  auto& all = turn.player->recaptures;
  const int64_t start = event.main_schedule.start_time;
  // A new turn gets its own entry, and with two already kept the oldest is dropped. References
  // from earlier calls may no longer hold after that.
  if (all.empty() || all.back().start_time != start) {
    if (all.size() == kept) all.erase(all.begin());
    all.emplace_back().start_time = start;
  }
  return all.back();
}

// Notes the taken places in the progress, so a second call doesn't give them again. Repeated
// victories are held back by the visit time alone, which the caller has to move forward
// afterwards.
std::vector<proto::RecaptureBattleCompleteRewardInfo> TakeRewards(const SocialTurn& turn, const GuildMap& map,
                                                                  RecaptureProgress& progress) {
  using enum RecaptureBattleDamageLogType;
  std::vector<proto::RecaptureBattleCompleteRewardInfo> taken;
  for (const proto::RecaptureBattleLocationInfo& location : map.locations) {
    const int32_t number = location.location_base.number;
    if (!IsTaken(location) || std::ranges::count(progress.received, number) > 0) continue;
    progress.received.push_back(number);
    taken.push_back({number, location.complete_rewards, Complete});
  }
  for (const MapBattle& battle : map.battles) {
    const bool isOwn = battle.userid == turn.player->userid;
    if (!isOwn || battle.type != DefeatAgain || battle.time <= progress.visit_time) continue;
    // Found in any case, as MapOf gives battles only numbers of places on the same map.
    const auto place = std::ranges::find(map.locations, battle.number,
                                         [](const auto& location) { return location.location_base.number; });
    taken.push_back({battle.number, place->defeat_again_rewards, DefeatAgain});
  }
  return taken;
}

// Sets neither the place nor the result; the caller adds them. If the player's own team can't be
// found, just guild and time are filled.
RecaptureFight FightNow(const SocialTurn& turn) {
  RecaptureFight fight{.guildid = MapOwner(turn, GameDay(turn, turn.Now())), .time = turn.Now(), .deck = {}};
  const auto own = FindOpponent(turn, turn.player->userid, DeckType::RecaptureBattle);
  if (!own) return fight;
  const auto shown = Introduce(turn, *own);
  for (const cache::BattleDeckCardCache& card : shown.buser.player.decks.at(0).cards) {
    fight.deck_power += card.power;
    cache::CardDeckSimpleSlot& slot = fight.deck.slots.emplace_back();
    slot.battle_cardid = card.battle_card.battle_cardid;
    for (const auto& assist : card.assist_card) slot.assist_cardids.push_back(assist.assist_cardid);
  }
  return fight;
}

void RememberVictories(SocialTurn& turn, const std::vector<int64_t>& times) {
  const auto event = RecaptureEvent(turn);
  // Nothing is kept outside the time in which the turn is played.
  if (!event || !IsRunning(turn, event->main_schedule)) return;
  RecaptureFight fight = FightNow(turn);
  fight.is_won = 1;
  for (const int64_t time : times) {
    fight.time = time;
    if (time > event->main_schedule.start_time) ProgressIn(turn, *event).fights.push_back(fight);
  }
  // The player saw the map then, and got what its places give.
  RecaptureProgress& progress = ProgressIn(turn, *event);
  // There has to be at least one fight for the maximum below.
  if (progress.fights.empty()) return;
  // Taken by time and not from the end of the list, as the times may come in any order.
  const int64_t last = std::ranges::max(progress.fights, {}, &RecaptureFight::time).time;
  const GuildMap map = MapOf(turn, fight.guildid, event->main_schedule.start_time, last);
  // The result is dropped on purpose: the call marks the places as received, and the visit time
  // below does the same for repeated victories.
  TakeRewards(turn, map, progress);
  progress.visit_time = last;
  progress.visit_gauge = map.TotalGauge();
}

// For an enemy of rank 5, a bonus of 200 and 4 turns left, the base is 150 and the shares are 30,
// 12 and 37 (250 per mille, rounded down), 229 in all. Negative turns count as 0.
std::vector<cache::BattleScoreCache> ScoresOf(const proto::RecaptureBattleLocationBaseInfo& place, int32_t event_bonus,
                                              int32_t turns_left) {
  const int64_t base = 100 + 10 * place.enemy_rank;
  const auto share = [=](BattleScoreType type, int32_t per) {
    return cache::BattleScoreCache{type, base * per / 1000, per};
  };
  return {{BattleScoreType::None, base, 0},
          share(BattleScoreType::EventBoost, event_bonus),
          share(BattleScoreType::Control, 20 * std::max(turns_left, 0)),
          share(BattleScoreType::BossLevel, 50 * place.enemy_rank)};
}

int64_t SumOf(const std::vector<cache::BattleScoreCache>& scores) {
  int64_t sum = 0;
  for (const cache::BattleScoreCache& score : scores) sum += score.score_point;
  return sum;
}

} // namespace servers
