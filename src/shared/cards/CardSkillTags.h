#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "cards/info/SkillTagData.h"

class ICardInfo;

namespace engine {
class Component;
}

// The skill tags of a card: those that it has by itself, one for each limit break, then those that the player gave it.
struct CardSkillTags {
  std::vector<SkillTagData> tags;
  int32_t ownCount = 0;
  int32_t openCount = 0; // of its own ones

  // With isMax as if all its limits were broken.
  CardSkillTags(const ICardInfo& card, bool isMax);

  bool IsLocked(size_t index) const {
    return index < static_cast<size_t>(ownCount) && index >= static_cast<size_t>(openCount);
  }

  // What a tag does.
  static std::string Describe(const SkillTagData& tag);
};

// How wide a tag must be for its name. Digits and Latin letters are narrower.
struct SkillTagWidth {
  float base = 0;
  float letter = 0;
  float narrowLetter = 0;

  float Of(const std::string& name) const;
  void Fit(engine::Component& tag, const std::string& name) const; // makes it so wide
};
