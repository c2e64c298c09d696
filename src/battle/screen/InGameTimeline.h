#pragma once

#include <cstdint>
#include <utility>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"

class InGameCard;
class InGameManager;
class InGameTimelineIcon;

// Shows in which order the cards act: the next one at the right, larger than the others. Whoever comes nearer slides
// there, whoever falls back goes and comes again behind.
class InGameTimeline : public engine::Component {
 public:
  using Lineup = std::vector<InGameCard*>; // who acts next comes first
  enum class LineupState { None, Forward, Back, Remove, Enter };
  using Changes = std::vector<std::pair<InGameCard*, LineupState>>;

  engine::Ref<InGameTimelineIcon> cmp_ActiveCharacter; // shows who acts next
  float iconOffsetX = -130;
  float iconIntervalX = 0;
  float iconOffsetXOpponent = 0;
  float iconOffsetYFriend = 0;
  float iconOffsetYOpponent = 0;
  std::vector<int32_t> alphaIconNum{8, 1, 1};  // how many icons are fully seen, less, and hardly any more
  engine::Ref<engine::SceneObject> go_Warning; // a boss that can't be seen here is ready for its special skill

  void Initialize(InGameManager& battle);
  void RegisterIcon(InGameTimelineIcon& icon);
  void RemoveIcon(InGameTimelineIcon& icon);
  void SetVisible(bool isVisible);
  void UpdateIcons(bool /*isPreview*/) { PlayNextLineup(); }
  void PlayNextLineup();
  void UpdateActiveCardIconIf(InGameCard& card);
  void UpdateLimitAction();
  void OnUpdateSpBoss() { UpdateWarning(); }

  // What became of everybody, those who joined last.
  static Changes Compare(const Lineup& before, const Lineup& next);
  static float CalcIconAlpha(const std::vector<int32_t>& bands, size_t place);

  COMPONENT_CLASS(InGameTimeline, Component)

 private:
  Lineup NextLineup() const;
  engine::Vector2 PlaceOf(size_t place) const;
  engine::Task<> DoPlayNextLineup();
  engine::Task<> DoMove(Changes changes);
  engine::Task<> DoWait(Changes changes);
  void UpdateWarning();

  engine::Ref<InGameManager> manager_;
  std::vector<engine::Ref<InGameTimelineIcon>> icons_;
  Lineup lineup_; // that is shown
  engine::TaskHandle playing_;
  bool isOutdated_ = false; // the order changed while it was being shown
};
