// What missions and the first visit of a day give.
#include "servers/rules/Missions.h"

#include "records/methods/Home.h"
#include "records/player/User.h"
#include "servers/rules/Goods.h"
#include "servers/rules/LoginBonuses.h"
#include "servers/rules/Tutorials.h"

namespace servers {
namespace {

// Passes the requests for login bonuses on to their rules, and gives the rewards of missions that
// are done. ReceiveMissionReward checks each mission and leaves the giving to Receive, which also
// stores it as received. A mission that can't be claimed refuses the request, while one whose
// first reward doesn't fit only adds an error code and can be claimed again.
proto::GetLoginBonusInfoReceiveData GetLoginBonusInfo(SocialTurn& turn, const proto::GetLoginBonusInfoSendData&) {
  return {LoginBonuses(turn)};
}

proto::SelectLoginBonusReceiveData SelectLoginBonus(SocialTurn& turn, const proto::SelectLoginBonusSendData& request) {
  return {ChooseLoginBonus(turn, request.login_bonus_id, request.select_idx)};
}

// Of a mission whose first reward fits; for the others there is the present box.
SvErr Receive(SocialTurn& turn, proto::UserMissionInfo mission, std::vector<cache::RewardSimple>& given) {
  given = mission.rewards;
  if (given.empty()) return SvErr::Generic;
  // Nothing has been changed yet for this mission, so returning here leaves it in the state Clear.
  if (const SvErr problem = Give(turn, given[0]); problem != SvErr::None) return problem;
  for (size_t i = 1; i < given.size(); i++) GiveOrSend(turn, given[i], PresentBoxReason::MissionReward);
  mission.state = MissionState::Received;
  turn.Put(mission);
  // Only the list for the reply is shortened, after everything has been handed over.
  std::erase_if(given, [&turn](const auto& reward) { return !IsInGame(turn, reward.type, reward.id); });
  return SvErr::None;
}

proto::ReceiveMissionRewardReceiveData ReceiveMissionReward(SocialTurn& turn,
                                                            const proto::ReceiveMissionRewardSendData& request) {
  constexpr size_t most = 100;
  if (request.missionids.size() > most) throw ProtocolError("these are too many missions at once");
  proto::ReceiveMissionRewardReceiveData reply;
  for (const int32_t id : request.missionids) {
    const auto mission = turn.Find<proto::UserMissionInfo>(id);
    // An end_time of 0 means that the mission has no end; otherwise the end itself is already too
    // late.
    const bool isThere = mission && (mission->end_time == 0 || turn.Now() < mission->end_time);
    // An id named twice fails here the second time, since Receive has stored the mission as
    // Received.
    if (!isThere || mission->state != MissionState::Clear) {
      Refuse(SvErr::Generic, "このミッションのごほうびは、いま受け取れません。");
    }
    proto::ReceivedMissionRewardInfo received{id, {}};
    const SvErr problem = Receive(turn, *mission, received.rewards);
    if (problem != SvErr::None) {
      reply.received_error_codes.push_back(int32_t(problem));
    } else if (!received.rewards.empty()) { // of a mission whose rewards have left the game nothing is told
      reply.received_mission_reward_infos.push_back(received);
    }
  }
  // The tutorial goes on only if at least one mission is told with rewards.
  if (!reply.received_mission_reward_infos.empty()) {
    LeaveTutorialStep(turn, TutorialNextProtoType::ReceiveMissionReward);
  }
  return reply;
}

const SocialMethods missions{answers<GetLoginBonusInfo>, answers<SelectLoginBonus>, answers<ReceiveMissionReward>};

} // namespace
} // namespace servers
