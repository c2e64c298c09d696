#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Ref.h"

namespace engine {
class Text;
}

// What the law lets the player spend in a month, by their age, as the server has told it.
namespace AgeBrackets {

// The table that stands wherever it matters.
void Show(const std::vector<engine::Ref<engine::Text>>& ages, const std::vector<engine::Ref<engine::Text>>& limits);

std::string TextOf(int32_t age);  // "16 to 19"
std::string LimitOf(int32_t age); // "may spend 20,000 a month"

} // namespace AgeBrackets
