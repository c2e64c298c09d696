/*
 * Runs a competition in phases and days, in which the player is up against three drawn rivals a
 * day and climbs through classes. Scores from battles decide the places of a day, the places bring
 * win points, and these lead to another class when a phase ends. All state is in the player's
 * limited_pvp and is brought up to date on entry: first the last day is settled, then its phase,
 * then a new cup or day begins. The rivals play no battles; their scores are worked out from a
 * stored goal and the time that has passed.
 */
#include "LimitedPvp.h"

#include <algorithm>
#include <map>
#include <ranges>

#include "data/tables/BattleTables.h"
#include "servers/battle/Parties.h"
#include "servers/rules/Competitions.h"
#include "servers/rules/Days.h"
#include "servers/rules/Decks.h"
#include "servers/rules/Events.h"
#include "servers/rules/Goods.h"
#include "servers/rules/Missions.h"
#include "servers/rules/Opponents.h"
#include "servers/rules/People.h"
#include "servers/rules/Plays.h"

namespace servers {
namespace {

using Rank = EventLimitedPvpRank;
constexpr WorkerType worker = WorkerType::EventLimitedPvp;

// The rows are grouped by the name of the class. Several rows may share a place, and each of them
// then adds a reward.
struct ClassReward {
  int32_t points = 0; // that lead out of the class, in each of its rows
  int32_t place = 0;
  RewardType type{};
  int32_t id = 0;
  int32_t num = 0;
  DESCRIBE(ClassReward, points, place, type, id, num)
};
using ClassContainer = NotValueKeyContainerBase<GroupRow<std::string, ClassReward>>;
const TableClass<ClassContainer> classes("limitedpvp");

struct PlacePoints {
  int32_t key = 0;
  int32_t points = 0;
  DESCRIBE(PlacePoints, key, points)
};
using PlacePointsContainer = IntKeyContainerBase<PlacePoints>;
const TableClass<PlacePointsContainer> placePoints("limitedpvppoints");

// Both steps stop at the ends: above S is S, and below D is D.
Rank Above(Rank rank) {
  return Rank(std::min(int32_t(rank) + 1, int32_t(Rank::S)));
}
Rank Below(Rank rank) {
  return Rank(std::max(int32_t(rank) - 1, int32_t(Rank::D)));
}

std::vector<ClassReward> RowsOf(const SocialTurn& turn, Rank rank) {
  const auto group = turn.Table<ClassContainer>().Get(std::string(engine::EnumName(rank)));
  return group ? group->container.items : std::vector<ClassReward>();
}

int32_t PointsOutOf(const SocialTurn& turn, Rank rank) {
  const auto rows = RowsOf(turn, rank);
  // The points stand in each row of the class, so the first one is enough. A class without rows
  // gives 0.
  return rows.empty() ? 0 : rows[0].points;
}

std::vector<cache::RewardSimple> RewardsOfPlace(const SocialTurn& turn, Rank rank, int32_t place, bool isLastPhase) {
  std::vector<cache::RewardSimple> rewards;
  for (const ClassReward& row : RowsOf(turn, rank)) {
    if (row.place == place) rewards.push_back(RewardOf(row.type, row.id, row.num * (isLastPhase ? 2 : 1)));
  }
  return rewards;
}

// Where the points of a phase lead.
struct Climb {
  Rank rank{};
  int32_t rest = 0;   // points beyond what led there
  int32_t needed = 0; // in all for the class above; 0 in the highest one
};
Climb ClimbFrom(const SocialTurn& turn, Rank rank, int32_t points) {
  // With 10 points out of D, 20 out of the next class and 30 out of the one after, 35 points from
  // D leave 25, then 5, and end two classes up. needed has grown from 10 to 60 by then: it counts
  // from the first class, as the points do, while rest counts from the class reached.
  Climb climb{rank, points, PointsOutOf(turn, rank)};
  // The test for S ends the loop at the top, where Above would give the same class again. A class
  // that asks for 0 points is passed at once.
  while (climb.rank < Rank::S && climb.rest >= PointsOutOf(turn, climb.rank)) {
    climb.rest -= PointsOutOf(turn, climb.rank);
    climb.rank = Above(climb.rank);
    climb.needed += PointsOutOf(turn, climb.rank);
  }
  if (climb.rank == Rank::S) climb.needed = 0;
  return climb;
}

// The group

// What the rivals of a class have: in the lower ones somewhat less than the player, in the higher ones more.
double RivalPower(const SocialTurn& turn, Rank rank) {
  // The number of the class picks its share, so a class added to the enum needs an entry here. A
  // player with power 10000 meets about 10500 where the share is 1.05.
  constexpr double shares[] = {0.9, 0.9, 0.95, 1, 1.05, 1.1};
  int32_t own = 0;
  for (const DeckType type : {DeckType::EventLimitedPvpDefence, DeckType::Common}) {
    // The stronger of the two decks counts, so a weak defence doesn't bring weak rivals.
    if (const auto player = FindOpponent(turn, turn.player->userid, type)) own = std::max(own, PowerOf(turn, *player));
  }
  return own * shares[size_t(rank)];
}

// How grown the rival's cards must be for that power.
int32_t GrowthFor(const SocialTurn& turn, Opponent rival, double power) {
  const auto growths = std::views::iota(1, 80);
  const auto isWeaker = [&](int32_t growth) {
    rival.rank = growth;
    return PowerOf(turn, rival) < power;
  };
  // This halves the range at each step and so relies on power never falling as growth rises. If 35
  // is the first growth that is strong enough, its index is 34 and the result 35. If even 79 is
  // too weak, the result is 80.
  return 1 + int32_t(std::ranges::partition_point(growths, isWeaker) - growths.begin());
}

// The best day of all would be three victories.
int32_t DayScoreOf(const SocialTurn& turn, int32_t userid) {
  constexpr double best = 4800;
  const auto person = FindPerson(turn, userid);
  const double skill = person ? person->skill / 1000.0 : turn.common.chance.Between(0.45, 0.9);
  // A skill of 500 and a draw of 0.9 make 4800 * 0.5 * 0.9 = 2160. Who isn't found among the
  // people gets a drawn skill instead.
  return int32_t(best * skill * turn.common.chance.Between(0.8, 1));
}

std::vector<LimitedPvpRival> DrawRivals(const SocialTurn& turn, Rank rank) {
  constexpr size_t rivals = 3;
  constexpr double many = 1000;
  constexpr double luck = 0.05;
  const double power = RivalPower(turn, rank);
  std::map<int32_t, Opponent> people;
  // The map drops whoever is drawn twice, so the loop goes on until there are three different
  // people. It needs OpponentAt to be able to give that many.
  while (people.size() < rivals) {
    const Opponent who = OpponentAt(turn, int32_t(turn.common.chance.Between(0, many)));
    people.emplace(who.userid, who);
  }
  std::vector<LimitedPvpRival> drawn;
  for (const auto& [userid, who] : people) {
    // Luck is drawn for each rival apart: a power of 10000 becomes something from 9500 to 10500.
    const int32_t growth = GrowthFor(turn, who, power * turn.common.chance.Between(1 - luck, 1 + luck));
    // Growth and goal are stored rather than drawn again, so a rival stays equally strong and
    // heads for the same score all day.
    drawn.push_back({.userid = userid, .rank = growth, .goal = DayScoreOf(turn, userid)});
  }
  return drawn;
}

proto::EventLimitedPvpBattleUser Show(const SocialTurn& turn, const Opponent& who, FavoritePlace place) {
  proto::EventLimitedPvpBattleUser user;
  user.b = {Introduce(turn, who, 1, place).buser, who.name};
  return user;
}

// Each of them fights three times, at hours of their own, and the first time soon.
int32_t ScoreAfter(const LimitedPvpRival& rival, double share) {
  constexpr std::pair<double, double> hours[] = {{0.01, 0.15}, {0.2, 0.55}, {0.6, 0.95}};
  // The seed comes from stored values, so the same hours are drawn at each request. With fresh
  // chance a rival's score could fall again during the day.
  Chance habits(uint32_t(rival.userid) + uint32_t(rival.goal));
  int32_t fought = 0;
  // At a share of 0.58 the first two fights are over, as they come by 0.15 and 0.55 at the latest,
  // and the third can't come before 0.6. A goal of 3000 then gives 3000 * 2 / 3 = 2000. At share 1
  // it gives the whole goal.
  for (const auto& [earliest, latest] : hours) fought += share >= habits.Between(earliest, latest);
  return rival.goal * fought / int32_t(std::size(hours));
}

// All four, the best first, once that share of the day has passed.
std::vector<proto::EventLimitedPvpBattleUser> WholeGroup(const SocialTurn& turn, const LimitedPvpEvent& event,
                                                         double share) {
  const LimitedPvpProgress& progress = turn.player->limited_pvp;
  const FavoritePlace place = PlaceOf(turn.common.tables, worker, event.info.event_topid);
  std::vector<proto::EventLimitedPvpBattleUser> group;
  // Without a defence deck the player is missing from the group, which then holds the rivals
  // alone.
  if (const auto own = FindOpponent(turn, turn.player->userid, DeckType::EventLimitedPvpDefence)) {
    group.push_back(Show(turn, *own, place));
    group.back().total_score = TotalScore(progress);
  }
  for (const LimitedPvpRival& rival : progress.rivals) {
    group.push_back(Show(turn, OpponentOf(turn, rival), place));
    group.back().total_score = ScoreAfter(rival, share);
    group.back().my_score = rival.score;
  }
  // The sort is stable and the player was put in first, so they stand before a rival with the same
  // score. Equal scores still get different places.
  std::ranges::stable_sort(group, std::greater(), &proto::EventLimitedPvpBattleUser::total_score);
  for (size_t i = 0; i < group.size(); i++) group[i].rank_number = int32_t(i) + 1;
  return group;
}

rocache::ReadOnlyUser ProfileOf(const proto::EventLimitedPvpBattleUser& user) {
  const cache::BattleUserCache& battler = user.b.battle_user;
  rocache::ReadOnlyUser profile;
  profile.name = user.b.name;
  profile.rank = battler.rank;
  profile.profile_cardid = battler.profile_cardid;
  profile.select_user_titles = battler.select_user_titles;
  profile.user_inviteid = battler.userid;
  return profile;
}

// From day to day

// For missions, which count the classes from D on.
void NoteRank(SocialTurn& turn, const LimitedPvpEvent& event, Rank rank) {
  LimitedPvpProgress& progress = turn.player->limited_pvp;
  if (rank <= progress.best_rank) return;
  // Only the step from the former best is counted, so the count adds up to the best class: going
  // from number 1 to number 3 adds 2.
  const int32_t higher = int32_t(rank) - int32_t(std::exchange(progress.best_rank, rank));
  Count(turn, CompleteCountType::EventLimitedPvpBestRank, event.info.event_topid, higher);
}

// A battle that has ended in time counts, also when nobody has asked yet how it ended.
void CountWaitingEnd(const SocialTurn& turn, const LimitedPvpRound& day) {
  const auto& ends = turn.player->ended_battles;
  const auto end = std::ranges::find(ends, BattleType::LimitedPvp, &EndedBattle::battle_type);
  const auto round = end != ends.end() ? RoundOf(turn, *end) : std::nullopt;
  // A battle from another day or phase must not add to the day that is being settled.
  if (!round || round->phase != day.phase || round->day != day.day) return;
  const BattleTerms terms = TermsOf(turn, BattleType::LimitedPvp);
  for (LimitedPvpRival& rival : turn.player->limited_pvp.rivals) {
    const bool isFought = std::ranges::count(terms.opponents, rival.userid, &Opponent::userid) > 0;
    // The larger score stays, so a result that was already noted is neither lowered nor counted
    // twice.
    if (isFought) rival.score = std::max(rival.score, PointsOf(*end));
  }
}

// The places of a day that is over. Who hasn't fought on it gets nothing.
void SettleDay(SocialTurn& turn, const LimitedPvpEvent& event, const LimitedPvpRound& round) {
  LimitedPvpProgress& progress = turn.player->limited_pvp;
  // The mark is set before anything else, even when there was no fight, so a second call stops
  // here and no reward is sent twice.
  if (std::exchange(progress.is_settled, 1) || FoughtRivals(progress).empty()) return;
  // This has to come before the group is made, because the places there depend on the player's
  // total score.
  CountWaitingEnd(turn, round);
  const auto group = WholeGroup(turn, event, 1);
  const auto isOwn = [&](const auto& user) { return user.b.battle_user.userid == turn.player->userid; };
  const auto own = std::ranges::find_if(group, isOwn);
  if (own == group.end()) return;

  // Worked out before the day's points are added below, since it shows the player where they stood
  // until then.
  const Climb before = ClimbFrom(turn, progress.rank, progress.win_point);
  proto::EventLimitedPvpResultBefore formerly{.rank = progress.rank,
                                              .estimate_rank = before.rank,
                                              .win_point = before.rest,
                                              .rankup_point = before.needed,
                                              .ranking = {},
                                              .toprank_card_info = {}};
  for (const auto& user : group) {
    formerly.ranking.push_back({user.rank_number, user.total_score, ProfileOf(user)});
  }
  // The group is sorted, so its first entry is the winner of the day, whose cards are shown.
  for (const auto& card : group[0].b.battle_user.player.decks.at(0).cards) {
    formerly.toprank_card_info.push_back(
        {card.battle_card.battle_cardid, card.battle_card.card_grow.limit_break_count});
  }

  // The table is asked by place; a place without a row brings no points.
  const auto points = turn.Table<PlacePointsContainer>().Get(own->rank_number);
  proto::EventLimitedPvpResult result{
      .battle_idx = round.phase,
      .day = round.day,
      .rank = progress.rank,
      .rank_number = own->rank_number,
      .score = own->total_score,
      .day_win_point = points ? points->points : 0,
      .rewards = RewardsOfPlace(turn, progress.rank, own->rank_number, event.IsLastPhase(round)),
      .before = {std::move(formerly)}};
  // The presents are sent and the points added before the result is moved into the progress, after
  // which it must not be read here any more.
  for (const cache::RewardSimple& reward : result.rewards) {
    SendPresent(turn, reward, PresentBoxReason::EventLimitedPvpGroupRanking);
  }
  progress.win_point += result.day_win_point;
  progress.result = {std::move(result)};
}

const LimitedPvpRound& LastRound(const SocialTurn& turn, const LimitedPvpEvent& event) {
  // The stored number may come from a former cup that had more rounds than this event, so it is
  // held to the last one there is. The event must have at least one round, which FindLimitedPvp
  // makes sure of.
  return event.rounds[std::min(size_t(turn.player->limited_pvp.round), event.rounds.size() - 1)];
}

// The last day on which the player took part, once it is over. The class to which a cup has led counts for its
// missions, though it only holds from the next one on.
void SettleLastDay(SocialTurn& turn, const LimitedPvpEvent& event) {
  const LimitedPvpProgress& progress = turn.player->limited_pvp;
  const LimitedPvpRound& last = LastRound(turn, event);
  const bool isNewCup = progress.start_time != event.info.schedule.start_time;
  // A day of a former cup is over whatever the clock says, and the times of the new event say
  // nothing about it.
  if (isNewCup || turn.Now() >= last.end_time) SettleDay(turn, event, last);
  const bool isOver = isNewCup || turn.Now() >= event.rounds.back().end_time;
  const auto ofDay = FindEvent(turn, event.info.event_topid, turn.player->day);
  if (isOver && ofDay && ofDay->schedule.start_time == progress.start_time) { // no other cup's missions
    NoteRank(turn, event, ClimbFrom(turn, progress.rank, progress.win_point).rank);
  }
}

// Whoever has won nothing in a whole phase falls by a class.
void SettlePhase(const SocialTurn& turn) {
  LimitedPvpProgress& progress = turn.player->limited_pvp;
  const Rank former = progress.rank;
  // Someone in D without points stays in D, and as the class hasn't changed, is_rank_down stays
  // unset for them.
  progress.rank = progress.win_point > 0 ? ClimbFrom(turn, former, progress.win_point).rank : Below(former);
  progress.is_rank_down = progress.rank < former;
  // Points count within one phase; what is left over beyond the class reached is lost here.
  progress.win_point = 0;
}

void BeginDay(const SocialTurn& turn, int32_t round) {
  LimitedPvpProgress& progress = turn.player->limited_pvp;
  progress.round = round;
  progress.is_settled = 0;
  progress.battle_num = 0;
  // The strength of the rivals follows from the class, so a phase or cup that changes it must be
  // settled before this.
  progress.rivals = DrawRivals(turn, progress.rank);
}

} // namespace

// The event

const LimitedPvpRound& LimitedPvpEvent::RoundAt(int64_t time) const {
  // Between two rounds this gives the coming one, and after the last it gives the last. With
  // rounds from 10 to 20 and from 30 to 40, both 25 and 50 lead to the second. So the result need
  // not contain the time, and who cares about that asks Has. The rounds must be in order of time.
  const auto round = std::ranges::find_if(rounds, [time](const LimitedPvpRound& each) { return time < each.end_time; });
  return round != rounds.end() ? *round : rounds.back();
}

EventLimitedPvpScheduleType LimitedPvpEvent::PeriodAt(int64_t time) const {
  for (const auto& phase : info.limited_pvps[0].schedules) {
    for (const auto& period : phase.type_schedules) {
      // The end doesn't belong to a period, so one that starts where another ends never overlaps
      // with it.
      if (time >= period.start_time && time < period.end_time) return period.sched_type;
    }
  }
  return EventLimitedPvpScheduleType::None;
}

std::optional<LimitedPvpEvent> FindLimitedPvp(const SocialTurn& turn, int32_t event_topid) {
  return FindLimitedPvp(turn, event_topid, GameDay(turn, turn.Now()));
}

std::optional<LimitedPvpEvent> FindLimitedPvp(const SocialTurn& turn, int32_t event_topid, int32_t gameDay) {
  const auto found = FindEvent(turn, event_topid, gameDay);
  if (!found || found->limited_pvps.empty()) return std::nullopt;
  LimitedPvpEvent event{.info = *found, .rounds = {}};
  for (int32_t number = 1; const auto& phase : found->limited_pvps[0].schedules) {
    for (const auto& period : phase.type_schedules) {
      // Other periods make no round, but the phase number goes on with each schedule, whether it
      // has battles or not.
      if (period.sched_type != EventLimitedPvpScheduleType::Battle) continue;
      event.rounds.push_back({number, period.day, period.start_time, period.end_time});
    }
    number++;
  }
  return event.rounds.empty() ? std::nullopt : std::optional(event);
}

std::optional<LimitedPvpRound> RoundOf(const SocialTurn& turn, const EndedBattle& end) {
  // The event is looked up for the game day on which the battle ended, not for today, so a battle
  // of a former cup is held against its own times.
  const auto event = FindLimitedPvp(turn, end.contentid, GameDay(turn, end.end_time));
  // RoundAt also answers for breaks, so without Has a battle that ended in one would count for the
  // next day.
  if (!event || !event->RoundAt(end.end_time).Has(end.end_time)) return std::nullopt;
  return event->RoundAt(end.end_time);
}

LimitedPvpEvent OpenLimitedPvp(const SocialTurn& turn, int32_t event_topid) {
  auto event = FindLimitedPvp(turn, event_topid);
  if (!event || !IsRunning(turn, event->info.schedule)) Refuse(SvErr::EventScheduleEndWarn);
  return *std::move(event);
}

void EnterLimitedPvp(SocialTurn& turn, const LimitedPvpEvent& event) {
  PrepareDefence(turn, DeckType::EventLimitedPvpDefence);
  LimitedPvpProgress& progress = turn.player->limited_pvp;
  const LimitedPvpRound& now = event.RoundAt(turn.Now());
  // The place in the list is taken from the address, which works because RoundAt returns a
  // reference into event.rounds. With a copy the number would be meaningless.
  const auto round = int32_t(&now - event.rounds.data());
  // These three are settled before anything is changed, since the steps below overwrite the very
  // fields that they compare.
  const bool isFirstCup = progress.start_time == 0;
  const bool isNewCup = progress.start_time != event.info.schedule.start_time;
  const bool isNewDay = isNewCup || progress.round != round;
  if (!isFirstCup) {
    SettleLastDay(turn, event);
    // LastRound still reads the old round number here; BeginDay replaces it further down. The day
    // must be settled before its phase, or its points would come too late for the class.
    if (isNewCup || LastRound(turn, event).phase != now.phase) SettlePhase(turn);
  }
  if (isNewCup) {
    // A new cup costs one class, unless SettlePhase has just taken one, so nobody falls twice.
    // Fields that aren't named go back to their defaults, best_rank among them, so the missions of
    // the new cup count from the start.
    progress = {.start_time = event.info.schedule.start_time,
                .rank = isFirstCup || progress.is_rank_down ? progress.rank : Below(progress.rank),
                .rivals = {},
                .result = std::move(progress.result), // many only come when the next cup has begun
                .histories = {}};
  }
  // The rivals are drawn last, when the class is final.
  if (isNewDay) BeginDay(turn, round);
  NoteRank(turn, event, progress.rank);
}

void SettleLastCup(SocialTurn& turn) {
  if (turn.player->limited_pvp.start_time == 0) return;
  for (const proto::EventTopCacheInfo& info : Events(turn)) {
    // This may run again and again: is_settled keeps a day from being paid twice, and best_rank
    // keeps a class from being counted twice.
    if (const auto event = FindLimitedPvp(turn, info.event_topid)) SettleLastDay(turn, *event);
  }
}

// What is told of it

std::vector<CompetitionCondition> RulesOf(const SocialTurn& turn, const LimitedPvpRound& round) {
  constexpr int32_t firstGroup = 500, groupsOfPhase = 10;
  // Phase 2 and day 3 lead to group 500 + 20 + 3 = 523. Days have to stay below 10, or they would
  // run into the groups of the next phase.
  return RulesOfGroup(turn, firstGroup + groupsOfPhase * round.phase + round.day);
}

Opponent OpponentOf(const SocialTurn& turn, const LimitedPvpRival& rival) {
  Opponent who = FindOpponent(turn, rival.userid).value_or(Opponent{.userid = rival.userid});
  // The growth drawn for the rival replaces the rank that they have elsewhere, so they are as
  // strong as was meant for the player's class.
  who.rank = rival.rank;
  return who;
}

std::vector<int32_t> FoughtRivals(const LimitedPvpProgress& progress) {
  std::vector<int32_t> userids;
  for (const LimitedPvpRival& rival : progress.rivals) {
    if (rival.is_fought) userids.push_back(rival.userid);
  }
  return userids;
}

int32_t TotalScore(const LimitedPvpProgress& progress) {
  int32_t total = 0;
  for (const LimitedPvpRival& rival : progress.rivals) total += rival.score;
  return total;
}

proto::EventLimitedPvpInfo TellLimitedPvp(const SocialTurn& turn, const LimitedPvpEvent& event) {
  constexpr uint32_t battleCards = 2; // assist cards would be 4
  const LimitedPvpProgress& progress = turn.player->limited_pvp;
  const LimitedPvpRound& round = event.RoundAt(turn.Now());
  // Before a round starts this is negative, and after its end it is above 1. It is held to 0 and 1
  // below, so during a break the coming rivals show no score yet.
  const double passed = double(turn.Now() - round.start_time) / double(round.end_time - round.start_time);
  const int32_t id = event.info.event_topid;
  const auto content = BattleContentContainerEx::Get(&turn.Table<BattleContentContainer>(), BattleType::LimitedPvp, id);
  const Climb climb = ClimbFrom(turn, progress.rank, progress.win_point);
  proto::EventLimitedPvpInfo info{.users = WholeGroup(turn, event, std::clamp(passed, 0.0, 1.0)),
                                  .battle_num = progress.battle_num,
                                  .battle_num_max = battlesADay,
                                  .battle_idx = round.phase,
                                  .day = round.day,
                                  .battle_regulationid = content ? content->regulationid : 0,
                                  .place = PlaceOf(turn.common.tables, worker, id),
                                  .rank_rewards = {},
                                  .offer_detail = {},
                                  .limited_rule_info = {TellRules(RulesOf(turn, round)), {}},
                                  .rankups = {},
                                  .first_battle_userids = FoughtRivals(progress),
                                  .battle_idx_rank = progress.rank,
                                  .day_total_score = TotalScore(progress),
                                  .rankup_win_point = climb.needed,
                                  .estimate_rank = climb.rank,
                                  .win_point = progress.win_point,
                                  .is_rank_down = {}};
  // The rules are told first, because this adds one entry for each of them.
  for (const auto& rule : info.limited_rule_info.prms) {
    info.limited_rule_info.apply_infos.push_back({rule.type, battleCards});
  }
  for (Rank rank = Rank::D; rank <= Rank::S; rank = Rank(int32_t(rank) + 1)) {
    // What a class asks for stands with the one below it, as the points that lead out of there; D
    // is where everybody can be for 0.
    info.rankups.push_back({rank, rank == Rank::D ? 0 : PointsOutOf(turn, Below(rank))});
  }
  for (int32_t phase = 1; phase <= event.rounds.back().phase; phase++) {
    auto& ofPhase = info.rank_rewards.emplace_back();
    for (Rank rank = Rank::D; rank <= Rank::S; rank = Rank(int32_t(rank) + 1)) {
      auto& ofRank = ofPhase.rank_rewards.emplace_back(proto::EventLimitedPvpRankReward{rank, {}});
      for (int32_t place = 1; place <= std::ssize(info.users); place++) {
        // The flag for the last phase doubles the number of each reward, the same way as when the
        // day is paid out, so what is shown here matches what is sent.
        ofRank.rank_number_rewards.push_back(
            {place, RewardsOfPlace(turn, rank, place, phase == event.rounds.back().phase)});
      }
    }
  }
  return info;
}

std::vector<proto::EventLimitedPvpBattlePointDetail> ScoresOf(const EndedBattle& end) {
  using enum EventLimitedPvpScoreBaseType;
  if (end.game_result == GameResult::Retire) return {}; // who gives up at once would keep the points for all standing
  constexpr int32_t each = 100, allHp = 400, quick = 200, action = 5;
  const auto standing = [](const std::vector<cache::BattleKeepEnemyCache>& cards) {
    return int32_t(std::ranges::count_if(cards, [](const auto& card) { return card.bprm.nowhp > 0; }));
  };
  const auto hpOf = [](const std::vector<cache::BattleKeepEnemyCache>& cards, int32_t full) {
    int64_t now = 0, max = 0;
    for (const auto& card : cards) {
      now += std::max(card.bprm.nowhp, 0);
      max += card.maxhp;
    }
    // Cards with 3000 of 4000 hit points left give 300 of 400. The sums have 64 bits so that the
    // product doesn't overflow, and the divisor of at least 1 makes an empty list give 0.
    return int32_t(now * full / std::max<int64_t>(max, 1));
  };
  const bool isWon = end.game_result == GameResult::Win;
  // Three of three allies at full strength bring 300 + 400, three beaten enemies bring 300 + 400,
  // and a victory in 10 actions brings 200 - 50 = 150, so 1550 in all. From 40 actions on the last
  // part is 0, and without a victory it is 0 too.
  return {{AllyAlive, each * standing(end.party)},
          {AllyHp, hpOf(end.party, allHp)},
          {EnemyAlive, each * (int32_t(end.enemies.size()) - standing(end.enemies))},
          {EnemyHp, allHp - hpOf(end.enemies, allHp)},
          {ActionNum, isWon ? std::max(quick - action * end.action_count, 0) : 0}};
}

int32_t PointsOf(const EndedBattle& end) {
  int32_t points = 0;
  // A battle that was given up has no parts, so it is worth 0 points.
  for (const auto& detail : ScoresOf(end)) points += detail.pt;
  return points;
}

} // namespace servers
