#pragma once

class PageEvent;

// For the "plus" beside the stamina of co-op battles: makes the event the one that opens the shortcut for it. True when
// that was all: for today none is left to buy, and the player is told.
bool OfferCoopStamina(PageEvent& ev);
