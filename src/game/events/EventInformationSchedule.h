#pragma once

#include <cstdint>

#include "records/data/Common.h"
#include "settings/FeatureRecords.h"

namespace proto {
struct EventTopCacheInfo;
}

// Days on which home tells of an event.
enum class EventInformationScheduleType : int32_t { None, Open, Latter, CountDown, Last };

namespace EventInformationSchedule {

EventInformationScheduleType GetScheduleType(const cache::ScheduleSimple& schedule,
                                             const EventInformationSetting& setting);
// Whether the player is to be told now. What he has seen is forgotten with the event.
bool IsDue(const proto::EventTopCacheInfo& top);

} // namespace EventInformationSchedule
