/*
 * Lays out the rows of three tables, each looked up by its integer key, and the enums that they
 * use. Events and skills both carry an OfficeWorkType, which relates them to a kind of work;
 * furniture stands apart. Each enum here is followed by a list of its names, and each row ends
 * with a list of its fields, and these lists have to keep step with the declarations.
 */
#pragma once

#include <cstdint>
#include <string>

#include "data/tables/RowTables.h"
#include "records/enums/OfficeWork.h"

// The office: its furniture, what its workers can do, and what the log of their work tells.

enum class OfficeRoomFurnitureSize : int32_t { None, Small, Large, SizeofOfficeRoomFurnitureSize };
// The last enumerator equals the number of those before it, None included: 3 here.
ENUM_NAMES(OfficeRoomFurnitureSize, None, Small, Large, SizeofOfficeRoomFurnitureSize)

struct OfficeRoomFurnitureRow {
  int32_t key = 0;
  std::string name;
  std::string description;
  int32_t imageid = 0;
  int32_t modelid = 0;
  OfficeRoomFurnitureType furnitureType{};
  OfficeRoomFurnitureSize furnitureSize{};

  DESCRIBE(OfficeRoomFurnitureRow, key, name, description, imageid, modelid, furnitureType, furnitureSize)
};
using OfficeRoomFurnitureContainer = IntKeyContainerBase<OfficeRoomFurnitureRow>;

// The values are implicit, so one put in the middle shifts all that follow. A new one fits right
// before the last, which then grows from 5 to 6.
enum class OfficeWorkProgressEventKind : int32_t {
  None,
  Announce,
  WorkerReaction,
  OrderReaction,
  SupporterReaction,
  SizeofOfficeWorkProgressEventKind,
};
ENUM_NAMES(OfficeWorkProgressEventKind, None, Announce, WorkerReaction, OrderReaction, SupporterReaction,
           SizeofOfficeWorkProgressEventKind)

enum class OfficeWorkProgressEventType : int32_t {
  None,
  Start,
  Finish,
  Campaign,
  Skill,
  SkillEffect,
  SkillMiss,
  Mood,
  RareOrder,
  Support,
  SizeofOfficeWorkProgressEventType,
};
// Has to name the same enumerators as the enum above, of which the last has the value 10.
ENUM_NAMES(OfficeWorkProgressEventType, None, Start, Finish, Campaign, Skill, SkillEffect, SkillMiss, Mood, RareOrder,
           Support, SizeofOfficeWorkProgressEventType)

struct OfficeWorkProgressEventRow {
  int32_t key = 0;
  OfficeWorkProgressEventKind eventKind{};
  OfficeWorkProgressEventType eventType{};
  OfficeWorkType officeWorkType{};
  int32_t eventParam = 0;
  std::string message; // has a place {0} for the skill's description where it tells of one

  DESCRIBE(OfficeWorkProgressEventRow, key, eventKind, eventType, officeWorkType, eventParam, message)
};
using OfficeWorkProgressEventContainer = IntKeyContainerBase<OfficeWorkProgressEventRow>;

// None is 0, so a row that gives no type has no skill effect named; the last value is 6.
enum class OfficeWorkSkillType : int32_t {
  None,
  AddBigSuccessRate,
  BoostMoney,
  BoostDrop,
  BoostOrderAddExpChara,
  BoostWorkerAddExpCard,
  SizeofOfficeWorkSkillType,
};
ENUM_NAMES(OfficeWorkSkillType, None, AddBigSuccessRate, BoostMoney, BoostDrop, BoostOrderAddExpChara,
           BoostWorkerAddExpCard, SizeofOfficeWorkSkillType)

struct OfficeWorkSkillRow {
  int32_t key = 0;
  OfficeWorkType officeWorkType{}; // it helps only there
  OfficeWorkSkillType skillType{};
  int32_t skillTypeParam1 = 0;
  int32_t iconid = 0;
  int32_t card_skill_icon_id = 0;
  std::string description;

  DESCRIBE(OfficeWorkSkillRow, key, officeWorkType, skillType, skillTypeParam1, iconid, card_skill_icon_id, description)
};
using OfficeWorkSkillContainer = IntKeyContainerBase<OfficeWorkSkillRow>;
