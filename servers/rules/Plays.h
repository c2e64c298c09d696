#pragma once

#include "records/player/Battles.h"
#include "servers/SocialTurn.h"

// What the player is playing: a story, a co-op quest ... with its battle. The client's title goes on from there.
namespace servers {

BattleType BattleTypeOf(WorkerType type);
bool HasBattle(const SocialTurn& turn, BattleType type, int32_t contentid);

// The next battle of this type is fought by these terms. Arenas, which have no play, begin with this alone.
void AgreeOn(SocialTurn& turn, BattleType type, int32_t contentid, BattleTerms terms);
// The usual ones where nobody has named any.
BattleTerms TermsOf(const SocialTurn& turn, BattleType type);

void BeginPlay(SocialTurn& turn, BattleType type, int32_t contentid, const BattleTerms& terms = {});
// Nothing when the player plays nothing of the type.
std::optional<proto::UserPlayBattleContentInfo> FindPlay(const SocialTurn& turn, BattleType type);
void SetPlay(SocialTurn& turn, proto::UserPlayBattleContentInfo play, PlayBattleContentState state,
             PlayStoryState story);
// The record stays, without a state: so the client hears of it.
void EndPlay(SocialTurn& turn, BattleType type);

// Battles of the recapture, of guilds and of the cup are paid out by a method of their own, which begins with TakeEnd:
// it answers how the last one has ended, once, and nothing when there was none.
bool HasOwnEnd(BattleType type);
void KeepEnd(SocialTurn& turn, WorkerType type, int32_t contentid, EndedBattle end);
std::optional<EndedBattle> TakeEnd(SocialTurn& turn, BattleType type);

// For somebody who logs in or goes back: whether a battle goes on that they left. Puts right what the player's record
// says of it.
bool HasLeftBattle(SocialTurn& turn);

} // namespace servers
