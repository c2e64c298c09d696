/*
 * Two pages that ask before pieces are exchanged. The first is opened with one card's pieces and
 * makes its request when the player agrees; the second makes the request for all of them at
 * opening, and shows its contents. Both hand the request on with the [YES] event to Page::OnEvent,
 * and send nothing themselves.
 */
#include "pages/items/ItemInventoryLimitBreakSale.h"

#include <numeric>

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/items/ItemManager.h"
#include "records/methods/Home.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconPartsNum.h"
#include "ui/Widgets.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(ItemInventoryLimitBreakSale, txt_Saletext)
COMPONENT_FIELDS(ItemLimitBreakListItem, cmp_ItemIcon)
COMPONENT_FIELDS(ItemInventoryLimitBreakMultipleSale, txt_Message, lst_LimitBreakItems, go_LimitBreakReturnItem,
                 cmp_LimitBreakPieceItem, txt_GetLimitBreakPieceNum, btn_Button1)

engine::Task<> ItemInventoryLimitBreakSale::OnInitialize(PageEvent& ev) {
  sold_ = ev.Take<SoldKeys>();
  SetText(txt_Saletext, Words("item_sale", 3, sold_.cardName, Words("item_sale", 14)));
  return {};
}

bool ItemInventoryLimitBreakSale::OnEvent(PageEvent& ev) {
  if (ev.name == "[YES]") {
    if (auto sale = LimitBreakSale::Sell(sold_.cardId, sold_.num)) {
      ev.Give(std::move(sale));
    } else {
      // Without a request there is nothing to hand on, so the answer turns into a step back.
      ev.name = "[BACK]";
    }
  }
  return Page::OnEvent(ev);
}

engine::Task<> ItemInventoryLimitBreakMultipleSale::OnInitialize(PageEvent&) {
  // Made once and kept: the list, the sum and the [YES] event all read this same request, so the
  // player agrees to exactly what is shown.
  sale_ = LimitBreakSale::SellAll();
  SetText(txt_Message, Words("item_sale", 17));
  FillList<ItemLimitBreakListItem>(
      lst_LimitBreakItems, int(sale_->total_nums.size()), this, [this](ItemLimitBreakListItem& row, int index) {
        // The request's lists run side by side: the same place holds the count, the card and the
        // price of one kind of piece.
        const auto place = size_t(index);
        row.cmp_ItemIcon->SetRewardIcon(cache::RewardSimple{.type = RewardType::Item,
                                                            .id = sale_->itemid,
                                                            .num = sale_->total_nums[place],
                                                            .param1 = sale_->limit_break_params[place]});
      });

  // Prices are counted in the gained item, so 30 and 50 show as 80. The sum also decides whether
  // the first return place is visible; the other places are hidden in any case.
  const int32_t gained = std::reduce(sale_->total_prices.begin(), sale_->total_prices.end());
  for (size_t i = 0; i < go_LimitBreakReturnItem.size(); i++) Show(go_LimitBreakReturnItem[i], i == 0 && gained > 0);
  if (!cmp_LimitBreakPieceItem.empty() && cmp_LimitBreakPieceItem[0]) {
    Icon& icon = *cmp_LimitBreakPieceItem[0];
    icon.SetRewardIcon(cache::RewardSimple{.type = RewardType::Item, .id = LimitBreakSale::GainedItem()});
    if (icon.num) icon.num->SetVisble(false);
  }
  if (!txt_GetLimitBreakPieceNum.empty()) {
    SetText(txt_GetLimitBreakPieceNum[0],
            Words("item_inventory_limit_break_multiple", 2, ZunUIUtility::Grouped(gained)));
  }
  // If the pieces bring nothing, the button can't be used, though the page still opens.
  SetUsable(btn_Button1, gained > 0);
  return {};
}

bool ItemInventoryLimitBreakMultipleSale::OnEvent(PageEvent& ev) {
  if (ev.name == "[YES]") ev.Give(sale_);
  return Page::OnEvent(ev);
}
