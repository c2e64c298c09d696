/*
 * Lists the materials from which an item can be made and leads on to the exchange or to the choice
 * of a sort. The list, its sort and its direction lie in ItemManager, and the preferences keep the
 * last two between visits. CreateMaterialItemList makes, sorts and shows the list in one go,
 * because a row's index is all that Choose has to find its material again. The choice goes on as a
 * GradeItemExchange with the numbers held at that moment.
 */
#include "pages/items/CommonGradeItemExchangeSelect.h"

#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/TextTables.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "game/items/ItemDetail.h"
#include "game/items/ItemManager.h"
#include "pages/items/GradeItemExchange.h"
#include "pages/items/ItemInventorySort.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconDetails.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageActions.h"

COMPONENT_FIELDS(CommonGradeItemExchangeSelect, cmp_ItemIcon, txt_ItemName, txt_ItemExchangeInfo, lst_MaterialItems,
                 txt_OrderButton, txt_SortButton, img_SortDirIcon, sortDirSprits)
COMPONENT_FIELDS(ItemGradeExchangeMaterialListItem, cmp_ItemIcon)

engine::Task<> CommonGradeItemExchangeSelect::OnInitialize(PageEvent& ev) {
  const ItemSortChoices& choices = ItemSortChoices::Of(ItemListType::StatusUp);
  ItemManager& items = *ItemManager::instance();
  // The stored sort goes through PlaceOf and At, so that what is set is one of the choices for
  // this kind of list. Sort and direction must both be there before the list is made below.
  items.exchangeItemSort = choices.At(choices.PlaceOf(ItemSort(PlayerPrefsWrapper::GetItemExchangeSort())));
  items.exchangeItemSortDir = ItemSortDir(PlayerPrefsWrapper::GetItemExchangeSortReverse());
  itemId_ = ev.Take<ItemDetail>().itemId;
  ShowItem();
  CreateMaterialItemList();
  return {};
}

engine::Task<> CommonGradeItemExchangeSelect::OnReturn(PageEvent& ev) {
  // The sort page leaves its choice in ItemManager, and here it gets into the preferences, even
  // after a step back. Only a step back keeps the place in the list, since any other return may
  // have put the rows in a new order.
  if (ev.page == "ItemInventorySort") {
    PlayerPrefsWrapper::SetItemExchangeSort(int32_t(ItemManager::instance()->exchangeItemSort));
    PlayerPrefsWrapper::SetItemExchangeSortReverse(int32_t(ItemManager::instance()->exchangeItemSortDir));
    if (ev.name != "[BACK]") lst_MaterialItems->ResetScroll();
  }
  // An exchange may have changed what is held of the item and of its material, so both are shown
  // anew after every return.
  ShowItem();
  CreateMaterialItemList();
  return {};
}

void CommonGradeItemExchangeSelect::ShowItem() {
  const ItemRow* item = ItemContainer::Find(itemId_);
  // An item that isn't in the table leaves the icon and the texts as they are.
  if (!item) return;
  GradeItemExchange::ShowItem(*cmp_ItemIcon, itemId_, ItemManager::GetHaveNum(item, 0));
  SetText(txt_ItemName, item->name);
  SetText(txt_ItemExchangeInfo, Words("item_grade_element", 1) + std::to_string(item->material_lv) +
                                    Words("item_grade_element", 2) + std::to_string(GradeItemExchange::Rate()) +
                                    Words("item_grade_element", 3));
}

// The materials

void CommonGradeItemExchangeSelect::CreateMaterialItemList() {
  ItemManager& items = *ItemManager::instance();
  const ItemRow* item = ItemContainer::Find(itemId_);
  // An item that isn't in the table asks with level 0. The sort must follow the making and precede
  // the filling, as the rows take their indices from the sorted list.
  items.CreateExchangeStatusUpItemDataList(itemId_, item ? item->material_lv : 0, GradeItemExchange::Rate());
  items.SortExchangeItemDataList();
  const auto& materials = items.exchangeStatusUpItemDataList();
  FillList<ItemGradeExchangeMaterialListItem>(
      lst_MaterialItems, int(materials.size()), this, [&materials](ItemGradeExchangeMaterialListItem& row, int index) {
        const StatusUpItemData& material = materials[size_t(index)];
        GradeItemExchange::ShowItem(*row.cmp_ItemIcon, material.item->key, material.num);
        IconDetails::SetTouch(*row.cmp_ItemIcon, "ToExchange", index, "OpenItemSimpleDetail"); // the details lie below
      });

  SetText(txt_OrderButton, ItemSortChoices::Of(ItemListType::StatusUp).LabelOf(items.exchangeItemSort));
  SetText(txt_SortButton, Words("item_inventory_sort_label", 0));
  const size_t direction = items.exchangeItemSortDir == ItemSortDir::Up ? 0 : 1;
  // A direction without a sprite leaves the icon as it is.
  if (direction < sortDirSprits.size()) SetSprite(img_SortDirIcon, sortDirSprits[direction]);
}

// What the player does

bool CommonGradeItemExchangeSelect::OnEvent(PageEvent& ev) {
  using This = CommonGradeItemExchangeSelect;
  static const PageActions<This> actions{
      {"ToExchange", &This::Choose}, {"OnOrderButton", &This::ReverseOrder}, {"ToSort", &This::ToSort}};
  // A handler that answers false lets the event go on to Page, together with what was given to it.
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

bool CommonGradeItemExchangeSelect::Choose(PageEvent& ev) {
  // The id is the row's index, and at() throws when it lies outside the list. The number to make
  // isn't set here, as it is chosen on the next page.
  const StatusUpItemData& material = ItemManager::instance()->exchangeStatusUpItemDataList().at(size_t(ev.id));
  ev.Give(GradeItemExchange{.itemId = itemId_,
                            .materialId = material.item->key,
                            .rate = GradeItemExchange::Rate(),
                            .haveNum = ItemManager::GetHaveNum(itemId_, 0),
                            .materialNum = material.num});
  return false;
}

void CommonGradeItemExchangeSelect::ReverseOrder() {
  ItemManager& items = *ItemManager::instance();
  items.exchangeItemSortDir = items.exchangeItemSortDir == ItemSortDir::Up ? ItemSortDir::Down : ItemSortDir::Up;
  // Saved at once, because OnReturn does so only after the sort page.
  PlayerPrefsWrapper::SetItemExchangeSortReverse(int32_t(items.exchangeItemSortDir));
  lst_MaterialItems->ResetScroll();
  CreateMaterialItemList();
}

bool CommonGradeItemExchangeSelect::ToSort(PageEvent& ev) {
  // Names the list whose sort is to be chosen. OnReturn expects the answer in exchangeItemSort and
  // exchangeItemSortDir.
  ev.Give(ItemSortTarget{.listType = ItemListType::StatusUp, .isExchange = true});
  return false;
}
