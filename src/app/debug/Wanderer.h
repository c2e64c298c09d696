#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "app/debug/Inspector.h"
#include "app/start/Visitor.h"
#include "engine/base/Signal.h"
#include "engine/math/Random.h"
#include "engine/math/Vectors.h"
#include "engine/tasks/Task.h"

// A curious guest, who touches whatever a finger can reach: first what he doesn't know, and what leads there. Now and
// then he drags, holds or types something, touches two things at once, or presses the device's back key; that more
// often when he has been away for long or his time is over: he ends at home or at the title. The log tells what he did,
// where he found no way on, what memory is held at home, and at last which pages he has seen. After a dead end he
// starts the game anew.
//
// People change their minds: the deeper he is in the game, the more often he takes a menu or says 'No'. Whenever
// nothing moves, an Inspector looks whether all is as it must be. What it finds is told with the guest's seed and with
// the steps from home, as --visit takes them.
//
// One who rests for some seconds after each touch also tells which requests block a page then: nobody asked for those.
class Wanderer : public engine::Tracked {
 public:
  struct Fingers {
    std::function<void(const engine::Vector2& place)> touch;
    std::function<void(const engine::Vector2& from, const engine::Vector2& to)> drag; // slowly; or holds it
    std::function<void(const std::string& text)> type;
    std::function<void()> pressBack;
    std::function<bool()> areFree; // have done all that
  };

  // Each seed is another guest.
  Wanderer(uint64_t seed, Fingers fingers, double rest = 0);
  engine::Task<> Wander(double seconds);

 private:
  void Look();
  bool IsBack() const;
  bool WantsBack();
  double& HopeOf(const Visitor::Button& button);
  engine::Vector2 Anywhere();
  const Visitor::Button& OneOf(const std::vector<Visitor::Button>& buttons);
  bool TouchSomething();
  bool HasSecondThoughts();
  void Note(const std::string& step) { steps_ += "," + step; }
  void TouchAtOnce(const Visitor::Button& button);
  void Use(const engine::Vector2& place);
  void LeaveDeadEnd();
  engine::Task<> Rest();
  void TellWhatBlocks();

  engine::Random chance_;
  const std::string name_;
  Inspector inspector_;
  std::string steps_; // since he was at home or at the title
  Fingers fingers_;
  // By page and button: 1 promises something unknown there, less that it is some steps further.
  std::map<std::string, double> hopes_;
  double* lastHope_ = nullptr; // of what he has touched last
  std::set<std::string> pages_;
  std::string page_;          // in front of him
  bool isNew_ = false;        // came since he did the last thing
  bool isKeyPressed_ = false; // was that
  int keysInVain_ = 0;        // pressed one after the other on this page
  int touches_ = 0;           // since he was at home or at the title
  double end_ = 0;
  double lastTouch_ = 0;
  double lastReport_ = 0; // of the memory that the client holds

  const double rest_;
  std::multiset<std::string> awaited_; // methods whose replies keep the pages busy
  std::set<std::string> blocks_;       // that he has told
  engine::Connection sent_, received_;
};
