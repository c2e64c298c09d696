#pragma once

#include <cstdint>

namespace CardUtility {

// Whose voice a card has: 0 when no table knows the card.
int32_t GetVoiceCharaIDFromCardID(int32_t cardid);

constexpr bool IsLimitBreakMax(int32_t limit_break_count) {
  return limit_break_count > 5;
}

} // namespace CardUtility
