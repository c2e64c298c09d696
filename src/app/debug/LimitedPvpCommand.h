#pragma once

#include <cstdint>

// Fights a battle of an event with limited decks without the event's pages, or goes on with the one that was begun: for
// developers. It does nothing during a battle, and only where the DebugSettings allow it.
void DebugCommandPlayLimitedPvp(int32_t event_topid, int16_t select_deckid, bool isBackStage, int32_t battle_userid);
