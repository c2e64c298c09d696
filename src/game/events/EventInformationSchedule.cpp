/*
 * Decides whether home has news of an event for the player, and remembers on the device what they
 * were told last. Today sums an event up as a stage and a date, out of its schedule and the
 * setting for its kind. IsDue compares that with the values SetTold has stored, so SetTold has to
 * follow once the news was shown, or the event stays due. ForgetIfOver drops the stored stage and
 * date when nothing is to be told any more.
 */
#include "game/events/EventInformationSchedule.h"

#include <algorithm>
#include <climits>

#include "data/player/PlayerPrefsWrapper.h"
#include "data/time/ScheduleSimpleEx.h"
#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"
#include "game/events/EventTopCacheInfoEx.h"
#include "game/guild/GuildManager.h"
#include "game/tutorials/TutorialManager.h"
#include "records/player/Battles.h"
#include "settings/OutGameSettings.h"

namespace {

using Type = EventInformationScheduleType;

// Whether there is to be anything told of it.
bool IsTold(const proto::EventTopCacheInfo& top, EventStoryType type) {
  if (type == EventStoryType::None || !ScheduleSimpleEx::Available(top.main_schedule)) return false;
  const auto& ignored = OutGameSettings::Current().ignoreEventInformation;
  const bool isEnabled = EventInformationSchedule::SettingOf(type).enable;
  if (!isEnabled || std::ranges::count(ignored, top.event_topid) > 0) return false;
  if (type == EventStoryType::LimitedPvp) {
    return !TutorialManager::instance()->CheckContentLock(TutorialType::Arena, false);
  }
  if (type != EventStoryType::GuildLeague) return true;
  const auto guild = GuildManager::guild(); // only those that play in it hear of it
  return guild && guild->play_guild_battle_league_event_topid == top.event_topid;
}

// ForgetIfOver leaves this key alone, so an event that returns under the same id with another
// start can still be recognised.
std::string StartKey(const proto::EventTopCacheInfo& top) {
  return "EventInformationCheckedStart" + std::to_string(top.event_topid);
}

} // namespace

EventInformationSetting EventInformationSchedule::SettingOf(EventStoryType type) {
  const auto& settings = OutGameSettings::Current().eventInformationSettings;
  if (settings.empty()) return {};
  // A kind beyond the end of the list falls back to entry 0, which exists because the empty list
  // was dealt with before.
  return settings[size_t(type) < settings.size() ? size_t(type) : 0];
}

Type EventInformationSchedule::GetScheduleType(const cache::ScheduleSimple& schedule,
                                               const EventInformationSetting& setting) {
  if (!setting.enable || !ScheduleSimpleEx::Available(schedule)) return Type::None;
  const engine::DateTime now = SvTime::Now();
  const engine::DateTime end = UnixTime::FromUnixTime(schedule.end_time);
  const int32_t passed = ScheduleSimpleEx::GetNowDays(schedule), total = ScheduleSimpleEx::GetTotalDays(schedule);
  if (setting.lastday && SvTime::IsSameDateToday(end)) return Type::Last;
  // The checks go from the latest stage to the earliest, as several can hold at once. With 10 days
  // in total and a countdown of 3, CountDown needs more than 7 days passed, so it starts at 8;
  // Latter starts at 5.
  if (setting.countdown > 0 && passed > total - setting.countdown && now < end) return Type::CountDown;
  return setting.halftime && passed >= total / 2 && now < end ? Type::Latter : Type::Open;
}

EventInformationSchedule::News EventInformationSchedule::Today(const proto::EventTopCacheInfo& top) {
  const EventStoryType type = EventTopCacheInfoEx::GetEventStoryType(&top);
  const EventInformationSetting setting = SettingOf(type);
  News news{GetScheduleType(top.main_schedule, setting), ScheduleSimpleEx::GetNowDays(top.main_schedule)};
  // With the season as its date, a flood is news once a season instead of once a day. Between
  // seasons the date is -1.
  if (type == EventStoryType::EventFloodCoop && news.stage != Type::None && !setting.everyday) {
    news.date = EventTopCacheInfoEx::GetEventFloodCoopCurrentSeason(top);
  }
  if (type == EventStoryType::LimitedPvp) news.date = EventTopCacheInfoEx::GetLimitedPvpNowScheduleInfoDateValue(top);
  return news;
}

void EventInformationSchedule::SetTold(const proto::EventTopCacheInfo& top, const News& news) {
  PlayerPrefsWrapper::SetInt(EventTopCacheInfoEx::GetEventInformationCheckedTypeKey(top), int32_t(news.stage));
  PlayerPrefsWrapper::SetInt(EventTopCacheInfoEx::GetEventInformationCheckedDateKey(top), news.date);
  PlayerPrefsWrapper::SetInt(StartKey(top), ScheduleSimpleEx::StartHour(top.schedule));
}

void EventInformationSchedule::ForgetIfOver(const proto::EventTopCacheInfo& top) {
  // This is wider than the end of the event: switching its kind off, ignoring its id or leaving
  // the guild league also clears the values.
  if (IsTold(top, EventTopCacheInfoEx::GetEventStoryType(&top))) return;
  PlayerPrefsWrapper::DeleteKey(EventTopCacheInfoEx::GetEventInformationCheckedTypeKey(top));
  PlayerPrefsWrapper::DeleteKey(EventTopCacheInfoEx::GetEventInformationCheckedDateKey(top));
}

bool EventInformationSchedule::IsDue(const proto::EventTopCacheInfo& top) {
  const EventStoryType type = EventTopCacheInfoEx::GetEventStoryType(&top);
  if (!IsTold(top, type)) return false;
  if (type == EventStoryType::Story && top.story_republishes.empty()) {
    const bool hasStory = std::ranges::any_of(
        top.stories, [](const auto& story) { return story.event_info.event_type == ZunEventType::Story; });
    if (!hasStory) return false;
  }
  const News news = Today(top);
  // INT32_MAX is the date of a limited PvP in which nothing more is to come or no stage runs now.
  if (news.stage == Type::None || news.date == INT32_MAX) return false;
  // For other kinds a new day alone is no news; only a new stage or a new start is.
  const bool isDaily = SettingOf(type).everyday || type == EventStoryType::EventFloodCoop ||
                       type == EventStoryType::LimitedPvp || news.stage == Type::CountDown;
  const int32_t start = ScheduleSimpleEx::StartHour(top.schedule);
  // The current start is the default, so an event never told before doesn't count as one that came
  // back.
  return PlayerPrefsWrapper::GetInt(StartKey(top), start) != start || // it has come back
         PlayerPrefsWrapper::GetInt(EventTopCacheInfoEx::GetEventInformationCheckedTypeKey(top)) !=
             int32_t(news.stage) ||
         (isDaily &&
          PlayerPrefsWrapper::GetInt(EventTopCacheInfoEx::GetEventInformationCheckedDateKey(top), -1) != news.date);
}
