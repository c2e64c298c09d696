/*
 * Reckons in days of the game and brings a player up to date before a request is handled. NewDay
 * first corrects stored times if the clock went back, then compares today with the day kept in the
 * player and runs BeginDay when they differ. BeginDay settles the old day before it renews
 * anything. Last come the missions that depend on the hour.
 */
#include "Days.h"

#include "Events.h"
#include "Experience.h"
#include "LimitedPvp.h"
#include "Missions.h"
#include "Passes.h"
#include "Points.h"
#include "RecaptureRanks.h"
#include "Stars.h"
#include "Stories.h"
#include "records/player/Battles.h"
#include "records/player/Items.h"
#include "records/player/ServerConst.h"

namespace servers {

engine::DateTime ClockTime(const SocialTurn& turn) {
  return engine::DateTime::FromUnixSeconds(turn.Now() + gameZone);
}

int32_t GameDay(const SocialTurn& turn, int64_t unixTime) {
  // With a change at 5 o'clock, 04:59:59 in the game's zone still belongs to the day before, and
  // 05:00:00 begins the next.
  return int32_t((unixTime + gameZone - turn.Constants().date_change_hour * hour) / day);
}

int64_t StartOfDay(const SocialTurn& turn, int32_t gameDay) {
  return gameDay * day - gameZone + turn.Constants().date_change_hour * hour;
}

int32_t NextWeek(int32_t gameDay) {
  constexpr int32_t monday = 4; // 1970 began on a Thursday
  // Day 4 was the first Monday. Days 4 to 10 all give 11, so a Monday leads to the one after it.
  return (gameDay - monday) / 7 * 7 + 7 + monday;
}

bool IsFirstOfDay(const SocialTurn& turn) {
  return turn.notes && std::ranges::count(turn.notes->is_home_return, IsHomeReturnType::DateChange) > 0;
}

namespace {

// When this machine's clock was set back, what the player waits for takes as long as before.
void FollowClock(const SocialTurn& turn) {
  Player& player = *turn.player;
  // Positive only when the clock is behind the last request: last 1000 and now 400 give 600, and a
  // wait until 1300 then ends at 700, still 300 away.
  const int64_t now = turn.Now(), back = std::exchange(player.last_time, now) - now;
  if (back <= 0) return;
  const auto move = [back](auto& time) {
    // Zero stands for no time at all and has to stay zero.
    if (time != 0) time = std::remove_reference_t<decltype(time)>(time - back);
  };
  for (auto& diff : player.belongings.user_limited_point) {
    for (auto& point : diff.modify) move(point.point_next_time);
  }
  for (auto& diff : player.belongings.user_arena) {
    for (auto& arena : diff.modify) move(arena.next_start_time);
  }
  for (auto& diff : player.belongings.user_guild) {
    for (auto& guild : diff.modify) move(guild.penalty_time);
  }
  for (auto& diff : player.belongings.user_office_work) {
    for (auto& office : diff.modify) {
      for (auto& slot : office.worker_slots) {
        for (auto& work : slot.worker_info) move(work.worker.start_time);
      }
    }
  }
  for (ArenaProgress& arena : player.arenas) {
    for (int64_t* time : {&arena.paid_until, &arena.seen, &arena.target_until}) move(*time);
  }
  for (BackstageBattle& battle : player.backstage_battles) move(battle.end_time);
}

// What events have brought the player since the last request counts for the missions that end with them.
void EndFormerDay(SocialTurn& turn) {
  SendLateRewards(turn);
  SettleLastCup(turn);
  JudgeMissions(turn);
}

void BeginDay(SocialTurn& turn, int32_t today) {
  // Has to run while player->day is still the old one and before the renewals below. Day 0 marks a
  // player who has not begun any day yet.
  if (turn.player->day != 0) EndFormerDay(turn);
  const int32_t former = std::exchange(turn.player->day, today);
  turn.player->visited_events.clear();
  RenewPassLimits(turn);
  RefillPoints(turn);
  GiveDailyCoopStamina(turn, PassBonus(turn, PurchaseItemEffectType::AddFirstLimitedPointCoopStamina));
  RenewEvents(turn, former);
  RenewMissions(turn, former);
  OpenNewStories(turn);
  CountAllStars(turn);
  GiveLastTags(turn);
  for (const proto::UserCharaInfo& chara : turn.All<proto::UserCharaInfo>()) ShowStoriesOf(turn, chara);
  // Walks over a copy, because Put writes to the same records.
  for (proto::UserShopNormalLineupsInfo shop : std::vector(turn.All<proto::UserShopNormalLineupsInfo>())) {
    shop.update_count = 0;
    turn.Put(shop);
  }
  for (proto::UserArenaInfo arena : std::vector(turn.All<proto::UserArenaInfo>())) {
    if (std::exchange(arena.play_heal_pay_count, 0) > 0) turn.Put(arena);
  }
  Count(turn, RecordCountType::DailyLogin);
  if (former == 0) return; // the player's first day
  turn.Notes().is_home_return.push_back(IsHomeReturnType::DateChange);
  // Both lists belong together by position, so each note needs its parameter.
  turn.Notes().is_home_return_param.push_back(0);
}

// Once a day for who plays between that hour and midnight, whenever the session began.
void CountLateHours(SocialTurn& turn, int64_t lastRequest) {
  using enum RecordCountType;
  for (const auto& [clock, kind] : {std::pair(12, DailyLoginHourAfter12), std::pair(18, DailyLoginHourAfter18)}) {
    // With a change at 5 o'clock, 12 lies 7 hours after the start of the day.
    const int64_t begin = StartOfDay(turn, turn.player->day) + (clock - turn.Constants().date_change_hour) * hour;
    // Counts only the first request since that hour. The second test leaves out the time after
    // midnight, which is still the same game day but shows a small hour.
    if (lastRequest < begin && ClockTime(turn).Hour() >= clock) Count(turn, kind);
  }
}

} // namespace

void NewDay(SocialTurn& turn) {
  // Read before FollowClock, which overwrites it with the present time.
  const int64_t lastRequest = turn.player->last_time;
  FollowClock(turn);
  const int32_t today = GameDay(turn, turn.Now());
  if (turn.player->day != today) BeginDay(turn, today);
  CountLateHours(turn, lastRequest);
}

} // namespace servers
