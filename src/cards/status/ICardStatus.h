#pragma once

#include <cstdint>

#include "engine/base/Tracked.h"

// The numbers of a card, in the order in which copies take them.
#define CARD_STATUS(NUMBER)           \
  NUMBER(int32_t, level)              \
  NUMBER(int32_t, exp)                \
  NUMBER(int32_t, powerLv)            \
  NUMBER(int8_t, limitBreak)          \
  NUMBER(int32_t, limitBreakBuyTotal) \
  NUMBER(int32_t, skillRank1)         \
  NUMBER(int32_t, openRuneSlot)       \
  NUMBER(int32_t, hp)                 \
  NUMBER(int32_t, atk)                \
  NUMBER(int32_t, def)                \
  NUMBER(int32_t, support)            \
  NUMBER(int32_t, agi)                \
  NUMBER(int32_t, criticalHitRate)    \
  NUMBER(int32_t, criticalCutRate)    \
  NUMBER(int32_t, timebackAtk)        \
  NUMBER(int32_t, timebackDef)        \
  NUMBER(int32_t, totalPower)

// What screens show of a card in numbers: how far it has grown, its values and its power.
class ICardStatus : public engine::Polymorphic {
 public:
#define NUMBER(Type, name) virtual Type name() const = 0;
  CARD_STATUS(NUMBER)
#undef NUMBER
};
