#pragma once

#include <cstdint>

#include "records/data/Common.h"
#include "settings/FeatureRecords.h"

enum class EventStoryType : int32_t;
namespace proto {
struct EventTopCacheInfo;
}

// Days on which home tells of an event.
enum class EventInformationScheduleType : int32_t { None, Open, Latter, CountDown, Last };

namespace EventInformationSchedule {

EventInformationScheduleType GetScheduleType(const cache::ScheduleSimple& schedule,
                                             const EventInformationSetting& setting);
// How events of that kind are told. Kinds without a setting of their own have that of the first one.
EventInformationSetting SettingOf(EventStoryType type);

// What there is to tell of an event today.
struct News {
  EventInformationScheduleType stage{};
  int32_t date = 0; // its day, from 0 on; for some kinds its season, or how far it is
};
News Today(const proto::EventTopCacheInfo& top);
bool IsDue(const proto::EventTopCacheInfo& top); // whether the player is to be told now
void SetTold(const proto::EventTopCacheInfo& top, const News& news);
void ForgetIfOver(const proto::EventTopCacheInfo& top); // what they were told of it

} // namespace EventInformationSchedule
