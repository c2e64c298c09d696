/*
 * Works out what is shown of a reward: icon, name with count, time limit and number held. Names
 * and limits start from the reward manager and the item tables, while what the player holds is
 * looked up in the current player data by one shared finder. The news about the present box is a
 * flag in RewardManager that reading uses up.
 */
#include "shared/dialogs/RewardView.h"

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerFinders.h"
#include "data/tables/ItemTables.h"
#include "data/tables/TextTables.h"
#include "data/time/UnixTime.h"
#include "game/rewards/RewardManager.h"
#include "records/player/Items.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconPartsItem.h"
#include "shared/icons/ItemIcon.h"
#include "ui/images/ImagePaths.h"

namespace {

// Without a param the search goes by the id alone. A param of 0 still counts as given.
std::shared_ptr<proto::UserItemInfo> FindItem(int32_t itemId, std::optional<int32_t> param) {
  const auto& player = DiffResultDataManagerGen::Current();
  return param ? UserItemInfoListEx::FindItemByItemid(player.user_item(), itemId, *param)
               : UserItemInfoListEx::FindItemByItemid(player.user_item(), itemId);
}

// Stands for a picture of an item that is no reward by itself.
bool IsPicture(const cache::RewardCommon& reward) {
  return reward.type == RewardType::None && (reward.id == -10 || reward.id == -20 || reward.id == -30);
}

} // namespace

void RewardView::ShowIcon(Icon& icon, const cache::RewardCommon& reward) {
  if (!IsPicture(reward)) return icon.SetRewardIcon(reward);
  if (const auto* item = icon.Get<ItemIcon>()) icon.SetEnableFlags(item->UseIconFlags);
  // The id is a mere marker here, and param2 names the item: type None, id -20 and param2 500 load
  // the picture of item 500.
  if (icon.item) icon.item->LoadIconImage(LoadSupportUtility::GetItemIconAssetPath(reward.param2));
}

std::string RewardView::GetName(const cache::RewardCommon& reward) {
  const std::string name = RewardManager::instance()->GetRewardName(reward);
  if (reward.num < 1) return name;
  return Words("item_num", 1, name, reward.num);
}

std::optional<int64_t> RewardView::GetLimitTime(int32_t itemId) {
  const auto row = itemId > 0 ? ItemContainer::Find(itemId) : nullptr;
  // A limit needs a table row with limitTm and also a held entry with a time. The first of its
  // times counts.
  if (!row || row->limitTm.empty()) return std::nullopt;
  const auto held = FindItem(itemId, std::nullopt);
  return held && !held->limit_time.empty() ? std::optional<int64_t>(held->limit_time.front()) : std::nullopt;
}

std::string RewardView::LimitTimeText(int64_t limitTime) {
  return UnixTime::FromUnixTime(limitTime).ToText(Words("item_get", 3));
}

int32_t RewardView::GetItemNum(int32_t itemId, std::optional<int32_t> param) {
  const auto held = FindItem(itemId, param);
  return held ? held->num : 0;
}

bool RewardView::TakePresentBoxNews() {
  // The flag is read before the reset below, which would otherwise wipe out the news.
  const bool isThere = RewardManager::isValid() && RewardManager::isSendPresentBox();
  RewardManager::ResetSendPresentBoxFlag();
  return isThere;
}
