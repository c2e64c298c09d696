#pragma once

#include "servers/SocialTurn.h"

// Battles of the player's cards that the server fights alone: in the arenas, and where the player of a limited battle
// doesn't want to sit at it.
namespace servers {

// Against the opponent of the terms on which such a battle was begun. The outcome is known at once, but told only after
// some seconds.
void FightAlone(SocialTurn& turn, WorkerType type);

// The battle that was fought last; null when there is none.
BackstageBattle* LastBackstageBattle(const SocialTurn& turn, WorkerType type);
bool IsOver(const SocialTurn& turn, const BackstageBattle& battle);

} // namespace servers
