#pragma once

#include <algorithm>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "data/tables/RowTables.h"
#include "records/enums/Cards.h"
#include "records/enums/Home.h"
#include "records/enums/Skills.h"

struct BattleCardRow;

// The skills of cards, their looks on the stage, and the tension skills. SkillDescriptions.h has their texts.

enum class SkillKind : int32_t { None, Attack, Debuff, Buff, Heal };
ENUM_NAMES(SkillKind, None, Attack, Debuff, Buff, Heal)

enum class SkilltagPassiveType : int32_t { None, Heal, Buff, Debuff, Etc };
ENUM_NAMES(SkilltagPassiveType, None, Heal, Buff, Debuff, Etc)

struct SkillRow {
  int32_t key = 0;
  int32_t iconid = 0;
  std::string name;
  std::string ruby; // how it is read
  SkillType type{};
  SkillKind kind{};
  int32_t spGauge = 0; // the special points that it takes
  int32_t spCharge = 0;
  int32_t coolTime = 0;
  int32_t turn_count = 0;
  std::string skillGrowName;
  SkilltagPassiveType skilltagPassiveType{};
  FavoritePlace enablePlace{}; // a passive skill works only there
  SkillTrigger trigger{};
  int32_t triggerRate = 0;
  int32_t useCount = 0;
  std::string skill_motion; // "ATTACK", "SKILL_SP01", "ASSIST_3"; see GetSkillMotionEnum
  int32_t cutinid = 0;

  DESCRIBE(SkillRow, key, iconid, name, ruby, type, kind, spGauge, spCharge, coolTime, turn_count, skillGrowName,
           skilltagPassiveType, enablePlace, trigger, triggerRate, useCount, skill_motion, cutinid)
};
using SkillContainer = IntKeyContainerBase<SkillRow>;

// How a character looks under a condition, or while one of its battle parameters is changed.
struct SkillConditionRow {
  int32_t key = 0;
  std::string rimColor; // the light around the character
  std::string rimScale;
  std::string rimOffset;
  std::string effectId;
  std::string effectNode; // where the effect hangs on the model
  int32_t always = 0;     // 0 ends the effect when it has played once
  std::string feel;

  DESCRIBE(SkillConditionRow, key, rimColor, rimScale, rimOffset, effectId, effectNode, always, feel)
};
using SkillConditionContainer = IntKeyContainerBase<SkillConditionRow>; // by condition

struct SkillConditionBattleParamRow : SkillConditionRow {
  DESCRIBE_FROM(SkillConditionBattleParamRow, SkillConditionRow)
};
using SkillConditionBattleParamContainer = IntKeyContainerBase<SkillConditionBattleParamRow>; // by BattleParamType

// Only the servers read these, and the packer, which puts their numbers into the descriptions of skills.
struct SkillEffectEntry {
  int32_t idx = 0;
  int32_t skillRank = 0;
  int32_t repeatNum = 0;
  int32_t keepTurn = 0;
  std::string customFuncTarget;
  std::string customFunc; // "ParamBuffPer Atk 100 10": what it does, to what, and its value

  DESCRIBE(SkillEffectEntry, idx, skillRank, repeatNum, keepTurn, customFuncTarget, customFunc)

  struct Value {
    int32_t base = 0;   // at rank 1
    int32_t rankup = 0; // for each rank more
  };
  Value GetValue() const;
};
using SkillEffectContainer = IntKeyContainerBase<GroupRow<int32_t, SkillEffectEntry>>;

// What a tension skill adds to the skill that it extends.
struct TensionEffectEntry : SkillEffectEntry {
  std::string tensionName;

  DESCRIBE_FROM(TensionEffectEntry, SkillEffectEntry, tensionName)
};
using TensionEffectContainer = IntKeyContainerBase<GroupRow<int32_t, TensionEffectEntry>>;

// Effects hold from their rank on, until those of a higher one take their place.
template <class Entry>
std::vector<Entry> SkillEffectsAt(std::vector<Entry> entries, int32_t rank) {
  int32_t first = 0;
  for (const Entry& entry : entries) {
    if (entry.skillRank <= rank) first = std::max(first, entry.skillRank);
  }
  std::erase_if(entries, [&](const Entry& entry) { return entry.skillRank != first; });
  return entries;
}

struct SkillTensionRow {
  std::string key;   // as cards name it
  int32_t useTp = 0; // the tension points that it takes

  DESCRIBE(SkillTensionRow, key, useTp)
};
using SkillTensionContainer = NotValueKeyContainerBase<SkillTensionRow>;

struct SkillGrowEntry {
  int32_t key = 0;
  int32_t spCharge = 0;
  int32_t coolTime = 0;
  int32_t turn_count = 0;
  int32_t fixedSpCharge = 0;
  int32_t fixedCoolTime = 0;
  int32_t fixedTurnCount = 0;

  DESCRIBE(SkillGrowEntry, key, spCharge, coolTime, turn_count, fixedSpCharge, fixedCoolTime, fixedTurnCount)
};
using SkillGrowContainer = NotValueKeyContainerBase<GroupRow<std::string, SkillGrowEntry>>; // not loaded at the start

// The motions that every battle character has.
enum class SKILL_MOTION : int32_t {
  NONE,
  ATTACK,
  SKILL_BUFF,
  SKILL_DEBUFF,
  SKILL_ATTACK,
  SKILL_01,
  SKILL_02,
  CEO,
  SPECIAL,
};
ENUM_NAMES(SKILL_MOTION, NONE, ATTACK, SKILL_BUFF, SKILL_DEBUFF, SKILL_ATTACK, SKILL_01, SKILL_02, CEO, SPECIAL)

namespace SkillContainerEx {

inline constexpr std::string_view AssistMotionWithIndexPrefix = "ASSIST_";

// A skill is the same at every level.
Found<SkillRow> Get(const SkillContainer* self, int32_t skillId, int32_t level);
// The card's special skill.
Found<SkillRow> GetSpecial(const SkillContainer* self, const BattleCardRow* card);

// The name of its own motion that a special skill plays, "sp01"; empty for all other skills.
std::string GetSkillSpName(const SkillContainer* self, int32_t skill_id);
// These add the names that the list doesn't have yet.
void GetSkillSpName(const SkillContainer* self, int32_t skillid, std::vector<std::string>& sp_names);
void GetSkillSpNames(const SkillContainer* self, const BattleCardRow& card, std::vector<std::string>& sp_names);

SKILL_MOTION GetSkillMotionEnum(std::string_view skill_motion);
// Assist skills have numbered motions; for others it is false and 0.
bool TryGetAssistMotionIndex(const SkillRow* self, int32_t& dst);

} // namespace SkillContainerEx
