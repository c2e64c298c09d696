#pragma once

#include <cstdint>
#include <memory>

#include "records/enums/Cards.h"

namespace proto {
struct UserDeckInfo;
}

// What screens ask about the player's stored decks.
namespace DeckUtility {

// Null when the player has no such deck. Without arguments the one that is selected on the screen.
std::shared_ptr<proto::UserDeckInfo> GetDeckInfo(DeckType deck_type, int32_t deck_id);
std::shared_ptr<proto::UserDeckInfo> GetDeckInfo();

// The deck that the player last chose of a type; -1 for none.
int32_t GetDeckTypeSelectDeckID(DeckType deck_type);

} // namespace DeckUtility
