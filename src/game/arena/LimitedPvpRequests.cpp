/*
 * Sends the requests of the cup and puts the replies where the pages read them. A battle goes from
 * StartEventLimitedPvpBattle to EndEventLimitedPvpBattle, and the player's open battle record
 * tells how far it has come, so one that was interrupted can be taken up or ended first. Replies
 * are stored before the caller's callback runs, so the callback already sees the new state.
 * TakeEnd then brings the info that TakeTop stored up to date without another request for the top.
 */
#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/TextTables.h"
#include "game/arena/LimitedPvpManager.h"
#include "game/home/UserManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/data/PvpAndRaids.h"
#include "records/methods/PvpAndRaids.h"
#include "records/player/Battles.h"
#include "ui/navigation/PageManager.h"

namespace {

int32_t UserIdOf(const proto::EventLimitedPvpBattleUser& user) {
  return user.b.battle_user.userid;
}

std::shared_ptr<proto::UserPlayBattleContentInfo> OpenBattle() {
  return DiffResultDataManagerGen::Current().user_play_battle_content().Find(BattleType::LimitedPvp);
}

} // namespace

bool LimitedPvpManager::IsOpenBackGround() {
  const auto battle = OpenBattle();
  if (!battle || battle->state == PlayBattleContentState::None || battle->limited_pvp.empty()) return false;
  const auto& flag = battle->limited_pvp.front().is_bstg;
  // The flag is optional, and an absent one means that the player fights the battle themselves.
  return !flag.empty() && flag.front() != 0;
}

std::optional<int32_t> LimitedPvpManager::BegunOpponentIndex() const {
  const auto battle = OpenBattle();
  const bool isBegun = battle && battle->state == PlayBattleContentState::Start && !battle->limited_pvp.empty();
  // The server knows the opponent by user id but the pages by place in the list, so the list must
  // have been loaded before this can answer.
  if (!isBegun || !eventLimitedPvpInfo) return std::nullopt;
  const auto& users = eventLimitedPvpInfo->users;
  const auto opponent = std::ranges::find(users, battle->limited_pvp.front().vs_userid, &UserIdOf);
  return opponent != users.end() ? std::optional(int32_t(opponent - users.begin())) : std::nullopt;
}

bool LimitedPvpManager::IsAwaitingEnd() {
  using enum PlayBattleContentState;
  const auto battle = OpenBattle();
  // A battle in BattleEnd waits whoever fought it. One in BattleStart waits only if its background
  // flag is set, and one in Start never does, as it was not opened yet.
  return battle && (battle->state == BattleEnd || (battle->state != Start && IsOpenBackGround()));
}

void LimitedPvpManager::GetEventLimitedPvpTop(int32_t event_topid, const TopCallback& success, const Refused& warning) {
  // Cleared before asking, so that no page shows the old standing meanwhile. If the server
  // refuses, it stays null.
  eventLimitedPvpInfo.reset();
  const auto take = [this, event_topid, success](std::shared_ptr<proto::GetEventLimitedPvpTopReceiveData> reply) {
    selectEventTopid = event_topid;
    TakeTop(reply);
    success(reply);
  };
  SocialsvProtoGen::Send(proto::GetEventLimitedPvpTopSendData{event_topid}, {this, take}, warning);
}

void LimitedPvpManager::TakeTop(std::shared_ptr<proto::GetEventLimitedPvpTopReceiveData> reply) {
  top_ = std::move(reply);
  // This points into the reply instead of copying it, so what TakeEnd changes through it changes
  // top_->data as well.
  eventLimitedPvpInfo = {top_, &top_->data};
  const auto own = std::ranges::find(top_->data.users, UserManager::instance()->userID(), &UserIdOf);
  if (own != top_->data.users.end()) playerOpponentData = User(top_, &*own);
}

void LimitedPvpManager::StartEventLimitedPvpBattle(int32_t deckid, bool isBackground,
                                                   const engine::Callback<void(bool isBackground)>& started,
                                                   const Refused& warning, const Done& failed) {
  using enum PlayBattleContentState;
  const auto opponent = selectOpponentData();
  if (!opponent) return failed();
  const auto open = OpenBattle();
  // The battle that the server has already goes on, and the deck and opponent chosen now are not
  // sent. The caller hears how that battle is played, which may differ from the isBackground
  // passed in.
  if (open && (open->state == Start || open->state == BattleStart)) return started(IsOpenBackGround());

  // The opponent's id is copied now, because the request may go out only after the end of the last
  // battle was answered, and the choice could have changed by then.
  const auto start = [=, this, userid = UserIdOf(*opponent)] {
    const auto answered = [=](std::shared_ptr<proto::StartEventLimitedPvpBattleReceiveData> reply) {
      // A refusal for reasons of the round arrives as an ordinary reply with a reason, not through
      // warning.
      if (reply->reason == EventLimitedPvpBattleReason::None) return started(isBackground);
      const auto leave = [failed] {
        failed();
        ChangeToTop();
      };
      PageManager::instance()->OpenSystemMessage(Words("limited_pvp_timeover_caution", 1), {this, leave});
    };
    SocialsvProtoGen::Send(
        proto::StartEventLimitedPvpBattleSendData{selectEventTopid, int16_t(deckid), isBackground, userid},
        {this, answered}, warning);
  };
  // The end of the last one never reached the server.
  if (open && open->state == BattleEnd) return EndEventLimitedPvpBattle({this, start}, warning);
  start();
}

void LimitedPvpManager::EndEventLimitedPvpBattle(const Done& success, const Refused& warning) {
  endEventLimitedPvpBattleData.reset(); // a refused one has no result, and surely not the last one's
  const auto take = [this, success](std::shared_ptr<proto::EndEventLimitedPvpBattleReceiveData> reply) {
    TakeEnd(std::move(reply));
    success();
  };
  SocialsvProtoGen::Send(proto::EndEventLimitedPvpBattleSendData(), {this, take}, warning);
}

void LimitedPvpManager::TakeEnd(std::shared_ptr<proto::EndEventLimitedPvpBattleReceiveData> reply) {
  endEventLimitedPvpBattleData = std::move(reply);
  // The reply is kept even when the standing isn't loaded, since GetBattleResult and
  // GetCancelReason need nothing else.
  if (!eventLimitedPvpInfo) return;
  const auto& end = *endEventLimitedPvpBattleData;
  proto::EventLimitedPvpInfo& info = *eventLimitedPvpInfo;
  // Without a result no opponent's score changes, but the counts and the total below are taken
  // over anyway.
  if (!end.result.empty()) {
    const auto fought = std::ranges::find(info.users, end.result.front().history.vs_user.buser.userid, &UserIdOf);
    if (fought != info.users.end()) fought->my_score = end.upd_score;
  }
  info.battle_num = end.battle_num;
  info.first_battle_userids = end.first_battle_userids;
  info.day_total_score = end.upd_total_score;
}

void LimitedPvpManager::GetEventLimitedPvpBattleHistory(int32_t event_topid, const HistoryCallback& success,
                                                        const Refused& warning) {
  // Nothing of the history is kept here; the reply goes straight to the caller.
  SocialsvProtoGen::Send(proto::GetEventLimitedPvpBattleHistorySendData{event_topid}, success, warning);
}
