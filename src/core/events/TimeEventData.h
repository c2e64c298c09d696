#pragma once

#include "core/events/ProceduralEventData.h"

// Events along timelines, which are started by name: see TimeEventProcessor.
class TimeEventData final : public ProceduralEventData {
 public:
  struct TimelineInfo : ProceduralInfo {
    float timeLength = 0; // seconds of one run

    DESCRIBE_FROM(TimelineInfo, ProceduralInfo, timeLength)
  };

  std::vector<TimelineInfo> timelineInfos;

  void Initialize() override { InitializeProceduralInfos(timelineInfos); }

  DESCRIBE_FROM(TimeEventData, ProceduralEventData, timelineInfos)
};
