#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

#include "game/story/StoryManager.h"

// What a play of a stage takes, and how often the player can pay it. Hard stages also have a number of plays a day.
struct QuestPlayCost {
  using StaminaType = StoryManager::StaminaType;

  StaminaType type = StaminaType::Main;
  bool isVeryHard = false; // the hardest boss of an event: it can't be skipped
  int32_t hold = 0;        // of what it takes: stamina, plays of a series, tickets
  int32_t use = 0;
  std::optional<int32_t> playsLeft; // nothing where there is no limit

  static QuestPlayCost Of(const StoryRow& story);

  int32_t After(int32_t plays) const { return hold - use * plays; }
  bool CanPlay(int32_t plays) const { return After(plays) >= 0 && playsLeft.value_or(plays) >= plays; }
  bool IsUsedUp() const { return playsLeft.value_or(1) < 1 || (type == StaminaType::Grow && hold < use); } // for today
  // Of the button that begins it, or tells why it can't be.
  std::string_view ButtonEvent() const;
  bool CanBeSkipped() const { return type != StaminaType::Tower && !isVeryHard; }
  // With how many skips the page begins: of hard stages and series all that are left today.
  int32_t FirstSkipCount(int32_t skipMax) const;
};
