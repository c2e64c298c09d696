/*
 * Numbers the furniture of the office room and the orders, kinds and results of its work.
 */
#pragma once

#include <cstdint>

#include "engine/describe/Description.h"

// Of the office room and its work.

enum class OfficeRoomFurnitureType : int32_t {
  None,
  Main,
  // Ornaments start at 20 and wall pieces at 40, leaving room in each group. Poster is 41.
  Ornament = 20,
  WallHanging = 40,
  Poster,
};
ENUM_NAMES(OfficeRoomFurnitureType, None, Main, Ornament, WallHanging, Poster)

enum class OfficeWorkOrderType : int32_t {
  None,
  Normal,
  Rare,
  Event,
};
ENUM_NAMES(OfficeWorkOrderType, None, Normal, Rare, Event)

enum class OfficeWorkType : int32_t {
  None,
  Security,
  Search,
  Slay,
  SizeofOfficeWorkType,
};
ENUM_NAMES(OfficeWorkType, None, Security, Search, Slay, SizeofOfficeWorkType)

enum class OfficeWorkResult : int32_t {
  None,
  // Results rise with success, so values from Success (2) up cover all three good outcomes.
  Failed,
  Success,
  BigSuccess,
  SuperSuccess,
};
ENUM_NAMES(OfficeWorkResult, None, Failed, Success, BigSuccess, SuperSuccess)
