#include "game/events/EventInformationSchedule.h"

#include <algorithm>
#include <climits>

#include "data/player/PlayerPrefsWrapper.h"
#include "data/time/ScheduleSimpleEx.h"
#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"
#include "game/events/EventTopCacheInfoEx.h"
#include "game/tutorials/TutorialManager.h"
#include "settings/OutGameSettings.h"

namespace {

using Type = EventInformationScheduleType;

// Type 0 has none; a type beyond the settings takes the first one.
EventInformationSetting SettingOf(EventStoryType type) {
  const auto& settings = OutGameSettings::instance()->eventInformationSettings;
  if (settings.empty()) return {};
  return settings[size_t(type) < settings.size() ? size_t(type) : 0];
}

bool IsTold(const proto::EventTopCacheInfo& top, EventStoryType type) {
  const auto& ignored = OutGameSettings::instance()->ignoreEventInformation;
  if (!SettingOf(type).enable || std::ranges::count(ignored, top.event_topid) > 0) return false;
  if (type == EventStoryType::LimitedPvp) {
    return !TutorialManager::instance()->CheckContentLock(TutorialType::Arena, false);
  }
  return type != EventStoryType::GuildLeague; // only guilds that play in it hear of it
}

} // namespace

Type EventInformationSchedule::GetScheduleType(const cache::ScheduleSimple& schedule,
                                               const EventInformationSetting& setting) {
  if (!setting.enable || !ScheduleSimpleEx::Available(schedule)) return Type::None;
  const engine::DateTime now = SvTime::Now();
  if (schedule.end_time > 0) {
    const engine::DateTime end = UnixTime::FromUnixTime(schedule.end_time);
    if (setting.lastday && SvTime::IsSameDateToday(end)) return Type::Last;
    const engine::DateTime countedFrom = SvTime::GetDateStartTime(end) - std::chrono::days(setting.countdown - 1);
    if (setting.countdown > 0 && now >= countedFrom && now <= end) return Type::CountDown;
  }
  const bool isLatter = ScheduleSimpleEx::GetNowDays(schedule) >= ScheduleSimpleEx::GetTotalDays(schedule) / 2;
  return setting.halftime && schedule.end_time > 0 && isLatter ? Type::Latter : Type::Open;
}

bool EventInformationSchedule::IsDue(const proto::EventTopCacheInfo& top) {
  const EventStoryType type = EventTopCacheInfoEx::GetEventStoryType(&top);
  if (type == EventStoryType::None) return false;
  const std::string typeKey = EventTopCacheInfoEx::GetEventInformationCheckedTypeKey(top);
  const std::string dateKey = EventTopCacheInfoEx::GetEventInformationCheckedDateKey(top);
  const bool isRunning = ScheduleSimpleEx::Available(top.main_schedule);
  if (isRunning && type == EventStoryType::Story && top.story_republishes.empty()) {
    const bool hasStory = std::ranges::any_of(
        top.stories, [](const auto& story) { return story.event_info.event_type == ZunEventType::Story; });
    if (!hasStory) return false;
  }
  if (!isRunning || !IsTold(top, type)) {
    PlayerPrefsWrapper::DeleteKey(typeKey);
    PlayerPrefsWrapper::DeleteKey(dateKey);
    return false;
  }
  const EventInformationSetting setting = SettingOf(type);
  const Type day = GetScheduleType(top.main_schedule, setting);
  if (day == Type::None) return false;

  int32_t date = ScheduleSimpleEx::GetNowDays(top.main_schedule);
  const bool isBySeason = type == EventStoryType::EventFloodCoop && !setting.everyday;
  const bool isByStage = type == EventStoryType::LimitedPvp;
  if (isBySeason) date = EventTopCacheInfoEx::GetEventFloodCoopCurrentSeason(top);
  if (isByStage) date = EventTopCacheInfoEx::GetLimitedPvpNowScheduleInfoDateValue(top);
  if (date == INT32_MAX) return false;
  const bool isDaily = setting.everyday || isBySeason || isByStage || day == Type::CountDown;
  return PlayerPrefsWrapper::GetInt(typeKey) != int32_t(day) ||
         (isDaily && PlayerPrefsWrapper::GetInt(dateKey, -1) != date);
}
