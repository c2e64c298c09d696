/*
 * Ties the mission container to its table's name and tells the guild's flood co-op missions by
 * what their conditions count.
 */
#include "data/tables/MissionTables.h"

static const TableClass<MissionContainer> missions("mission");

bool MissionContainerEx::IsEventFloodCoopGuildMission(CompleteCountType type) {
  return type == CompleteCountType::EventFloodCoopGuildClearCount ||
         type == CompleteCountType::EventFloodCoopGuildScore;
}

// One matching condition is enough; the other two may count something else.
bool MissionContainerEx::IsExistEventFloodCoopGuildMission(const MissionRow& item) {
  return IsEventFloodCoopGuildMission(item.completeCountType1) ||
         IsEventFloodCoopGuildMission(item.completeCountType2) || IsEventFloodCoopGuildMission(item.completeCountType3);
}
