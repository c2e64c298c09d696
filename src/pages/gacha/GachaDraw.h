#pragma once

#include "game/gacha/GachaManager.h"

class PageEvent;

// Leads from a button to the payment, for the handler of its event: the id is the button's place among those of the
// gacha. Who holds tickets for it chooses among them, treasures cost nothing, all else is confirmed with its price.
bool StartGachaDraw(const GachaManager::Gacha& gacha, PageEvent& ev);
