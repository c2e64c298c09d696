#pragma once

#include <cstdint>

#include "records/enums/BattleCards.h"

// The effects that every card can show. One that covers an area shows once in it, not once a card.
class InGameBasicFx {
 public:
  enum class Type { Good, Bad, Heal };

  struct PlayedStatus {
    SkillEffectArea target{};
    uint32_t flag = 0; // the types that have played
  };

  void Play(Type /*type*/) {}
  void PlayGoodOrBad(bool isGood) { Play(isGood ? Type::Good : Type::Bad); }
};
