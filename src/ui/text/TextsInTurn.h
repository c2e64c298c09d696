#pragma once

#include <string>
#include <vector>

#include "engine/base/Ref.h"

namespace engine {
class Text;
}

// Shows several texts in one place: each plays the text's motion "Fade" and makes room for the next one, round and
// round. A single one stays, and so does the first where there is no such motion. The second one may show before the
// first round.
void ShowInTurn(const engine::Ref<engine::Text>& place, const std::vector<std::string>& texts,
                bool beginsWithSecond = false);
