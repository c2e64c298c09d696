#pragma once

#include <cstdint>
#include <memory>

#include "game/items/ItemUtility.h"

namespace proto {
struct SellItemLimitBreakMultipleSendData;
}

// Pieces of cards that can't break their limit any further are exchanged for the item that raises skills.
namespace LimitBreakSale {

using Request = proto::SellItemLimitBreakMultipleSendData;

int32_t GainedItem();
int32_t Room(); // how many more of it the player can hold

bool IsGrown(int32_t card_id); // the player has the card, and all its limits are broken
// What one piece brings; -1 when it can't be exchanged.
int32_t ValueOf(const LimitBreakItemData& piece);
bool CanSellAny(); // of those that the item manager lists

// What the player agrees to in a dialog, whose answer has it: the page below sends it.
std::shared_ptr<Request> SellAll();                          // all of them that can be exchanged and fit in
std::shared_ptr<Request> Sell(int32_t card_id, int32_t num); // null when it can't be exchanged

} // namespace LimitBreakSale
