/*
 * Keeps the mission display of an offer in step with the server's messages and plays the skill
 * that the missions fire. A message first changes the InGameBattleOffer, then a cutin or the
 * widget shows the change. While a battle is being resumed, a new mission is only recorded and
 * marked with isComebackOffer, and ResetOffersUI has to run later to bring it on screen.
 */
#include "battle/directions/InGameOfferDirections.h"

#include "battle/directions/InGameCardDirections.h"
#include "battle/screen/InGameTop.h"
#include "battle/stage/InGameCameraManager.h"
#include "battle/stage/InGameVoicePlayer.h"
#include "battle/state/InGameEntities.h"
#include "engine/base/Hold.h"
#include "stage/settings/InGameSettings.h"

using engine::ScopedValue;

namespace InGameOfferDirections {
namespace {

// One acts for the whole party.
engine::Task<> DoPlayOfferSkill(InGamePlayer& player, InGameCard::ActionSkill skill, int32_t skill_rank) {
  InGameCard* card = player.ChooseOfferCard();
  if (!card) co_return;
  InGameManager& battle = player.manager;
  // The targets stay on the card for the length of this direction and are cleared once it is over.
  card->actionTargetList = battle.entities->GetCardsFromObjids(skill.target_objids);
  if (battle.pageTop) battle.pageTop->SetUIGroupVisible(false);
  co_await InGameCardDirections::DoOnRecvActionCEO(*card, skill_rank);

  InGameCameraManager::TryPlayCamera(InGameCameraManager::Type::Default);
  // The page is checked anew, since it may have gone during the direction.
  if (battle.pageTop) battle.pageTop->SetUIGroupVisible(true);
  card->actionTargetList.clear();
  co_await engine::Seconds(0.5);
  InGameTop::UpdateTimelineIcons(battle);
}

} // namespace

void ResetOffersUI(InGameBattleOffer& offer) {
  // Reading the mark also clears it, so a second call doesn't start the animation again.
  if (!std::exchange(offer.isComebackOffer, false)) return;
  if (InGameOffers* widget = InGameTop::GetOffersUI(offer)) {
    widget->SetupStart(offer);
    offer.manager.StartTask(widget->DoPlayStart());
  }
}

void OnStartGamePlayStateAfter(const InGameManager& manager) {
  for (const InGamePlayer* player : manager.entities->players) {
    InGameBattleOffer* offer = player->battleOffer();
    if (!offer) continue;
    if (offer->isCompletedMissionCurrentTurn) InGameVoicePlayer::PlayCompleteOrderMission(manager, offer->side);
    offer->OnStartGamePlayStateAfter();
  }
}

engine::Task<> DoOnRecvStartOfferMission(InGameBattleOffer& offer, InGameBattleOffer::Mission mission) {
  // This has to be asked before the offer is told of the mission, or a repeat could no longer be
  // told from a new one.
  const bool isKnown = offer.HasMission(mission.gen_id); // told again after the line was lost
  offer.OnRecvStartOfferMission(mission);
  if (offer.manager.hasComeback()) {
    offer.isComebackOffer = true; // ResetOffersUI shows it
    co_return;
  }
  ScopedValue playing(offer.isPlayingStartOffer, true);
  const InGamePlayer* self = offer.manager.entities->self();
  const bool isRare = mission.rarity == BattleOfferMissionRarity::Rare;
  // On the player's own side, a new rare mission gets its cutin regardless of the flag, a normal
  // one only while the flag is unset. Normal, normal, rare thus gives a cutin, none, and a cutin.
  if (self && self->side() == mission.side && !isKnown && (isRare || !offer.isPlayedStartMissionCutin)) {
    offer.isPlayedStartMissionCutin = true;
    if (InGameOverlay* overlay = PartOf(offer.manager, &InGameTop::cmp_Overlay)) {
      co_await overlay->DoPlayOfferCutin(isRare ? BattleOfferMissionRarity::Rare : BattleOfferMissionRarity::Normal);
    }
  }
  InGameOffers* widget = InGameTop::GetOffersUI(offer);
  // A hidden widget is set up from the whole offer, which has already been told of this mission; a
  // shown one only adds the new one.
  if (widget && widget->isHidden) {
    widget->SetupStart(offer);
    co_await widget->DoPlayStart();
  } else if (widget) {
    co_await widget->DoPlayStartMission(mission);
  }
}

engine::Task<> DoOnRecvEndOfferMission(InGameBattleOffer& offer, std::vector<int32_t> gen_ids) {
  bool isAnyComplete = false;
  // The offer learns of the whole list before the widget removes the first entry, so one pause can
  // serve for all of them.
  for (int32_t gen_id : gen_ids) {
    const auto mission = offer.OnRecvEndOfferMission(gen_id);
    isAnyComplete |= mission && InGameBattleOffer::IsComplete(*mission);
  }
  const float wait = InGameSettings::Current().times.waitTimeOfferMissionRemove;
  // The exchange stands last so that the flag is used up only when the pause really takes place.
  if (wait > 0 && isAnyComplete && !std::exchange(offer.isPlayedEndMissionComplete, true)) {
    co_await engine::Seconds(wait);
  }
  for (int32_t gen_id : gen_ids) {
    if (InGameOffers* widget = InGameTop::GetOffersUI(offer)) co_await widget->DoPlayEndMission(gen_id);
  }
}

engine::Task<> DoOnRecvActionOffer(InGameBattleOffer& offer, InGamePlayer* player, InGameCard::ActionSkill skill) {
  // The flag drops by itself when the task ends. The player must not be null here.
  ScopedValue playing(offer.isPlayingActionOffer, true);
  InGameBattleOffer::lastPlayActionOfferSkillLevelCache = offer.offerSkillRank.first;
  co_await DoPlayOfferSkill(*player, std::move(skill), offer.offerSkillRank.first);
}

} // namespace InGameOfferDirections
