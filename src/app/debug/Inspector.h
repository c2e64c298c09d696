#pragma once

#include <set>
#include <string>

// Looks at what must always hold while nothing moves, whoever plays: where the way back leads, and what the player
// sees. Each fault is told once, with the steps that lead there.
class Inspector {
 public:
  void Look(const std::string& steps);
  // Only at what the player sees, also in the middle of something.
  void LookForSamples(const std::string& steps);

 private:
  void Tell(const std::string& fault, const std::string& steps);

  std::string screen_; // the page that filled it the last time
  std::set<std::string> told_;
};
