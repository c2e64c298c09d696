/*
 * Turns rows of the skill tables into a BattleSkill for one card at one rank. FindSkill copies the
 * plain numbers, then EffectsAt picks the entries for the rank and Read parses the text of each
 * into a SkillEffect. What a tension skill adds takes the same path into a list of its own. An
 * entry that can't be read is logged and left out, so the rest of the skill still works.
 */
#include "Skills.h"

#include <algorithm>

#include "data/tables/SkillTables.h"
#include "engine/base/Log.h"
#include "engine/text/Numbers.h"

namespace servers {
namespace {

// After the function, customFunc may name a parameter or a condition. On false the effect may be
// half filled, so the caller must drop it.
bool Read(const SkillEffectEntry& entry, int32_t rank, SkillEffect& effect) {
  const auto target = engine::EnumValue<EffectTarget>(entry.customFuncTarget);
  std::vector<std::string_view> words = engine::Split(entry.customFunc, ' ');
  const auto function = engine::EnumValue<SkillFunction>(words.front());
  if (!target || !function) return false;
  effect = {.target = *target, .function = *function, .hits = std::max(entry.repeatNum, 1), .turns = entry.keepTurn};
  words.erase(words.begin());
  // A number in this place is passed over, since the value comes from GetValue.
  if (!words.empty() && !engine::ParseInt(words.front())) {
    const auto param = engine::EnumValue<BattleParamType>(words.front());
    const auto condition = engine::EnumValue<BattleConditionType>(words.front());
    if (!param && !condition) return false;
    effect.param = param.value_or(BattleParamType::None);
    effect.condition = condition.value_or(BattleConditionType::None);
  }
  const SkillEffectEntry::Value value = entry.GetValue();
  // Rank 1 has the bare base: base 100 and rankup 20 give 100 + 20 * 2 = 140 at rank 3.
  effect.value = value.base + value.rankup * (rank - 1);
  return true;
}

template <class Entry>
std::vector<SkillEffect> EffectsAt(const std::vector<Entry>& entries, int32_t rank, int32_t skillid) {
  std::vector<SkillEffect> effects;
  for (const Entry& entry : SkillEffectsAt(entries, rank)) {
    SkillEffect effect;
    if (Read(entry, rank, effect)) {
      effects.push_back(effect);
    } else {
      engine::LogWarning("battle", "skill " + std::to_string(skillid) + ": nobody knows " + entry.customFunc);
    }
  }
  return effects;
}

} // namespace

bool BattleSkill::NeedsTarget() const {
  // Effects that only the tension skill adds don't count here.
  return std::ranges::count(effects, EffectTarget::RivalOne, &SkillEffect::target) > 0;
}

BattleSkill FindSkill(const Tables& tables, int32_t id, int32_t rank, std::string_view tensionName) {
  const auto row = tables.Get<SkillContainer>().Get(id);
  if (!row) return {};
  BattleSkill skill{.id = id,
                    .heals = row->kind == SkillKind::Heal,
                    .attacks = row->kind == SkillKind::Attack,
                    .spGauge = row->spGauge,
                    .spCharge = row->spCharge,
                    .coolTime = row->coolTime,
                    .turnCount = row->turn_count,
                    .effects = {},
                    .tensionEffects = {}};
  if (const auto known = tables.Get<SkillEffectContainer>().Get(id)) {
    skill.effects = EffectsAt(known->container.items, rank, id);
  }
  const auto tension = tables.Get<SkillTensionContainer>().Get(tensionName);
  const auto known = tables.Get<TensionEffectContainer>().Get(id);
  // Without both rows useTp stays 0 and nothing is added.
  if (!tension || !known) return skill;
  std::vector<TensionEffectEntry> own;
  std::ranges::copy_if(known->container.items, std::back_inserter(own),
                       [&](const TensionEffectEntry& entry) { return entry.tensionName == tensionName; });
  skill.tensionEffects = EffectsAt(own, rank, id);
  skill.useTp = tension->useTp;
  return skill;
}

} // namespace servers
