#pragma once

#include <cstdint>

#include "game/missions/MissionManager.h"
#include "records/enums/Home.h"

// What the doors of home, the header and the menu tell of what is behind them. Before the player's data is there,
// nothing waits and nothing is shut.
namespace MenuBadges {

bool IsShut(ContentType content); // for maintenance

int32_t Presents();
int32_t ClearedMissions();
void ShowMissions(const MissionManager::Badge& badge);
bool HasLimitedShopUpdate(); // the goods of the limited shop can be changed
bool HasGuildNews();
bool HasCardToGet(); // for pieces that the player has
bool HasGacha();     // one that costs nothing, or a new one

} // namespace MenuBadges
