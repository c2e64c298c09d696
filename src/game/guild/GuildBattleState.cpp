// What follows from the event of the guild's battles: what kind it is, its days, how far the player and a league are.
#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/UserDeckCards.h"
#include "game/events/EventTopCacheInfoEx.h"
#include "game/guild/GuildBattleManager.h"
#include "game/guild/GuildManager.h"
#include "records/ConstGen.h"
#include "records/methods/GuildBattle.h"
#include "records/player/Battles.h"
#include "records/player/Events.h"
#include "records/player/User.h"
#include "ui/navigation/PageManager.h"

// 0 stands for no event.
int32_t GuildBattleManager::EventTopId() const {
  return currentEventTopInfo ? currentEventTopInfo->event_topid : 0;
}

// Looks at the main schedule only, so it can already be false while isOpen() is still true.
bool GuildBattleManager::isAvailable() const {
  return currentEventTopInfo && ScheduleSimpleEx::Available(currentEventTopInfo->main_schedule);
}

// Runs from the start of the main schedule to the end of the outer one, so it also covers what
// follows the battles.
bool GuildBattleManager::isOpen() {
  // Looked up on demand, which is why this method isn't const. If nothing is found, the next call
  // looks again.
  if (!currentEventTopInfo) FindEventTopInfo();
  return currentEventTopInfo && ScheduleSimpleEx::Available(currentEventTopInfo->main_schedule.start_time,
                                                            currentEventTopInfo->schedule.end_time);
}

// Only the first battle of the event counts. The pointer leads into currentEventTopInfo, so don't
// keep it beyond a change of event; it is null without an event or a battle.
const cache::EventGuildBattleCache* GuildBattleManager::guildBattleCache() const {
  const bool isThere = currentEventTopInfo && !currentEventTopInfo->guild_battles.empty();
  return isThere ? &currentEventTopInfo->guild_battles[0] : nullptr;
}

// Without a battle it falls back to EventRaid, so this value alone doesn't prove that there is
// one.
GuildBattleType GuildBattleManager::guildBattleType() const {
  const auto* battle = guildBattleCache();
  return battle ? battle->guild_battle_type : GuildBattleType::EventRaid;
}

// Gives 0 without an event, not the bare constant, so that no id is made up from nothing.
int32_t GuildBattleManager::guildBattleId() const {
  return currentEventTopInfo ? EventTopId() + ConstGen::GuildBattleIdGroupMNum : 0;
}

// The type's number scales the offset. If the constant were 1000, event 7 with a type numbered 2
// would give 2007, where guildBattleId() gives 1007.
int32_t GuildBattleManager::guildBattleRaidId() const {
  return currentEventTopInfo ? EventTopId() + ConstGen::GuildBattleIdGroupMNum * int32_t(guildBattleType()) : 0;
}

// The rounds that decide who may take part in a league aren't one yet.
GuildBattleManager::Mode GuildBattleManager::mode() const {
  const auto* battle = guildBattleCache();
  if (!battle) return Mode::Normal;
  // Asked before the type, so that a league event with preliminary rounds counts as Preliminary
  // and not as League.
  if (!battle->preliminary.empty()) return Mode::Preliminary;
  return battle->guild_battle_type == GuildBattleType::EventRaidLeague ? Mode::League : Mode::Normal;
}

const std::vector<cache::ScheduleBossCache>* GuildBattleManager::bossSchedules() const {
  const auto* battle = guildBattleCache();
  return battle ? &battle->boss_schedules : nullptr;
}

// One schedule stands for one day; 0 without a battle.
int32_t GuildBattleManager::TotalDays() const {
  return bossSchedules() ? int32_t(bossSchedules()->size()) : 0;
}

ScheduleBossType GuildBattleManager::TutorialType() const {
  using enum ScheduleBossType;
  const auto* days = bossSchedules();
  if (!days) return None;
  // The first day of either kind decides, in the order of the schedules; days of other types are
  // passed over.
  const auto special = std::ranges::find_if(
      *days, [](const cache::ScheduleBossCache& day) { return day.type == Rotation || day.type == Choice; });
  return special != days->end() ? special->type : None;
}

// Known only from the page's reply: None until SendGetGuildBattleTop() has brought it.
ScheduleBossType GuildBattleManager::scheduleBossType() const {
  return guildBattleTopData ? guildBattleTopData->enemy_sche_boss_type : ScheduleBossType::None;
}

int32_t GuildBattleManager::medal() const {
  const auto& player = DiffResultDataManagerGen::Current();
  // The points belong to one event, so they are looked up by its id as well; a missing entry
  // counts as 0.
  const auto money =
      currentEventTopInfo ? player.user_money().Find(RewardType::MoneyEventPoint, EventTopId()) : nullptr;
  return money ? int32_t(money->num) : 0;
}

// Days

int32_t GuildBattleManager::TodayCount() const {
  return currentEventTopInfo ? EventTopCacheInfoEx::TodayCount(*currentEventTopInfo) : 0;
}

cache::ScheduleSimple GuildBattleManager::DaySchedule(int32_t day) const {
  if (!currentEventTopInfo) return {};
  return EventTopCacheInfoEx::GetGuildBattleBossSchedule(*currentEventTopInfo, day);
}

// A negative day stands for today.
int32_t GuildBattleManager::GetRound(int32_t day) const {
  if (!currentEventTopInfo) return 0;
  if (day < 0) day = TodayCount();
  // The last two days have marks of their own in place of a number. With 7 days, day 7 gives -1,
  // day 6 gives -2 and day 3 stays 3.
  return day == TotalDays() ? -1 : day == TotalDays() - 1 ? -2 : day;
}

namespace {

std::string DayText(engine::DateTime time) {
  return time.ToText(Words("guild_battle_time", 1));
}

engine::DateTime Today(int32_t h, int32_t m) {
  return SvTime::Now().Date() + std::chrono::hours(h) + std::chrono::minutes(m);
}

} // namespace

std::string GuildBattleManager::GetDayStartTimeString() const {
  int32_t h = 0, m = 0;
  SvTime::GetLocalDateChangeTime(h, m);
  return DayText(Today(h, m));
}

// Both sources of the end are taken as the last minute that still counts. So 23:59 is shown as it
// is with is_minus_one_minute, and as 0:00 without.
std::string GuildBattleManager::GetDayEndTimeString(bool is_minus_one_minute) const {
  const auto* days = bossSchedules();
  if (!days || days->empty()) return "";
  int32_t h = 0, m = 0;
  SvTime::GetLocalDateChange1MinAgoTime(h, m);
  // The first day's hours stand for those of all days, and of these only the first entry is read.
  // Without hours the day ends with the change of date.
  const auto& hours = days->front().battle_limit_schedule;
  const engine::DateTime end = hours.empty() ? Today(h, m) : UnixTime::FromUnixTime(hours[0].end_time);
  return DayText(is_minus_one_minute ? end : end + std::chrono::minutes(1));
}

std::string GuildBattleManager::GetEventPeriodString() const {
  // An event without a period gets the same words as no event at all. After this, only a running
  // main schedule shows its term.
  if (!currentEventTopInfo || !ScheduleSimpleEx::HasPeriod(currentEventTopInfo->main_schedule)) {
    return Words("event_deadline", 3);
  }
  return isAvailable() ? ScheduleSimpleEx::GetTermString(currentEventTopInfo->main_schedule, false)
                       : Words("event_deadline_caution", 4);
}

// More than a question: once the event's outer schedule is over, it opens a message and leads the
// player home. Ask only where that is wanted. Without an event it gives false and shows nothing.
bool GuildBattleManager::IsFinishAvailable() const {
  if (!currentEventTopInfo) return false;
  if (ScheduleSimpleEx::Available(currentEventTopInfo->schedule)) return true;
  PageManager::instance()->OpenSystemMessageAndChangeHomeTop(Words("event_deadline_caution", 2));
  return false;
}

void GuildBattleManager::OpenGuildLockMessage() const {
  if (!currentEventTopInfo) return;
  // The span named in the message is the one that isOpen() tests.
  const auto text = [](int64_t time) { return UnixTime::FromUnixTime(time).ToText(Words("guild_joinlimit", 2)); };
  PageManager::instance()->OpenSystemRichMessage(Words("guild_joinlimit", 1, currentEventTopInfo->name,
                                                       text(currentEventTopInfo->main_schedule.start_time),
                                                       text(currentEventTopInfo->schedule.end_time)));
}

// The player

bool GuildBattleManager::IsStarted(int32_t guild_battleid) {
  // No entry for that battle in the player's data means not started.
  const auto day = DiffResultDataManagerGen::Current().user_guild_battle().Find(guild_battleid);
  return day && SvTime::Available(int64_t{day->next_start_time});
}

// Looks at the first raid deck only; without such a deck the answer is false.
bool GuildBattleManager::isChallengeRaid() {
  constexpr int32_t onlyDeck = 1;
  const auto deck = DeckUtility::GetDeckInfo(DeckType::EventGuildBattleRaid, onlyDeck);
  return deck && UserDeckInfoEx::IsExistKeep(*deck);
}

// Leagues

bool GuildBattleManager::isElection() {
  const auto guild = GuildManager::guild();
  return guild && guild->play_guild_battle_league_event_topid > 0;
}

bool GuildBattleManager::isLeagueEnd() const {
  if (mode() != Mode::League) return false;
  // Comes before the look at the page's data, so that a league whose time is over counts as ended
  // even if that data was never fetched. While it runs, the guild's entry must show a loss.
  if (!isAvailable()) return true;
  return guildBattleTopData && !guildBattleTopData->league_group_info.empty() &&
         !guildBattleTopData->league_group_info[0].lose.empty();
}

// None also covers what isn't known yet: another mode, or a page that hasn't been fetched.
GuildBattlePreliminaryLeagueType GuildBattleManager::preliminaryResult() const {
  const bool isKnown =
      mode() == Mode::Preliminary && guildBattleTopData && !guildBattleTopData->preliminary_info.empty();
  return isKnown ? guildBattleTopData->preliminary_info[0].league_type : GuildBattlePreliminaryLeagueType::None;
}

bool GuildBattleManager::isLeagueCeremonyEnd() const {
  return mode() == Mode::League && guildBattleTopData && !guildBattleTopData->league_group_info.empty() &&
         !guildBattleTopData->league_group_info[0].league_ceremony.empty();
}

// The reply has to be there and name no group. Without a reply this is false, so a page still
// loading isn't taken for a missing opponent.
bool GuildBattleManager::isLeagueUnmatch() const {
  return mode() == Mode::League && guildBattleTopData && guildBattleTopData->league_group_info.empty();
}

// Holds for preliminaries and leagues alike. Without an event mode() is Normal, so the answer is
// false.
bool GuildBattleManager::isIntermission() const {
  return mode() != Mode::Normal && !ScheduleSimpleEx::Available(DaySchedule());
}

// Rankings

const proto::RankingInfo* GuildBattleManager::GetRankingInfo(RankingType ranking_type) const {
  if (!rankingInfo) return nullptr;
  const auto found = std::ranges::find(rankingInfo->ranking_infos, ranking_type, &proto::RankingInfo::ranking_type);
  return found != rankingInfo->ranking_infos.end() ? &*found : nullptr;
}

// Only the first group is read, and the pointer lasts no longer than that of GetRankingInfo().
const proto::EventGuildBattleLeagueGroupInfo* GuildBattleManager::GetLeagueGroupInfo() const {
  return rankingInfo && !rankingInfo->league_group_info.empty() ? &rankingInfo->league_group_info[0] : nullptr;
}
