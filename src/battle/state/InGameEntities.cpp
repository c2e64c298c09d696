/*
 * Keeps the players, the cards on the stage and the offers of both sides, and finds them by id,
 * side or role. everyPlayer_ owns the players, while players and cards only point to those still
 * taking part, so a pointer to someone who left stays valid. The look-ups by side read a snapshot
 * that CacheSidePlayers takes; Add and Remove do not update it.
 */
#include "battle/state/InGameEntities.h"

#include <algorithm>

#include "battle/state/InGameExtension.h"
#include "battle/state/InGameLogic.h"
#include "battle/state/InGameManager.h"
#include "core/collections/KavikListEx.h"
#include "data/tables/BattleTables.h"
#include "data/tables/CharaTables.h"

using KavikListEx::Find;

InGameEntities::InGameEntities(InGameManager& manager)
    : manager(manager), battleOffers_{{{manager, GameSide::A}, {manager, GameSide::B}}} {}

void InGameEntities::Add(std::unique_ptr<InGamePlayer> player) {
  // Listed before ownership moves on: after the move, player.get() would be null.
  players.Add(player.get());
  everyPlayer_.push_back(std::move(player));
}

void InGameEntities::Remove(InGamePlayer& player) {
  // A player who is not listed is left alone, so removing one twice finalizes it once. Its cards
  // leave the stage list before OnFinalize runs.
  if (!players.Remove(&player)) return;
  std::erase_if(cards.datas, [&](const InGameCard* card) { return &card->player == &player; });
  player.OnFinalize();
}

InGamePlayer* InGameEntities::self() const {
  InGamePlayer*& own = playerCache_[0];
  // Only a hit is remembered. While the player is not there yet, each call searches again.
  if (!own) own = Find(players, [](const InGamePlayer* player) { return player->isSelf(); });
  return own;
}

InGamePlayer* InGameEntities::opponent() const {
  InGamePlayer*& other = playerCache_[1];
  // Answers null until self() is found, and like it remembers only a hit.
  if (!other && self()) {
    other = Find(players, [](const InGamePlayer* player) { return player->isPopped() && !player->isFriendSide(); });
  }
  return other;
}

InGamePlayer* InGameEntities::GetPlayersFromUserid(int32_t userid) const {
  return Find(players, [&](const InGamePlayer* player) { return player->isPopped() && player->userid() == userid; });
}

void InGameEntities::CacheSidePlayers() {
  // Emptied first so that a repeated call does not list anyone twice. Sides beyond the array are
  // skipped.
  for (Players& side : sidePlayersCache_) side.Clear();
  for (InGamePlayer* player : players) {
    const auto side = size_t(player->side());
    if (side < sidePlayersCache_.size()) sidePlayersCache_[side].Add(player);
  }
}

const InGameEntities::Players* InGameEntities::GetPlayersFromSide(GameSide side) const {
  const auto index = size_t(side);
  return index < sidePlayersCache_.size() ? &sidePlayersCache_[index] : nullptr;
}

InGameCard* InGameEntities::GetCardFromObjid(int32_t objid) const {
  return Find(cards, [&](const InGameCard* card) { return card->objid() == objid; });
}

// Ids are not made unique: for 5, 9, 5 with 9 unknown the result holds card 5 twice.
std::vector<InGameCard*> InGameEntities::GetCardsFromObjids(const std::vector<int32_t>& objids) const {
  std::vector<InGameCard*> found;
  for (int32_t objid : objids) {
    if (InGameCard* card = GetCardFromObjid(objid)) found.push_back(card);
  }
  return found;
}

InGameCard* InGameEntities::GetCardFromSideAndNumber(GameSide side, int32_t number) const {
  const Players* of = GetPlayersFromSide(side);
  InGamePlayer* player = of ? of->Front() : nullptr;
  // Numbers count from 1 within the party of the side's first player. With three cards, 1 to 3
  // give datas[0] to datas[2], while 0 and 4 give null.
  if (!player || number < 1 || number > player->party().Count()) return nullptr;
  return player->party().datas[number - 1];
}

const InGameEntities::Cards* InGameEntities::GetCardsByRelativeSide(InGamePlayer* player,
                                                                    InGame::RelativeSide side) const {
  if (!player || side == InGame::RelativeSide::None) return nullptr;
  // Seen from the given player: for a friend it is opponent(), for anyone on the other side
  // self(). The remaining sides fall through to the player's own party.
  if (side == InGame::RelativeSide::Opponent) player = player->isFriendSide() ? opponent() : self();
  return player ? &player->party() : nullptr;
}

InGameCard* InGameEntities::FindCardCanSelectSkill() const {
  // If several living cards could choose, the one latest in the stage list wins.
  return KavikListEx::FindLast(cards, [](const InGameCard* card) { return !card->isDead() && card->isActiveTurn(); });
}

InGameCard* InGameEntities::GetBoss() const {
  for (const InGamePlayer* player : players) {
    InGameCard* boss = Find(player->cards, [](const InGameCard* card) {
      return card->isArrived() && card->bossIdx == InGame::BossIndex::Boss;
    });
    if (boss) return boss;
  }
  return nullptr;
}

InGameCard* InGameEntities::FirstToAct(const Cards& cards) {
  InGameCard* first = nullptr;
  for (InGameCard* card : cards) {
    // Any arrived card beats the initial null. The comparison is strict, so of two equal cards the
    // one earlier in the list stays first.
    if (card->isArrived() && CompNextActionTime(card, first) < 0) first = card;
  }
  return first;
}

int InGameEntities::CompNextActionTime(const InGameCard* a, const InGameCard* b) {
  // A card against null gives -1, null against a card 1, and two nulls 0, which keeps missing
  // cards at the end.
  if (!a || !b) return a ? -1 : b ? 1 : 0;
  return InGameLogic::CompareByTimeline(*a, *b);
}

InGameEntities::Name InGameEntities::GetEnemyName(int32_t cardid) const {
  if (const auto wave = BattleWaveContainerEx::Get(BattleWaveContainer::instance(), manager)) {
    // A mask row for this wave and card replaces the whole name. Without a wave or a row the
    // card's ordinary name is used.
    const auto row = EnemyNameMaskContainerEx::Get(EnemyNameMaskContainer::instance(), wave->enemyNameMask, cardid);
    if (row) return {row->name, row->name_ruby, row->second_name};
  }
  return GetCharaName(cardid);
}

InGameEntities::Name InGameEntities::GetCharaName(int32_t cardid) {
  const auto card = BattleCardContainer::Find(cardid);
  const auto chara = card ? CharaContainer::Find(card->charaid) : nullptr;
  if (!chara) return {};
  // The card's own true name goes before that of the character, but the ruby still comes from the
  // character. An unknown card or character has given three empty texts above.
  return {card->charaTrueName.empty() ? chara->name : card->charaTrueName, chara->name_ruby, card->second_name};
}

InGameBattleOffer* InGameEntities::GetBattleOfferBySide(GameSide side) {
  // Relies on the order in the constructor: A at 0, B at 1.
  return side == GameSide::A ? &battleOffers_[0] : side == GameSide::B ? &battleOffers_[1] : nullptr;
}

InGameBattleOffer* InGameEntities::GetBattleOfferByGenerateId(int32_t gen_id) {
  const auto found =
      std::ranges::find_if(battleOffers_, [&](InGameBattleOffer& one) { return one.HasMission(gen_id); });
  return found != battleOffers_.end() ? &*found : nullptr;
}

// Choices are dropped while all cards are still listed, then each card is asked whether it leaves,
// and only after that are the other side's parties updated. Cards that have not arrived keep their
// choices.
void InGameEntities::OnChangedWave() {
  for (InGameCard* card : cards) {
    if (!card->isArrived()) continue;
    card->ResetSelectionSkillOrder(true);
    card->skillOrder.ClearChooseTargetCache();
  }
  std::erase_if(cards.datas, [](InGameCard* card) { return card->OnChangeWaveRemove(); });
  for (InGamePlayer* player : players) {
    if (!player->isFriendSide()) player->UpdateParty();
  }
}

bool InGameEntities::NeedsUpdateCharaPositionByActionOrder() const {
  return players.Count() > 2 && InGameExtension::IsActionOrder(manager.config.friendCharaViewType);
}
