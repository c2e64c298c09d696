#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "data/tables/RowTables.h"

// The texts that say what a skill does. A description is a text with places {0} to {9} for the skill's functions; their
// values grow with the rank of the skill. Normal and tension skills have tables of their own.

enum class SkillDescDetailValueFormatType : int32_t {
  None,
  Rate,  // in tenths of a percent
  Fixed, // as it is
  ForceRate,
  ForceFixed, // the last two are shown in short texts too
};
ENUM_NAMES(SkillDescDetailValueFormatType, None, Rate, Fixed, ForceRate, ForceFixed)

struct SkillFunctionText {
  std::string funcDetailTextFormat; // with {0} for the value; empty for the value alone
  SkillDescDetailValueFormatType funcDetailValueFormatType{};
  std::string funcSimpleText; // in place of the value
  int32_t baseValue = 0;      // at rank 1
  int32_t rankupValue = 0;    // for each rank more
};

// The fields of a function are stored with its number behind their names.
#define SKILL_FUNCTION(i)                                                                           \
  (functions[i].funcDetailTextFormat, "funcDetailTextFormat" #i),                                   \
      (functions[i].funcDetailValueFormatType, "funcDetailValueFormatType" #i),                     \
      (functions[i].funcSimpleText, "funcSimpleText" #i), (functions[i].baseValue, "baseValue" #i), \
      (functions[i].rankupValue, "rankupValue" #i)
#define SKILL_FUNCTIONS_0_TO_4 \
  SKILL_FUNCTION(0), SKILL_FUNCTION(1), SKILL_FUNCTION(2), SKILL_FUNCTION(3), SKILL_FUNCTION(4)
#define SKILL_FUNCTIONS_5_TO_9 \
  SKILL_FUNCTION(5), SKILL_FUNCTION(6), SKILL_FUNCTION(7), SKILL_FUNCTION(8), SKILL_FUNCTION(9)

struct SkillDescription {
  std::string desc;
  SkillFunctionText functions[10];

  DESCRIBE(SkillDescription, desc, SKILL_FUNCTIONS_0_TO_4, SKILL_FUNCTIONS_5_TO_9)
};

struct SkillDescriptionGen2 : SkillDescription {
  int32_t key = 0;                    // the rank from which on it holds
  int32_t skillCategoryTypeFlags = 0; // what lists of cards are filtered by

  DESCRIBE_FROM(SkillDescriptionGen2, SkillDescription, key, skillCategoryTypeFlags)
};
using SkillDescriptionGen2Container = IntKeyContainerBase<GroupRow<int32_t, SkillDescriptionGen2>>;

struct SkillDescriptionTensionGen2 : SkillDescription {
  std::string tensionName;
  int32_t skillRank = 0; // from which on it holds

  DESCRIBE_FROM(SkillDescriptionTensionGen2, SkillDescription, tensionName, skillRank)
};
using SkillDescriptionTensionGen2Container = IntKeyContainerBase<GroupRow<int32_t, SkillDescriptionTensionGen2>>;

// A charged skill has its fixed values multiplied.
struct SkillDescriptionChargeGen {
  struct Charge {
    int32_t factor = 0; // 0 changes nothing
  };

  int32_t skill_rank = 0; // from which on it holds; the lowest is 0
  int32_t chargeLv = 0;
  Charge charges[10]; // for each function

#define SKILL_CHARGE(i) (charges[i].factor, "skillChargeValue" #i)
  DESCRIBE(SkillDescriptionChargeGen, skill_rank, chargeLv, SKILL_CHARGE(0), SKILL_CHARGE(1), SKILL_CHARGE(2),
           SKILL_CHARGE(3), SKILL_CHARGE(4), SKILL_CHARGE(5), SKILL_CHARGE(6), SKILL_CHARGE(7), SKILL_CHARGE(8),
           SKILL_CHARGE(9))
#undef SKILL_CHARGE
};
using SkillDescriptionChargeGenContainer = IntKeyContainerBase<GroupRow<int32_t, SkillDescriptionChargeGen>>;

struct SkillDescriptionTensionChargeGen : SkillDescriptionChargeGen {
  std::string tensionName;

  DESCRIBE_FROM(SkillDescriptionTensionChargeGen, SkillDescriptionChargeGen, tensionName)
};
using SkillDescriptionTensionChargeGenContainer =
    IntKeyContainerBase<GroupRow<int32_t, SkillDescriptionTensionChargeGen>>;

// What a rank gives in each category of skills. Both tables are not loaded at the start.
struct SkillRankupParam {
  int32_t key = 0;
  int32_t skillCategoryTypeFlags = 0;
  SkillFunctionText functions[5];

  DESCRIBE(SkillRankupParam, key, skillCategoryTypeFlags, SKILL_FUNCTIONS_0_TO_4)
};
using SkillRankupParamContainer = IntKeyContainerBase<GroupRow<int32_t, SkillRankupParam>>;

struct SkillRankupParamTension {
  std::string tensionName;
  int32_t skillRank = 0;
  SkillFunctionText functions[5];

  DESCRIBE(SkillRankupParamTension, tensionName, skillRank, SKILL_FUNCTIONS_0_TO_4)
};
using SkillRankupParamTensionContainer = IntKeyContainerBase<GroupRow<int32_t, SkillRankupParamTension>>;

#undef SKILL_FUNCTION
#undef SKILL_FUNCTIONS_0_TO_4
#undef SKILL_FUNCTIONS_5_TO_9

// afterSkillRank is the rank after a rank-up that is being considered, or 0: a value that would grow is then shown as
// it would be, in green. In a text without details only some functions show their values.
namespace SkillDescriptionGen2ContainerEx {

constexpr int32_t GetSkillChargeMinLv() {
  return 1;
}
constexpr bool IsForceDetailView(SkillDescDetailValueFormatType type) {
  return type == SkillDescDetailValueFormatType::ForceRate || type == SkillDescDetailValueFormatType::ForceFixed;
}

// What holds at a rank; null when the skill has nothing for it. The ranks of charges are counted from 0.
Found<SkillDescriptionGen2> GetItem(const SkillDescriptionGen2Container* self, int32_t skillid, int32_t skillRank);
Found<SkillDescriptionChargeGen> GetItem(const SkillDescriptionChargeGenContainer* self, int32_t skillid,
                                         int32_t skillRank, int32_t skillChargeLv);

// Empty when the skill has no description.
std::string CreateSkillDescriptionString(const SkillDescriptionGen2Container* self, bool isDetail, int32_t skillid,
                                         int32_t skillRank, int32_t skillChargeLv, int32_t afterSkillRank = 0);
// The text of one function.
std::string CreateFuncString(const SkillDescriptionGen2* item, int32_t skillid, bool isDetail, int32_t index,
                             int32_t skillRank, int32_t skillChargeLv, int32_t afterSkillRank = 0);

} // namespace SkillDescriptionGen2ContainerEx

namespace SkillDescriptionTensionGen2ContainerEx {

Found<SkillDescriptionTensionGen2> GetItem(const SkillDescriptionTensionGen2Container* self, int32_t skillid,
                                           std::string_view skillTensionName, int32_t skillRank);
Found<SkillDescriptionTensionChargeGen> GetItem(const SkillDescriptionTensionChargeGenContainer* self, int32_t skillid,
                                                int32_t skillRank, std::string_view skillTensionName,
                                                int32_t skillChargeLv);

std::string CreateSkillDescriptionTensionString(const SkillDescriptionTensionGen2Container* self, bool isDetail,
                                                int32_t skillid, std::string_view skillTensionName, int32_t skillRank,
                                                int32_t skillChargeLv, int32_t afterSkillRank = 0);
std::string CreateFuncString(const SkillDescriptionTensionGen2* item, int32_t skillid, bool isDetail, int32_t index,
                             int32_t skillRank, int32_t skillChargeLv, int32_t afterSkillRank = 0);

} // namespace SkillDescriptionTensionGen2ContainerEx
