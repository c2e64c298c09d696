/*
 * Fills the page that follows a sale with the amounts from before and after it. Open puts a
 * SoldItem into a new event and changes the main context to the page, whose OnInitialize takes it
 * out again. The figures from after the sale are read from the managers, so the sale must already
 * be booked there when the page initializes.
 */
#include "pages/items/ItemInventorySold.h"

#include "data/player/UserAccount.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/items/ItemManager.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconPartsNum.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"

COMPONENT_FIELDS(ItemInventorySold, txt_TitleText, txt_SoldNumText, txt_GetMoneyNumText, txt_ItemNumBefore,
                 txt_ItemNumAfter, txt_MoneyNumBefore, txt_MoneyNumAfter, cmp_ItemIcon, cmp_RewardIcon)

void Open(const SoldItem& with) {
  const PageEvent::Var ev = PageEvent::Make();
  ev->Give(with);
  PageManager::instance()->mainContext->Change("ItemInventorySold", ev.obj());
}

engine::Task<> ItemInventorySold::OnInitialize(PageEvent& ev) {
  const SoldItem sold = ev.Take<SoldItem>();
  const ItemRow* item = ItemContainer::Find(sold.itemid);
  const int32_t left = ItemManager::GetHaveNum(item, 0);
  const int64_t money = UserAccount::instance()->money();
  SetText(txt_TitleText, Words("item_sale", 16, Words("item_sale", 13)));
  SetText(txt_SoldNumText, Words("item_sale", 19, item ? item->name : "", sold.num));
  SetText(txt_GetMoneyNumText, Words("item_sale", 20, std::to_string(money - sold.money)));
  // The count before is worked back: 7 left and 3 sold give 10. Money goes the other way, as
  // sold.money is the old balance: 800 now less 500 gives 300 gained.
  SetNumber(txt_ItemNumBefore, left + sold.num);
  SetNumber(txt_ItemNumAfter, left);
  SetNumber(txt_MoneyNumBefore, sold.money);
  SetNumber(txt_MoneyNumAfter, money);
  const auto show = [](const engine::Ref<Icon>& icon, const cache::RewardSimple& reward) {
    if (!icon) return;
    icon->SetRewardIcon(reward);
    if (icon->num) icon->num->SetVisble(false);
  };
  show(cmp_ItemIcon, {.type = RewardType::Item, .id = sold.itemid});
  show(cmp_RewardIcon, {.type = RewardType::Money});
  return {};
}
