#pragma once

#include <vector>

#include "records/enums/Cards.h"

struct BattleRegulationRow;
struct CharaRow;

// For who reads the tables by itself, as servers do.
namespace BattleRegulationContainerEx {

// What a regulation asks of a card, whichever table it stands in.
struct Card {
  const CharaRow* chara = nullptr;
  ElementType element{};
};
// Of a whole deck: all of them may fight, and whoever must be there is.
bool IsValidCards(const BattleRegulationRow& regulation, const std::vector<Card>& cards);

} // namespace BattleRegulationContainerEx
