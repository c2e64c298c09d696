/*
 * Sends the start of a battle and the release of an opponent, with a pair of methods for each
 * arena. Each start takes the opponent from the choice made before and the deck from DeckManager,
 * so both must be settled first.
 */
#include "data/player/DiffResultDataManagerGen.h"
#include "game/arena/ArenaManager.h"
#include "game/decks/DeckManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Arena.h"
#include "records/player/Battles.h"

// How a battle of the arena begins, or doesn't.

std::shared_ptr<proto::UserArenaInfo> ArenaManager::userArenaInfo() {
  // Null when there is no player data; the record is that of the normal arena.
  const auto* player = DiffResultDataManagerGen::Current();
  return player ? player->user_arena().Find(ArenaType::Normal) : nullptr;
}

void ArenaManager::StartBattleArena(const Done& success, const WarningCallback& warning) {
  // Without a chosen opponent the call ends here, and neither success nor warning runs.
  if (!selectOpponentData) return;
  SocialsvProtoGen::Send(proto::StartBattleArenaSendData{.target_userid = selectOpponentData->battle_user.userid,
                                                         .select_deckid = DeckManager::instance()->selectDeckID},
                         {success.Owner(), [success](auto) { success(); }}, warning);
}

void ArenaManager::UnLockArenaTargetUser(const WarningCallback& warning) {
  // The answer itself brings nothing to act on; only a refusal reaches the caller, through
  // warning.
  SocialsvProtoGen::Send(proto::UnLockArenaTargetUserSendData(), {this, [](auto) {}}, warning);
}

void ArenaManager::StartBattleArenaTrinity(const Done& success, const WarningCallback& warning) {
  // The same condition as for the normal arena, but with the choice kept for this one.
  if (!selectOpponentTrinityData) return;
  SocialsvProtoGen::Send(
      proto::StartBattleArenaTrinitySendData{.target_userid = selectOpponentTrinityData->battle_user.userid,
                                             .select_deckid = DeckManager::instance()->selectDeckID},
      {success.Owner(), [success](auto) { success(); }}, warning);
}

void ArenaManager::UnLockArenaTrinityTargetUser(const WarningCallback& warning) {
  SocialsvProtoGen::Send(proto::UnLockArenaTrinityTargetUserSendData(), {this, [](auto) {}}, warning);
}
