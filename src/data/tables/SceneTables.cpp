/*
 * Ties the containers of five small tables to their text names, with one constant for each; no
 * rows are read here.
 */
#include "data/tables/SceneTables.h"

namespace {

const TableClass<SceneGroupContainer> sceneGroups("scenegroup");
const TableClass<ScheduleTagListContainer> scheduleTags("scheduletaglist");
const TableClass<SeasonScheduleContainer> seasons("seasonschedule");
const TableClass<StampContainer> stamps("stamp");
const TableClass<LeagueGuildBattleCeremonyContainer> ceremonies("leagueguildbattleceremony");

} // namespace
