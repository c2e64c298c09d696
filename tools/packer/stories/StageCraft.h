#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "StoryCast.h"
#include "StoryScript.h"

// Where the camera is, from where it begins: in metres to the right, up, and towards the people.
struct StagePoint {
  double x = 0, y = 0, z = 0;
  bool operator==(const StagePoint&) const = default;
  std::string Text() const;
};

// What a good stage does by itself: everybody looks at who speaks, feelings show now and then, the camera comes closer
// and goes back.
class StageCraft {
 public:
  using Point = StagePoint;
  static constexpr Point home{0, 0, 0};

  explicit StageCraft(const StoryCast& cast) : cast_(cast) {}

  // Who is seen, on which of the marks 1 to 5, from the left.
  void Put(const std::string& who, int mark);
  void Remove(const std::string& who) {
    std::erase_if(marks_, [&](const auto& each) { return each.first == who; });
  }
  void ForgetLook(const std::string& who) { looks_.erase(who); }
  std::optional<int> MarkOf(std::string_view who) const;
  bool LooksAside(const std::string& who) const { return LookOf(who) != 0; }
  bool HasSomebodyLeftOf(int mark) const;

  // A line: who spoke before is empty for the beginning, "choice" after one.
  StoryOrders Look(const std::string& speaker, const std::string& text, const std::string& before);
  StoryOrders LookAhead(); // all at the player
  StoryOrders Feel(const std::string& speaker, const std::string& face, const std::string& motion,
                   const std::string& text, const std::string& asked, size_t rowCount);

  StoryOrders MoveCamera(const Point& to, double seconds);
  Point Near(const std::string& who, double closeness = .8) const;
  // Comes closer to tears and wonders, and goes back with the next speaker. What a line orders itself goes before.
  StoryOrders FollowWithCamera(const std::string& speaker, const std::string& face, const std::string& before,
                               bool isOrdered, bool isInBranch);
  void KeepCamera() { isLent_ = false; } // it stays where it was ordered to
  StoryOrders Lean(double degrees);
  StoryOrders Reset(); // while it is dark

  // Answers of the player lead through branches, only one of which is played.
  struct Branches {
    std::optional<Point> camera;
    bool isLent = false;
    std::map<std::string, int> looks;
    std::vector<std::string> turned; // in any of them
  };
  Branches BeginBranches() const { return {camera_, isLent_, looks_, {}}; }
  void EndBranch(Branches& branches);
  void EndBranches(const Branches& branches);

 private:
  StoryOrders Turn(const std::string& who, int degrees);
  int LookOf(const std::string& who) const;
  std::string FeelingOf(const std::string& speaker, const std::string& face, const std::string& motion,
                        std::string_view plain) const;

  const StoryCast& cast_;
  std::vector<std::pair<std::string, int>> marks_;
  std::map<std::string, int> looks_; // in degrees, to the right below 0

  std::optional<Point> camera_ = home; // none when that depends on an answer
  std::optional<Point> strayed_;       // where it was before a choice whose answers moved it
  bool isLent_ = false;                // it comes back with the next speaker
  double tilt_ = 0;

  int quiet_ = 9;                                           // lines since anybody showed a feeling
  std::map<std::string, std::pair<std::string, int>> felt_; // what each showed last, in which row
};
