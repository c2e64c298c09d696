#pragma once

#include "data/tables/RegulationTables.h"
#include "records/data/Arena.h"
#include "servers/SocialTurn.h"
#include "servers/battle/Battle.h"

// Competitions: strong enemies, conditions that players set themselves, and the points that both bring.
namespace servers {

// Those of an event, or with 0 those for training, each with what the player has reached there. The client
// begins with the first one: that is the next to be won, or another one each day for who has won them all.
std::vector<proto::CompetitionInfo> Competitions(const SocialTurn& turn, int32_t event_topid);
std::optional<proto::CompetitionInfo> FindCompetition(const SocialTurn& turn, int32_t competitionid);
int32_t EventOfCompetition(int32_t competitionid); // its top id; 0 for training

CompetitionProgress& ProgressIn(Player& player, int32_t competitionid);

// What the player has chosen for this battle; nothing where there is no such choice.
std::vector<CompetitionCondition> ChosenConditions(const SocialTurn& turn, BattleType type, int32_t contentid);
// Those that battles between players bring with them, by their group, and how pages tell them.
std::vector<CompetitionCondition> RulesOfGroup(const SocialTurn& turn, int32_t group);
std::vector<proto::BattleRegulationLimitedRuleInfo> TellRules(const std::vector<CompetitionCondition>& rules);
// Makes those who stand on that side as strong as the conditions say.
void Apply(const std::vector<CompetitionCondition>& conditions, GameSide side, std::vector<Fighter>& party);

// After a battle that was won: its points, and perhaps a new best.
void KeepScore(SocialTurn& turn, int32_t competitionid, const Battle& battle);

} // namespace servers
