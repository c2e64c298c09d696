#pragma once

#include "servers/SocialTurn.h"

// Battles of the player's cards that the server fights alone: in the arenas, and where the player of a limited battle
// doesn't want to sit at it.
namespace servers {

// Against the opponent of the terms on which such a battle was begun. The outcome is known at once, but told only after
// some seconds.
void FightAlone(SocialTurn& turn, WorkerType type);

// The player's cards against the opponent of these terms. Whoever lets them fight keeps the battle, which is over then.
BackstageBattle Fight(SocialTurn& turn, WorkerType type, const Opponent& own, const BattleTerms& terms,
                      int64_t end_time);
void KeepBattle(SocialTurn& turn, BackstageBattle battle);

// The battle that the player has begun last; null when there is none.
BackstageBattle* LastBackstageBattle(const SocialTurn& turn, WorkerType type);
bool IsOver(const SocialTurn& turn, const BackstageBattle& battle);

} // namespace servers
