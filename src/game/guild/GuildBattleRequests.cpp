// What the manager of the guild's battles asks of the server.
#include <algorithm>

#include "data/player/UserAccount.h"
#include "data/tables/TextTables.h"
#include "game/guild/GuildBattleManager.h"
#include "game/guild/GuildRequests.h"
#include "records/SvErr.h"
#include "records/methods/GuildBattle.h"
#include "records/methods/Guilds.h"
#include "settings/OutGameSettings.h"

namespace {

// Keeps the reply and hands it on.
template <class Request, class Reply>
void Ask(const Request& request, std::shared_ptr<const Reply>& kept, const GuildBattleManager::Taker<Reply>& cb,
         const Refused& cb_warning) {
  // kept is captured by reference, so it has to outlive the request; the callers here all pass a
  // field of the manager. cb is copied, since the caller's own may be gone when the reply comes.
  const auto take = [&kept, cb](const std::shared_ptr<Reply>& reply) {
    // Stored before cb runs, so that the callback can already read the field.
    kept = reply;
    cb(reply);
  };
  GuildRequests::SendOnce(GuildBattleManager::instance().Get(), request, take, cb_warning);
}

} // namespace

// The page, what has happened there, and in a league how the guilds stand; a league's page opens without that, too.
void GuildBattleManager::SendGetGuildBattleTop(int32_t event_topid,
                                               const Taker<proto::GetEventGuildBattleTopReceiveData>& cb,
                                               const Refused& cb_warning) {
  // On the way home nothing is sent and neither callback is called.
  if (GuildRequests::IsGoingHome()) return;
  // Comes before the requests, because the damage log and the ranking take their event from
  // EventTopId(), not from event_topid.
  SetEventTopCache(event_topid);
  // KeepFromHome() is called here, before anything is sent. What it returns is copied from lambda
  // to lambda, and so is held until the last callback of the chain is gone.
  const auto taken = [=, this, stays = GameManager::KeepFromHome()](const auto& reply) {
    const auto logged = [=, this] {
      if (mode() != Mode::League) return cb(reply);
      // Answer and refusal both end in cb with the page's reply. A refused ranking only leaves
      // rankingInfo as it was.
      SendGetGuildBattleRankingGuild({this, [cb, reply, stays](const auto&) { cb(reply); }},
                                     {this, [cb, reply, stays](int64_t, const std::string&) { cb(reply); }});
    };
    // A refusal here goes to cb_warning, although guildBattleTopData has been replaced by then.
    SendGetGuildBattleDamageLog({this, logged}, cb_warning);
  };
  // Wrapped up because it runs either at once or after the end of the last battle has been
  // settled.
  const Done ask(this, [=, this] {
    Ask(proto::GetEventGuildBattleTopSendData{event_topid}, guildBattleTopData, {this, taken}, cb_warning);
  });
  // A battle whose end was refused counts first: the next one would take its place. Refused again, it waits on.
  const auto refused = [=](int64_t code, const std::string& text) {
    // Only GuildNotLockWarn holds the page back; after another refusal the page is asked for all
    // the same.
    SvErr(code) == SvErr::GuildNotLockWarn ? cb_warning(code, text) : ask();
  };
  isBattleEnd() ? SendEndBattleEventGuildBattle(ask, {this, refused}, 1) : ask();
}

void GuildBattleManager::SendGetGuildBattleDamageLog(const Done& cb, const Refused& cb_warning) {
  // Emptied before asking, so that neither the wait nor a refusal leaves old rows standing.
  damageLog = {};
  const auto take = [this, cb](const auto& reply) {
    // The player's id goes along because their own battle starts aren't listed.
    damageLog.Read(reply->lists, TodayCount(), UserAccount::instance()->userID());
    cb();
  };
  GuildRequests::SendOnce(this, proto::GetEventGuildBattleDamageLogSendData{EventTopId()}, take, cb_warning);
}

// A battle

void GuildBattleManager::SendUseTicketEventGuildBattle(const Taker<proto::UseTicketEventGuildBattleReceiveData>& cb,
                                                       const Refused& cb_warning) {
  GuildRequests::SendOnce(this, proto::UseTicketEventGuildBattleSendData{EventTopId()}, cb, cb_warning);
}

// The boss is taken from selectEnemyCardId, which has to be set before the call. Nothing of the
// reply is passed on; cb only hears that it came.
void GuildBattleManager::SendSelectEventGuildBattleEnemy(const Done& cb, const Refused& cb_warning) {
  const auto take = [cb](const auto&) { cb(); };
  GuildRequests::SendOnce(this, proto::SelectEventGuildBattleEnemySendData{EventTopId(), selectEnemyCardId}, take,
                          cb_warning);
}

void GuildBattleManager::SendStartBattleEventGuildBattle(const Taker<proto::StartBattleEventGuildBattleReceiveData>& cb,
                                                         const Refused& cb_warning) {
  Ask(proto::StartBattleEventGuildBattleSendData{EventTopId()}, questStartData, cb, cb_warning);
}

// The title waits for the answer: it hears, too, when the guild stays locked.
void GuildBattleManager::SendEndBattleEventGuildBattle(const Done& success, const Refused& warning,
                                                       int32_t send_count) {
  if (GuildRequests::IsGoingHome()) return;
  const auto take = [this, success](const std::shared_ptr<proto::EndBattleEventGuildBattleReceiveData>& reply) {
    // The result is kept even when the player is being led home; only success is left out then.
    endBattleData = reply;
    isResultNew = true;
    if (!GuildRequests::IsGoingHome()) success();
  };
  const auto refused = [=, this](int64_t code, const std::string& text) {
    if (code != int64_t(SvErr::GuildNotLockWarn)) return warning(code, text);
    // send_count includes the attempt just refused. With a limit of 3 and a first call with 1, the
    // refusals of attempts 1 and 2 send again, and that of attempt 3 ends in warning: three
    // requests in all. With a limit of 1 the first refusal is final.
    if (send_count >= OutGameSettings::Current().guildSettings.contenLockWarnResendCount) {
      return warning(code, Words("guild_lock_warn", 1));
    }
    // Sent again at once, without a pause. The check at the top applies to each attempt, so a
    // chain that meets the way home stops without a callback.
    SendEndBattleEventGuildBattle(success, warning, send_count + 1);
  };
  SocialsvProtoGen::Send(proto::EndBattleEventGuildBattleSendData(), {this, take}, {this, refused});
}

// What helps there, and what it brings

void GuildBattleManager::SendGetEventGuildBattleBonus(const Taker<proto::GetEventGuildBattleBonusReceiveData>& cb,
                                                      const Refused& cb_warning) {
  Ask(proto::GetEventGuildBattleBonusSendData{EventTopId()}, countBonuses, cb, cb_warning);
}

void GuildBattleManager::SendGetEventGuildBattleElementBonus(
    const Taker<proto::GetEventGuildBattleElementBonusReceiveData>& cb, const Refused& cb_warning) {
  Ask(proto::GetEventGuildBattleElementBonusSendData{EventTopId()}, elementBonusData, cb, cb_warning);
}

void GuildBattleManager::SendGetEventGuildBattleRewardDetail(
    const Taker<proto::GetEventGuildBattleRewardDetailReceiveData>& cb, const Refused& cb_warning) {
  GuildRequests::SendOnce(this, proto::GetEventGuildBattleRewardDetailSendData{EventTopId()}, cb, cb_warning);
}

// Rankings

void GuildBattleManager::SendGetGuildBattleRankingGuild(const Taker<proto::GetEventGuildBattleRankingReceiveData>& cb,
                                                        const Refused& cb_warning) {
  // GetRankingInfo() and GetLeagueGroupInfo() read what is kept here, and find nothing before the
  // first reply.
  Ask(proto::GetEventGuildBattleRankingSendData{EventTopId()}, rankingInfo, cb, cb_warning);
}

// Pages gather in rankingUserList. index isn't part of the request; it only tells whether the
// reply starts the list anew or continues it.
void GuildBattleManager::SendGetEventGuildBattleRankingUserList(RankingType ranking_type, int32_t day, int32_t index,
                                                                const Done& cb, const Refused& cb_warning) {
  const auto take = [=, this](const std::shared_ptr<proto::GetEventGuildBattleRankingUserListReceiveData>& reply) {
    // Cleared on the reply and not when asking, so the former list stays up during the wait and
    // after a refusal.
    if (index == 0) rankingUserList.clear();
    std::ranges::copy(reply->ranking_users, std::back_inserter(rankingUserList));
    cb();
  };
  const proto::GetEventGuildBattleRankingUserListSendData request{
      .event_topid = EventTopId(), .ranking_type = ranking_type, .day = day};
  GuildRequests::SendOnce(this, request, take, cb_warning);
}

void GuildBattleManager::SendGetGuildBattleDailyGroupRanking(
    const Taker<proto::GetEventGuildBattleDailyGuildGroupRankingDetailReceiveData>& cb, const Refused& cb_warning) {
  Ask(proto::GetEventGuildBattleDailyGuildGroupRankingDetailSendData{EventTopId()}, dailyGroupRankingData, cb,
      cb_warning);
}

void GuildBattleManager::SendGetPlayRankingGuild(int64_t guildid, const Done& success, const Refused& warning) {
  // Emptied first, so that another guild's data can't be taken for this one's; null means that the
  // reply hasn't come.
  playRankingGuildData = nullptr;
  Ask(proto::GetPlayRankingGuildSendData{guildid}, playRankingGuildData, {this, [success](const auto&) { success(); }},
      warning);
}

// Differs from SendGetPlayRankingGuild() in that it is sent quietly and takes no handler for a
// refusal. After one, success isn't called and playRankingGuildData stays null.
void GuildBattleManager::LoadAheadPlayRankingGuild(int64_t guildid, const Done& success) {
  playRankingGuildData = nullptr;
  const auto take = [this, success](const auto& reply) {
    playRankingGuildData = reply;
    success();
  };
  SocialsvProtoGen::SendQuietly(proto::GetPlayRankingGuildSendData{guildid}, {this, take});
}

void GuildBattleManager::SendGetRankingGuild(RankingType type, int32_t ranking_id, int32_t rank_min,
                                             const Taker<proto::GetRankingGuildReceiveData>& success,
                                             const Refused& warning) {
  const auto take = [=, this](const std::shared_ptr<proto::GetRankingGuildReceiveData>& reply) {
    // A page from the top starts the list anew, a later one is appended: rank_min 1 clears, 51
    // adds to what is there. Nothing is compared, so asking twice for a later page lists its
    // guilds twice.
    if (rank_min <= 1) rankingLogList.clear();
    std::ranges::copy(reply->ranking_users, std::back_inserter(rankingLogList));
    success(reply);
  };
  GuildRequests::SendOnce(this, proto::GetRankingGuildSendData{type, ranking_id, rank_min}, take, warning);
}
