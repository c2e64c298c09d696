/*
 * Switches each skill button by one bit of the filter: the first by bit SkillType_Attack, the next
 * by the bit above.
 */
#include "pages/decks/DeckCardSelectSkillFilter.h"

#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(DeckCardSelectSkillFilter, skillButtons)

void DeckCardSelectSkillFilter::SetSkillButtonFilter(CardFilterTypeFlags filter) {
  const int32_t skills = int32_t(filter) >> int32_t(CardFilterType::SkillType_Attack);
  for (size_t i = 0; i < skillButtons.size(); i++) skillButtons[i]->SetOn((skills >> i & 1) != 0);
}
