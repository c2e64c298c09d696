#pragma once

#include "records/player/Battles.h"
#include "servers/SocialTurn.h"

// What the player is playing: a story, a co-op quest ... with its battle. The client's title goes on from there.
namespace servers {

BattleType BattleTypeOf(WorkerType type);
bool HasBattle(const SocialTurn& turn, BattleType type, int32_t contentid);

void BeginPlay(SocialTurn& turn, BattleType type, int32_t contentid);
// Nothing when the player plays nothing of the type.
std::optional<proto::UserPlayBattleContentInfo> FindPlay(const SocialTurn& turn, BattleType type);
void SetPlay(SocialTurn& turn, proto::UserPlayBattleContentInfo play, PlayBattleContentState state,
             PlayStoryState story);
// The record stays, without a state: so the client hears of it.
void EndPlay(SocialTurn& turn, BattleType type);

// For somebody who logs in: whether a battle goes on that they left. Puts right what the player's record says of it.
bool HasLeftBattle(SocialTurn& turn);

} // namespace servers
