/*
 * Plays one timeline at a time and fires its events in list order as the counted time reaches
 * them. StartTimeline ends the timeline before it, then fires the opening events and those due at
 * 0; OnUpdate adds the time since the last count and fires what has become due. Events and the end
 * callback may make the owner begin something else: a false answer then travels up, and the
 * callers stop without touching the state, which belongs to the new timeline.
 */
#include "core/events/TimeEventProcessor.h"

#include <algorithm>
#include <cmath>

#include "core/objects/SettingsClass.h"
#include "engine/device/Clock.h"
#include "engine/math/Scalars.h"

static const SettingsClass<TimeEventData> registeredTimeEvents;

void TimeEventProcessor::Initialize(IProceduralEventProcessor* newOwner, TimeEventData* data) {
  Clear();
  owner = newOwner;
  timeEventData_ = data;
  if (data) data->Initialize();
}

void TimeEventProcessor::StartTimeline(std::string_view name, bool loop, bool runEndEvents) {
  if (!EndTimeline(runEndEvents) || !timeEventData_) return;
  const auto& timelines = timeEventData_->timelineInfos;
  const auto found = std::ranges::find(timelines, name, &TimeEventData::TimelineInfo::name);
  if (found == timelines.end()) return;
  // Points into the data's vector, so timelineInfos must not change while a timeline runs.
  timelineInfo_ = &*found;
  // ExecuteEvents divides by the length of a looping timeline, so one without a length plays once.
  isLoop_ = loop && found->timeLength > 0;
  isPlay_ = true;
  beforeTime_ = engine::Clock::Current().GameTime();
  if (ExecuteEvents(ProceduralEventData::firstFrameTime)) ExecuteEvents(0);
}

bool TimeEventProcessor::EndTimeline(bool runEndEvents) {
  SuspendReflexive();
  if (!timeEventData_ || !timelineInfo_) return true;
  // Progress first fires what fell due since the last frame. Neither pass fires anything during a
  // pause.
  if (runEndEvents && !(Progress() && ExecuteEvents(ProceduralEventData::lastFrameTime))) return false;
  // Told once, also when the listener starts the next one.
  if (std::exchange(isPlay_, false) && !Call([this] { onEndTimelineCallback(*this); })) return false;
  Reset();
  return true;
}

void TimeEventProcessor::SetPause(bool pause) {
  if (pause == isPause_) return;
  CountTime(); // what passes in a pause doesn't count
  isPause_ = pause;
}

void TimeEventProcessor::OnUpdate() {
  if (!timeEventData_ || !timelineInfo_ || !Progress()) return;
  // An event just fired may have ended the timeline, hence the second look at timelineInfo_.
  if (timelineInfo_ && !isLoop_ && !isPause_ && progressTime_ >= timelineInfo_->timeLength) EndTimeline(true);
}

void TimeEventProcessor::Clear() {
  SuspendReflexive();
  owner = nullptr;
  timeEventData_ = nullptr;
  speed = 1;
  Reset();
}

engine::Object* TimeEventProcessor::GetObject(std::string_view name) const {
  return timeEventData_ ? timeEventData_->GetObject(name) : nullptr;
}

void TimeEventProcessor::Reset() {
  timelineInfo_ = nullptr;
  isPlay_ = isLoop_ = isPause_ = false;
  progressTime_ = 0;
  eventIndex_ = 0;
  eventLoopCount_ = 0;
}

void TimeEventProcessor::CountTime() {
  const double now = engine::Clock::Current().GameTime();
  if (!isPause_) progressTime_ += speed * std::max(now - beforeTime_, 0.0);
  beforeTime_ = now;
}

bool TimeEventProcessor::Progress() {
  CountTime();
  return ExecuteEvents(progressTime_);
}

// Fires what is due. False when the owner has meanwhile begun something else.
bool TimeEventProcessor::ExecuteEvents(double time) {
  if (isPause_) return true;
  const bool isOpening = time == ProceduralEventData::firstFrameTime;
  const bool isClosing = time == ProceduralEventData::lastFrameTime;
  const bool isLooping = isLoop_ && !isOpening && !isClosing;
  int loop = -1;
  if (isOpening || isClosing) {
    eventIndex_ = 0;
    eventLoopCount_ = 0;
  } else {
    const double length = timelineInfo_->timeLength;
    if (isLooping) {
      // With a length of 2 and 4 seconds played, loop is 2 and time 0: the rest of loop 0 fires,
      // then loop 1, then what loop 2 has at 0.
      loop = engine::ToWhole(time / length);
      // Once the current loop has no events left, eventLoopCount_ is already one ahead, and
      // nothing is due until the time gets there.
      if (loop < eventLoopCount_) return true;
      time -= length * loop;
    }
    // Events set later than the length don't fire, however far the last frame overshoots.
    time = std::min(time, length);
  }

  do {
    const auto& events = timelineInfo_->eventInfos;
    while (eventIndex_ < events.size()) {
      const ProceduralEventData::EventInfo& event = events[eventIndex_];
      const bool isAtStart = event.time == ProceduralEventData::firstFrameTime;
      const bool isAtEnd = event.time == ProceduralEventData::lastFrameTime;
      const bool isOfLoop = event.loop == -1 || event.loop == eventLoopCount_;
      // Opening events fire in the opening pass only, closing ones in the closing pass only;
      // otherwise they are passed over.
      const bool isInPass = isOfLoop && isAtEnd == isClosing && (isOpening || !isAtStart);
      // What is left of a loop that is over fires whatever its time is.
      if (isInPass && event.time > time && eventLoopCount_ >= loop) return true;
      eventIndex_++; // first, so that an event that ends the timeline doesn't fire again
      if (isInPass && !Fire(event, *this)) return false;
      if (isPause_) return true;
    }
    if (!isLooping) return true;
    eventIndex_ = 0;
    eventLoopCount_++;
  } while (loop >= eventLoopCount_);
  return true;
}
