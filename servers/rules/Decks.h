#pragma once

#include <optional>

#include "records/player/Cards.h"
#include "servers/SocialTurn.h"

namespace servers {

// The one with which the player fights: the last that they chose.
std::optional<proto::UserDeckInfo> ChosenDeck(const SocialTurn& turn, DeckType type);
// For a battle that begins. Refuses a deck that nobody is in.
void ChooseDeck(SocialTurn& turn, DeckType type, int32_t deckid);

// Players of long ago have their only deck outside of the groups.
void MoveDecksIntoGroups(Player& player);

} // namespace servers
