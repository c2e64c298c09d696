#pragma once

#include "core/events/ProceduralEventProcessor.h"
#include "core/events/TimeEventData.h"
#include "engine/base/Callback.h"

// Fires the events of timelines as the game's time passes. The owner starts a timeline by name and calls OnUpdate in
// each frame.
class TimeEventProcessor : public ProceduralEventProcessor {
 public:
  float speed = 1;
  engine::Callback<void(TimeEventProcessor&)> onEndTimelineCallback;

  void Initialize(IProceduralEventProcessor* newOwner, TimeEventData* data);

  // Ends the one before it. Without one of that name it stays idle.
  void StartTimeline(std::string_view name, bool loop, bool runEndEvents);
  // False when the owner has meanwhile begun something else.
  bool EndTimeline(bool runEndEvents);
  void SetPause(bool pause);

  bool isPlay() const { return isPlay_; }
  bool isLoop() const { return isLoop_; }
  bool isPause() const { return isPause_; }
  double progressTime() const { return progressTime_; } // seconds played, in all loops
  const TimeEventData::TimelineInfo* timelineInfo() const { return timelineInfo_; }

  ProceduralEventData* eventData() const override { return timeEventData_.Get(); }
  void OnUpdate() override;
  void Clear() override;
  engine::Object* GetObject(std::string_view name) const override;

 private:
  void CountTime();
  bool Progress();
  bool ExecuteEvents(double time);
  void Reset();

  engine::Ref<TimeEventData> timeEventData_;
  const TimeEventData::TimelineInfo* timelineInfo_ = nullptr; // null while it is idle
  bool isPlay_ = false;
  bool isLoop_ = false;
  bool isPause_ = false;
  double progressTime_ = 0;
  double beforeTime_ = 0;  // when that was counted last
  size_t eventIndex_ = 0;  // of the next event,
  int eventLoopCount_ = 0; // in this loop
};
