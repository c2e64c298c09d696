#pragma once

#include <cstdint>
#include <set>
#include <string>
#include <string_view>

#include "core/objects/ComponentSingleton.h"

// What all screens share of the session. Start-up adds it to the main object.
class GameManager : public ComponentSingleton<GameManager> {
 public:
  // The server announces the version of the schedule. Tags of later versions are not released yet.
  void OnUpdateScheduleVersion(int32_t version);

  // An empty tag, and one that no table names, is.
  bool IsReleasedScheduleTag(std::string_view schedule_tag) const;

  bool isPlayerLvUpRewardPresentBox = false; // a reward for a new rank went to the present box

  // Whether something asked that the game goes home at the next change of pages, and that way home.
  bool IsHomeReturn() const { return false; }
  void HomeReturnForFlag() {}

  COMPONENT(GameManager, ComponentSingleton<GameManager>)

 private:
  int32_t scheduleVersion_ = -1;
  std::set<std::string, std::less<>> notReleasedTags_;
};
