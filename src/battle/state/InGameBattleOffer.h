#pragma once

#include <cstdint>
#include <optional>
#include <utility>
#include <vector>

#include "battle/state/InGameCard.h"
#include "stage/objects/PlayEffectEventFormat.h"

// The offer of one side: missions that come up in the battle, a gauge that they fill, and the skill that it fires. Both
// sides have one from the start.
class InGameBattleOffer : public engine::Tracked {
 public:
  using Mission = CommonMsgPackGen::BattleOfferMissionInfo;
  using GaugeDetail = CommonMsgPackGen::BattleOfferGaugeDetailInfo;

  InGameBattleOffer(InGameManager& manager, GameSide side) : side(side), manager(manager) {}

  const GameSide side;
  InGameManager& manager;
  std::vector<Mission> missions;
  int32_t offerSkillid = 0;                   // 0 until the server tells
  std::pair<int32_t, int32_t> offerSkillRank; // now and at most
  std::pair<int32_t, int32_t> offerGauge;
  std::vector<GaugeDetail> offerGaugeDetailInfo; // who filled it
  bool isPlayingStartOffer = false;
  bool isPlayingActionOffer = false;
  bool isComebackOffer = false; // missions began while the battle was being resumed; they are still to be shown
  // Since the turn began:
  bool isPlayedStartMissionCutin = false;
  bool isPlayedEndMissionComplete = false;
  bool isCompletedMissionCurrentTurn = false;

  // Of the last offer that was fired, whose models shake the camera by it.
  static inline int32_t& lastPlayActionOfferSkillLevelCache = PlayEffectEventFormat::lastOfferLevel;

  const Mission* GetMission(int32_t gen_id) const; // null when there is none
  bool HasMission(int32_t gen_id) const { return GetMission(gen_id) != nullptr; }
  // Who filled that unit of the gauge; null when it is empty.
  const GaugeDetail* GetGaugeDetailInfo(int32_t index) const;
  static bool IsComplete(const Mission& mission) { return mission.now_value >= mission.end_value; }

  void OnRecvUpdateOfferGauge(int32_t now, int32_t max, std::vector<GaugeDetail> details);
  void OnRecvUpdateOfferSkill(int32_t skill_id, int32_t skill_rank, int32_t skill_rank_max);
  void OnRecvUpdateBattleOfferMission(const CommonMsgPackGen::BattleOfferMissionSimpleInfo& info);
  void OnRecvStartOfferMission(const Mission& mission);         // it may begin anew
  std::optional<Mission> OnRecvEndOfferMission(int32_t gen_id); // none when there was no such one
  void OnStartGamePlayStateAfter();

 private:
  Mission* Find(int32_t gen_id);
};
