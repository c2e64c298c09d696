/*
 * Shows one notice about a pass that runs out or has run out. OnInitialize takes it from the home
 * notices and goes back if there is none or its item is unknown; otherwise Setup writes the texts
 * and remembers the pass type. On [YES], ToShop asks the shop first and posts ToPurchaseShop or
 * ToAgeVerification; OnEvent adds the tab to open to the former.
 */
#include "pages/shops/PurchaseShopSeasonPassNoticePopup.h"

#include "data/tables/TextTables.h"
#include "data/time/TimeSpanEx.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/HomeManager.h"
#include "game/shops/HeldPass.h"
#include "game/shops/PurchaseShopManager.h"
#include "game/shops/PurchaseShopStart.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"

COMPONENT_FIELDS(PurchaseShopSeasonPassNoticePopup, txt_Title, txt_Message, txt_LimitTimeMessage, img_BaseImage)

// Without a notice there is nothing to tell.
engine::Task<> PurchaseShopSeasonPassNoticePopup::OnInitialize(PageEvent&) {
  const auto notice = HomeNotices::Pop(HomeManager::instance()->notices.seasonPassNotices);
  const auto item = notice ? PurchaseItemContainer::Find(notice->purchase_itemid) : Found<PurchaseItemRow>();
  if (item) {
    Setup(*item, notice->type == SeasonPassExpiredNotifyType::Expired);
  } else {
    PostEvent("[BACK]");
  }
  return {};
}

void PurchaseShopSeasonPassNoticePopup::Setup(const PurchaseItemRow& item, bool isOver) {
  passType_ = item.seasonPassType;
  SetText(txt_Title, Words("purchase_season_pass_notice", 3, item.name));
  // Entry 2 is for a pass that is over, 1 for one that still runs; the line with the remaining
  // time is shown for the latter alone.
  SetText(txt_Message, Words("purchase_season_pass_notice", isOver ? 2 : 1, item.name));
  Show(txt_LimitTimeMessage, !isOver);
  SetText(txt_LimitTimeMessage,
          Words("purchase_season_pass_notice", 4, TimeSpanEx::RemainText(HeldPass::Left(item.key))));
  Hide(img_BaseImage); // until it is there
  ShowPicture(img_BaseImage, LoadSupportUtility::GetPassUpdateBGAssetPath(item.shopImageId));
}

bool PurchaseShopSeasonPassNoticePopup::OnEvent(PageEvent& ev) {
  if (ev.name == "[YES]") {
    ToShop();
    return true;
  }
  if (ev.name == "ToPurchaseShop") {
    constexpr int32_t cityPass = 2, otherPasses = 3; // tabs of the shop
    const bool isCityPass = passType_ == SeasonPassType::QuorinCity;
    ev.Give(PurchaseShopStart{.category = isCityPass ? cityPass : otherPasses});
    // The popup closes itself, yet the event still goes on to Page::OnEvent below with the tab
    // attached.
    PostEvent("[BACK]");
  }
  return Page::OnEvent(ev);
}

void PurchaseShopSeasonPassNoticePopup::ToShop() {
  const engine::Hold busy = HoldBusy();
  PurchaseShopManager& shop = *PurchaseShopManager::instance();
  // The callback holds a copy of busy, so the hold lasts past the end of this method.
  shop.SendCheck(
      {this, [this, &shop, busy] { PostEvent(shop.isAgeVerified() ? "ToPurchaseShop" : "ToAgeVerification"); }},
      ShowRefusalWithMaintenance());
}
