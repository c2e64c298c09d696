#pragma once

#include <optional>
#include <vector>

#include "records/data/Shops.h"
#include "servers/SocialTurn.h"

namespace proto {
struct GetHome2ReceiveData;
struct GetHomeReceiveData;
} // namespace proto

// What is sold for real money, and for the gems that it buys.
namespace servers {

// All of content/server/store.json, with the times of this turn and what the player may still buy of it.
std::vector<proto::PurchaseShopLineupOneInfo> StoreLineups(const SocialTurn& turn);
std::optional<proto::PurchaseShopLineupOneInfo> FindStoreLineup(const SocialTurn& turn, int32_t lineupid);
// It is sold now, and the player may have one more.
bool CanBuy(const SocialTurn& turn, const proto::PurchaseShopLineupOneInfo& lineup);

// Gives all that the player has paid for, and counts the purchase.
void Deliver(SocialTurn& turn, const proto::PurchaseShopLineupOneInfo& lineup);

// At home, once a day, but not when the player comes there for the first time: offers, and passes that end soon. The
// former day is that of the last time, 0 for none.
void TellStore(SocialTurn& turn, proto::GetHomeReceiveData& home, int32_t formerDay);
void TellLongerPasses(SocialTurn& turn, proto::GetHome2ReceiveData& home);

} // namespace servers
