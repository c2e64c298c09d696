#pragma once

#include "game/decks/DeckManager.h"

// How every page saves decks: what the server refuses is told to the player, and never looks as if it were saved.
namespace DeckSave {

using Done = engine::Callback<void()>;

// Sends all changed decks. After a refusal they are again as the server has them; then `refused` runs.
void Send(const Done& saved, const Done& refused = {});
// For other requests that change decks: tells why not, then runs `refused`.
Refused OrTell(const Done& refused = {});

} // namespace DeckSave
