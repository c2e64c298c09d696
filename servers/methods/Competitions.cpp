// Competitions: what there is to fight, the conditions that players set themselves, and the score.
#include "servers/rules/Competitions.h"

#include <set>

#include "game/arena/CompetitionUtility.h"
#include "records/SvErr.h"
#include "records/methods/Competitions.h"
#include "records/player/Cards.h"
#include "servers/rules/BossBonuses.h"
#include "servers/rules/Decks.h"
#include "servers/rules/Events.h"
#include "servers/rules/Missions.h"
#include "servers/rules/Plays.h"

namespace servers {
namespace {

// Those for training are always open.
void CheckIsOpen(const SocialTurn& turn, int32_t competitionid) {
  // A topid of 0 means the competition belongs to no event. The event lookup and the schedule test
  // are then skipped, but the competition itself must still exist.
  const int32_t event_topid = EventOfCompetition(competitionid);
  const auto event = event_topid != 0 ? FindEvent(turn, event_topid) : std::nullopt;
  // An event that cannot be found is answered like one whose main schedule is over, so the client
  // gets one and the same warning for both.
  if (event_topid != 0 && (!event || !IsRunning(turn, event->main_schedule))) Refuse(SvErr::EventScheduleEndWarn);
  if (!FindCompetition(turn, competitionid)) Refuse(SvErr::Generic, "その腕くらべはありません。");
}

// StartCompetition holds this cost against the limit and EndCompetition reports it, so both must
// get it from here. It covers the first team of the chosen common deck. Without a deck or a team
// it is 0, which passes a limit of 0 or more.
int32_t CostOfDeck(const SocialTurn& turn, int32_t competitionid) {
  const auto deck = ChosenDeck(turn, DeckType::Common);
  if (!deck || deck->decks.empty()) return 0;
  // The event's bonuses go into the cost. Where no event is found, the team is reckoned with an
  // empty list.
  const auto event = FindEvent(turn, EventOfCompetition(competitionid));
  return CostOfTeam(turn, event ? event->event_bonuses : std::vector<cache::EventBonusCache>(), deck->decks[0]);
}

proto::GetEventCompetitionTopReceiveData GetEventTop(SocialTurn& turn,
                                                     const proto::GetEventCompetitionTopSendData& request) {
  // The list depends on schedule, while CheckIsOpen depends on main_schedule. So the page can
  // still be shown when saving conditions or starting is already refused.
  const auto event = FindEvent(turn, request.event_topid);
  if (!event || event->competitions.empty() || !IsRunning(turn, event->schedule)) Refuse(SvErr::EventScheduleEndWarn);
  return {Competitions(turn, request.event_topid)};
}

proto::GetTrainingCompetitionTopReceiveData GetTrainingTop(SocialTurn& turn,
                                                           const proto::GetTrainingCompetitionTopSendData&) {
  // The 0 is the same "no event" value that CheckIsOpen tests for.
  return {Competitions(turn, 0)};
}

// One of each kind and element.
template <class Reply, class Request>
Reply SaveConditions(SocialTurn& turn, const Request& request) {
  CheckIsOpen(turn, request.competitionid);
  CompetitionProgress& progress = ProgressIn(*turn.player, request.competitionid);
  // The ids are stored before they are checked, because ChosenConditions is not handed them and
  // has to find them in the player's progress.
  progress.conditions = request.setting.ids;
  std::set<std::pair<BattleRegulationConditionType, ElementType>> kinds;
  for (const auto& condition : ChosenConditions(turn, BattleType::Competition, request.competitionid)) {
    kinds.emplace(condition.condType, condition.condElement);
  }
  // The set holds each pair of kind and element once. Three ids of which two share a pair give 2
  // against 3 and are refused. An id that yields no condition leaves the count short in the same
  // way.
  if (kinds.size() != request.setting.ids.size()) Refuse(SvErr::Generic, "その条件は選べません。");
  return {};
}

template <class Reply, class Request>
Reply StartCompetition(SocialTurn& turn, const Request& request) {
  CheckIsOpen(turn, request.competitionid);
  // The deck is chosen before the conditions are looked at, since CostOfDeck reads the chosen deck
  // and would otherwise weigh the former one.
  ChooseDeck(turn, DeckType::Common, request.select_deckid, BattleType::Competition, request.competitionid);
  for (const auto& condition : ChosenConditions(turn, BattleType::Competition, request.competitionid)) {
    const bool isLimit = condition.condType == BattleRegulationConditionType::DeckCostLimit;
    // A cost equal to the limit is allowed: with a limit of 40, a team of 40 may start and one of
    // 41 may not.
    if (isLimit && CostOfDeck(turn, request.competitionid) > condition.condValue)
      Refuse(SvErr::Generic, "パーティのコストが高すぎます。");
  }
  BeginPlay(turn, BattleType::Competition, request.competitionid);
  CompetitionProgress& progress = ProgressIn(*turn.player, request.competitionid);
  // The best score is kept aside before the battle can raise it, so that EndCompetition can tell
  // old from new. The score goes back to 0, so a battle that brings none doesn't show the last
  // one's.
  progress.old_high_score = progress.high_score;
  progress.score = 0;
  return {};
}

// The first victory's reward was given with it, and is told here.
template <class Reply, class Request>
Reply EndCompetition(SocialTurn& turn, const Request&) {
  Reply reply;
  const auto play = FindPlay(turn, BattleType::Competition);
  // The competition comes from the play that was begun, as the request is not read. Without a
  // play, or with an unknown competition, the reply stays empty and nothing is ended.
  const auto competition = play ? FindCompetition(turn, play->battle_contentid) : std::nullopt;
  if (!competition) return reply;
  EndPlay(turn, BattleType::Competition);
  const CompetitionProgress& progress = ProgressIn(*turn.player, competition->competitionid);
  proto::EndBattleCompetitionInfo& result = reply.result;
  result.old_high_score = progress.old_high_score;
  result.high_score = progress.high_score;
  result.high_score_rank = CompetitionUtility::GetScoreRank(progress.high_score, competition->score_ranks);
  result.score = progress.score;
  result.score_rank = CompetitionUtility::GetScoreRank(progress.score, competition->score_ranks);
  result.deck_cost = CostOfDeck(turn, competition->competitionid);
  result.detail = {competition->detail};
  // With an old best of 0 and a score of 1200 the rewards are told. Once StartCompetition has
  // copied 1200 into old_high_score, a later victory tells of none.
  if (progress.old_high_score == 0 && progress.score > 0) result.once_rewards = competition->once_rewards;
  const int32_t event_topid = EventOfCompetition(competition->competitionid);
  // Training ends here: it is not counted for an event and has no reason to be cancelled.
  if (event_topid == 0) return reply;
  // This comes before the schedule is tested, so a battle that outlasts the main schedule is still
  // counted.
  Count(turn, CompleteCountType::EventCompetitionPlayCount, event_topid);
  const auto event = FindEvent(turn, event_topid);
  if (event && !IsRunning(turn, event->main_schedule)) {
    // If the main schedule is over but the wider one still runs, the reason is EventHoldingEnd. If
    // both are over, it is EventEnd.
    result.cancel_reason = {IsRunning(turn, event->schedule) ? CompetitionCancelReason::EventHoldingEnd
                                                             : CompetitionCancelReason::EventEnd};
  }
  return reply;
}

// Event and training differ in their message types, so each template is listed twice. What else
// differs is decided by EventOfCompetition at run time.
const SocialMethods competitions{
    answers<GetEventTop>,
    answers<GetTrainingTop>,
    answers<SaveConditions<proto::SaveCompetitionConditionSettingReceiveData,
                           proto::SaveCompetitionConditionSettingSendData>>,
    answers<SaveConditions<proto::SaveTrainingCompetitionConditionSettingReceiveData,
                           proto::SaveTrainingCompetitionConditionSettingSendData>>,
    answers<
        StartCompetition<proto::StartBattleEventCompetitionReceiveData, proto::StartBattleEventCompetitionSendData>>,
    answers<StartCompetition<proto::StartBattleTrainingCompetitionReceiveData,
                             proto::StartBattleTrainingCompetitionSendData>>,
    answers<EndCompetition<proto::EndBattleEventCompetitionReceiveData, proto::EndBattleEventCompetitionSendData>>,
    answers<
        EndCompetition<proto::EndBattleTrainingCompetitionReceiveData, proto::EndBattleTrainingCompetitionSendData>>,
};

} // namespace
} // namespace servers
