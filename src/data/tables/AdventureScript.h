#pragma once

#include <cstdint>
#include <string>

#include "data/tables/ColumnTables.h"
#include "records/enums/Adventure.h"

// The script of a story, one table each: its commands in their order. A player of scripts keeps the table that it has
// loaded.
struct AdventureScriptRow {
  int32_t key = 0;
  std::string command;
  int32_t isAdd = 0; // it runs together with the one before
  AdvParamType paramType1{};
  std::string param1;
  AdvParamType paramType2{};
  std::string param2;
  AdvParamType paramType3{};
  std::string param3;
  AdvParamType paramType4{};
  std::string param4;

  DESCRIBE(AdventureScriptRow, key, command, isAdd, paramType1, param1, paramType2, param2, paramType3, param3,
           paramType4, param4)
};
struct AdventureScriptAccess : ColumnAccess {
  ASCII_COLUMN(0, command)
  NUMBER_COLUMN(1, int32_t, isAdd)
  NUMBER_COLUMN(2, AdvParamType, paramType1)
  TEXT_COLUMN(3, param1)
  NUMBER_COLUMN(4, AdvParamType, paramType2)
  TEXT_COLUMN(5, param2)
  NUMBER_COLUMN(6, AdvParamType, paramType3)
  TEXT_COLUMN(7, param3)
  NUMBER_COLUMN(8, AdvParamType, paramType4)
  TEXT_COLUMN(9, param4)
};
using AdventureScript = ColumnTable<AdventureScriptRow, AdventureScriptAccess>;
