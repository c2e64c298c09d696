// The limited shop's points, for which it changes its wares.
#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "game/home/UserManager.h"
#include "game/shops/ShopManager.h"
#include "records/ConstGen.h"
#include "records/player/Items.h"
#include "records/player/User.h"
#include "ui/navigation/PageManager.h"

namespace {

constexpr std::string_view showPointNoticeKey = "ShowLimitedShopUpdatePointNotice"; // one is due
constexpr std::string_view hidePointNoticeKey = "HIDE_LIMITED_SHOP_UPDATE_POINT";

} // namespace

int32_t ShopManager::limitedShopUpdatePoint() {
  // Before the user manager exists there are no points to read, so the count is 0 and no caller
  // needs a check of its own.
  return UserManager::isValid() ? UserManager::instance()->GetLimitedPoint(LimitedPointType::LimitedShopUpdate, 0) : 0;
}

int32_t ShopManager::limitedShopUpdateCount() {
  // Whole updates that the points pay for; the division drops the rest. If an update needs 10
  // points, 25 points give 2.
  return limitedShopUpdatePoint() / ConstGen::LimitedShopUpdateNeedPoint;
}

int32_t ShopManager::limitedShopUpdateCountMax() {
  return ConstGen::LimitedShopUpdatePointMax / ConstGen::LimitedShopUpdateNeedPoint;
}

int32_t ShopManager::limitedShopUpdateRemain() {
  // Updates already made today and those that can be paid now both count against the maximum. With
  // a maximum of 5, 2 made and 1 payable, 2 remain.
  return limitedShopUpdateCountMax() - GetLimitedShopUpdateCount() - limitedShopUpdateCount();
}

int32_t ShopManager::GetLimitedShopUpdateCount() {
  const auto shop = ShopContainerEx::GetShop(ShopContainer::instance(), ShopType::Limited, 0);
  // Today's record is found by the key of the limited shop. Without the shop or a record, no
  // update counts as made.
  const auto today = shop ? DiffResultDataManagerGen::Current().user_shop_normal_lineups().Find(shop->key) : nullptr;
  return today ? today->update_count : 0;
}

// When points have come back meanwhile, the old ones were spent.
void ShopManager::OnUpdateUserLimitedPointInfoList(const Point& old, const Point& point) {
  if (old->type != LimitedPointType::LimitedShopUpdate) return;
  // A later point_next_time resets the comparison to 0, so a single payable update is enough for a
  // notice. Otherwise the number of payable updates must grow: at 10 points each, 19 to 20 goes
  // from 1 to 2 and sets the flag, 12 to 19 does not.
  const int32_t before =
      old->point_next_time < point->point_next_time ? 0 : old->point / ConstGen::LimitedShopUpdateNeedPoint;
  if (point->point / ConstGen::LimitedShopUpdateNeedPoint > before) PlayerPrefsWrapper::SetInt(showPointNoticeKey, 1);
}

void ShopManager::ShowPointNotice(const engine::Callback<void(bool isFollowed)>& cb) {
  const bool isDue = PlayerPrefsWrapper::GetInt(showPointNoticeKey) != 0 && !isHideLimitedShopUpdatePointPopup();
  // Cleared after it was read and even when the player has hidden the notice, so one flag leads to
  // one notice at most. The callback then gets false at once, or the page's answer later.
  PlayerPrefsWrapper::SetInt(showPointNoticeKey, 0);
  if (!isDue) return cb(false);
  PageManager::instance()->OpenSystemPage("SystemLimitedShopUpdatePointNotice",
                                          {instance().Get(), [cb](PageEvent& answer) { cb(answer.isOkOrYes()); }});
}

bool ShopManager::isHideLimitedShopUpdatePointPopup() {
  return PlayerPrefsWrapper::GetInt(hidePointNoticeKey) == 1;
}

void ShopManager::HidePointNotice() {
  PlayerPrefsWrapper::SetInt(hidePointNoticeKey, 1);
}
