/*
 * Tells the competitions as the player sees them, applies battle conditions to fighters and keeps
 * scores. The list is read anew from the content at each call, and Complete fills a copy with the
 * player's progress, so lasting changes belong in ProgressIn. The conditions that the player chose
 * reach a battle through that copy: Complete puts them into the detail, ChosenConditions reads
 * them from there, and Apply changes the party. Arenas use the same rules by way of RulesOfGroup.
 */
#include "Competitions.h"

#include "Previews.h"
#include "Victories.h"
#include "records/ConstGen.h"
#include "records/methods/Competitions.h"

namespace servers {
namespace {

using Type = BattleRegulationConditionType;

std::vector<proto::CompetitionInfo> All(const SocialTurn& turn) {
  return turn.common.content.Read<proto::GetTrainingCompetitionTopReceiveData>("competitions").infos;
}

void Complete(const SocialTurn& turn, proto::CompetitionInfo& info) {
  const BattlePreview battle = PreviewOf(turn, BattleType::Competition, info.competitionid);
  info.detail.enemies = battle.enemies;
  info.detail.offer_detail = battle.offers;
  info.once_rewards = SamplesOf(turn, BattleType::Competition, info.competitionid).first;
  info.is_once_reward_received = HasWonBefore(turn, BattleType::Competition, info.competitionid);
  // Without progress the values of the content stay as they were read.
  const auto& all = turn.player->competitions;
  const auto progress = std::ranges::find(all, info.competitionid, &CompetitionProgress::competitionid);
  if (progress != all.end()) {
    info.high_score = progress->high_score;
    info.detail.cond_settings = progress->conditions;
  }
  for (const proto::CompetitionScoreRankInfo& rank : info.score_ranks) { // the highest once all are reached
    info.next_high_score = rank.score;
    // The ranks have to be in rising order. With ranks of 100, 200 and 300, a high score of 200
    // shows 300 next.
    if (rank.score > info.high_score) break;
  }
}

// What a condition changes, up or down. Charge turns are no status.
struct StatusChange {
  Type type;
  GameSide side;
  // Gives a reference, so that Apply can write the new value back through it.
  int32_t& (*status)(Fighter& fighter);
  int32_t sign;
};

int32_t& Hp(Fighter& fighter) {
  return fighter.record.param.hp_max;
}
int32_t& Atk(Fighter& fighter) {
  return fighter.atk;
}
int32_t& Def(Fighter& fighter) {
  return fighter.def;
}
int32_t& Support(Fighter& fighter) {
  return fighter.support;
}
int32_t& Agi(Fighter& fighter) {
  return fighter.agi;
}

// The side tells whose fighters a condition changes, not whom it helps. A type without a row here
// changes no status.
constexpr StatusChange changes[] = {
    {Type::EnemyHpUp, GameSide::B, Hp, 1},
    {Type::AllyHpDown, GameSide::A, Hp, -1},
    {Type::AllyHpUp, GameSide::A, Hp, 1},
    {Type::EnemyAtkUp, GameSide::B, Atk, 1},
    {Type::AllyAtkDown, GameSide::A, Atk, -1},
    {Type::AllyAtkUp, GameSide::A, Atk, 1},
    {Type::EnemyDefUp, GameSide::B, Def, 1},
    {Type::AllyDefDown, GameSide::A, Def, -1},
    {Type::AllyDefUp, GameSide::A, Def, 1},
    {Type::EnemySupportUp, GameSide::B, Support, 1},
    {Type::AllySupportDown, GameSide::A, Support, -1},
    {Type::AllySupportUp, GameSide::A, Support, 1},
    {Type::EnemyAgiUp, GameSide::B, Agi, 1},
    {Type::AllyAgiDown, GameSide::A, Agi, -1},
    {Type::AllyAgiUp, GameSide::A, Agi, 1},
};

// An element or skill tag narrows the condition to fighters that have it; without one, all are
// meant.
void Apply(const CompetitionCondition& condition, GameSide side, Fighter& fighter) {
  if (condition.condElement != ElementType::None && condition.condElement != fighter.record.param.element) return;
  if (!condition.skillTag.empty() && std::ranges::count(fighter.skillTags, condition.skillTag) == 0) return;
  if (side == GameSide::A && condition.condType == Type::AllyChargeTurnUp) {
    for (BattleSkill& skill : fighter.skills) {
      if (skill.turnCount > 0) skill.turnCount += condition.condValue; // players see it with these alone
    }
  }
  for (const StatusChange& change : changes) {
    if (change.type != condition.condType || change.side != side) continue;
    int32_t& status = change.status(fighter);
    // Values are thousandths: an attack of 2000 with 200 down becomes 2000 * 800 / 1000 = 1600.
    // Several conditions work one upon the other.
    status = int32_t(int64_t{status} * (1000 + change.sign * condition.condValue) / 1000);
  }
  // The fighter starts with full health under the new maximum. This happens for any condition that
  // fits, so wounds from an earlier battle must be put in afterwards or they would be healed.
  fighter.record.param.hp_now = Hp(fighter);
}

} // namespace

// Each event has a block of 100 ids above CompetitionIdGroupSNum, so an id 305 above it belongs to
// event 3. From twice that number on the ids are for training, which gives 0.
int32_t EventOfCompetition(int32_t competitionid) {
  constexpr int32_t partsOfEvent = 100, firstOfTraining = 2 * ConstGen::CompetitionIdGroupSNum;
  return competitionid < firstOfTraining ? (competitionid - ConstGen::CompetitionIdGroupSNum) / partsOfEvent : 0;
}

std::vector<proto::CompetitionInfo> Competitions(const SocialTurn& turn, int32_t event_topid) {
  std::vector<proto::CompetitionInfo> infos = All(turn);
  std::erase_if(infos, [=](const auto& info) { return EventOfCompetition(info.competitionid) != event_topid; });
  for (proto::CompetitionInfo& info : infos) Complete(turn, info);
  // The first one whose reward is still open comes to the front, and those before it move behind
  // the rest: with the third of a, b, c, d open, the order is c, d, a, b.
  auto first = std::ranges::find(infos, 0, &proto::CompetitionInfo::is_once_reward_received);
  // Once all are rewarded the front changes by the player's day: day 10 with four of them gives
  // index 2. An empty list must not get here, as it would divide by zero.
  if (first == infos.end() && !infos.empty()) first = infos.begin() + turn.player->day % std::ssize(infos);
  std::ranges::rotate(infos, first);
  return infos;
}

std::optional<proto::CompetitionInfo> FindCompetition(const SocialTurn& turn, int32_t competitionid) {
  std::vector<proto::CompetitionInfo> infos = All(turn);
  const auto found = std::ranges::find(infos, competitionid, &proto::CompetitionInfo::competitionid);
  if (found == infos.end()) return std::nullopt;
  Complete(turn, *found);
  return *found;
}

// Adds an empty entry at the first use. Callers that only want to look search the list themselves,
// as Complete does.
CompetitionProgress& ProgressIn(Player& player, int32_t competitionid) {
  const auto found = std::ranges::find(player.competitions, competitionid, &CompetitionProgress::competitionid);
  if (found != player.competitions.end()) return *found;
  return player.competitions.emplace_back(CompetitionProgress{.competitionid = competitionid, .conditions = {}});
}

// Empty for other battle types and unknown competitions, so the result can be applied without
// asking.
std::vector<CompetitionCondition> ChosenConditions(const SocialTurn& turn, BattleType type, int32_t contentid) {
  const auto competition = type == BattleType::Competition ? FindCompetition(turn, contentid) : std::nullopt;
  if (!competition) return {};
  return CompetitionBattleRegulationConditionContainerEx::GetChosen(
      &turn.Table<CompetitionBattleRegulationConditionContainer>(), competition->detail);
}

std::vector<CompetitionCondition> RulesOfGroup(const SocialTurn& turn, int32_t group) {
  const auto rows = turn.Table<CompetitionBattleRegulationConditionContainer>().Get(group);
  return rows ? rows->container.items : std::vector<CompetitionCondition>();
}

std::vector<proto::BattleRegulationLimitedRuleInfo> TellRules(const std::vector<CompetitionCondition>& rules) {
  std::vector<proto::BattleRegulationLimitedRuleInfo> told;
  for (const CompetitionCondition& rule : rules) {
    // Both targets stay empty unless the rule is narrowed, which tells the client that it holds
    // for everybody.
    told.push_back({.type = rule.condType, .value = rule.condValue, .tgt_skilltag = {}, .tgt_element_type = {}});
    if (rule.condElement != ElementType::None) told.back().tgt_element_type = {rule.condElement};
    if (!rule.skillTag.empty()) told.back().tgt_skilltag = {rule.skillTag};
  }
  return told;
}

void Apply(const std::vector<CompetitionCondition>& conditions, GameSide side, std::vector<Fighter>& party) {
  for (const CompetitionCondition& condition : conditions) {
    for (Fighter& fighter : party) Apply(condition, side, fighter);
  }
}

// The score is the base, the bonus of each chosen condition and 15 for each member still standing.
// A base of 100, bonuses of 20 and 30, and two fallen of five give 150 + 45 = 195.
void KeepScore(SocialTurn& turn, int32_t competitionid, const Battle& battle) {
  constexpr int32_t forWhoStands = 15;
  const auto competition = FindCompetition(turn, competitionid);
  if (!competition) return;
  int32_t score = competition->detail.base_point;
  for (const auto& condition : ChosenConditions(turn, BattleType::Competition, competitionid)) {
    score += condition.bonusPoint;
  }
  for (const Side& side : battle.Sides()) {
    if (side.record.userid != turn.player->userid) continue;
    const auto members = int32_t(battle.RecordOf(side).cards.size());
    // Should the count of the fallen exceed the party, this adds nothing instead of taking points
    // away.
    score += forWhoStands * std::max(members - battle.Totals().fallen, 0);
  }
  CompetitionProgress& progress = ProgressIn(*turn.player, competitionid);
  // The last score is replaced each time, while the high score only rises.
  progress.score = score;
  progress.high_score = std::max(progress.high_score, score);
}

} // namespace servers
