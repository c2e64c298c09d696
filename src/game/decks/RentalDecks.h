#pragma once

namespace cache {
struct EventRentalDeckCache;
}

// The decks that the present recapture battle lends to its players.
namespace RentalDecks {

const cache::EventRentalDeckCache* Offered(); // null when there are none
// Others than the player saw last on this device.
bool IsNew();
void SetSeen();

} // namespace RentalDecks
