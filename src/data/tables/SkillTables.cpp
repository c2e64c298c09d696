/*
 * Looks up skill rows and turns their text into values: the numbers in an effect's function text,
 * the name of a special skill's own motion, the motion enum and the number of an assist motion.
 * The motion helpers go by the prefix of skill_motion, not by the skill's type. GetSkillSpNames
 * passes a card's six skill ids through the two overloads of GetSkillSpName, which drop empty and
 * repeated names.
 */
#include "data/tables/SkillTables.h"

#include <algorithm>

#include "core/text/AsciiString.h"
#include "data/tables/CardTables.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"

namespace {

const TableClass<SkillContainer> skills("skill");
const TableClass<SkillConditionContainer> skillConditions("skillcondition");
const TableClass<SkillConditionBattleParamContainer> skillConditionBattleParams("skillconditionbattleparam");
const TableClass<SkillEffectContainer> skillEffects("skilleffect");
const TableClass<TensionEffectContainer> tensionEffects("tensioneffect");
const TableClass<SkillTensionContainer> skillTensions("skilltension");
const TableClass<SkillGrowContainer> skillGrows("skillgrow");

constexpr std::string_view specialMotion = "SKILL_SP";

} // namespace

SkillEffectEntry::Value SkillEffectEntry::GetValue() const {
  std::vector<int32_t> numbers;
  for (const std::string_view word : engine::Split(customFunc, ' ')) {
    // Words that don't parse are skipped, so "ParamBuffPer Atk 100 10" leaves 100 and 10, wherever
    // they stand.
    if (const auto number = engine::ParseInt(word)) numbers.push_back(*number);
  }
  // Pads with 0 and drops what follows the second number, so that both reads below are in range.
  numbers.resize(2);
  return {numbers[0], numbers[1]};
}

namespace SkillContainerEx {

Found<SkillRow> Get(const SkillContainer* self, int32_t skillId, int32_t /*level*/) {
  return self ? self->Get(skillId) : nullptr;
}

Found<SkillRow> GetSpecial(const SkillContainer* self, const BattleCardRow* card) {
  // Tries the first skill slot alone; a special skill in another slot isn't found.
  const auto skill = self && card ? self->Get(card->skillid1) : nullptr;
  return skill && skill->type == SkillType::Special ? skill : nullptr;
}

std::string GetSkillSpName(const SkillContainer* self, int32_t skill_id) {
  const auto skill = self ? self->Get(skill_id) : nullptr;
  if (!skill || !skill->skill_motion.starts_with(specialMotion)) return "";
  std::string name = skill->skill_motion;
  // "SKILL_SP01" becomes "sp01". The step of 2 passes the "sp" just put in.
  for (size_t at = 0; (at = name.find(specialMotion, at)) != std::string::npos; at += 2) {
    name.replace(at, specialMotion.size(), "sp");
  }
  return name;
}

void GetSkillSpName(const SkillContainer* self, int32_t skillid, std::vector<std::string>& sp_names) {
  std::string name = GetSkillSpName(self, skillid);
  if (!name.empty() && std::ranges::count(sp_names, name) == 0) sp_names.push_back(std::move(name));
}

void GetSkillSpNames(const SkillContainer* self, const BattleCardRow& card, std::vector<std::string>& sp_names) {
  for (const int32_t skillid :
       {card.skillid1, card.skillid2, card.skillid3, card.skillid4, card.skillid5, card.skillid6}) {
    GetSkillSpName(self, skillid, sp_names);
  }
}

SKILL_MOTION GetSkillMotionEnum(std::string_view skill_motion) {
  if (skill_motion.starts_with(specialMotion)) return SKILL_MOTION::SPECIAL;
  const auto motion = engine::EnumValue<SKILL_MOTION>(skill_motion);
  // SPECIAL is reached by the prefix alone; a text that is itself "SPECIAL" gives NONE, as unknown
  // names do.
  return motion && motion != SKILL_MOTION::SPECIAL ? *motion : SKILL_MOTION::NONE;
}

bool TryGetAssistMotionIndex(const SkillRow* self, int32_t& dst) {
  dst = 0;
  if (!self || !self->skill_motion.starts_with(AssistMotionWithIndexPrefix)) return false;
  // "ASSIST_3" leaves "3", so dst is 3.
  dst = AsciiString(self->skill_motion.substr(AssistMotionWithIndexPrefix.size())).ToInt();
  return true;
}

} // namespace SkillContainerEx
