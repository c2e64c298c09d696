#pragma once

#include <cstdint>
#include <vector>

#include "battle/state/InGameBattleOffer.h"
#include "engine/tasks/Task.h"

// Shows the missions of a side as they begin and end, and the skill that they fire. All of it holds back the messages
// after it.
namespace InGameOfferDirections {

engine::Task<> DoOnRecvStartOfferMission(InGameBattleOffer& offer, InGameBattleOffer::Mission mission);
engine::Task<> DoOnRecvEndOfferMission(InGameBattleOffer& offer, std::vector<int32_t> gen_ids);
engine::Task<> DoOnRecvActionOffer(InGameBattleOffer& offer, InGamePlayer* player, InGameCard::ActionSkill skill);
void OnStartGamePlayStateAfter(const InGameManager& manager);
// Shows the missions that began while the battle was being resumed.
void ResetOffersUI(InGameBattleOffer& offer);

} // namespace InGameOfferDirections
