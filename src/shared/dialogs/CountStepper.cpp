/*
 * Keeps a count from 1 to a highest number and turns the names of button events into steps.
 * Changes go through Set, which clamps the number and calls back. A held button runs Hold as a
 * task, which ends at the limit, without a touch, or with the next event or Start.
 */
#include "shared/dialogs/CountStepper.h"

#include <algorithm>
#include <limits>
#include <map>

#include "engine/device/Clock.h"
#include "engine/device/Input.h"

namespace {

// Reaches either end from any count. In 64 bits the sum with the count can't overflow before Set
// clamps it.
constexpr int64_t all = std::numeric_limits<int32_t>::max();

// How much each button adds; some pages have longer names for them.
const std::map<std::string_view, int64_t> steps{
    {"Plus", 1},       {"OnPlusButton", 1}, {"Minus", -1},   {"OnMinusButton", -1}, {"PlusTen", 10},
    {"MinusTen", -10}, {"Max", all},        {"Reset", -all}, {"OnMaxButton", all},  {"OnResetButton", -all},
};

} // namespace

void CountStepper::Start(int32_t highest, const engine::Callback<void()>& onChange) {
  holding_.Stop();
  highest_ = highest;
  onChange_ = onChange;
  Set(1);
}

void CountStepper::Set(int64_t count) {
  count_ = int32_t(std::clamp<int64_t>(count, 1, std::max(highest_, 1)));
  onChange_();
}

bool CountStepper::Take(std::string_view event) {
  holding_.Stop(); // with what another finger begins, too: that is for what is shown now
  const bool isReleased = event.ends_with("LongEnd");
  const bool isHeld = event.ends_with("Long");
  // "PlusLongEnd" loses 7 characters and "PlusLong" 4, so both find "Plus".
  const auto step = steps.find(event.substr(0, event.size() - (isReleased ? 7 : isHeld ? 4 : 0)));
  if (step == steps.end()) return false;
  if (isHeld) {
    holding_ = StartTask(Hold(step->second > 0 ? 1 : -1));
  } else if (!isReleased) {
    Set(count_ + step->second);
  }
  return true;
}

engine::Task<> CountStepper::Hold(int32_t direction) {
  float held = 0;
  const auto isTouched = [] { return !engine::Input::Current().Touches().empty(); }; // a busy page hears of no release
  while (isTouched() && (direction > 0 ? CanRaise() : CanLower())) {
    held += engine::Clock::Current().FrameTime();
    // Half a second into a full second gives 0.5 * 10, so 5 a frame. Early frames come to less
    // than 1 and are raised to 1.
    const float share = std::min(held / IncrementFullSpeedTime, 1.0f);
    Set(count_ + direction * std::max(1, int32_t(share * float(IncrementFullSpeedNum))));
    co_await engine::NextFrame();
  }
}
