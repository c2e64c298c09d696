/*
 * Lets the player pick among the wares in the cart, sends the picked ones in one request and then
 * turns into the receipt. The choice lives in isBuyCart of the shared wares, the phase in
 * isAfter_. Select flips the first; a successful Buy sets the second and cuts wares_ down to what
 * was bought. ShowWares fills the rows and ends in ShowAll, which derives sum, warning and buttons
 * from Chosen.
 */
#include "pages/shops/ShopBuyConfirmCart.h"

#include <algorithm>
#include <numeric>

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/rewards/RewardManager.h"
#include "game/shops/ShopManager.h"
#include "game/shops/ShopUtility.h"
#include "pages/shops/ShopViews.h"
#include "shared/icons/Icon.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/navigation/PageActions.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(ShopCartLineupItem, txt_Name, txt_Price, cmp_ItemIcon, img_MoneyIcon, go_SelectOverlay, btn_CartBtn,
                 go_CartBtnImgs, go_HaveBG, txt_HaveNum, go_LimitBadge, txt_LimitText)
COMPONENT_FIELDS(ShopBuyConfirmCart, txt_Title, txt_SubTitle, txt_Message, lst_Items, img_MoneyIcon, txt_NowMoney,
                 txt_AfterMoney, go_OverWarning, txt_OverWarning, btn_Button1, btn_Button2, btn_Button3)

using ZunUIUtility::Grouped;

// A row

void ShopCartLineupItem::ShowWare(const ShopLineupData& ware, bool isBought) {
  // The bought wares still have isBuyCart set, so the receipt has to suppress the mark itself.
  const bool isChosen = ware.isBuyCart && !isBought;
  // Comes back as the id of "SelectCart", which Select uses as an index into wares_.
  btn_CartBtn->clickEventID = nowIndex;
  Show(btn_CartBtn, !isBought);
  Show(go_SelectOverlay, isChosen);
  // The first picture stands for chosen, the rest for not chosen. Of two, exactly one is visible.
  for (size_t i = 0; i < go_CartBtnImgs.size(); i++) Show(go_CartBtnImgs[i], (i == 0) == isChosen);
  ShopViews::ShowReward(cmp_ItemIcon, ware.info.reward);
  ShopViews::ShowMoney(img_MoneyIcon, ware.money, ware.moneyParam);
  SetText(txt_Name, ware.name);
  SetText(txt_Price, Grouped(ware.info.need_price));
  // Asked anew instead of taken from the ware, so that the rows of the receipt can show the new
  // amount.
  const int64_t have = RewardManager::instance()->GetRewardHaveNum(ware.info.reward);
  Show(go_HaveBG, have >= 0 && !ware.isStamp());
  SetText(txt_HaveNum, Grouped(have));
  Show(go_LimitBadge, ware.isStamp());
  SetText(txt_LimitText, Words("shop_limit_text", 1, ware.info.remain_buy_count));
}

// The page

engine::Task<> ShopBuyConfirmCart::OnInitialize(PageEvent&) {
  wares_ = ShopManager::instance()->cartLineupDataList;
  // The list is a copy, but the wares in it are shared, so this writes to those of the manager.
  // Each opening starts with everything chosen.
  for (const auto& ware : wares_) ware->isBuyCart = true;
  ShowWares();
  return {};
}

ShopBuyConfirmCart::Wares ShopBuyConfirmCart::Chosen() const {
  // Filters a copy: wares_ must keep what isn't chosen, or the player couldn't choose it again.
  Wares wares = wares_;
  std::erase_if(wares, [](const auto& ware) { return !ware->isBuyCart; });
  return wares;
}

void ShopBuyConfirmCart::ShowWares() {
  FillList<ShopCartLineupItem>(lst_Items, int(wares_.size()), this, [this](ShopCartLineupItem& row, int index) {
    row.ShowWare(*wares_[size_t(index)], isAfter_);
  });
  ShowAll();
}

void ShopBuyConfirmCart::ShowAll() {
  const ShopManager& shops = *ShopManager::instance();
  const Wares chosen = Chosen();
  int64_t price = 0;
  std::string warning;
  for (const auto& ware : chosen) {
    price += ware->info.need_price;
    // Each ware counts once, and the first warning found is the one shown.
    if (warning.empty()) warning = ware->OverWarning(1, isAfter_);
  }
  // Three texts follow each other from these numbers: title, subtitle and message, so 20 to 22
  // before the purchase and 30 to 32 after it.
  enum Text : int32_t { Question = 20, Receipt = 30 };
  const int32_t words = isAfter_ ? Receipt : Question;
  const std::string money = ShopUtility::MoneyName(shops.selectShopMoneyType(), 0);
  SetText(txt_Title, Words("shop_buy", words));
  SetText(txt_SubTitle, Words("shop_buy", words + 1));
  SetText(txt_Message, Words("shop_buy", words + 2, money, Grouped(price)));
  // Both phases show the same pair. With 1000 in hand and a price of 300, the question shows 1000
  // and 1000 - 300 = 700. Afterwards the manager has 700, and the receipt shows 700 + 300 = 1000
  // and 700.
  SetText(txt_NowMoney, Grouped(shops.GetNowMoney() + (isAfter_ ? price : 0)));
  SetText(txt_AfterMoney, Grouped(shops.GetNowMoney() - (isAfter_ ? 0 : price)));
  ShopViews::ShowMoney(img_MoneyIcon, shops.selectShopMoneyType());
  Show(go_OverWarning, !warning.empty());
  SetText(txt_OverWarning, warning);
  Show(btn_Button1, !isAfter_);
  Show(btn_Button2, !isAfter_);
  Show(btn_Button3, isAfter_);
  SetUsable(btn_Button1, !chosen.empty());
}

// What the player does

bool ShopBuyConfirmCart::OnEvent(PageEvent& ev) {
  static const PageActions<ShopBuyConfirmCart> actions{{"SelectCart", &ShopBuyConfirmCart::Select},
                                                       {"Buy", &ShopBuyConfirmCart::Buy}};
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

void ShopBuyConfirmCart::Select(PageEvent& ev) {
  // The sign is tested before the cast, which would turn a negative id into a huge number. On the
  // receipt nothing can be chosen any more.
  if (ev.id < 0 || size_t(ev.id) >= wares_.size() || isAfter_) return;
  bool& isChosen = wares_[size_t(ev.id)]->isBuyCart;
  isChosen = !isChosen;
  // The rows and the sums are drawn separately, so a changed choice needs both calls.
  lst_Items->UpdateAllItem();
  ShowAll();
}

void ShopBuyConfirmCart::Buy() {
  const Wares chosen = Chosen();
  // Keeps an empty request, or a second one after success, from being sent.
  if (chosen.empty() || isAfter_) return;
  // The callback holds the list that was sent, so the receipt doesn't depend on the flags at the
  // time of the answer. It fills the rows anew because there may be fewer: 3 chosen out of 5 leave
  // 3.
  ShopManager::instance()->SendBuyShopLineupMultiple(chosen,
                                                     {this,
                                                      [this, chosen] {
                                                        isAfter_ = true;
                                                        wares_ = chosen;
                                                        ShowWares();
                                                      }},
                                                     {this, [this](int64_t code, const std::string&) {
                                                        // The server's own text is passed over for a fixed
                                                        // one, and closing that leaves the dialog.
                                                        CommonWarningCallbackWithMaintenanceToHome(
                                                            code, Words("shop_update", 6),
                                                            {this, [this] { PostEvent("[BACK]"); }});
                                                      }});
}
