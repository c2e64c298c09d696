/*
 * Draws the tab of one shop, whose place in the ShopManager's list is the element's id. The tab
 * shows the shop's name until a banner of its event has come, and its lock follows from FindLock.
 * Whether the opening of the lock was already shown is kept in the player's preferences, so it
 * outlasts the page.
 */
#include "pages/shops/ShopTabListItem.h"

#include "data/player/PlayerPrefsWrapper.h"
#include "engine/ui/graphics/Text.h"
#include "game/shops/ShopManager.h"
#include "game/shops/ShopUtility.h"
#include "pages/shops/ShopViews.h"
#include "records/player/Events.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/tweens/FadingLock.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(ShopTabListItem, btn_Button, txt_Name, swt_Switcher, img_Icon, img_EventBanner, twn_TabDisable,
                 go_Badge)

void ShopTabListItem::Refresh(DynamicElements&, int, DynamicElement& element) {
  const ShopManager& shops = *ShopManager::instance();
  // The id counts shops and not tabs, because ShopTop::ShowTabs leaves out shops without a tab.
  if (element.id < 0 || size_t(element.id) >= shops.shopTypeList.size()) return;
  const ShopRow& shop = *shops.shopTypeList[size_t(element.id)];
  btn_Button->clickEventID = ShopUtility::GetShopTabButtonEventID(shop);
  for (const auto& name : txt_Name) SetText(name, ShopUtility::TabName(shop));
  // Both stalls of an event have one tab.
  const ShopRow* selected = shops.selectShopData;
  const bool isOpen =
      selected && selected->shopType == shop.shopType && selected->needRewardTypeParam == shop.needRewardTypeParam;
  swt_Switcher->SetOn(isOpen);
  ShopViews::ShowMoney(img_Icon, shop.needRewardType, shop.needRewardTypeParam);
  Show(go_Badge, shop.shopType == ShopType::Limited && ShopManager::limitedShopUpdateCount() > 0);
  ShowBanner(shop);
  ShowLock(shop);
}

// Stalls for the points of an event have the name of the event only where its stories are told again.
void ShopTabListItem::ShowBanner(const ShopRow& shop) {
  // The name comes back first, since the same tab may have shown a banner before. If the method
  // returns early, the name simply stays.
  SetBannerShown(false);
  LoadSupportUtility::ShowNothing(img_EventBanner.Get()); // another shop's may still be on its way
  const auto event = ShopManager::FindEvent(shop);
  if (!event || (shop.shopType != ShopType::Event && event->story_republishes.empty())) return;
  const AssetPath banner = LoadSupportUtility::GetEventTopBigBannerAssetPath(event->event_topid);
  // Name and banner change places only in the callback, so the tab isn't blank while the picture
  // loads.
  ShowPicture(img_EventBanner, banner, {this, [this] { SetBannerShown(true); }});
}

void ShopTabListItem::SetBannerShown(bool isShown) {
  Show(img_EventBanner, isShown);
  for (const auto& name : txt_Name) Show(name, !isShown);
}

void ShopTabListItem::ShowLock(const ShopRow& shop) {
  const bool isOpen = !ShopManager::FindLock(shop);
  // What is stored here is true once the opening has been shown, not while the shop is locked. It
  // goes by the type of shop, so shops of one type share it.
  const bool isNews = isOpen && !PlayerPrefsWrapper::GetIsShopTabLock(int32_t(shop.shopType));
  // The plain way: the lock is shown or hidden at once, for shops still locked and for those whose
  // opening the player has seen.
  if (!isNews) return FadingLock::Show(twn_TabDisable, !isOpen);
  // Noted before the lock opens, so that the next refresh takes the plain way and doesn't play it
  // again.
  PlayerPrefsWrapper::SetIsShopTabLock(int32_t(shop.shopType), true);
  FadingLock::Open(twn_TabDisable, nullptr);
}
