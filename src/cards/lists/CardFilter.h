#pragma once

#include <array>
#include <string>

#include "cards/info/ICardInfo.h"
#include "records/enums/CardLists.h"

// What the player typed, by CardFilterType. Only SkillTag_Word reads its text.
using CardFilterWords = std::array<std::string, static_cast<size_t>(CardFilterType::Sizeof)>;

namespace CardFilterEx {

// The cards that pass, in their order. Filters are in four groups: elements, kinds of skills, the word, kinds of skill
// tags. A card must pass one filter of each group that has any.
CardArray Run(CardArray cardInfos, CardFilterTypeFlags filterTypeFlasg, const CardFilterWords& filterWordList);

} // namespace CardFilterEx
