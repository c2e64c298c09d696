#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>

#include "engine/base/Signal.h"
#include "engine/math/Random.h"
#include "engine/math/Vectors.h"
#include "engine/tasks/Task.h"

// An impatient guest, who touches whatever a finger can reach: first what he has touched least, and now and then the
// device's back key. The log tells each touch, where he found no way on, and at last which pages he has seen. After a
// dead end he starts the game anew.
class Wanderer : public engine::Tracked {
 public:
  struct Fingers {
    std::function<void(const engine::Vector2& place)> touch;
    std::function<void()> pressBack;
    std::function<bool()> areFree; // have done all that
  };

  // Each seed is another guest.
  Wanderer(uint64_t seed, Fingers fingers) : chance_(seed), fingers_(std::move(fingers)) {}
  engine::Task<> Wander(double seconds);

 private:
  bool TouchSomething(const std::string& page);
  void LeaveDeadEnd(const std::string& page);

  engine::Random chance_;
  Fingers fingers_;
  std::map<std::string, int> touches_; // by page and button
  std::set<std::string> pages_;        // those that he has seen
  std::string page_;                   // on which he stays
  int staying_ = 0;                    // touches since he came there
  double lastTouch_ = 0;
};
