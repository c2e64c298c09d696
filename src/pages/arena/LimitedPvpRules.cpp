/*
 * Turns a limited rule into widgets and text. `Target::Show` says for whom it holds, with either
 * the element or the skill tag, and `GetDescription` says what it does. Only the first entry of a
 * target list is read.
 */
#include "pages/arena/LimitedPvpRules.h"

#include <algorithm>
#include <cstdlib>

#include "cards/info/SkillTagData.h"
#include "data/EnumExtensions.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "records/data/Battle.h"
#include "records/enums/CardLists.h"
#include "shared/icons/CompetitionIcons.h"
#include "shared/icons/SkillTag.h"
#include "ui/Widgets.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/ImageEx.h"

namespace {

// People without colour have no name.
std::string NameOf(ElementType element) {
  using enum CardFilterType;
  constexpr std::pair<ElementType, CardFilterType> filters[] = {
      {ElementType::Red, Element_Red},     {ElementType::Green, Element_Green}, {ElementType::Blue, Element_Blue},
      {ElementType::White, Element_White}, {ElementType::Gray, Element_Gray},   {ElementType::Black, Element_Black}};
  // An element missing from the table gets an empty name.
  const auto filter = std::ranges::find(filters, element, &std::pair<ElementType, CardFilterType>::first);
  return filter != std::end(filters) ? EnumExtensions::ToNameString(filter->second) : "";
}

} // namespace

void LimitedPvpRules::Target::Show(const Rule& rule) const {
  // The element wins when a rule names both, so the two roots never show together; with neither,
  // both are hidden. The free function needs its `::` below, as the member of the same name hides
  // it.
  const bool hasElement = !rule.tgt_element_type.empty(), hasTag = !hasElement && !rule.tgt_skilltag.empty();
  ::Show(elementRoot, hasElement);
  ::Show(tagRoot, hasTag);
  if (hasElement && element) LoadSupportUtility::LoadElementIcon(*element, rule.tgt_element_type[0]);
  if (hasElement) SetText(elementName, NameOf(rule.tgt_element_type[0]));
  if (hasTag && tag) tag->LoadTag(SkillTagData(rule.tgt_skilltag[0]));
}

std::string LimitedPvpRules::GetDescription(const Rule& rule) {
  // The sign is dropped before the value is worded: -20 and 20 give the same value text for a
  // type.
  return Words("battle_regulation_condition_desc", int32_t(rule.type),
               CompetitionUtility::ConditionValueText(rule.type, std::abs(rule.value)));
}
