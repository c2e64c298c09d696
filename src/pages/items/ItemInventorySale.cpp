/*
 * Lets the player choose how many of an item to sell, or how many pieces of a card to exchange,
 * and shows what that brings. OnInitialize finds the item and the player's stock, then what is
 * gained, and starts count_ with the highest number allowed; ShowCount redraws the figures from
 * count_. Ordinary items are sold from here by a request to the server, while pieces go on to a
 * page that asks once more. isLimitBreak_ decides between the two throughout.
 */
#include "pages/items/ItemInventorySale.h"

#include <limits>

#include "cards/CardManager.h"
#include "data/player/PlayerFinders.h"
#include "data/player/ServerConstants.h"
#include "data/player/UserAccount.h"
#include "data/tables/TextTables.h"
#include "engine/text/Numbers.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/InputField.h"
#include "game/items/ItemDetail.h"
#include "game/items/ItemManager.h"
#include "game/items/LimitBreakSale.h"
#include "game/rewards/RewardManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/items/ItemInventoryLimitBreakSale.h"
#include "pages/items/ItemInventorySold.h"
#include "records/methods/Home.h"
#include "records/player/Items.h"
#include "records/player/ServerConst.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconPartsNum.h"
#include "shared/icons/ItemIcon.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(ItemInventorySale, txt_TitleText, txt_ItemName, txt_SaleText, txt_SaleLabel, txt_SaleButton,
                 cmp_ItemIcon, cmp_HaveItemIcon, txt_ItemNumBefore, txt_ItemNumAfter, txt_Price, txt_PriceAmonunt,
                 txt_PriceTotal, txt_MoneyNumBefore, txt_MoneyNumAfter, img_MoneyIcon, btn_ResetButton, btn_MinusButton,
                 btn_PlusButton, btn_MaxButton, txt_InputNum)

using ZunUIUtility::Grouped;

engine::Task<> ItemInventorySale::OnInitialize(PageEvent& ev) {
  item_ = ItemContainer::Find(ev.id);
  isLimitBreak_ = ItemContainerEx::IsCardLimitBreak(item_);
  if (item_) {
    const auto& items = ItemManager::itemInfoList();
    // Pieces of different cards share an item id, so the param from the event is needed to find
    // the right stock.
    itemInfo_ = isLimitBreak_ ? UserItemInfoListEx::FindItemByItemid(items, ev.id, ev.Take<ItemDetail>().param)
                              : UserItemInfoListEx::FindItemByItemid(items, ev.id);
  }
  // Where the player has none of it, the page stays unfilled and the count isn't started; Sell
  // tests itemInfo_ again for this case.
  if (itemInfo_) {
    // Has to come before HighestCount and ShowCount, which both read currency_.
    currency_ = FindCurrency();
    ShowItem();
    // Text that isn't a number counts as 0.
    typed_ = txt_InputNum->onEndEdit.Connect(
        {this, [this](const std::string& text) { count_.Set(engine::ParseInt(text).value_or(0)); }});
    count_.Start(HighestCount(), {this, &ItemInventorySale::ShowCount});
  }
  return {};
}

void ItemInventorySale::ShowItem() {
  const std::string verb = Words("item_sale", isLimitBreak_ ? 14 : 13);
  SetText(txt_TitleText, Words("item_sale", 15, verb));
  SetText(txt_SaleText, Words("item_sale", 0, verb));
  SetText(txt_SaleButton, verb);
  SetText(txt_SaleLabel, Words("item_sale", isLimitBreak_ ? 9 : 8));
  SetText(txt_ItemName, isLimitBreak_ ? ItemManager::GetLimitBreakItemName(itemInfo_->param) : item_->name);

  const cache::RewardSimple reward{.type = RewardType::Item, .id = item_->key, .param1 = itemInfo_->param};
  for (Icon* icon : {&cmp_ItemIcon->icon(), cmp_HaveItemIcon.Get()}) {
    if (!icon) continue;
    icon->SetRewardIcon(reward);
    if (icon->num) icon->num->SetVisble(false);
  }
  cmp_HaveItemIcon->HideStars();
  // Pieces bring another item and ordinary items bring money, so the picture beside the amounts
  // depends on the kind.
  const AssetPath gained = RewardManager::instance()->GetRewardIconAssetPath(
      isLimitBreak_ ? RewardType::Item : RewardType::Money, isLimitBreak_ ? LimitBreakSale::GainedItem() : 0, 0);
  for (const auto& image : img_MoneyIcon) ShowPicture(image, gained);
}

// How many

ItemInventorySale::Currency ItemInventorySale::FindCurrency() const {
  const auto* constants = ServerConstants();
  if (isLimitBreak_) {
    // Pieces are paid in an item, so its stock and the inventory's limit take the place of money
    // and its limit. A negative rate becomes 0, which HighestCount treats as no price.
    return {.before = ItemManager::GetHaveNum(LimitBreakSale::GainedItem(), 0),
            .unit = std::max(ItemManager::GetLimitBreakSellRateByCardId(itemInfo_->param), 0),
            .maximum = constants ? constants->inventory_item_max : 0};
  }
  return {.before = UserAccount::instance()->money(),
          .unit = item_->price,
          .maximum = constants ? constants->money_max : 0};
}

// As many as there is room for what they bring. Where there is none at all, items may go for nothing.
int32_t ItemInventorySale::HighestCount() const {
  // Without a price nothing limits the count but the stock, and the divisions below are avoided.
  if (currency_.unit <= 0) return itemInfo_->num;
  // With 50 in stock, a unit of 3 and 990 of at most 1000 held, 10 / 3 lets 3 go. With 998 held, 2
  // / 3 is 0, which counts as no room, and all 50 may go.
  const int64_t fitting = (currency_.maximum - currency_.before) / currency_.unit;
  // At a price of 100000 this allows 21474.
  const int64_t told = std::numeric_limits<int32_t>::max() / currency_.unit; // the server is told the sum in 32 bits
  return int32_t(std::min({int64_t{itemInfo_->num}, fitting > 0 ? fitting : itemInfo_->num, told}));
}

void ItemInventorySale::ShowCount() {
  const int32_t count = count_.count();
  // What is gained stops at the maximum: 998 held and 5 sold at 3 would make 1013, so 1000 is
  // shown and a total of 2. Whoever already holds more than the maximum keeps it, and the total is
  // 0.
  const int64_t after =
      std::max(currency_.before, std::min(currency_.before + currency_.unit * count, currency_.maximum));
  txt_InputNum->SetText(std::to_string(count));
  SetText(txt_ItemNumBefore, Grouped(itemInfo_->num));
  SetText(txt_ItemNumAfter, Grouped(itemInfo_->num - count));
  SetText(txt_Price, Grouped(currency_.unit));
  SetNumber(txt_PriceAmonunt, count);
  SetText(txt_PriceTotal, Grouped(after - currency_.before));
  SetText(txt_MoneyNumBefore, Grouped(currency_.before));
  SetText(txt_MoneyNumAfter, Grouped(after));
  SetUsable(btn_ResetButton, count_.CanLower());
  SetUsable(btn_MinusButton, count_.CanLower());
  SetUsable(btn_PlusButton, count_.CanRaise());
  SetUsable(btn_MaxButton, count_.CanRaise());
}

// What the player does

bool ItemInventorySale::OnEvent(PageEvent& ev) {
  // The count's own events, such as its buttons, end here. A sale event goes on to Page only when
  // Sell answers false.
  if (count_.Take(ev.name)) return true;
  return (ev.name == "OnSaleButton" && Sell(ev)) || Page::OnEvent(ev);
}

bool ItemInventorySale::Sell(PageEvent& ev) {
  if (!itemInfo_) return true;
  const int32_t count = count_.count();
  if (isLimitBreak_) { // asks once more
    std::shared_ptr<ICardInfo> card;
    CardManager::instance()->GetCard(itemInfo_->param, card);
    // The next page takes these SoldKeys from the same event. The new name and the false answer
    // let Page::OnEvent carry it there; a card that isn't found leaves the name empty.
    ev.Give(SoldKeys{.cardId = itemInfo_->param, .cardName = card ? card->data()->name : "", .num = count});
    ev.name = "ToLimitBreakSale";
    return false;
  }
  proto::SellItemSendData request;
  request.itemid = item_->key;
  request.sell_num = count;
  // Fits into 32 bits because HighestCount has limited the count by the same price.
  request.total_price = item_->price * count;
  SocialsvProtoGen::Send(
      request,
      {this,
       [this, count](const auto&) { Open(SoldItem{.itemid = item_->key, .num = count, .money = currency_.before}); }},
      ShowRefusal({this, [this] { PostEvent("[BACK]"); }}));
  return true;
}
