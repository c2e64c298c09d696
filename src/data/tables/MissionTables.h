/*
 * Holds a mission as one flat row, with its three conditions side by side as blocks of eight
 * fields instead of an array. The digit at the end of a field's name tells which condition it
 * belongs to, so code that handles them all has to name each block. The two predicates look only
 * at the completeCountType of a block, not at its parameters or flags.
 */
#pragma once

#include <cstdint>
#include <string>

#include "data/tables/RowTables.h"
#include "records/enums/Home.h"
#include "records/enums/Users.h"

// A mission with the content that it leads to, and up to three conditions to complete it.
struct MissionRow {
  int32_t key = 0;
  std::string desc;
  ContentType contentType{};
  std::string content_param1;

  CompleteCountType completeCountType1{}; // what is counted
  int32_t completeCountParam1st1 = 0;
  int32_t completeCountParam2nd1 = 0;
  int32_t completeCountParam3rd1 = 0;
  RecordCountType completeCountrecordCountType1{};
  FlagType completeCountFlagType1{};
  int32_t completeCountFlagTypeParam1 = 0;
  MissionUserFlagType completeCountMissionUserFlagType1{};

  // The second condition repeats the eight fields of the first in the same order. A field that one
  // block gains has to be added to the other two as well.
  CompleteCountType completeCountType2{};
  int32_t completeCountParam1st2 = 0;
  int32_t completeCountParam2nd2 = 0;
  int32_t completeCountParam3rd2 = 0;
  RecordCountType completeCountrecordCountType2{};
  FlagType completeCountFlagType2{};
  int32_t completeCountFlagTypeParam2 = 0;
  MissionUserFlagType completeCountMissionUserFlagType2{};

  // The third condition, built like the others. Whatever a row leaves out stays at zero, the enums
  // included.
  CompleteCountType completeCountType3{};
  int32_t completeCountParam1st3 = 0;
  int32_t completeCountParam2nd3 = 0;
  int32_t completeCountParam3rd3 = 0;
  RecordCountType completeCountrecordCountType3{};
  FlagType completeCountFlagType3{};
  int32_t completeCountFlagTypeParam3 = 0;
  MissionUserFlagType completeCountMissionUserFlagType3{};

  int32_t achievementId = 0;

  // Names every field of the row in the order of declaration, so a new field has to be entered
  // here too.
  DESCRIBE(MissionRow, key, desc, contentType, content_param1, completeCountType1, completeCountParam1st1,
           completeCountParam2nd1, completeCountParam3rd1, completeCountrecordCountType1, completeCountFlagType1,
           completeCountFlagTypeParam1, completeCountMissionUserFlagType1, completeCountType2, completeCountParam1st2,
           completeCountParam2nd2, completeCountParam3rd2, completeCountrecordCountType2, completeCountFlagType2,
           completeCountFlagTypeParam2, completeCountMissionUserFlagType2, completeCountType3, completeCountParam1st3,
           completeCountParam2nd3, completeCountParam3rd3, completeCountrecordCountType3, completeCountFlagType3,
           completeCountFlagTypeParam3, completeCountMissionUserFlagType3, achievementId)
};
using MissionContainer = IntKeyContainerBase<MissionRow>;

// Whether the scores or victories of the guild in the flood co-op event count.
namespace MissionContainerEx {

bool IsEventFloodCoopGuildMission(CompleteCountType type);
bool IsExistEventFloodCoopGuildMission(const MissionRow& item); // in any of its conditions

} // namespace MissionContainerEx
