#pragma once

#include <algorithm>
#include <cstdint>
#include <iterator>
#include <string>

struct CardGrowth;

// How many skill tags of a card work: of its own tags one for each limit break, and the unique ones that it wears and
// the player owns. Each adds to the card's power.
int32_t CountActiveSkillTags(const CardGrowth& card);

// Only its own, by its row.
int32_t CountOwnSkillTags(const auto& row, int32_t limitBreaks) {
  const std::string* names[] = {&row.skilltagName1, &row.skilltagName2, &row.skilltagName3,
                                &row.skilltagName4, &row.skilltagName5, &row.skilltagName6};
  int32_t count = 0;
  for (int32_t i = 0; i < std::min<int32_t>(limitBreaks, std::size(names)); i++) count += !names[i]->empty();
  return count;
}
