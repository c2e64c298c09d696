/*
 * Sends the raid requests and puts most answers into the manager before the caller's cb runs, so
 * that cb can read them there; the two calls that start a battle hand the reply to cb instead.
 * GetRaidTopData also sets the event whose id the list requests send, so it has to come before
 * them. Starting a rescue and ending a battle go through SendPatiently, which repeats a request
 * while the rescue board is busy.
 */
#include "data/player/DiffResultDataManagerGen.h"
#include "game/decks/DeckManager.h"
#include "game/events/RaidManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/SvErr.h"
#include "records/methods/PvpAndRaids.h"
#include "records/player/Battles.h"
#include "records/player/Events.h"

// What the raids ask of the server, and what becomes of its answers.

namespace {

std::shared_ptr<const proto::EventTopCacheInfo> FindRaidEvent(int32_t event_topid) {
  return DiffResultDataManagerGen::Current().event_top_cache().Find(event_topid);
}

// Keeps the whole reply, then goes on.
template <class Reply>
auto KeepIn(std::shared_ptr<const Reply>& place, const RaidManager::Done& cb) {
  // place is held by reference until the reply comes, so it has to be a member of the manager, not
  // a local.
  return [&place, cb](std::shared_ptr<Reply> reply) {
    place = std::move(reply);
    cb();
  };
}

} // namespace

void RaidManager::GetRaidTopData(int32_t event_topid, const Done& cb, const Refused& warning) {
  // Must come before currentEventTopInfo is replaced, as EventTopId reads from it. The event
  // changes at once, but currentRaidTopData keeps the former reply until the new one arrives.
  if (event_topid < 1) event_topid = EventTopId();
  currentEventTopInfo = FindRaidEvent(event_topid);
  SocialsvProtoGen::Send(proto::GetEventRaidTopSendData{event_topid}, {this, KeepIn(currentRaidTopData, cb)}, warning);
}

void RaidManager::GetRaidListData(const Done& cb, const Refused& warning) {
  const auto receive = [this, cb](std::shared_ptr<proto::GetEventRaidListReceiveData> reply) {
    // The whole list is replaced, so an index from GetListIndex may no longer hold;
    // currentRaidInfo is a copy and isn't brought up to date.
    raidList = std::move(reply->infos);
    cb();
  };
  SocialsvProtoGen::Send(proto::GetEventRaidListSendData{EventTopId()}, {this, receive}, warning);
}

void RaidManager::GetRescueRaidListData(bool isListup, const Done& cb, const Refused& warning) {
  proto::GetEventRescueRaidListSendData request{.event_topid = EventTopId(), .is_list_up = {}};
  if (isListup) request.is_list_up = {1};
  const auto receive = [this, cb](std::shared_ptr<proto::GetEventRescueRaidListReceiveData> reply) {
    rescueList = std::move(reply->infos);
    cb();
  };
  SocialsvProtoGen::Send(request, {this, receive}, warning);
}

void RaidManager::GetResultEventRaid(const std::vector<int64_t>& raid_uniqids, const Done& cb, const Refused& warning) {
  SocialsvProtoGen::Send(proto::GetResultEventRaidSendData{raid_uniqids}, {this, KeepIn(resultRaidData, cb)}, warning);
}

// Looks only at the list in view as last received, so that has to be fetched first.
void RaidManager::GetAllResultEventRaid(const Done& cb, const Refused& warning) {
  std::vector<int64_t> waiting;
  const auto collect = [&waiting](const auto& list) {
    for (const auto& info : list) {
      if (info.raid.state == RaidBattleState::RewardWait) waiting.push_back(info.raid.raid_uniqid);
    }
  };
  isRescue ? collect(rescueList) : collect(raidList);
  GetResultEventRaid(waiting, cb, warning);
}

void RaidManager::GetRaidDamageRankingRewardInfo(const Done& cb, const Refused& warning) {
  // Cleared first, so that rewards of another raid don't stay when nothing is chosen or the server
  // refuses.
  rankingRewardInfo.clear();
  if (isRescue ? !currentRescueInfo : !currentRaidInfo) return cb();
  const proto::RaidInfo& raid = isRescue ? currentRescueInfo->raid : currentRaidInfo->raid;
  const auto receive = [this, cb](std::shared_ptr<proto::GetEventRaidDamageRankingRewardInfoReceiveData> reply) {
    rankingRewardInfo = std::move(reply->damage_rankings);
    cb();
  };
  SocialsvProtoGen::Send(proto::GetEventRaidDamageRankingRewardInfoSendData{raid.raidid, isRescue}, {this, receive},
                         warning);
}

void RaidManager::GetRaidRanking(int32_t event_top_id, const Done& cb, const Refused& warning) {
  SocialsvProtoGen::Send(proto::GetEventRaidRankingSendData{event_top_id}, {this, KeepIn(rankingData, cb)}, warning);
}

void RaidManager::GetDailyHighScoreList(int32_t event_top_id, const Done& cb, const Refused& warning) {
  SocialsvProtoGen::Send(proto::GetEventRaidDailyHighScoreListSendData{event_top_id},
                         {this, KeepIn(dailyHighScoreData, cb)}, warning);
}

// Battles

void RaidManager::StartEventRaid(int64_t raid_uniqid, const Started& cb, const Refused& warning) {
  // Drops the result of an earlier battle, so that it can't be taken for this one's.
  endBattleRaidData = nullptr;
  SocialsvProtoGen::Send(proto::StartEventRaidSendData{raid_uniqid, DeckManager::instance()->selectDeckID()}, cb,
                         warning);
}

void RaidManager::StartEventRaidRescue(int64_t raid_uniqid, const RescueStarted& cb, const Refused& warning) {
  endBattleRaidData = nullptr;
  // Built once, so each repeat sends the same raid and deck, even if another deck is selected in
  // between.
  const proto::StartEventRescueRaidSendData request{raid_uniqid, DeckManager::instance()->selectDeckID()};
  SendPatiently([request, cb](const Refused& refused) { SocialsvProtoGen::Send(request, cb, refused); }, warning);
}

void RaidManager::EndBattleEventRaid(const Done& cb, const Refused& warning) {
  const auto play = userPlayRaidInfo();
  if (!play || play->state != PlayRaidState::BattleEnd) return cb();
  if (!currentEventTopInfo) { // the game was started anew since
    // The event comes from the raid's own id: 1234567 is of type 1, so its event is 2345.
    currentEventTopInfo = FindRaidEvent(RaidId::GetEventTopID(play->raidid));
    isRescue = play->is_rescue_raid == 1;
  }
  endBattleRaidData = nullptr;
  SendPatiently(
      [this, cb](const Refused& refused) {
        SocialsvProtoGen::Send(proto::EndBattleEventRaidSendData(), {this, KeepIn(endBattleRaidData, cb)}, refused);
      },
      warning);
}

// refusals counts the busy answers so far. The second request follows without a pause, then the
// pauses grow from 0.5 to 4.5 seconds, so after 11 requests and 22.5 seconds of pauses the last
// refusal reaches warning. Any other code goes there at once.
void RaidManager::SendPatiently(const Request& request, const Refused& warning, int32_t refusals) {
  constexpr int32_t most = 10;
  request({this, [this, request, warning, refusals](int64_t code, const std::string& text) {
             const bool isBusy = SvErr(code) == SvErr::RaidNotLockRaidRescueBoardWarn;
             if (!isBusy || refusals == most) return warning(code, text);
             StartTask(SendLater(request, warning, refusals + 1));
           }});
}

// Takes request and warning by value: the coroutine outlives the call that starts it, and
// references could dangle across the co_await.
engine::Task<> RaidManager::SendLater(Request request, Refused warning, int32_t refusals) {
  constexpr double pause = 0.5;
  if (refusals > 1) co_await engine::UnscaledSeconds(pause * (refusals - 1));
  SendPatiently(request, warning, refusals);
}

void RaidManager::ChooseComebackDeck() {
  const auto play = userPlayRaidInfo();
  // A local, as a static method has no member isRescue to read; without a raid the deck for the
  // player's own raids is chosen.
  const bool isRescue = play && play->is_rescue_raid == 1;
  DeckManager::instance()->InitDeck(isRescue ? DeckType::EventRaidRescue : DeckType::EventRaid);
}
