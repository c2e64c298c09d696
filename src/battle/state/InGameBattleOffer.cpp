#include "battle/state/InGameBattleOffer.h"

#include <algorithm>

#include "battle/screen/InGameTop.h"
#include "battle/stage/InGameVoicePlayer.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameExtension.h"
#include "battle/state/InGameManager.h"
#include "engine/base/Hold.h"
#include "stage/settings/InGameSettings.h"

using engine::ScopedValue;

InGameBattleOffer::Mission* InGameBattleOffer::Find(int32_t gen_id) {
  const auto found = std::ranges::find(missions, gen_id, &Mission::gen_id);
  return found != missions.end() ? &*found : nullptr;
}

const InGameBattleOffer::Mission* InGameBattleOffer::GetMission(int32_t gen_id) const {
  return const_cast<InGameBattleOffer*>(this)->Find(gen_id);
}

const InGameBattleOffer::GaugeDetail* InGameBattleOffer::GetGaugeDetailInfo(int32_t index) const {
  int64_t sum = 0;
  for (const GaugeDetail& detail : offerGaugeDetailInfo) {
    sum += detail.gauge;
    if (sum > index) return &detail;
  }
  return nullptr;
}

InGameOffers* InGameBattleOffer::GetOffersUI() const {
  const InGameTop* page = manager.pageTop.Get();
  const InGamePlayer* self = manager.entities->self();
  if (!page || !self) return nullptr;
  if (self->side() == side) return page->cmp_Offers.Get();
  return manager.isBattlePvP() ? page->cmp_OffersRival.Get() : nullptr;
}

void InGameBattleOffer::ResetOffersUI() {
  if (!std::exchange(isComebackOffer_, false)) return;
  if (InGameOffers* widget = GetOffersUI()) {
    widget->SetupStart(*this);
    manager.StartTask(widget->DoPlayStart());
  }
}

void InGameBattleOffer::OnRecvUpdateOfferGauge(int32_t now, int32_t max, std::vector<GaugeDetail> details) {
  offerGauge = {now, max};
  offerGaugeDetailInfo = std::move(details);
  if (InGameOffers* widget = GetOffersUI()) widget->UpdateCeoGauge();
}

void InGameBattleOffer::OnRecvUpdateOfferSkill(int32_t skill_id, int32_t skill_rank, int32_t skill_rank_max) {
  offerSkillid = skill_id;
  offerSkillRank = {skill_rank, skill_rank_max};
  if (InGameOffers* widget = GetOffersUI()) widget->UpdateSummary();
}

void InGameBattleOffer::OnRecvUpdateBattleOfferMission(const CommonMsgPackGen::BattleOfferMissionSimpleInfo& info) {
  Mission* mission = Find(info.gen_id);
  if (!mission) return;
  mission->now_value = info.now_value;
  mission->end_value = info.end_value;
  mission->userids = info.userids;
  mission->top_contribution_userid = info.top_contribution_userid;
  if (InGameOffers* widget = GetOffersUI()) widget->UpdateMission(info.gen_id);
  if (!IsComplete(*mission)) return;
  isCompletedMissionCurrentTurn_ = true;
  InGameOverlay* overlay = manager.overlay();
  if (overlay && side == GameSide::A && mission->tp_charge > 0 && InGameExtension::IsUnlockTension()) {
    overlay->PlayGetOrderTpFx(info.gen_id);
  }
}

void InGameBattleOffer::OnStartGamePlayStateAfter() {
  if (isCompletedMissionCurrentTurn_) InGameVoicePlayer::PlayCompleteOrderMission(manager, side);
  isPlayedStartMissionCutin_ = isPlayedEndMissionComplete_ = isCompletedMissionCurrentTurn_ = false;
}

engine::Task<> InGameBattleOffer::DoOnRecvStartOfferMission(Mission mission) {
  if (Mission* known = Find(mission.gen_id)) {
    *known = mission;
  } else {
    missions.push_back(mission);
  }
  if (manager.hasComeback()) {
    isComebackOffer_ = true; // ResetOffersUI shows it
    co_return;
  }
  ScopedValue playing(isPlayingStartOffer, true);
  const InGamePlayer* self = manager.entities->self();
  const bool isRare = mission.rarity == BattleOfferMissionRarity::Rare;
  if (self && self->side() == mission.side && (isRare || !isPlayedStartMissionCutin_)) {
    isPlayedStartMissionCutin_ = true;
    if (InGameOverlay* overlay = manager.overlay()) {
      co_await overlay->DoPlayOfferCutin(isRare ? BattleOfferMissionRarity::Rare : BattleOfferMissionRarity::Normal);
    }
  }
  InGameOffers* widget = GetOffersUI();
  if (widget && widget->isHidden) {
    widget->SetupStart(*this);
    co_await widget->DoPlayStart();
  } else if (widget) {
    co_await widget->DoPlayStartMission(mission);
  }
}

engine::Task<> InGameBattleOffer::DoOnRecvEndOfferMission(std::vector<int32_t> gen_ids) {
  bool isAnyComplete = false;
  for (int32_t gen_id : gen_ids) {
    const Mission* mission = Find(gen_id);
    if (!mission) continue;
    isAnyComplete |= IsComplete(*mission);
    missions.erase(missions.begin() + (mission - missions.data()));
  }
  const float wait = InGameSettings::instance()->times.waitTimeOfferMissionRemove;
  if (wait > 0 && isAnyComplete && !std::exchange(isPlayedEndMissionComplete_, true)) co_await engine::Seconds(wait);
  for (int32_t gen_id : gen_ids) {
    if (InGameOffers* widget = GetOffersUI()) co_await widget->DoPlayEndMission(gen_id);
  }
}

engine::Task<> InGameBattleOffer::DoOnRecvActionOffer(InGamePlayer* player, InGameCard::ActionSkill skill) {
  ScopedValue playing(isPlayingActionOffer, true);
  lastPlayActionOfferSkillLevelCache = offerSkillRank.first;
  co_await player->DoOnRecvActionOffer(std::move(skill), offerSkillRank.first);
}
