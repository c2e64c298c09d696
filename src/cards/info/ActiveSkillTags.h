#pragma once

#include <cstdint>

struct CardGrowth;

// How many skill tags of a card work: of its own tags one for each limit break, and the unique ones that it wears and
// the player owns. Each adds to the card's power.
int32_t CountActiveSkillTags(const CardGrowth& card);
