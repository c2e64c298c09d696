/*
 * Keeps one side's offer as the server tells it: the running missions, found by gen_id, the gauge
 * with those who filled it, and the skill. Most handlers store the new values first and then raise
 * a signal of the manager, so listeners read the new state. Start and end of a mission only change
 * the list and raise none; the end hands the removed mission to the caller.
 */
#include "battle/state/InGameBattleOffer.h"

#include <algorithm>

#include "battle/state/InGameManager.h"

InGameBattleOffer::Mission* InGameBattleOffer::Find(int32_t gen_id) {
  const auto found = std::ranges::find(missions, gen_id, &Mission::gen_id);
  return found != missions.end() ? &*found : nullptr;
}

const InGameBattleOffer::Mission* InGameBattleOffer::GetMission(int32_t gen_id) const {
  return const_cast<InGameBattleOffer*>(this)->Find(gen_id);
}

const InGameBattleOffer::GaugeDetail* InGameBattleOffer::GetGaugeDetailInfo(int32_t index) const {
  // The entries lie end to end along the gauge. With gauges 3 and 2, index 2 gives the first (3 >
  // 2), index 4 the second (5 > 4), and index 5 gives null.
  int64_t sum = 0;
  for (const GaugeDetail& detail : offerGaugeDetailInfo) {
    sum += detail.gauge;
    if (sum > index) return &detail;
  }
  return nullptr;
}

void InGameBattleOffer::OnRecvUpdateOfferGauge(int32_t now, int32_t max, std::vector<GaugeDetail> details) {
  offerGauge = {now, max};
  offerGaugeDetailInfo = std::move(details);
  manager.signals.onUpdateOfferGauge(*this);
}

void InGameBattleOffer::OnRecvUpdateOfferSkill(int32_t skill_id, int32_t skill_rank, int32_t skill_rank_max) {
  offerSkillid = skill_id;
  offerSkillRank = {skill_rank, skill_rank_max};
  manager.signals.onUpdateOfferSkill(*this);
}

void InGameBattleOffer::OnRecvUpdateBattleOfferMission(const CommonMsgPackGen::BattleOfferMissionSimpleInfo& info) {
  Mission* mission = Find(info.gen_id);
  if (!mission) return;
  mission->now_value = info.now_value;
  mission->end_value = info.end_value;
  mission->userids = info.userids;
  mission->top_contribution_userid = info.top_contribution_userid;
  // Or-ed in, so a later update of an unfinished mission doesn't clear it;
  // OnStartGamePlayStateAfter does.
  isCompletedMissionCurrentTurn |= IsComplete(*mission);
  manager.signals.onUpdateOfferMission(*this, info.gen_id);
}

void InGameBattleOffer::OnRecvStartOfferMission(const Mission& mission) {
  if (Mission* known = Find(mission.gen_id)) {
    *known = mission;
  } else {
    missions.push_back(mission);
  }
}

std::optional<InGameBattleOffer::Mission> InGameBattleOffer::OnRecvEndOfferMission(int32_t gen_id) {
  const auto ended = std::ranges::find(missions, gen_id, &Mission::gen_id);
  if (ended == missions.end()) return std::nullopt;
  // Moved out first, since erase destroys the element.
  Mission mission = std::move(*ended);
  missions.erase(ended);
  return mission;
}

void InGameBattleOffer::OnStartGamePlayStateAfter() {
  isPlayedStartMissionCutin = isPlayedEndMissionComplete = isCompletedMissionCurrentTurn = false;
}
