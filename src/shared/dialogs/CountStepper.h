#pragma once

#include <cstdint>
#include <string_view>

#include "engine/base/Callback.h"
#include "engine/tasks/Task.h"

// How many the player takes, from 1 to a highest number: stepped by buttons, by tens, at once to either end, or typed.
// Held down, plus and minus count faster and faster. A page has one as a member and gives it all events of its buttons:
//
//   bool OnEvent(PageEvent& ev) { return count_.Take(ev.name) || Page::OnEvent(ev); }
class CountStepper : public engine::Tracked {
 public:
  float IncrementFullSpeedTime = 1;   // seconds of holding
  int32_t IncrementFullSpeedNum = 10; // that it then counts a frame

  // Back to 1. The callback runs now and after each change, to show the number and which buttons can be used.
  void Start(int32_t highest, const engine::Callback<void()>& onChange);

  // True for the events of its buttons: "Plus", "Minus", "PlusTen", "MinusTen", "Max", "Reset".
  bool Take(std::string_view event);
  void Set(int64_t count); // the nearest that can be taken

  // At least 1, even where not one can be had. `possible` is 0 then.
  int32_t count() const { return count_; }
  int32_t possible() const { return highest_ < 1 ? 0 : count_; }
  bool CanRaise() const { return count_ < highest_; }
  bool CanLower() const { return count_ > 1; }

 private:
  engine::Task<> Hold(int32_t direction);

  int32_t count_ = 1;
  int32_t highest_ = 0;
  engine::Callback<void()> onChange_;
  engine::TaskHandle holding_;
};
