// The cup of limited PvP. BattleRooms.cpp has its battles, those that the player sits at and those fought for them.
#include "servers/rules/LimitedPvp.h"

#include "records/methods/PvpAndRaids.h"
#include "servers/battle/Parties.h"
#include "servers/battle/Room.h"
#include "servers/rules/Decks.h"
#include "servers/rules/Missions.h"
#include "servers/rules/Opponents.h"
#include "servers/rules/Plays.h"

namespace servers {
namespace {

// Runs a player's part in the cup: the page, the start and end of a battle, and the history.
// Progress lives in turn.player->limited_pvp, with its rivals, scores and histories, while a
// running battle has a play record that StartLimitedPvp makes and EndLimitedPvp closes. The page,
// the start and the history call EnterLimitedPvp before they use the progress, and the end does so
// whenever it still finds the event. FindRival gives a pointer into the player's own list, so
// writes through it are kept. It is null for a stranger, and mustn't be held while the list
// changes.
LimitedPvpRival* FindRival(const SocialTurn& turn, int32_t userid) {
  auto& rivals = turn.player->limited_pvp.rivals;
  const auto rival = std::ranges::find(rivals, userid, &LimitedPvpRival::userid);
  return rival != rivals.end() ? &*rival : nullptr;
}

// Nobody ends a battle whose room is gone, as after a new start of the servers, and nobody opens one that was begun on
// an earlier day.
void ForgetLostBattle(SocialTurn& turn) {
  const auto play = FindPlay(turn, BattleType::LimitedPvp);
  if (!play || play->limited_pvp.empty()) return;
  const auto& battle = play->limited_pvp[0];
  // A battle with is_bstg set is not given up for want of a room; one without it is, once it has
  // begun.
  const bool isLost = play->state == PlayBattleContentState::BattleStart && battle.is_bstg.empty() &&
                      !turn.common.rooms.OfUser(turn.player->userid);
  const bool isOld = play->state == PlayBattleContentState::Start && !FindRival(turn, battle.vs_userid);
  // Without this the old play would stay, and StartLimitedPvp would refuse every further battle
  // because of it.
  if (isLost || isOld) EndPlay(turn, BattleType::LimitedPvp);
}

// The result of a day waits until the next battles: only then it is shown.
proto::GetEventLimitedPvpTopReceiveData GetLimitedPvpTop(SocialTurn& turn,
                                                         const proto::GetEventLimitedPvpTopSendData& request) {
  using enum EventLimitedPvpScheduleType;
  const LimitedPvpEvent event = OpenLimitedPvp(turn, request.event_topid);
  EnterLimitedPvp(turn, event);
  // This looks up the rival in the list as EnterLimitedPvp leaves it, so it has to come after that
  // call, and before the page is put together.
  ForgetLostBattle(turn);
  LimitedPvpProgress& progress = turn.player->limited_pvp;
  proto::GetEventLimitedPvpTopReceiveData reply{.data = TellLimitedPvp(turn, event), .result = {}};
  // Taking the mark also clears it, so the player is told of the lower rank once. The result below
  // is handed over in the same way, but stays stored during Matching and Summary.
  if (std::exchange(progress.is_rank_down, 0)) reply.data.is_rank_down = {1};
  const EventLimitedPvpScheduleType now = event.PeriodAt(turn.Now());
  if (now != Matching && now != Summary) reply.result = std::exchange(progress.result, {});
  return reply;
}

proto::StartEventLimitedPvpBattleReceiveData StartLimitedPvp(SocialTurn& turn,
                                                             const proto::StartEventLimitedPvpBattleSendData& request) {
  const LimitedPvpEvent event = OpenLimitedPvp(turn, request.event_topid);
  EnterLimitedPvp(turn, event);
  LimitedPvpRival* rival = FindRival(turn, request.battle_userid);
  const bool isTime = event.PeriodAt(turn.Now()) == EventLimitedPvpScheduleType::Battle;
  // This is an answer and not a refusal, as an old page can ask for it in good faith. It comes
  // before anything is counted or begun.
  if (!isTime || !rival) return {EventLimitedPvpBattleReason::TimeOver}; // the page still shows an earlier day
  if (FindPlay(turn, BattleType::LimitedPvp)) Refuse(SvErr::Generic, "前のバトルがまだ終わっていません。");
  LimitedPvpProgress& progress = turn.player->limited_pvp;
  // The rival is marked as fought, and the day's number goes up only if the mark was new. A second
  // battle against the same rival therefore costs nothing. If battlesADay were 5, the sixth new
  // rival would be refused.
  if (std::exchange(rival->is_fought, 1) && ++progress.battle_num > battlesADay) {
    Refuse(SvErr::LimitedPvpNotEnoughBattleCount);
  }
  ChooseDeck(turn, DeckType::Common, request.select_deckid, BattleType::LimitedPvp, request.event_topid);
  constexpr int32_t turns = 100; // parties that heal as much as they strike would keep the player for ever
  BeginPlay(turn, BattleType::LimitedPvp, request.event_topid,
            {.turn_max = turns,
             .conditions = RulesOf(turn, event.RoundAt(turn.Now())),
             .opponents = {OpponentOf(turn, *rival)}});
  // BeginPlay isn't given the rival, so a copy of the new play is completed and stored again.
  // ForgetLostBattle ignores a play whose limited_pvp is empty, and reads the flag by whether its
  // list is empty.
  auto play = *FindPlay(turn, BattleType::LimitedPvp);
  play.limited_pvp = {{rival->userid, request.is_bstg ? std::vector<int8_t>{1} : std::vector<int8_t>()}};
  turn.Put(play);
  return {};
}

// Builds the line of the history from the ended battle. EndLimitedPvp may still set eva_point to 0
// afterwards, when the battle doesn't count.
proto::EventLimitedPvpBattleHistoryInfoOne Report(const SocialTurn& turn, const EndedBattle& end,
                                                  const Opponent& opponent) {
  const FavoritePlace place = PlaceOf(turn.common.tables, WorkerType::EventLimitedPvp, end.contentid);
  proto::EventLimitedPvpBattleHistoryInfoOne report{.history_time = int32_t(end.end_time),
                                                    .game_result = end.game_result,
                                                    .eva_point = PointsOf(end),
                                                    .eva_pt_details = ScoresOf(end),
                                                    .reports = {{end.game_result}},
                                                    .my_user = {},
                                                    .vs_user = Introduce(turn, opponent, 1, place)};
  // If the player's own party isn't found, my_user stays empty and the rest of the report is still
  // made.
  if (const auto own = FindOpponent(turn, turn.player->userid, DeckType::Common)) {
    report.my_user = Introduce(turn, *own, 1, place);
  }
  return report;
}

// A battle that ended after its day counts for nothing. The day counts it also when nobody asks before the next one.
proto::EndEventLimitedPvpBattleReceiveData EndLimitedPvp(SocialTurn& turn,
                                                         const proto::EndEventLimitedPvpBattleSendData&) {
  LimitedPvpProgress& progress = turn.player->limited_pvp;
  const auto play = FindPlay(turn, BattleType::LimitedPvp);
  const auto event = play ? FindLimitedPvp(turn, play->battle_contentid) : std::nullopt;
  if (event) EnterLimitedPvp(turn, *event);
  // The terms and the end are fetched before EndPlay closes the play that they belong to. EndPlay
  // then runs whatever was found, so that a battle without a result doesn't block the next one.
  const BattleTerms terms = TermsOf(turn, BattleType::LimitedPvp);
  const auto end = TakeEnd(turn, BattleType::LimitedPvp);
  EndPlay(turn, BattleType::LimitedPvp);

  // This is what the client gets if the event, the end or the opponent is missing: the reason
  // Error and no result.
  proto::EndEventLimitedPvpBattleReceiveData reply{.reason = EventLimitedPvpBattleReason::Error,
                                                   .result = {},
                                                   .first_battle_userids = FoughtRivals(progress),
                                                   .battle_num = progress.battle_num};
  if (event && end && !terms.opponents.empty()) {
    const LimitedPvpRound& today = event->RoundAt(turn.Now());
    // The battle belongs to the round it was fought in, which may be an earlier day; today's
    // stands in if none is found.
    const LimitedPvpRound round = RoundOf(turn, *end).value_or(today);
    proto::EventLimitedPvpBattleHistoryInfo info{round.phase, round.day, Report(turn, *end, terms.opponents[0])};
    // This refers into info, so setting it to 0 also changes what the history and the reply show.
    // It mustn't be used after info is moved.
    int32_t& points = info.history.eva_point;
    LimitedPvpRival* rival = FindRival(turn, terms.opponents[0].userid);
    const bool isOfToday = round.start_time == today.start_time;
    // The rival has to be in the list only for a battle of today. For an earlier round it is
    // enough that the battle ended within it.
    const bool isInTime = round.Has(end->end_time) && (rival || !isOfToday);
    reply.reason = isInTime ? EventLimitedPvpBattleReason::None : EventLimitedPvpBattleReason::TimeOver;
    if (!isInTime) points = 0;
    reply.old_score = points; // an earlier day has counted them
    // A rival keeps the best score. After 300, a battle with 450 tells 300 as old and 450 as new;
    // a later one with 200 tells 450 for both.
    if (rival && isOfToday) reply.old_score = std::exchange(rival->score, std::max(rival->score, points));
    if (rival) reply.upd_score = rival->score;
    if (isInTime && end->end_time >= progress.start_time) { // not of the last cup
      // The newest battle goes to the front. Late battles and those of an earlier cup are neither
      // listed nor counted for missions, though the reply still shows them.
      progress.histories.insert(progress.histories.begin(), info);
      Count(turn, CompleteCountType::EventLimitedPvpBattleCount, play->battle_contentid);
      Count(turn, CompleteCountType::EventLimitedPvpTotalScore, play->battle_contentid, info.history.eva_point);
    }
    reply.result = {std::move(info)};
  }
  // The total is taken last, so that it includes the score raised above.
  reply.upd_total_score = TotalScore(progress);
  return reply;
}

proto::GetEventLimitedPvpBattleHistoryReceiveData GetLimitedPvpHistory(
    SocialTurn& turn, const proto::GetEventLimitedPvpBattleHistorySendData& request) {
  EnterLimitedPvp(turn, OpenLimitedPvp(turn, request.event_topid));
  return {turn.player->limited_pvp.histories};
}

// Requests reach the handlers through this list; the helpers above stay out of it.
const SocialMethods limitedPvp{answers<GetLimitedPvpTop>, answers<StartLimitedPvp>, answers<EndLimitedPvp>,
                               answers<GetLimitedPvpHistory>};

} // namespace
} // namespace servers
