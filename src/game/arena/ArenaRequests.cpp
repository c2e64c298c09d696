/*
 * Sends the arena's requests and keeps their replies in the manager for the rest of the visit.
 * Send picks the request type by the current mode, and Keep builds the callback that stores a
 * reply before the caller hears of it. Each request remembers the visit it was made in where its
 * reply is stored; a late reply is dropped, yet the caller's callback still runs, so callers must
 * be ready for null data. Lists of opponents and checks for the end of a battle are also held back
 * by time, measured on the client's clock.
 */
#include <algorithm>
#include <utility>

#include "data/player/ServerConstants.h"
#include "data/tables/TextTables.h"
#include "engine/device/Clock.h"
#include "game/arena/ArenaManager.h"
#include "game/decks/DeckManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Arena.h"
#include "records/methods/Rooms.h"
#include "records/player/Battles.h"
#include "records/player/ServerConst.h"
#include "ui/navigation/PageManager.h"

namespace {

// No earlier time counts as passed. With since at 100 and 5 seconds to wait, 104.9 says no and 105
// says yes.
bool HasPassed(const std::optional<double>& since, double seconds) {
  return !since || engine::Clock::Current().RealTime() - *since >= seconds;
}

// Both arenas have the same methods.
template <class Usual, class OfTrinity, class... Fields>
void Send(const SocialsvProtoGen::RecvSuccessCallback<typename Usual::Reply>& success, const Refused& warning,
          Fields... fields) {
  // The mode is read when the request is sent. One callback serves both branches, so the two
  // request types must have the same reply type and take their fields in the same order.
  if (ArenaManager::instance()->mode == ArenaType::Trinity) {
    SocialsvProtoGen::Send(OfTrinity{fields...}, success, warning);
  } else {
    SocialsvProtoGen::Send(Usual{fields...}, success, warning);
  }
}

// Adds up the amounts, so 30 and 20 give 50. The type is that of the last reward, which fits only
// lists of a single currency; an empty list leaves 0 and the default type.
ArenaManager::TimeRewardData Sum(ArenaManager::TimeRewardType type, const std::vector<cache::RewardCommon>& rewards) {
  ArenaManager::TimeRewardData sum{.type = type};
  for (const cache::RewardCommon& reward : rewards) {
    sum.coin += reward.num;
    sum.rewardType = reward.type;
  }
  return sum;
}

std::string DefenceText(const proto::GetArenaTargetUserListReceiveData& reply,
                        const ArenaManager::TimeRewardData& defence) {
  // Text 13 takes the place of the usual one only when the defence rewards are finished and this
  // time brought nothing.
  if (reply.is_finish_defend_reward && defence.coin < 1) return Words("arena", 13);
  const int32_t money = ArenaManager::instance()->mode == ArenaType::Trinity ? 5 : 4; // also when they won nothing
  return Words("arena", 12, Words("arena", money), reply.defend_count, defence.coin, reply.now_rank);
}

} // namespace

template <class Reply>
engine::Callback<void(std::shared_ptr<Reply>)> ArenaManager::Keep(std::shared_ptr<Reply> ArenaManager::*slot,
                                                                  const Done& success) {
  return {this, [this, slot, success, visit = visit_](std::shared_ptr<Reply> reply) {
            // The visit was copied when the request was made. If Clear has run since, the slot
            // stays as the newer visit has it, but success is called all the same.
            if (visit == visit_) this->*slot = std::move(reply);
            success();
          }};
}

// Opponents

bool ArenaManager::isCanMatching() const {
  // Says no while a list is on its way, while the player's cards fight, and before the constants
  // are there. Otherwise the interval since the last list that arrived decides.
  const auto* of = ServerConstants();
  if (isSendMatching_ || isPlay() || !of) return false;
  return HasPassed(matchingTime_, mode == ArenaType::Trinity ? of->arena_trinity_matching_interval_sec
                                                             : of->arena_matching_interval_sec);
}

void ArenaManager::GetArenaTargetUserList(const Done& success, const Refused& warning) {
  // Too early isn't an error: the caller goes on at once with the list that is already there.
  if (!isCanMatching()) return success();
  // From here until the answer there is no list, so selectOpponentData gives null.
  targetUserListData.reset();
  isSendMatching_ = true;
  const auto isMeant = [this, visit = visit_] {
    // Only an answer to the same visit may reset the flag. Clear has already done so for an older
    // one, and a request of the new visit may be under way by now.
    if (visit == visit_) isSendMatching_ = false;
    return visit == visit_;
  };
  Send<proto::GetArenaTargetUserListSendData, proto::GetArenaTrinityTargetUserListSendData>(
      {this,
       [=, this](std::shared_ptr<proto::GetArenaTargetUserListReceiveData> reply) {
         // The list is taken in before success runs, so the caller can read it there.
         if (isMeant()) TakeOpponents(std::move(reply));
         success();
       }},
      {this, [=, this](int64_t code, const std::string& text) {
         // A refusal may tell that the season is closed or being summed up. It leaves
         // matchingTime_ alone, so it starts no new interval.
         if (isMeant()) UpdateArenaSeasonState(code);
         warning(code, text);
       }});
}

// Spreads a new list of opponents over the manager: what came in meanwhile, the schedules, the
// season and how the last one ended. The reply is moved away in the last line, so everything read
// from it must come before.
void ArenaManager::TakeOpponents(std::shared_ptr<proto::GetArenaTargetUserListReceiveData> reply) {
  matchingTime_ = engine::Clock::Current().RealTime();
  timeRewardDataList.clear();
  if (reply->time_rewards) {
    timeRewardDataList.push_back(Sum(TimeRewardType::Time, *reply->time_rewards));
    timeRewardDataList.back().msg = Words("arena", 11);
  }
  if (reply->defend_count > 0) {
    timeRewardDataList.push_back(Sum(TimeRewardType::Defend, reply->defend_rewards));
    // The text names the sum, so it can be made only after the entry has been added up.
    timeRewardDataList.back().msg = DefenceText(*reply, timeRewardDataList.back());
  }
  arenaSchedule = reply->open_sched;
  arenaSummarySchedule = reply->summary_sched;
  // Must be set before the block below, which takes the name of the new season from it.
  seasonid = reply->seasonid;
  if (mode == ArenaType::Normal && !reply->before_result.empty()) {
    const proto::ArenaBeforeResult& before = reply->before_result.front();
    arenaGroupRewardData = std::make_shared<ArenaGroupRewardData>(ArenaGroupRewardData{
        GetArenaSeasonName(before.seasonid), before.best_rank, before.rank, GetArenaSeasonName(seasonid)});
  }
  // Both share one reply. When targetUserListData is reset for the next request or visit,
  // stageData still holds it for the stage.
  stageData[mode] = targetUserListData = std::move(reply);
}

void ArenaManager::LockArenaTargetUser(int32_t userid, const engine::Callback<void(bool isLocked)>& success,
                                       const Refused& warning) {
  Send<proto::LockArenaTargetUserSendData, proto::LockArenaTrinityTargetUserSendData>(
      {this, [success](std::shared_ptr<proto::LockArenaTargetUserReceiveData> reply) { success(reply->is_lock != 0); }},
      warning, userid);
}

void ArenaManager::UnLockArenaTargetUser(ArenaType arena) {
  const auto record = userArenaInfo(arena);
  PageManager* pages = PageManager::instance().Get();
  // Once the record shows a battle, running or ended, the opponent is no longer given back.
  // Without a record the request is sent.
  if (!pages || (record && record->play_state != PlayArenaState::None)) return;
  const Refused tell(pages, [pages](int64_t, const std::string& text) { pages->OpenSystemMessage(text); });
  if (arena == ArenaType::Trinity) {
    SocialsvProtoGen::Send(proto::UnLockArenaTrinityTargetUserSendData(), {pages, [](auto) {}}, tell);
  } else {
    SocialsvProtoGen::Send(proto::UnLockArenaTargetUserSendData(), {pages, [](auto) {}}, tell);
  }
}

engine::Hold ArenaManager::KeepOpponent() const {
  // The arena is copied now, because the manager may be on a visit to the other one when the hold
  // is let go.
  return engine::Hold(engine::Callback<void()>(this, [arena = mode] { UnLockArenaTargetUser(arena); }));
}

// Battles

void ArenaManager::StartBattleArena(const Done& success, const Refused& warning) {
  const auto opponent = selectOpponentData();
  // Without a chosen opponent nothing is sent and neither callback runs.
  if (!opponent) return;
  Send<proto::StartBattleArenaSendData, proto::StartBattleArenaTrinitySendData>(
      {success.Owner(), [success](auto) { success(); }}, warning, opponent->battle_user.userid,
      DeckManager::instance()->selectDeckID());
}

void ArenaManager::GetArenaBattleUser(const Done& success, const Refused& warning) {
  arenaBattleUserData.reset();
  Send<proto::GetArenaBattleUserSendData, proto::GetArenaTrinityBattleUserSendData>(
      Keep(&ArenaManager::arenaBattleUserData, success), warning);
}

void ArenaManager::BackstageCheckResult(const Done& checked, const Refused& warning) {
  constexpr double interval = 5;
  if (!isPlay()) {
    // With no battle running there is nothing to ask: checked runs if a result is waiting, and
    // otherwise nothing happens.
    if (isBattleEnd()) checked();
    return;
  }
  // Each arena has its own time, which Clear doesn't touch, so leaving and coming back doesn't
  // shorten the interval. The first use creates an empty one, which lets the check through.
  std::optional<double>& checkTime = checkTimes_[mode];
  if (!HasPassed(checkTime, interval)) return;
  // Taken when sending, so a refused or slow check also waits the 5 seconds before the next.
  checkTime = engine::Clock::Current().RealTime();
  const auto answered = [checked](auto) { checked(); };
  SocialsvProtoGen::Send(proto::BackstageCheckResultActionsvRoomSendData{worker_type()}, {this, answered}, warning);
}

void ArenaManager::EndBattleArena(const Done& success, const Refused& warning) {
  const auto ended = [this, success] {
    // Runs after Keep has stored the reply. A battle without history leaves nothing to show, so
    // the flag stays off.
    isResult = endBattleData && !endBattleData->history.empty();
    success();
  };
  Send<proto::EndBattleArenaSendData, proto::EndBattleArenaTrinitySendData>(
      Keep(&ArenaManager::endBattleData, {this, ended}), warning);
}

// What can be looked at

void ArenaManager::GetArenaTopRanking(const Done& success, const Refused& warning) {
  rankingData.reset();
  Send<proto::GetArenaTopRankingSendData, proto::GetArenaTrinityTopRankingSendData>(
      Keep(&ArenaManager::rankingData, success), warning);
}

void ArenaManager::GetArenaRewardDetail(const Done& success, const Refused& warning) {
  // The details are kept until Clear, so a second call in the same visit answers at once.
  if (rewardDetailData) return success();
  const auto sort = [this, success] {
    // Null if a new visit began before the answer came, as Keep didn't store it then.
    if (rewardDetailData) {
      std::ranges::sort(rewardDetailData->arena_daily_rewards, {}, &cache::ArenaDailyReward::id);
      std::ranges::sort(rewardDetailData->arena_all_time_best_rank_rewards, {}, &cache::ArenaBestRankReward::id);
    }
    success();
  };
  Send<proto::GetArenaRewardDetailSendData, proto::GetArenaTrinityRewardDetailSendData>(
      Keep(&ArenaManager::rewardDetailData, {this, sort}), warning);
}

void ArenaManager::GetArenaBattleHistory(const Done& success, const Refused& warning) {
  historyData.reset();
  Send<proto::GetArenaBattleHistorySendData, proto::GetArenaTrinityBattleHistorySendData>(
      Keep(&ArenaManager::historyData, success), warning);
}

// What gems buy

void ArenaManager::ShortcutArenaPlayInterval(const Done& success, const Refused& warning) {
  // The price the client reckons with goes along with the request; it is 0 while the constants are
  // absent.
  Send<proto::ShortcutArenaPlayIntervalSendData, proto::ShortcutArenaTrinityPlayIntervalSendData>(
      {this, [success](auto) { success(); }}, warning, needPayCountShortcutArenaPlayInterval());
}

void ArenaManager::HealArenaPlayCount2(const engine::Callback<void(HealArenaPlayCountCancelReason reason)>& success,
                                       const Refused& warning) {
  using enum HealArenaPlayCountCancelReason;
  const auto healed = [success](std::shared_ptr<proto::HealArenaPlayCountReceiveData> reply) {
    // An empty list means that the heal went through; otherwise the first reason is passed on,
    // still by way of success and not of warning.
    success(reply->cancel_reason.empty() ? None : reply->cancel_reason[0]);
  };
  Send<proto::HealArenaPlayCountSendData, proto::HealArenaTrinityPlayCountSendData>({this, healed}, warning,
                                                                                    needPayCountHealPlayCount());
}
