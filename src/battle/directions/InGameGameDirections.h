#pragma once

#include <cstdint>
#include <vector>

#include "battle/state/InGameCard.h"
#include "battle/state/InGamePlayerGame.h"

// Shows the states of a battle as they come, and tells the server when it has shown them. The functions that begin with
// Do are directions: tasks of the battle, most of which hold back all later messages until they are over.
namespace InGameGameDirections {

engine::Task<> DoOnRecvStartGameState(InGamePlayerGame& game, GameState state);
engine::Task<> DoOnRecvStartGameStageState(InGamePlayerGame& game, GameStageState state, bool skipDirection);
engine::Task<> DoOnRecvStartGamePlayState(InGamePlayerGame& game, GamePlayState state, bool skipDirection,
                                          InGameCard* card);
engine::Task<> DoOnRecvEndGamePlayState(InGamePlayerGame& game, GamePlayState state);
engine::Task<> DoOnRecvNextWave(InGamePlayerGame& game);
engine::Task<> DoOnRecvEndAction(InGamePlayerGame& game, InGameCard* card);
engine::Task<> DoOnRecvStartOfferMission(InGamePlayerGame& game, std::vector<InGamePlayerGame::Mission> missions);
engine::Task<> DoOnRecvEndOfferMission(InGamePlayerGame& game, std::vector<int32_t> gen_ids);
engine::Task<> DoOnRecvActionOffer(InGamePlayerGame& game, int32_t userid, InGameCard::ActionSkill skill);
engine::Task<> DoOnRecvActionEndOffer(InGamePlayerGame& game);

// Takes up a battle that went on without the player, from the state that the server has told. Another one that is under
// way ends.
void Comeback(InGamePlayerGame& game);

// The mark that others are waited for goes once the battle has moved on.
void HideWaitingCoopIf(const InGameManager& manager);

} // namespace InGameGameDirections
