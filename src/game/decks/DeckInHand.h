#pragma once

#include <cstdint>

#include "data/tables/RegulationTables.h"

// What pages ask about the deck that is being put together, and about the battle that it is for.
namespace DeckUtility {

// The cards as they are tried out.
bool IsEditMode(); // some are
int64_t GetEditTopBattleCardUniqID();
bool IsEditTopBattleCard(int64_t uniq_id);
bool IsEditSelectCard(bool is_battle, int64_t uniq_id);          // it is in the chosen place, or helps the member there
int32_t GetPositionEditUseDeck(bool is_battle, int64_t uniq_id); // -1: nowhere, 1: a second assist card, 0: any other

// What a deck must keep to in the battle that the player is about to play; null where everybody may fight.
Found<BattleRegulationRow> GetBattleRegulation();
// What a deck should be worth there, and whether it is.
bool IsOverNeedPower(int32_t power);
bool IsOverNeedPowerForEditDeck(int32_t deck_index);
bool IsOverNeedPowerForEditDeck();

} // namespace DeckUtility
