#pragma once

#include <cstdint>

namespace CardUtility {

// Whose voice a card has: 0 when no table knows the card.
int32_t GetVoiceCharaIDFromCardID(int32_t cardid);

} // namespace CardUtility
