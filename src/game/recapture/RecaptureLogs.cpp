/*
 * Fetches the guild's logs and rankings and prepares them for display. Both kinds of log go
 * through one request function, which fills the member it is handed after SortLogs has built the
 * rows. Rankings are kept as pointers into the server's answer, the history of days as a reversed
 * copy. Where the event or the map that a request needs is absent, the callback runs at once and
 * nothing is sent.
 */
#include <algorithm>
#include <map>

#include "data/time/UnixTime.h"
#include "data/utility/Utility.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/RecaptureBattle.h"
#include "records/player/Events.h"

// What the guild did, and how it stands among others.

void RecaptureBattleManager::SendGetEventRecaptureBattleLogAll(const Done& cb, const Refused& cb_warning) {
  // allStages goes to the server in place of a number and stays in the result, where IsAll
  // recognises it.
  SendGetEventRecaptureBattleLog(allStages, logAllData, cb, cb_warning);
}

void RecaptureBattleManager::SendGetEventRecaptureBattleLogStage(const Done& cb, const Refused& cb_warning) {
  SendGetEventRecaptureBattleLog(selectStageNo, logStageData, cb, cb_warning);
}

void RecaptureBattleManager::SendGetEventRecaptureBattleLog(int32_t stage_no, std::shared_ptr<const LogData>& log,
                                                            const Done& cb, const Refused& cb_warning) {
  // Emptied before the check, so that without a map the callback finds null and not an older log.
  log = nullptr;
  if (!topData || !recaptureBattleCache) return cb();
  const proto::GetEventRecaptureBattleLogSendData request{topData->recapture_battle.recapture_battleid, stage_no};
  SocialsvProtoGen::Send(request,
                         {this,
                          [this, stage_no, &log, cb](auto reply) {
                            // log is captured by reference and written when the answer comes, so
                            // it must be a member of this object and never a caller's local.
                            // stage_no is a copy: the player may choose another place meanwhile,
                            // and the result still names the one asked for.
                            const auto received = std::make_shared<LogData>();
                            received->stageNo = stage_no;
                            received->logData = std::move(reply);
                            // Has to come before the assignment, as log gives only const access
                            // afterwards.
                            SortLogs(*received);
                            log = received;
                            cb();
                          }},
                         cb_warning);
}

int32_t RecaptureBattleManager::DayOf(int64_t time) const {
  // Progress counts from 0, so the day of the start is day 1. The event must be there; SortLogs
  // checks that before it calls.
  return Utility::GetProgressDay(recaptureBattleCache->main_schedule.start_time, time) + 1;
}

// Begins with the oldest one: a place's gauge is the sum of all that came before.
void RecaptureBattleManager::SortLogs(LogData& log) const {
  auto& logs = log.logData->logs;
  // Sorted before any row is made: rows point at the entries, and moving those later would make
  // rows show the wrong ones. Being stable, it keeps the server's order for equal times.
  std::ranges::stable_sort(logs, std::greater(), &proto::RecaptureBattleLogInfo::time);
  if (logs.empty() || !recaptureBattleCache) return;
  std::vector<LogDetailData>& rows = log.logDetailList; // turned over at the end
  int32_t day = DayOf(logs.back().time);
  const auto closeDay = [&](int32_t next) {
    // Adds the heading of the day just finished, then moves on to next. It comes after that day's
    // rows, so the reversal puts it above them. With logs on days 1 and 3 and today being 3, the
    // rows are built as log 1, heading 1, log 3 and shown as log 3, heading 1, log 1. Day 2 had no
    // logs and gets no heading.
    if (day < next) rows.push_back({.day = std::exchange(day, next)});
  };
  std::map<int32_t, int32_t> gauges;
  for (auto one = logs.rbegin(); one != logs.rend(); ++one) {
    using enum LogDetailData::TYPE;
    closeDay(DayOf(one->time));
    // A place starts at 0 in the map, and each row takes the sum including its own gain: gains of
    // 30 and 20 show 30 and 50. The log pointer shares ownership of the whole answer, so a row
    // keeps its entry alive.
    LogDetailData row{.day = day, .log = {log.logData, &*one}, .gauge = gauges[one->number] += one->get_gauge};
    using Kind = RecaptureBattleDamageLogType;
    if (one->damage_log_type == Kind::DefeatAgain) row.type = DEFEAT_AGAIN;
    if (one->damage_log_type == Kind::Complete) row.type = COMPLETE;
    // A fight that gained nothing is shown as a mere challenge.
    if (one->damage_log_type == Kind::Damage) row.type = one->get_gauge < 1 ? CHALLENGE : DAMAGE;
    rows.push_back(std::move(row));
  }
  // The last day with logs gets its heading only if it is already past.
  closeDay(DayOf(UnixTime::Now()));
  std::ranges::reverse(rows);
}

void RecaptureBattleManager::SendGetEventRecaptureBattleRanking(const Done& cb, const Refused& cb_warning) {
  if (!topData || !recaptureBattleCache) return cb();
  // A kind of ranking that the answer lacks stays null.
  groupRankingInfo = totalRankingInfo = nullptr;
  const auto receive = [this, cb](std::shared_ptr<proto::GetEventRecaptureBattleRankingReceiveData> reply) {
    for (const proto::RankingInfo& ranking : reply->ranking_infos) {
      using enum RankingType;
      // Shares ownership of the answer while pointing at one ranking in it, so nothing is copied
      // and the answer lives as long as either member needs it.
      const std::shared_ptr<const proto::RankingInfo> shared(reply, &ranking);
      if (ranking.ranking_type == EventRecaptureBattleRankingGuildGroupDailyScore) groupRankingInfo = shared;
      if (ranking.ranking_type == EventRecaptureBattleRankingGuildTotalScore) totalRankingInfo = shared;
    }
    cb();
  };
  SocialsvProtoGen::Send(proto::GetEventRecaptureBattleRankingSendData{recaptureBattleCache->event_topid},
                         {this, receive}, cb_warning);
}

void RecaptureBattleManager::SendGetEventRecaptureBattleDailyGuildGroupRankingDays(const Done& cb,
                                                                                   const Refused& cb_warning) {
  groupHistoryList.clear();
  if (!recaptureBattleCache) return cb();
  using Request = proto::GetEventRecaptureBattleDailyGuildGroupRankingDetailSendData;
  SocialsvProtoGen::Send(Request{recaptureBattleCache->event_topid},
                         {this,
                          [this, cb](std::shared_ptr<Request::Reply> reply) {
                            // Copied back to front, as the list is to begin with the last day.
                            groupHistoryList.assign(reply->ranking_infos.rbegin(), reply->ranking_infos.rend());
                            cb();
                          }},
                         cb_warning);
}
