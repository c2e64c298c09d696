#pragma once

#include "servers/SocialTurn.h"

// How players, cards and characters grow with experience.
namespace servers {

// Raises the player's rank; each new one brings back a third of the stamina that it took. What the highest rank can't
// take becomes money: answers how much.
int64_t AddUserExp(SocialTurn& turn, int32_t exp, bool isByMission = false);

// Raises the card's rank, as far as that of the player.
void AddCardExp(SocialTurn& turn, int64_t uniqid, int32_t exp);

// Raises how well the player knows the character. Each new rank brings its rewards.
void AddCharaExp(SocialTurn& turn, int32_t charaid, int32_t exp);

// The sixth word of each card whose last limit is broken: all cards of its character can wear it then.
void GiveLastTags(SocialTurn& turn);

} // namespace servers
