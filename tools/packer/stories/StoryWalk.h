#pragma once

#include <map>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "StoryScript.h"
#include "tools/packer/Conversion.h"

// Plays a script in all ways that its answers allow, without a stage. Each one has to end, and none goes round without
// anything that takes time; whoever speaks is there, and nobody stands in another.
class StoryWalk {
 public:
  StoryWalk(const StoryScript& script, Conversion& conversion);
  void Run();

 private:
  struct Place {
    int mark = 3;
    bool isSeen = true;
    auto operator<=>(const Place&) const = default;
  };
  // Before a step.
  struct State {
    size_t row = 0;
    std::map<std::string, Place> people;
    bool hasWindow = true;
    auto operator<=>(const State&) const = default;
  };
  struct Node {
    std::vector<size_t> next;
    bool takesTime = false;
  };

  size_t NodeOf(const State& state); // a new one is walked later
  void Play(size_t node);
  void PlayRow(const StoryScript::Row& row, State& state);
  void CheckTalk(const StoryScript::Row& row, const State& state);
  std::vector<size_t> JumpsOf(const StoryScript::Row& row, size_t end);
  void CheckWays();
  void Complain(const std::string& problem, int line);

  const StoryScript& script_;
  Conversion& conversion_;
  std::map<std::string, size_t, std::less<>> labels_;
  std::map<State, size_t> known_;
  std::vector<const State*> states_; // of the nodes
  std::vector<Node> nodes_;
  std::set<size_t> reached_;
  std::set<std::pair<int, std::string>> told_;
};
