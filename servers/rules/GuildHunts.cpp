/*
 * Reckons anew, for a given moment, how a guild's hunt stands. GuildHunts::Of goes through the
 * days in order, takes the fights of people from seeded chance and those of players from what is
 * stored, sorts them by their end and lets Strike apply one after the other, since a blow changes
 * the boss that the next one meets. The same time must therefore give the same people, hours and
 * damage again. HuntingIn keeps the stored side: the player's progress in this turn and in the one
 * before.
 */
#include "GuildHunts.h"

#include <algorithm>
#include <utility>

#include "records/ConstGen.h"
#include "servers/battle/Parties.h"
#include "servers/rules/Days.h"
#include "servers/rules/Events.h"
#include "servers/rules/Guilds.h"
#include "servers/rules/People.h"

namespace servers {
namespace {

constexpr int64_t fightTime = 5 * minute; // what people take for a battle

// As much as the team of a player whose cards have the boss's level.
int64_t DamageOf(const PersonRow& person, int64_t time) {
  constexpr double usual = 12000, usualSkill = 700;
  // Seeded by fight and person, so that each reckoning gives the same damage. A skill of 1400
  // makes 24000, times .8 to 1.2: 19200 to 28800.
  Chance chance(uint32_t(time + person.key));
  return int64_t(usual * person.skill / usualSkill * chance.Between(.8, 1.2));
}

// Those of the guild who fight: the best ones. So a small guild can fell a boss, too, and a large one not any.
std::vector<const PersonRow*> Hunters(const SocialTurn& turn, const Guild& guild, int64_t dayStart) {
  constexpr size_t most = 6;
  std::vector<const PersonRow*> people = PeopleAt(turn, guild, dayStart);
  std::erase_if(people, [](const PersonRow* person) { return person->hours >= 24; }); // who is lost stays away
  std::ranges::stable_sort(people, std::greater(), &PersonRow::skill);
  if (people.size() > most) people.resize(most);
  return people;
}

bool IsIn(const cache::ScheduleBossCache& day, int64_t time) {
  const auto& hours = day.battle_limit_schedule[0];
  return time >= hours.start_time && time < hours.end_time;
}

} // namespace

const GuildBoss* GuildHunt::Find(int32_t cardid) const {
  const auto found = std::ranges::find(bosses, cardid, &GuildBoss::cardid);
  return found != bosses.end() ? &*found : nullptr;
}

int64_t GuildHunt::Score(int32_t ofDay, int32_t userid) const {
  int64_t sum = 0;
  for (const BossFight& fight : fights) {
    const bool isMeant = (ofDay == 0 || fight.day == ofDay) && (userid == 0 || fight.userid == userid);
    if (isMeant) sum += fight.Score();
  }
  return sum;
}

// Here 0 for ofDay doesn't mean all days, as it does in Score: days count from 1, so it finds
// none.
int32_t GuildHunt::Battles(int32_t ofDay, int32_t userid) const {
  return int32_t(std::ranges::count_if(
      fights, [=](const BossFight& fight) { return fight.day == ofDay && (userid == 0 || fight.userid == userid); }));
}

void GuildHunts::Strengthen(GuildBoss& boss) const {
  GuildBoss& known = strengths_[{boss.contentid, boss.levels}];
  // No hp_max yet means a new entry. Below, boss is overwritten as a whole, so it comes back with
  // full hp.
  if (known.hp_max == 0) {
    known = boss;
    for (const Fighter& enemy : EnemiesOf(turn_.common.tables, BattleType::GuildBattle, boss.contentid, boss.levels)) {
      known.level = enemy.record.card_grow.rank;
      known.hp = known.hp_max = enemy.usualHp;
    }
  }
  boss = known;
}

// They come one to three times a day, where they are few at least twice, after the hour at which they are usually at
// home. Of several bosses most like the last one best.
void GuildHunts::AddPeople(const Guild& guild, const cache::ScheduleBossCache& day,
                           std::vector<BossFight>& fights) const {
  const auto& hours = day.battle_limit_schedule[0];
  constexpr size_t few = 4;
  const auto people = Hunters(turn_, guild, hours.start_time);
  for (const PersonRow* person : people) {
    Chance chance(uint32_t(hours.start_time + uint32_t(person->key) * 7919));
    // Who comes home late still has the last hour: with a battle time of 12 hours and hours of 14,
    // first is 11 hours after the start.
    const int64_t first = std::min<int64_t>(hours.start_time + person->hours * hour, hours.end_time - hour);
    for (int32_t left = int32_t(chance.Between(people.size() > few ? 1 : 2, 4)); left > 0; left--) {
      const auto time = int64_t(chance.Between(double(first + fightTime), double(hours.end_time)));
      const int32_t boss = person->key % 3 == 0 ? day.boss_cardids.front() : day.boss_cardids.back();
      fights.push_back(
          {.userid = -person->key, .day = day.day, .enemy_cardid = boss, .begin_time = time - fightTime, .time = time});
    }
  }
}

void GuildHunts::AddPlayers(const Guild& guild, const cache::ScheduleBossCache& day,
                            std::vector<BossFight>& fights) const {
  constexpr int64_t longest = 30 * minute; // nobody who began before that still fights
  const int64_t now = turn_.Now();
  for (const Player& player : turn_.common.state.Players()) {
    // Once HuntingIn has moved a player on to the next turn, the fights of this one are in the
    // former progress.
    const bool isInNext = player.former_guild_battle.start_time == event_.main_schedule.start_time;
    const GuildBattleProgress& progress = isInNext ? player.former_guild_battle : player.guild_battle;
    if (progress.start_time != event_.main_schedule.start_time) continue;
    for (const GuildBattleFight& fight : progress.fights) {
      const bool isOver = fight.time != 0;
      if (fight.guildid != guild.info.guildid || !IsIn(day, fight.begin_time)) continue;
      if (!isOver && fight.begin_time + longest < now) continue;
      // An open fight gets now + 1 as its end, so Of doesn't count it as done for a time up to
      // now.
      fights.push_back({.userid = player.userid,
                        .day = day.day,
                        .enemy_cardid = fight.enemy_cardid,
                        .level = fight.level,
                        .begin_time = fight.begin_time,
                        .time = isOver ? fight.time : now + 1,
                        .damage = fight.damage});
    }
  }
}

// A player may have fought a boss that others have felled meanwhile: that counts, but doesn't hurt the next one.
void GuildHunts::Strike(GuildBoss& boss, BossFight& fight) const {
  // Only people get level and damage here, and no more damage than the boss has left; those of
  // players are stored.
  if (const auto person = FindPerson(turn_, fight.userid)) {
    fight.level = boss.level;
    fight.damage = std::min<int64_t>(DamageOf(*person, fight.time), boss.hp);
  }
  if (fight.level != boss.level) return;
  // With 10000 hp left, 15000 from a player fell the boss and score 15000 + 1500 for the last
  // blow; a person's blow is cut to 10000 before and scores 11000.
  boss.hp -= int32_t(std::min<int64_t>(fight.damage, boss.hp));
  if (boss.hp > 0) return;
  fight.isLast = true;
  boss.levels += 2;
  Strengthen(boss);
}

GuildHunt GuildHunts::Of(const Guild& guild, int64_t until) const {
  GuildHunt hunt;
  int32_t number = 0; // of the boss: they are counted through all days
  for (const cache::ScheduleBossCache& day : event_.guild_battles.at(0).boss_schedules) {
    // Days must be in order of time, as the first that hasn't begun ends the search.
    if (day.battle_limit_schedule.empty() || day.battle_limit_schedule[0].start_time > until) break;
    hunt.day = day.day;
    hunt.bosses.clear();
    for (const int32_t cardid : day.boss_cardids) {
      GuildBoss& boss = hunt.bosses.emplace_back();
      boss = {.cardid = cardid, .contentid = ConstGen::GuildBattleIdGroupMNum * ++number + event_.event_topid};
      Strengthen(boss);
    }
    std::vector<BossFight> fights;
    AddPeople(guild, day, fights);
    AddPlayers(guild, day, fights);
    std::ranges::stable_sort(fights, {}, &BossFight::time);
    for (BossFight& fight : fights) {
      const auto boss = std::ranges::find(hunt.bosses, fight.enemy_cardid, &GuildBoss::cardid);
      if (boss == hunt.bosses.end() || fight.begin_time > until) continue;
      if (fight.time <= until) {
        Strike(*boss, fight);
        hunt.fights.push_back(fight);
      } else {
        // Finished fights come first in the sorting, so this is the level after all of them.
        fight.level = boss->level;
        hunt.underWay.push_back(fight);
      }
    }
  }
  return hunt;
}

std::optional<proto::EventTopCacheInfo> GuildBattleEvent(const SocialTurn& turn) {
  for (proto::EventTopCacheInfo& event : Events(turn)) {
    if (!event.guild_battles.empty() && IsRunning(turn, event.schedule)) return std::move(event);
  }
  return std::nullopt;
}

std::optional<proto::EventTopCacheInfo> LastGuildBattleEvent(const SocialTurn& turn) {
  const int64_t start = turn.player->guild_battle.start_time;
  for (const proto::EventTopCacheInfo& event : Events(turn)) {
    if (event.guild_battles.empty()) continue;
    // An event may come again under the same id, so it is looked up as of the day on which the
    // player's turn began, and counts only if the starts agree.
    auto last = FindEvent(turn, event.event_topid, GameDay(turn, start));
    if (last->main_schedule.start_time == start) return last;
  }
  return std::nullopt;
}

GuildBattleProgress& HuntingIn(const SocialTurn& turn, const proto::EventTopCacheInfo& event) {
  GuildBattleProgress& progress = turn.player->guild_battle;
  const int64_t start = event.main_schedule.start_time;
  // Any other start moves the progress aside and drops what was in former_guild_battle, so only
  // two turns are kept. Within the same turn nothing changes.
  if (progress.start_time != start) {
    turn.player->former_guild_battle = std::exchange(progress, {.start_time = start, .fights = {}});
  }
  return progress;
}

} // namespace servers
