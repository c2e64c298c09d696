/*
 * Keeps one player of the battle and its cards in step with the messages received, and answers
 * questions about side, party, order and colours. OnRecvPop stores the record and creates or
 * updates the cards; party() is a kept selection of them, on which counts, lookups and isDead
 * rest. Sides are judged by comparison with the user's own player, so they depend on that one
 * being known. Changes of the selected or acting card are passed on to the cards themselves.
 */
#include "battle/state/InGamePlayer.h"

#include <algorithm>

#include "battle/state/InGameBattleOffer.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameExtension.h"
#include "battle/state/InGameLogic.h"
#include "battle/state/InGameManager.h"
#include "core/collections/KavikListEx.h"
#include "engine/math/Random.h"
#include "settings/FeatureSettings.h"
#include "stage/settings/InGameSettings.h"

namespace {

engine::Color ColorAt(const std::vector<engine::Color>& colors, int32_t index) {
  // A negative index turns into a huge size_t and fails the test like one past the end, so both
  // give opaque black.
  return size_t(index) < colors.size() ? colors[index] : engine::Color(0, 0, 0, 1);
}

int32_t CalcTeammateNumber(const InGamePlayer& player) {
  int32_t number = 0;
  for (const InGamePlayer* other : player.manager.entities->players) {
    // Counts only the teammates listed before this player: the third one gets 2.
    if (other == &player) break;
    if (other->isTeammate()) number++;
  }
  return number;
}

} // namespace

InGamePlayer::~InGamePlayer() = default;

bool InGamePlayer::isSelf() const {
  // Without a record the id is not filled in yet, and GetUserID may answer 0 for an unknown user,
  // so the two must not be compared before the pop.
  return isPopped_ && cache.userid == InGameExtension::GetUserIDForPlayer(manager);
}

bool InGamePlayer::isFriendSide() const {
  const InGamePlayer* self = manager.entities->self();
  return self && side() == self->side();
}

bool InGamePlayer::IsEnemyNpc() const {
  // While the user's own player is unknown, isFriendSide is false for everybody, so in a battle
  // that is not PvP this is true for everybody.
  return !manager.isBattlePvP() && !isFriendSide();
}

InGame::RelativeSide InGamePlayer::GetRelativeSide(const InGamePlayer& other) const {
  // Both are measured against the user: two opponents are Myside to each other.
  return isFriendSide() == other.isFriendSide() ? InGame::RelativeSide::Myside : InGame::RelativeSide::Opponent;
}

bool InGamePlayer::IsTeammateShownAs(bool (*fits)(InGame::PlayerCharaViewType type)) const {
  return fits(manager.config.friendCharaViewType) && isTeammate();
}

bool InGamePlayer::isEnabledLeaderOnly() const {
  return IsTeammateShownAs(
      [](InGame::PlayerCharaViewType type) { return type == InGame::PlayerCharaViewType::Leader; });
}

bool InGamePlayer::isEnabledSingleChara() const {
  return IsTeammateShownAs(&InGameExtension::IsSingleChara);
}

bool InGamePlayer::isEnabledActionOrder() const {
  return IsTeammateShownAs(&InGameExtension::IsActionOrder);
}

const Kavik::Collections::List<InGameCard*>& InGamePlayer::party() {
  if (!partyCache_) {
    // Decided once, when the list is built. A card that arrives later is missing until the cache
    // is dropped and built again.
    const bool isOnlyOnField = IsEnemyNpc();
    partyCache_.emplace();
    for (InGameCard* card : cards) {
      if (!isOnlyOnField || card->isArrived()) partyCache_->Add(card);
    }
  }
  return *partyCache_;
}

int32_t InGamePlayer::partyNum() {
  const InGameCard* front = party().Front();
  // The size comes from the front card's record, not from the length of the list; without cards it
  // is 0.
  return front ? front->cache.number_max : 0;
}

int32_t InGamePlayer::GetPartyObjectNum() {
  const int32_t without =
      KavikListEx::Count(party(), [](const InGameCard* card) { return card->needsSkipLoadModel(); });
  // A party of 5 with one card that loads no model gives 4; a teammate shown as a single figure
  // gives at most 1.
  return std::clamp(partyNum() - without, 0, isEnabledSingleChara() ? 1 : 4);
}

InGameCard* InGamePlayer::GetCardFromPartyIndex(int32_t index) {
  if (index < 0 || index >= party().Count()) return nullptr;
  // Matches the card's own position, which need not be its place in the list.
  return KavikListEx::Find(party(), [&](const InGameCard* card) { return card->posIndex() == index; });
}

int32_t InGamePlayer::GetPosIndex(const InGameCard* target) const {
  const bool isOnlyOnField = IsEnemyNpc();
  int32_t index = 0;
  for (const InGameCard* card : cards) {
    // Applies the same filter as party(), but to the cards as they are now and without the cache.
    // If the first of three enemy cards has not arrived, the second gets 0 and the third 1.
    if (isOnlyOnField && !card->isArrived()) continue;
    if (card == target) return index;
    index++;
  }
  return -1;
}

InGameCard* InGamePlayer::GetNextActionCard() const {
  return InGameEntities::FirstToAct(cards);
}

int32_t InGamePlayer::GetNextActionTime(int32_t error) const {
  const InGameCard* card = GetNextActionCard();
  return card ? card->param().next_action_time : error;
}

int32_t InGamePlayer::GetActionOrder(const InGameCard* target) const {
  if (!target || !target->isArrived() || !checkHasCard(target)) return -1;
  // The place is the number of arrived cards that act earlier: with times 100, 200 and 300, the
  // card at 200 gets 1.
  return KavikListEx::Count(cards, [&](const InGameCard* card) {
    return card->isArrived() && InGameLogic::CompareByTimeline(*card, *target) < 0;
  });
}

InGameCard* InGamePlayer::GetActorCard(InGameCard* card) {
  if (!card || party().IndexOf(card) < 0) return nullptr;
  // With only one figure shown, it acts for whichever card was asked about. Otherwise a part hands
  // over to its main card.
  if (isEnabledSingleChara()) return GetSingleActorCard();
  InGameCard* main = card->partsMainCard();
  return main ? main : card;
}

InGameCard* InGamePlayer::GetSingleActorCard() {
  if (!isEnabledSingleChara()) return nullptr;
  return isEnabledLeaderOnly() ? leaderCard() : GetNextActionCard();
}

bool InGamePlayer::checkHasCard(const InGameCard* card) const {
  // Null passes, so that a selection or an action can be cleared with it. The cast only suits
  // IndexOf; the card is not changed.
  return !card || cards.IndexOf(const_cast<InGameCard*>(card)) >= 0;
}

bool InGamePlayer::isDead() {
  const bool arePartsDead = FeatureSettings::IsFix(Feature::Type::InGameIsDeadPlayerParts);
  // With the feature on, living parts do not keep the player alive; with it off, they do.
  return KavikListEx::All(party(),
                          [&](const InGameCard* card) { return card->isDead() || (arePartsDead && card->isParts()); });
}

// Before the battle others may still come and go.
int32_t InGamePlayer::teammateNumber() {
  return teammateNumber_ < 0 ? CalcTeammateNumber(*this) : teammateNumber_;
}

engine::Color InGamePlayer::GetPlayerColor() {
  const auto& settings = InGameSettings::Current().ui;
  return isFriendSide() ? ColorAt(settings.colorMultiPlayer, GetFriendSideColorIndex()) : settings.colorOpponentPlayer;
}

engine::Color InGamePlayer::GetPlayerNameColor() {
  const auto& colors = InGameSettings::Current().ui.colorMultiPlayerName;
  // Opponents pass -1 on purpose, to get the black of ColorAt.
  return ColorAt(colors, isFriendSide() ? GetFriendSideColorIndex() : -1);
}

InGameBattleOffer* InGamePlayer::battleOffer() const {
  return manager.entities->GetBattleOfferBySide(side());
}

// Should the player come back, all of it is made anew.
void InGamePlayer::OnFinalize() {
  for (InGameCard* card : cards) card->LeaveStage();
}

void InGamePlayer::OnReady() {
  // Fixes the number for the battle, so that teammates who leave later do not shift it.
  if (isTeammate()) teammateNumber_ = CalcTeammateNumber(*this);
}

void InGamePlayer::OnChangeSelectCard(InGameCard* card) {
  if (!checkHasCard(card)) return;
  // Exchanged before the cards are told, so they already find the new selection. Choosing the same
  // card again only sends Update.
  InGameCard* before = std::exchange(selectCard, card);
  if (card && card == before) return card->OnChangeSelectCard(InGameCard::ChangeSelectCard::Update);
  if (before) before->OnChangeSelectCard(InGameCard::ChangeSelectCard::Inactive);
  if (card) card->OnChangeSelectCard(InGameCard::ChangeSelectCard::Active);
}

void InGamePlayer::OnChangeActionCard(InGameCard* card) {
  if (!checkHasCard(card)) return;
  InGameCard* before = std::exchange(actionCard, card);
  // Unlike the selection, the same card set again hears false and then true.
  if (before) before->OnChangeActionCard(false);
  if (card) card->OnChangeActionCard(true);
}

void InGamePlayer::OnAddSkillTarget() {
  for (InGameCard* card : party()) {
    if (card->isWorking()) card->OnAddSkillTarget();
  }
}

void InGamePlayer::OnRemoveSkillTarget() {
  for (InGameCard* card : party()) {
    // Asks less than OnAddSkillTarget does, so a card that has stopped working since is still told
    // of the removal.
    if (card->isArrived()) card->OnRemoveSkillTarget();
  }
}

void InGamePlayer::OnRecvPop(const Player& record) {
  cache = record;
  isPopped_ = true;
  for (const InGameCard::Card& card : cache.cards) {
    // An objid of 0 marks an empty place.
    if (card.objid == 0) continue;
    InGameCard* known = KavikListEx::Find(cards, [&](const InGameCard* one) { return one->objid() == card.objid; });
    if (known) {
      // A card already known is updated in place, so pointers to it stay valid when the player
      // returns.
      known->OnReconnectComeback(card);
    } else if (auto made = manager.RegisterCardEntity(card, *this)) {
      cards.Add(made.get());
      // Moving the owner does not move the card, so the pointer just added to cards stays good.
      ownedCards_.push_back(std::move(made));
    }
  }
  cache.cards.clear(); // each card keeps its own record
  UpdateParty();
  manager.onRecvPopPlayer();
}

void InGamePlayer::OnRecvOut() {
  manager.entities->Remove(*this);
  manager.onRecvPopPlayer();
}

void InGamePlayer::OnRecvUpdateResult(GameResult result, int32_t finisherObjid, Result info) {
  // Until the pop there is no record to write into, so the result is dropped.
  if (!isPopped_) return;
  cache.param.result = result;
  cache.param.result_finisher_objid = finisherObjid;
  resultInfo = std::move(info);
}

void InGamePlayer::OnRecvUpdateTp(int32_t tpNow, int32_t tpMax, bool isSilent) {
  if (!isPopped_) return;
  cache.param.tp_now = tpNow;
  cache.param.tp_max = tpMax;
  manager.signals.onUpdateTp(*this, isSilent);
}

void InGamePlayer::OnRecvActionSelectTimeOver() {
  const int32_t limit = manager.playerGame->config.selectTimeOverCount;
  selectTimeOverCount++;
  // A limit of 0 or less switches this off. With 3, the third time-over signals and the count
  // starts again.
  if (limit <= 0 || selectTimeOverCount < limit) return;
  selectTimeOverCount = 0;
  manager.signals.onSelectTimeOverCount();
}

InGameCard* InGamePlayer::ChooseOfferCard() {
  InGameCard* card = GetActorCard(latestActionCard);
  if (card && !card->isDead()) return card;
  std::vector<InGameCard*> candidates;
  if (isEnabledSingleChara()) {
    InGameCard* single = GetSingleActorCard();
    // A leader shown alone stands for the whole party, so it may be chosen while anyone lives,
    // even if it is not working itself.
    if (single && ((isEnabledLeaderOnly() && !isDead()) || single->isWorking())) candidates.push_back(single);
  } else {
    std::ranges::copy_if(party().datas, std::back_inserter(candidates), &InGameCard::isWorking);
  }
  if (candidates.empty()) return nullptr;
  // Relies on Int leaving out its upper bound: three candidates give 0 to 2.
  return candidates[engine::Random::instance().Int(0, int32_t(candidates.size()))];
}
