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

// A curious guest, who touches whatever a finger can reach: first what is still unknown, and what leads there. Now and
// then guests drag, hold or type something, touch two things at once, or press the device's back key; that more often
// when they have been away for long or their time is over: they end at home or at the title. The log tells what they
// did, where they found no way on or out, what memory is held at home, and at last which pages they have seen. After a
// dead end they start the game anew.
//
// People change their minds: the deeper guests are in the game, the more often they take a menu or say 'No'. Whenever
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
  void NoteWayOut();
  bool IsBack() const;
  bool IsAskedToLeave() const;
  bool WantsBack();
  double& HopeOf(const Visitor::Button& button);
  engine::Vector2 Anywhere();
  engine::Vector2 PlaceOn(const Visitor::Button& button);
  const Visitor::Button& OneOf(const std::vector<Visitor::Button>& buttons);
  bool TouchSomething();
  bool HasSecondThoughts();
  void Note(const std::string& step) { steps_ += "," + step; }
  void TouchAtOnce(const Visitor::Button& button);
  void Use(const Visitor::Button& button);
  void LeaveDeadEnd();
  engine::Task<> Rest();
  void TellWhatBlocks();

  engine::Random chance_;
  const std::string name_;
  Inspector inspector_;
  std::string steps_; // from home or from the title
  Fingers fingers_;
  // By page and button: 1 promises something unknown there, less that it is some steps further.
  std::map<std::string, double> hopes_;
  double* lastHope_ = nullptr; // of what was touched last
  std::set<std::string> pages_;
  std::set<std::string> tried_;  // pages on which nothing in reach is unknown any more
  std::set<std::string> stayed_; // stories that the key has not left
  std::set<std::string> left_;   // pages that a touch has closed, or that were told as such without a way out
  std::string page_;             // in front
  bool isKeyPressed_ = false;    // was the last thing done
  bool isKeyAnswered_ = true;    // another page has come since: no question there asks whether to leave
  int keysInVain_ = 0;           // pressed one after the other on this page
  int touches_ = 0;              // since home or the title
  double end_ = 0;
  double lastTouch_ = 0;
  double lastReport_ = 0; // of the memory that the client holds

  const double rest_;
  std::multiset<std::string> awaited_; // methods whose replies keep the pages busy
  std::set<std::string> blocks_;       // that were told
  engine::Connection sent_, received_;
};
