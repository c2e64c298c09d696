#pragma once

#include <optional>
#include <vector>

#include "data/tables/ShopTables.h"
#include "records/data/Shops.h"
#include "servers/SocialTurn.h"

// What the shops sell to a player: each has shelves of their own, which are filled anew when the shop's time has come.
// content/server/deals.csv has the wares, shops.csv the times.
namespace servers {

// A ware as the game hears of it, with all steps of its price and what was bought. Its id is unique over all shops.
using Ware = proto::ShopQuantityLineupInfo;
int32_t ShopOf(int32_t wareid);

// What the player can visit now: those of events only as long as these last.
std::vector<const ShopRow*> Shops(const SocialTurn& turn);

// Of an event shop: as long as it is there. Nothing for all others.
std::optional<cache::ScheduleSimple> ScheduleOf(const SocialTurn& turn, const ShopRow& shop);

// Whether its wares have changed since the player last saw them; ShelfOf then fills it anew.
bool IsRenewed(const SocialTurn& turn, const ShopRow& shop);
ShopShelf ShelfOf(SocialTurn& turn, const ShopRow& shop);
void Keep(SocialTurn& turn, const ShopShelf& shelf); // once it was changed
// Other wares before their time.
void FillAnew(SocialTurn& turn, const ShopRow& shop);
std::vector<Ware> WaresOn(const SocialTurn& turn, const ShopRow& shop, const ShopShelf& shelf);

// What another line-up costs; -1 where there is none to be had.
int32_t UpdateCost(const SocialTurn& turn, const ShopRow& shop);

} // namespace servers
