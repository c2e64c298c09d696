#include "game/items/ItemManager.h"

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerFinders.h"
#include "records/player/Items.h"
#include "records/player/ServerConst.h"

int64_t ItemManager::GetHaveNum(int32_t itemid, int32_t param) {
  const auto* player = DiffResultDataManagerGen::Current();
  const auto item = player ? UserItemInfoListEx::FindItemByItemid(player->user_item(), itemid, param) : nullptr;
  return item ? item->num : 0;
}

int32_t ItemManager::GetLimitBreakItemID() {
  const auto* player = DiffResultDataManagerGen::Current();
  return player && player->server_const() ? player->server_const()->item_card_limit_break_itemid : 0;
}
