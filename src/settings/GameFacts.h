#pragma once

#include <cstdint>
#include <functional>
#include <set>
#include <string>
#include <string_view>

#include "core/objects/ComponentSingleton.h"
#include "records/enums/BattleViews.h"

// What every floor may ask of the running game. GameManager is it, and keeps it up to date.
class GameFacts : public ComponentSingleton<GameFacts> {
 public:
  using IngameSection = InGameSection;

  IngameSection ingameSection = IngameSection::None;
  bool isIngame() const { return ingameSection != IngameSection::None; }

  // An empty tag of the schedule, and one that no table names, is.
  bool IsReleasedScheduleTag(std::string_view schedule_tag) const { return !notReleasedTags_.contains(schedule_tag); }

 protected:
  std::set<std::string, std::less<>> notReleasedTags_;
};
