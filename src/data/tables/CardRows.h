#pragma once

#include <cstdint>

#include "data/tables/CardId.h"
#include "data/tables/CardTables.h"

// Answers what `read` finds in the row of a card of either kind; the default value when no table knows the card:
//   const int32_t charaid = ReadCardRow(cardid, [](const auto& card) { return card.charaid; });
template <class Read>
auto ReadCardRow(int32_t cardid, Read read) {
  using Result = decltype(read(BattleCardRow()));
  const auto from = [&](const auto card) { return card ? read(*card) : Result(); };
  return CardId::IsBattle(cardid) ? from(BattleCardContainer::Find(cardid)) : from(AssistCardContainer::Find(cardid));
}
