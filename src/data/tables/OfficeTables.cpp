/*
 * Ties each of the three office containers to the name of its table.
 */
#include "data/tables/OfficeTables.h"

namespace {

const TableClass<OfficeRoomFurnitureContainer> furniture("officeroomfurniture");
const TableClass<OfficeWorkProgressEventContainer> progressEvents("officeworkprogressevent");
const TableClass<OfficeWorkSkillContainer> workSkills("officeworkskill");

} // namespace
