/*
 * Finds the simulator and the cards that script commands act on, and reads their parameters from
 * text. Each Read answers false for a text that doesn't fit.
 */
#include "battle/script/InGameCommand.h"

#include "battle/state/InGameEntities.h"
#include "battle/state/InGameExtension.h"
#include "battle/state/InGameManager.h"

InGameSimulator* FindSimulator() {
  return InGameManager::isValid() ? InGameManager::instance()->simulator.get() : nullptr;
}

InGameCard* IGPosition::card() const {
  return InGameManager::isValid() ? InGameManager::instance()->entities->GetCardFromSideAndNumber(side, number)
                                  : nullptr;
}

namespace InGameParameters {

bool Read(std::string_view text, IGPosition& value) {
  return InGameExtension::TryParsePositionToSideAndNumber(text, value.side, value.number);
}

bool Read(std::string_view text, IGSkill& value) {
  return InGameExtension::TryParseSkillToCommandAndTension(text, value.command, value.isTension);
}

// The packer reads scripts without tables, and asks for the card by itself.
bool Read(std::string_view text, BattleCardId& value) {
  return Read(text, value.id) && (!BattleCardContainer::instance() || BattleCardContainer::Find(value.id));
}

bool Read(std::string_view text, AssistCardId& value) {
  // Set first, since an empty text is accepted without a further look. A 0 that is written out
  // passes too, without a search in the table.
  value.id = 0;
  return text.empty() || (Read(text, value.id) &&
                          (value.id == 0 || !AssistCardContainer::instance() || AssistCardContainer::Find(value.id)));
}

bool Read(std::string_view text, CustomFuncEffect& value) {
  value = {};
  const size_t middle = text.find('_');
  // Split at the first underscore: Atk_200 gives Atk and 200. A text without one is refused before
  // either part is read.
  return middle != text.npos && Read(text.substr(0, middle), value.type) && Read(text.substr(middle + 1), value.value);
}

bool Read(std::string_view text, OfferType& value) {
  // Normal gives 1 and Emergency 2; the 0 for other texts sends them on to be read as a number.
  value.value = text == "Normal" ? 1 : text == "Emergency" ? 2 : 0;
  return value.value != 0 || Read(text, value.value);
}

} // namespace InGameParameters
