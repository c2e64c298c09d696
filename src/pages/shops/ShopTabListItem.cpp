#include "pages/shops/ShopTabListItem.h"

#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/shops/ShopManager.h"
#include "game/shops/ShopUtility.h"
#include "pages/shops/ShopViews.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(ShopTabListItem, btn_Button, txt_Name, swt_Switcher, img_Icon, twn_TabDisable, go_Badge)

void ShopTabListItem::Refresh(DynamicElements&, int, DynamicElement& element) {
  const ShopManager& shops = *ShopManager::instance();
  if (element.id < 0 || size_t(element.id) >= shops.shopTypeList.size()) return;
  const ShopRow& shop = *shops.shopTypeList[size_t(element.id)];
  const int32_t words = int32_t(ShopUtility::ConvShopType2SHOPTYPE(shop)) - 1;
  btn_Button->clickEventID = ShopUtility::GetShopTabButtonEventID(shop);
  for (const auto& name : txt_Name) SetText(name, Words("shop_tab", words));
  // Both stalls of an event have one tab.
  const ShopRow* selected = shops.selectShopData;
  if (swt_Switcher) swt_Switcher->SetOn(selected && selected->shopType == shop.shopType);
  ShopViews::ShowMoney(img_Icon, shop.needRewardType, shop.needRewardTypeParam);
  Show(go_Badge, shop.shopType == ShopType::Limited && ShopManager::limitedShopUpdateCount() > 0);
  ShowLock(shop);
}

void ShopTabListItem::ShowLock(const ShopRow& shop) {
  const bool isOpen = !ShopManager::FindLock(shop);
  const bool isNews = isOpen && !PlayerPrefsWrapper::GetIsShopTabLock(int32_t(shop.shopType));
  Show(twn_TabDisable, !isOpen || isNews);
  if (!isNews) return;
  PlayerPrefsWrapper::SetIsShopTabLock(int32_t(shop.shopType), true);
  PlayTweenGroup(twn_TabDisable, "Unlock", {this, [this] { Hide(twn_TabDisable); }});
}
