/*
 * Runs the inventory page: it lists the items of one tab, shows the chosen one in detail and
 * starts its sale, use or sorting. ItemManager owns the lists and sort settings; the page keeps
 * the tab, the selection and a pending sale. After a change, CreateLists rebuilds the lists where
 * needed, UpdateItemList sorts and counts the tab's list, and SelectItem then sets the details
 * from it. The selection is held both as a place and as an item key with its param, so that it can
 * be found again once the list has moved.
 */
#include "pages/items/ItemInventoryTop.h"

#include "cards/CardImages.h"
#include "cards/CardManager.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/TextTables.h"
#include "data/time/UnixTime.h"
#include "engine/ui/graphics/Text.h"
#include "game/items/ItemDetail.h"
#include "game/items/ItemManager.h"
#include "game/items/LimitBreakSale.h"
#include "game/rewards/RewardManager.h"
#include "game/session/PageHistoryDataManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/items/ItemInventorySort.h"
#include "pages/items/ItemInventorySortFilterTab.h"
#include "pages/items/ItemListItem.h"
#include "records/methods/Home.h"
#include "records/player/Items.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconDetails.h"
#include "shared/icons/IconPartsItem.h"
#include "shared/icons/IconPartsNum.h"
#include "shared/icons/IconPartsRarity.h"
#include "shared/icons/ItemIcon.h"
#include "shared/menus/Header.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(ItemInventoryTop, scr_ItemList, swt_Tab, cmp_ItemInventorySortFilterTab, go_FilterNum, txt_FilterNum,
                 swt_Filter, txt_Sort, go_NoItemText, go_ItemView, go_NoItemSelectText, cmp_ItemIcon, txt_ItemName,
                 txt_ItemDescription, go_ItemInfo, txt_ItemNum, go_ItemlimitWarinig, txt_ItemlimitWarinig,
                 go_StatusupInfo, txt_StatusupItemNum, txt_MaterialLevel, txt_GrowTarget, go_LimitBreakInfo,
                 txt_LimitBreakItemNum, img_Rarity, txt_Type, go_limitBreakWarinig, go_SalePrice, go_SellPrice,
                 txt_SalePrice, txt_SaleLabel, cmp_RewardTypeIcon, btn_SaleButton, txt_SaleButton, btn_UseButton,
                 btn_LimitBreakMultipleSellButton)

using History = PageHistoryDataManager;

namespace {

// The param goes along because the key alone doesn't tell an entry apart: PlaceOfSelected compares
// both. Item and info must both be set.
cache::RewardSimple RewardOf(const ItemData& entry) {
  return {.type = RewardType::Item, .id = entry.item->key, .num = entry.num, .param1 = entry.info->param};
}

} // namespace

// Its life

engine::Task<> ItemInventoryTop::OnInitialize(PageEvent& ev) {
  IconDetails::SetTouch(cmp_ItemIcon->icon(), "", 0);
  // Comes before RestorePlace, which reads and adds history; the other way round, the lookup data
  // would be cleared after the new entry was made.
  LeadBackToShop(ev);
  RestorePlace(ev);
  CreateLists();
  UpdateItemList(true);
  // Searches the sorted list, so it has to follow UpdateItemList. On a fresh visit the place is -1
  // and normally nothing matches, which leads to place 0, the first item.
  const int32_t place = PlaceOfSelected();
  SelectItem(place);
  if (place > 0) scr_ItemList->FocusIndex(place, true);
  swt_Tab->SetActiveSwitcherIndex(int(listType_));
  if (Header::Instance()) Header::Instance()->SetSubTutorial(Header::SubTutorial::ItemInventory);
  return {};
}

// Where the player left the page, when a detour leads back to it.
void ItemInventoryTop::RestorePlace(const PageEvent& ev) {
  History& history = *History::instance();
  auto* left = history.Last<History::ItemInventoryHistory>();
  // A stored place counts only if it holds a valid tab and the player either went back or has the
  // in-game result flag set. The flag is cleared below, so it serves for one return.
  const bool isBack = left && left->selectCategoryTab >= 0 && (ev.name == "[BACK]" || left->isSendInGameResult);
  if (isBack) {
    listType_ = ListType(left->selectCategoryTab);
    selectIndex_ = left->selectIndex;
    selectItemId_ = left->selectItemId;
    selectItemParam_ = left->selectItemParam;
    left->isSendInGameResult = false;
    return;
  }
  // An id outside the tabs is brought to the nearest one: -1 opens the first tab, and a number
  // past LimitBreak opens LimitBreak.
  listType_ = ListType(std::clamp(ev.id, 0, int32_t(ListType::LimitBreak)));
  history.AddItemInventoryHistoryData(0, int32_t(listType_), PageManager::mainHistory());
  history.OverridePageHistoryData("ItemInventoryTop");
}

void ItemInventoryTop::LeadBackToShop(const PageEvent& ev) const {
  PageContextBase& context = *PageManager::instance()->mainContext;
  // Only a new visit straight from this shop scene rewrites the way back; returning to the page
  // leaves the history as it is.
  if (ev.name == "[BACK]" || !context.prevSceneData || context.prevSceneData->name != "Shop_Quorin") return;
  context.history.Replace({"ShopTop"});
  History::instance()->ClearLookupData();
}

engine::Task<> ItemInventoryTop::OnFinalize(PageEvent& ev) {
  // Going back drops this visit's entry. Leaving in another way stores tab, place, key and param,
  // which RestorePlace reads on return.
  if (ev.name == "[BACK]") {
    History::instance()->PopSelectTypeData(History::HistoryType::ItemInventory);
  } else {
    History::instance()->UpdateItemInventoryHistoryData(selectIndex_, int32_t(listType_));
    if (auto* left = History::instance()->Last<History::ItemInventoryHistory>()) {
      left->selectItemId = selectItemId_;
      left->selectItemParam = selectItemParam_;
    }
  }
  return {};
}

engine::Task<> ItemInventoryTop::OnReturn(PageEvent& ev) {
  scr_ItemList->SetEnabled(true);
  const bool isBack = ev.name == "[BACK]";
  if (ev.page == "ItemInventoryLimitBreakSale" || ev.page == "ItemInventoryLimitBreakMultipleSale") {
    // Backing out of the dialog also discards a request left from earlier, so SellPieces can't
    // send it.
    sale_ = isBack ? nullptr : ev.Take<std::shared_ptr<LimitBreakSale::Request>>();
    if (sale_) PostEvent("SellPieces"); // once the dialog has gone: while another one is open, it can't
  } else if (ev.page == "ItemInventorySort" || ev.page == "ItemInventoryLimitBreakSort") {
    // Without a confirmed sort the lists and the selection stay as they are. With one, the old
    // places mean nothing, so the first item is chosen.
    if (!isBack) {
      CreateLists();
      UpdateItemList(true);
      SelectItem(0);
    }
  } else {
    Refresh(); // items may have been sold, used or exchanged
  }
  return {};
}

void ItemInventoryTop::Refresh() {
  CreateLists();
  UpdateItemList(false);
  // The place is looked up before SelectItem overwrites the key and param that it is found by.
  SelectItem(PlaceOfSelected());
}

// The lists

void ItemInventoryTop::CreateLists() const {
  // Builds the lists for all tabs, but UpdateItemList sorts just the one on show. Pointers from
  // EntryAt point into these lists, so don't keep them across a rebuild or a sort.
  ItemManager& items = *ItemManager::instance();
  items.CreateItemDataList();
  items.CreateStatusUpItemDataList();
  items.CreateLimitBreakItemDataList();
}

const ItemData* ItemInventoryTop::EntryAt(int32_t index) const {
  const ItemManager& items = *ItemManager::instance();
  // The lambda is generic because the piece list holds the larger LimitBreakItemData: indexing
  // must use the list's real element type before the address becomes a base pointer.
  const auto in = [index](const auto& list) -> const ItemData* {
    return index >= 0 && size_t(index) < list.size() ? &list[index] : nullptr;
  };
  return listType_ == ListType::LimitBreak ? in(items.limitBreakItemDataList())
         : listType_ == ListType::StatusUp ? in(items.statusUpItemDataList())
                                           : in(items.itemDataList());
}

int32_t ItemInventoryTop::ItemCount() const {
  const ItemManager& items = *ItemManager::instance();
  return int32_t(listType_ == ListType::LimitBreak ? items.limitBreakItemDataList().size()
                 : listType_ == ListType::StatusUp ? items.statusUpItemDataList().size()
                                                   : items.itemDataList().size());
}

// Returns a reference into ItemManager, through which ReverseOrder changes the stored direction
// itself.
ItemSortDir& ItemInventoryTop::SortDir() const {
  ItemManager& items = *ItemManager::instance();
  return listType_ == ListType::LimitBreak ? items.limitBreakItemSortDir
         : listType_ == ListType::StatusUp ? items.statusUpItemSortDir
                                           : items.itemSortDir;
}

void ItemInventoryTop::UpdateItemList(bool is_reposition) {
  ItemManager& items = *ItemManager::instance();
  const bool isLimitBreak = listType_ == ListType::LimitBreak;
  if (isLimitBreak) {
    items.FilterSortLimitBreakItemDataList();
  } else if (listType_ == ListType::StatusUp) {
    items.SortStatusUpItemDataList();
  } else {
    items.SortItemDataList();
  }
  // Counted after the step above, since filtering can shorten the list of pieces.
  const int32_t count = ItemCount();
  Show(btn_LimitBreakMultipleSellButton, isLimitBreak && count > 0);
  SetUsable(btn_LimitBreakMultipleSellButton, isLimitBreak && LimitBreakSale::CanSellAny());
  ShowFilters();
  cmp_ItemInventorySortFilterTab->UpdateSortItemlabel(listType_);
  SetText(txt_Sort, ItemUtility::GetSortDirName(SortDir()));

  if (is_reposition) {
    // Rows ask for their entry when they are filled, not now, so they use the list and
    // selectIndex_ of that moment.
    FillList<ItemListItem>(scr_ItemList, count, this, [this](ItemListItem& row, int index) {
      if (const ItemData* entry = EntryAt(index)) row.Show(RewardOf(*entry), index == selectIndex_);
    });
  } else {
    DynamicListEx::Update(*scr_ItemList, count);
  }
  Show(go_NoItemText, count == 0);
  Show(go_ItemView, count > 0);
  Show(go_NoItemSelectText, count == 0);
  Show(go_SalePrice, count > 0);
  // This is only a first setting: ShowEntry hides the button again for items that can't be sold.
  // That is why SelectItem has to follow this method.
  Show(btn_SaleButton, count > 0);
  if (count == 0) Hide(btn_UseButton);
}

void ItemInventoryTop::ShowFilters() {
  const ItemManager& items = *ItemManager::instance();
  // The mask keeps other flags out of the number. Three set bits within it and a name filter give
  // 3 + 1 = 4.
  const uint32_t bits = items.limitBreakFilterFlags & (ItemUtility::FilterRarities | ItemUtility::FilterCardTypes);
  const int32_t count = std::popcount(bits) + (items.limitBreakFilterName.empty() ? 0 : 1);
  const bool isFiltered = listType_ == ListType::LimitBreak && count > 0;
  Show(go_FilterNum, isFiltered);
  SetNumber(txt_FilterNum, count);
  swt_Filter->SetOn(isFiltered);
}

// The chosen one

void ItemInventoryTop::SelectItem(int32_t select_idx) {
  const ItemData* entry = EntryAt(select_idx);
  // A place outside the list clears the selection to -1, with key and param 0, and leaves the
  // detail texts untouched.
  selectIndex_ = entry ? select_idx : -1;
  selectItemId_ = entry ? entry->item->key : 0;
  selectItemParam_ = entry ? entry->info->param : 0;
  // Redraws the rows so that the frame moves; selectIndex_ must be set by then.
  scr_ItemList->UpdateAllItem();
  // Both warnings are hidden first, because ShowLimitTime returns early for an item without a
  // limit and would leave the last one's warning standing.
  Hide(go_limitBreakWarinig);
  Hide(go_ItemlimitWarinig);
  if (entry) ShowEntry(*entry);
}

int32_t ItemInventoryTop::PlaceOfSelected() const {
  // EntryAt gives null past the end, which ends the loop.
  for (int32_t i = 0; const ItemData* entry = EntryAt(i); i++) {
    if (entry->item->key == selectItemId_ && entry->info->param == selectItemParam_) return i;
  }
  // If the item is gone, its neighbour takes over: when the last of 5 is sold out, place 4 is
  // clamped to 3. An empty list gives 0, which SelectItem turns into no selection.
  return std::clamp(selectIndex_, 0, std::max(ItemCount() - 1, 0));
}

void ItemInventoryTop::ShowEntry(const ItemData& entry) {
  const ItemRow& item = *entry.item;
  const cache::RewardSimple reward = RewardOf(entry);
  cmp_ItemIcon->SetRewardIcon(reward, {});
  if (auto* number = cmp_ItemIcon->icon().num.Get()) number->SetVisble(false);

  SetText(txt_ItemName, item.name);
  SetText(txt_ItemDescription, item.description);
  SetNumber(txt_SalePrice, item.price);
  SetText(txt_SaleButton, Words("item_sale", 13));
  SetText(txt_SaleLabel, Words("item_sale", 8));
  // All three texts get the number, as only the group of the current tab is shown below.
  for (const auto& number : {txt_ItemNum, txt_StatusupItemNum, txt_LimitBreakItemNum}) SetNumber(number, entry.num);
  Show(go_ItemInfo, listType_ == ListType::Item);
  Show(go_StatusupInfo, listType_ == ListType::StatusUp);
  Show(go_LimitBreakInfo, listType_ == ListType::LimitBreak);
  Show(go_SellPrice, !item.not_sell);
  Show(btn_SaleButton, !item.not_sell);
  SetUsable(btn_SaleButton, true);
  Show(btn_UseButton, item.type == ItemType::ItemBox);

  // The cast holds because on this tab the entry comes from the list of LimitBreakItemData. It
  // runs after the common part, as it replaces the name, price and button texts set above.
  if (listType_ == ListType::LimitBreak) return ShowLimitBreakItem(static_cast<const LimitBreakItemData&>(entry));
  ShowPaidWith({.type = RewardType::Money});
  if (listType_ == ListType::StatusUp) {
    SetNumber(txt_MaterialLevel, item.material_lv);
    SetText(txt_GrowTarget, Words("statusup_param", int32_t(item.statusup_param)));
  }
  ShowLimitTime(entry);
}

void ItemInventoryTop::ShowPaidWith(const cache::RewardSimple& reward) {
  cmp_RewardTypeIcon->SetRewardIcon(reward, {});
  if (auto* number = cmp_RewardTypeIcon->icon().num.Get()) number->SetVisble(false);
}

void ItemInventoryTop::ShowLimitTime(const ItemData& entry) {
  if (entry.info->limit_time.empty()) return;
  const engine::DateTime end = UnixTime::FromUnixTime(entry.info->limit_time.front());
  Show(go_ItemlimitWarinig);
  // The words from the table are the date format: yyyy/MM/dd, for instance, would make the pattern
  // {0:yyyy/MM/dd}.
  SetText(txt_ItemlimitWarinig, engine::Format("{0:" + Words("item_inventory_warning", 1) + "}", end));
}

void ItemInventoryTop::ShowLimitBreakItem(const LimitBreakItemData& entry) {
  // A negative rate means that there is no exchange: the price stays blank and the sale button is
  // hidden.
  const int32_t rate = ItemManager::GetLimitBreakSellRateByCardId(entry.cardID);
  const bool isGrown = LimitBreakSale::IsGrown(entry.cardID);
  SetText(txt_ItemName, ItemManager::GetLimitBreakItemName(entry.cardID));
  SetText(txt_Type, Words("card_type", entry.isAssist() ? 1 : 0));
  CardUtility::SetRarityImageItemInventory(img_Rarity, entry.rarity);
  SetText(txt_SaleButton, Words("item_sale", 14));
  SetText(txt_SaleLabel, Words("item_sale", 9));
  SetText(txt_SalePrice, rate < 0 ? "" : std::to_string(rate));
  ShowPaidWith({.type = RewardType::Item, .id = LimitBreakSale::GainedItem()});
  Show(go_limitBreakWarinig, !isGrown);
  Show(btn_SaleButton, !entry.item->not_sell && rate >= 0);
  // One piece must fit into the room that is left: at a rate of 5 with room for 4, the button is
  // seen but can't be used.
  SetUsable(btn_SaleButton, isGrown && rate <= LimitBreakSale::Room());
}

// What the player does

bool ItemInventoryTop::OnEvent(PageEvent& ev) {
  static const PageActions<ItemInventoryTop> actions{{"SelectItem", &ItemInventoryTop::Select},
                                                     {"ToSale", &ItemInventoryTop::ToSale},
                                                     {"ToUse", &ItemInventoryTop::ToUse},
                                                     {"ToSort", &ItemInventoryTop::ToSort},
                                                     {"OnOrderButton", &ItemInventoryTop::ReverseOrder},
                                                     {"ChangeTab", &ItemInventoryTop::ChangeTab},
                                                     {"SellPieces", &ItemInventoryTop::SellPieces},
                                                     {"OpenItemDetail", &ItemInventoryTop::OpenDetail}};
  // Handlers that return false let the event go on to Page::OnEvent, as ToSale and ToSort do after
  // filling it in.
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

void ItemInventoryTop::Select(PageEvent& ev) {
  SelectItem(ev.id);
}

bool ItemInventoryTop::ToSale(PageEvent& ev) {
  const ItemData* entry = EntryAt(selectIndex_);
  // With nothing chosen the event ends here, so no sale page is asked for without an item.
  if (!entry) return true;
  ev.id = entry->item->key;
  if (listType_ == ListType::LimitBreak) ev.Give(ItemDetail{.itemId = ev.id, .param = entry->info->param});
  return false;
}

// The reply leads on: the event itself has done its work.
void ItemInventoryTop::ToUse() {
  const ItemData* entry = EntryAt(selectIndex_);
  if (!entry || entry->item->type != ItemType::ItemBox) return;
  ItemManager::instance()->OpenItemBoxDatail(entry->item->key);
}

bool ItemInventoryTop::ToSort(PageEvent& ev) {
  // Pieces have a sort page of their own, so the event is renamed before it is passed on.
  if (listType_ == ListType::LimitBreak) ev.name = "ToLimitbreakSort";
  ev.Give(ItemSortTarget{.listType = listType_});
  return false;
}

void ItemInventoryTop::ReverseOrder() {
  ItemSortDir& direction = SortDir();
  // The flipped direction stays in ItemManager, so it outlasts the page.
  direction = direction == ItemSortDir::Up ? ItemSortDir::Down : ItemSortDir::Up;
  UpdateItemList(true);
  SelectItem(0);
}

bool ItemInventoryTop::ChangeTab(PageEvent& ev) {
  // Touching the open tab again must not reset the selection, and an id outside the tabs must not
  // reach the cast below.
  if (ev.id == int32_t(listType_) || ev.id < 0 || ev.id > int32_t(ListType::LimitBreak)) return false;
  listType_ = ListType(ev.id);
  swt_Tab->SetActiveSwitcherIndex(ev.id);
  UpdateItemList(true);
  SelectItem(0);
  return false;
}

// The long touch doesn't scroll the list.
bool ItemInventoryTop::OpenDetail(PageEvent&) {
  ScrollRectEx::StopEnableMovement(*scr_ItemList);
  return false;
}

// Pieces are sold

void ItemInventoryTop::SellPieces() {
  // Emptying sale_ at once means that a second SellPieces event finds nothing and can't send the
  // same sale twice.
  const auto request = std::exchange(sale_, nullptr);
  if (!request) return;
  SocialsvProtoGen::Send(
      *request, {this, [this, request](const std::shared_ptr<SaleReply>& reply) { ShowSale(*request, *reply); }},
      ShowRefusalWithMaintenanceToHome());
}

void ItemInventoryTop::ShowSale(const SaleRequest& request, const SaleReply& reply) {
  PageManager& pages = *PageManager::instance();
  // Handed to whichever dialog opens, so the page isn't refreshed here.
  const engine::Callback<void()> refresh{this, [this] { Refresh(); }};
  std::vector<cache::RewardCommon> rewards;
  for (const cache::RewardSimple& reward : reply.rewards) rewards.push_back(RewardManager::ConvertCommon(reward));
  const bool isOne = rewards.size() == 1;
  const std::string title = Words("item_inventory_disassembly", isOne ? 3 : 1);
  const std::string message = Words("item_inventory_disassembly", isOne ? 4 : 2);
  // The detailed dialog sets one reward against one kind of piece. A single reward for pieces of
  // two cards still goes to the list, though with the wording for one.
  if (!isOne || request.limit_break_params.size() != 1) {
    return pages.OpenSystemRewardAuto(message, rewards, refresh, title);
  }
  // The size check above covers the params only; total_nums must run parallel to them, with an
  // amount for the same place.
  const cache::RewardCommon sold{.type = RewardType::Item,
                                 .id = request.itemid,
                                 .num = request.total_nums.front(),
                                 .param1 = request.limit_break_params.front()};
  pages.OpenSystemRewardDetail(message, rewards.front(), sold, refresh, title);
}
