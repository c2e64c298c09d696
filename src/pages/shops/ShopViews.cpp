/*
 * Fills the widgets that several shop pages share: reward icons, pictures of moneys, and the
 * gauges and text for updates of the limited shop. Nothing is stored here. Points and counts are
 * read from ShopManager at each call, so a page has to call again after they change. Icons, images
 * and gauges that are not set are skipped.
 */
#include "pages/shops/ShopViews.h"

#include <algorithm>

#include "assets/load/SingleAssetLoader.h"
#include "data/tables/ItemTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/RectTransform.h"
#include "game/shops/ShopManager.h"
#include "records/ConstGen.h"
#include "settings/FeatureSettings.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconDetails.h"
#include "shared/icons/IconPartsItem.h"
#include "shared/icons/IconPartsNum.h"
#include "shared/icons/IconPartsRarity.h"
#include "shared/icons/RewardIcons.h"
#include "shared/icons/WidgetPictures.h"
#include "shared/menus/InOutMotion.h"
#include "ui/images/ImageEx.h"

void ShopViews::ShowReward(const engine::Ref<Icon>& icon, const cache::RewardSimple& reward) {
  if (!icon) return;
  // Compared before SetRewardIcon, while the icon still has the kind of its last reward.
  const bool isOtherKind = icon->useIconType() != Icon::GetSetupIconType(reward.type);
  if (isOtherKind && FeatureEx::IsUnfix(Feature::Type::ShopLineupDeleteRarityActiveControll)) {
    if (icon->rarity) icon->rarity->ResetRarity();
    if (icon->item) icon->item->SetIconImageType(reward.type != RewardType::Rune);
  }
  icon->SetRewardIcon(reward);
  // A single piece shows no number, and a number that is switched off stays off.
  if (icon->num) icon->num->SetVisble(icon->num->isEnabled() && reward.num > 1);
  ShowStarsOfStatusItem(*icon, reward);
  IconDetails::SetTouch(*icon, "", 0, reward.type == RewardType::Rune ? "RuneDetail" : "OpenItemSimpleDetail");
}

void ShopViews::ShowSign(const engine::Ref<Icon>& icon, cache::RewardSimple reward) {
  // With 0 the number is hidden by the rule in ShowReward. The reward is a copy, so the caller's
  // keeps its amount.
  reward.num = 0;
  ShowReward(icon, reward);
  // Only after ShowReward, which sets the stars.
  if (icon) icon->HideStars();
}

void ShopViews::ShowMoney(const engine::Ref<ImageEx>& image, RewardType money, int32_t param) {
  if (!image) return;
  auto& loader = image->Object().GetOrAdd<SingleAssetLoader>(); // only the last one asked for counts
  LoadSupportUtility::LoadMoneySprite(loader, *image, money, nullptr, nullptr, param);
}

void ShopViews::ShowPoints(const engine::Ref<engine::RectTransform>& now,
                           const engine::Ref<engine::RectTransform>& after, int32_t updates) {
  const int32_t points = ShopManager::limitedShopUpdatePoint();
  const auto fill = [](const engine::Ref<engine::RectTransform>& gauge, int32_t filled) {
    const auto* trough = gauge ? gauge->Object().Parent()->Get<engine::RectTransform>() : nullptr;
    if (!trough) return;
    // Divided as floats, since whole numbers would give 0 for any gauge that is not full. The
    // clamp below keeps the bar inside its trough.
    const float share = float(filled) / float(ConstGen::LimitedShopUpdatePointMax);
    gauge->SetSize(engine::AxisX, trough->Size().x * std::clamp(share, 0.0f, 1.0f));
  };
  // If an update needed 3 points, 5 points would leave 2 after one update and -1 after two. The
  // gauge is then empty, and the growing motion is off.
  const int32_t left = points - updates * ConstGen::LimitedShopUpdateNeedPoint;
  fill(now, points);
  fill(after, left);
  if (after) InOutMotion(&after->Object(), "EnableGrow", "DisableGrow").Play(left > 0);
}

std::string ShopViews::UpdatesText(int32_t updates) {
  const int32_t count = ShopManager::limitedShopUpdateCount(), most = ShopManager::limitedShopUpdateCountMax();
  // Never below zero: with 1 update left, asking for the state after 2 shows 0.
  return Words("freequest_point", 1, std::max(count - updates, 0), most);
}
