/*
 * Applies the messages about one player to its InGamePlayer and tells the client when that player
 * appears or leaves. The entity is always changed before the client hears of it, so that the
 * client finds the new state. The three forms of the result end in the same entity call and differ
 * only in how much they fill in.
 */
#include "battle/net/InGamePlayerHandler.h"

#include "battle/directions/InGameOfferDirections.h"
#include "battle/net/InGameActionsvClient.h"
#include "battle/state/InGamePlayer.h"

// Listens as an Object with the player's own id, so each player has a handler of its own.
InGamePlayerHandler::InGamePlayerHandler(InGameActionsvClient& client, InGamePlayer& entity, int32_t ownerId)
    : ActionsvPlayerMsgPackHandlerGen(client.hub(), PacketOwnerType::Object, ownerId), client(client), entity(entity) {}

void InGamePlayerHandler::SendFinishComeback() {
  auto* data = Messages::FinishComeback::Get();
  SendPacket(data);
}

bool InGamePlayerHandler::OnRecvPop(Messages::Pop& data, bool) {
  entity.OnRecvPop(data.player);
  client.OnPopPlayer(entity);
  return true;
}

bool InGamePlayerHandler::OnRecvRepop(Messages::Repop& data, bool) {
  entity.OnRecvPop(data.player);
  client.OnPopPlayer(entity);
  InGameBattleOffer* offer = entity.battleOffer();
  // Only the own player's offers are reset, and not while a comeback is under way.
  if (entity.isSelf() && offer && !entity.manager.hasComeback()) InGameOfferDirections::ResetOffersUI(*offer);
  return true;
}

bool InGamePlayerHandler::OnRecvOut(Messages::Out&, bool) {
  // Has to come before the client is told, since no member may be used after that.
  entity.OnRecvOut();
  client.OnOutPlayer(entity); // this handler goes, too
  return true;
}

// The oldest form of the result carries rank and damage too, but they don't count.
bool InGamePlayerHandler::OnRecvUpdateResult(Messages::UpdateResult& data, bool) {
  entity.OnRecvUpdateResult(data.result, data.finisher_objid,
                            {.attackCtb = data.attack_ctb, .offerCtb = data.offer_ctb, .bossHpPer = data.boss_hp_per});
  return true;
}

bool InGamePlayerHandler::OnRecvUpdateResult2(Messages::UpdateResult2& data, bool) {
  // This form has no action count; the member left out of the braces keeps its default.
  entity.OnRecvUpdateResult(data.result, data.finisher_objid,
                            {.attackCtb = data.attack_ctb,
                             .offerCtb = data.offer_ctb,
                             .bossHpPer = data.boss_hp_per,
                             .battleRank = data.result_battle_rank,
                             .totalDamage = data.total_damage,
                             .attackDamage = data.attack_damage});
  return true;
}

bool InGamePlayerHandler::OnRecvUpdateResult3(Messages::UpdateResult3& data, bool) {
  // The fullest form: it adds actionCount to what UpdateResult2 carries.
  entity.OnRecvUpdateResult(data.result, data.finisher_objid,
                            {.attackCtb = data.attack_ctb,
                             .offerCtb = data.offer_ctb,
                             .bossHpPer = data.boss_hp_per,
                             .battleRank = data.result_battle_rank,
                             .totalDamage = data.total_damage,
                             .attackDamage = data.attack_damage,
                             .actionCount = data.action_count});
  return true;
}

bool InGamePlayerHandler::OnRecvUpdateTp(Messages::UpdateTp& data, bool) {
  // In a skipped battle the values are dropped, yet the message is consumed. The last argument is
  // inverted: is_tp_effect 0 gives true, 1 gives false.
  if (!client.needsSkipBattle) entity.OnRecvUpdateTp(data.tp_now, data.tp_max, data.is_tp_effect == 0);
  return true;
}
