#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "core/objects/SceneObjectPool.h"
#include "engine/tasks/Task.h"
#include "records/data/Story.h"
#include "ui/WidgetClasses.h"

class QuestStoryChapterSelectMissionStar;

// The stars that the player has earned in a chapter, on a gauge, with the rewards for them along it. It fills from what
// any gauge showed last, which StoryManager remembers, and each reward lights up as it is passed.
class MissionStarGauge : public engine::Tracked {
 public:
  struct Widgets {
    engine::Ref<engine::Text> count;
    engine::Ref<engine::Slider> gauge;
    engine::Ref<engine::RectTransform> stars; // along which the rewards stand
    engine::Ref<engine::SceneObject> star;    // what they are copies of
  };
  struct Book {
    int32_t id = 0;
    bool isHard = false;
    std::pair<int32_t, int32_t> progress; // stars earned, and all there are
  };

  using Reward = proto::StoryBookSubgoalTotalRewardInfo;

  std::string openEvent = "MissionStar"; // of a reward that can be had; its id is the count of stars

  void Show(const Widgets& widgets, const Book& book, bool isImmediately, float seconds = 1);
  void Clear();

  // Of the player's records. -1 without one.
  static int32_t ClearCountOf(int32_t book_id, bool isHard);
  static std::vector<Reward> RewardsOf(int32_t book_id, bool isHard);
  static bool HasOpenReward(int32_t book_id); // normal or hard
  // One for each reward: its count of stars where it can be had now, else 0.
  static std::vector<int32_t> GetOpenSubGoalCounts(int32_t book_id, bool is_hard);

 private:
  using Star = Pooled<QuestStoryChapterSelectMissionStar>;

  void AddStars(int32_t count, bool isAnimPlaying);
  void UpdateStar(size_t index, bool isReached, bool isAnimPlaying);
  engine::Task<> DoPlay(float from, float seconds);

  Widgets widgets_;
  Book book_;
  std::vector<Reward> rewards_;
  std::vector<Star> stars_; // one for each reward
  engine::TaskHandle play_;
};
