#pragma once

#include <string>
#include <vector>

#include "Fighter.h"
#include "records/enums/Home.h"
#include "servers/Tables.h"

// The skills that work without being chosen: all the time, or when the battle begins. Some work at one place only.
namespace servers {

void AddPassive(const Tables& tables, Fighter& fighter, int32_t skillid, int32_t rank, FavoritePlace place,
                const std::string& word = {}, int32_t assistCardid = 0);

// Those of the words that a card carries, its own or one that assists it. Each limit break brings out one more of its
// own; others are equipped.
void AddSkillTags(const Tables& tables, Fighter& fighter, const std::vector<std::string>& own, int32_t limitBreaks,
                  const std::vector<int32_t>& equipped, FavoritePlace place, int32_t assistCardid = 0);

template <class CardRow>
std::vector<std::string> SkillTagsOf(const CardRow& card) {
  return {card.skilltagName1, card.skilltagName2, card.skilltagName3,
          card.skilltagName4, card.skilltagName5, card.skilltagName6};
}

} // namespace servers
