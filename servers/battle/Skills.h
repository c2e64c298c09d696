#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "records/enums/Battle.h"
#include "records/enums/BattleCards.h"
#include "records/enums/BattleEffects.h"
#include "servers/Tables.h"

namespace servers {

// Whom an effect of a skill reaches. The few are those with the smallest share of their HP; the half is for whoever has
// no more than that left.
enum class EffectTarget : int32_t { RivalOne, RivalAll, RivalHpFew, Self, SelfHpHalf, PartyAll, PartyHpFew };
ENUM_NAMES(EffectTarget, RivalOne, RivalAll, RivalHpFew, Self, SelfHpHalf, PartyAll, PartyHpFew)

struct SkillEffect {
  EffectTarget target{};
  SkillFunction function{};
  BattleParamType param{};         // that it changes,
  BattleConditionType condition{}; // or the condition that it brings
  int32_t value = 0;               // per mille
  int32_t hits = 1;
  int32_t turns = 0; // 0 for the whole battle
};

// A skill of a card at the rank that it has there.
struct BattleSkill {
  int32_t id = 0; // 0 for none
  bool heals = false;
  bool attacks = false;
  int32_t spGauge = 0;
  int32_t spCharge = 0;
  int32_t coolTime = 0;
  int32_t turnCount = 0; // own turns until it can be used again
  std::vector<SkillEffect> effects;
  std::vector<SkillEffect> tensionEffects; // what the tension skill adds; none when it doesn't extend this one
  int32_t useTp = 0;
  // Of a passive one: the word that gives it, and the assist card that carries the word.
  std::string word{};
  int32_t assistCardid = 0;

  explicit operator bool() const { return id != 0; }
  // One enemy is chosen. Everything else finds its targets by itself.
  bool NeedsTarget() const;
};

// None when the game has no such skill. The name is that of the card's tension skill.
BattleSkill FindSkill(const Tables& tables, int32_t id, int32_t rank, std::string_view tensionName = "");

} // namespace servers
