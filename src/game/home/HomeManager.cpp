#include "game/home/HomeManager.h"

#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/time/SvTime.h"
#include "records/player/Items.h"

bool HomeManager::IsExpiredSeasonPass(SeasonPassType type) {
  const auto* player = DiffResultDataManagerGen::Current();
  return !player || std::ranges::none_of(player->user_purchase_item(), [type](const auto& bought) {
    const auto row = PurchaseItemContainer::Find(bought->purchase_itemid);
    return row && row->purchaseItemType == PurchaseItemType::SeasonPass && row->seasonPassType == type &&
           (bought->limit_time.empty() || SvTime::Available(bought->limit_time.front()));
  });
}
