/*
 * Turns a length of time into an end on the clock when the wait is made, so that Ready just
 * compares.
 */
#include "engine/device/Clock.h"
#include "engine/tasks/Task.h"

namespace engine {

Seconds::Seconds(double seconds) : end_(Clock::Current().GameTime() + seconds) {}
bool Seconds::Ready() {
  return Clock::Current().GameTime() >= end_;
}

UnscaledSeconds::UnscaledSeconds(double seconds) : end_(Clock::Current().UnscaledGameTime() + seconds) {}
bool UnscaledSeconds::Ready() {
  return Clock::Current().UnscaledGameTime() >= end_;
}

} // namespace engine
