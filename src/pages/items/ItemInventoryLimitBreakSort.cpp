#include "pages/items/ItemInventoryLimitBreakSort.h"

#include <algorithm>

#include "data/tables/TextTables.h"
#include "engine/objects/MakeTemplate.h"
#include "engine/text/Replace.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/InputField.h"
#include "game/items/ItemManager.h"
#include "pages/items/ItemSortChoices.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageActions.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(ItemInventoryLimitBreakSort, txt_BaseSortElementTitle, swt_Toggles, swt_Filters, swt_NameFilter,
                 txt_filterName, swt_SortTab, swt_FilterTab, btn_SortTab, btn_FilterTab, go_Sort, go_Filter,
                 go_SortButton, go_FilterButton, txt_SortButton, txt_FilterButton)

namespace {

const ItemSortChoices& SortChoices() {
  return ItemSortChoices::Of(ItemListType::LimitBreak);
}

void SetOn(const engine::Ref<Switcher>& switcher, bool isOn) {
  if (switcher) switcher->SetOn(isOn);
}

} // namespace

void ItemInventoryLimitBreakSort::Needs(engine::TemplateNeeds& needs) {
  needs.List(swt_Toggles, SortChoices().sorts.size());
  needs.List(swt_Filters, 5);
}

engine::Task<> ItemInventoryLimitBreakSort::OnInitialize(PageEvent& ev) {
  const ItemManager& items = *ItemManager::instance();
  place_ = SortChoices().PlaceOf(items.limitBreakItemSort);
  direction_ = items.limitBreakItemSortDir;
  flags_ = items.limitBreakFilterFlags;
  SetText(txt_BaseSortElementTitle, Words("base_sort_element", 1));
  txt_filterName->SetText(items.limitBreakFilterName);
  typed_ = txt_filterName->onValueChanged.Connect({this, [this](const std::string&) { ShowChoice(); }});
  ShowTab(false);
  ShowChoice();
  return Page::OnInitialize(ev);
}

void ItemInventoryLimitBreakSort::ShowTab(bool isFilter) {
  isFilterTab_ = isFilter;
  SetOn(swt_SortTab, !isFilter);
  SetOn(swt_FilterTab, isFilter);
  if (btn_SortTab) btn_SortTab->SetInteractable(isFilter);
  if (btn_FilterTab) btn_FilterTab->SetInteractable(!isFilter);
  Show(go_Sort, !isFilter);
  Show(go_SortButton, !isFilter);
  Show(go_Filter, isFilter);
  Show(go_FilterButton, isFilter);
}

void ItemInventoryLimitBreakSort::ShowChoice() {
  for (size_t i = 0; i < swt_Toggles.size(); i++) SetOn(swt_Toggles[i], int32_t(i) == place_);
  for (size_t i = 0; i < swt_Filters.size(); i++) SetOn(swt_Filters[i], (flags_ >> i & 1) != 0);
  SetOn(swt_NameFilter, (flags_ & ItemUtility::FilterName) != 0);
  SetText(txt_SortButton, ItemUtility::GetSortDirName(direction_));

  ItemManager& items = *ItemManager::instance();
  items.CreateLimitBreakItemDataList();
  std::vector<LimitBreakItemData> found = items.limitBreakItemDataList();
  ItemUtility::FilterLimitBreakItem(found, flags_, FilterName());
  SetText(txt_FilterButton, Words("rune_filter_result_count", 1, int32_t(found.size())));
}

std::string ItemInventoryLimitBreakSort::FilterName() const {
  std::string name = (flags_ & ItemUtility::FilterName) != 0 ? txt_filterName->GetText() : "";
  for (const auto& [part, with] : {std::pair{" ", ""}, {"　", ""}, {"ゔ", "う"}, {"う\"", "う"}, {"ヴ", "う"}}) {
    name = engine::Replace(name, part, with);
  }
  return name;
}

// What the player does

bool ItemInventoryLimitBreakSort::OnEvent(PageEvent& ev) {
  using This = ItemInventoryLimitBreakSort;
  static const PageActions<This> actions{{"Reset", &This::Reset},
                                         {"LimitBreakSortRow", &This::ReverseOrder},
                                         {"ChangeSort", &This::ChangeSort},
                                         {"ChangeFilter", &This::ChangeFilter},
                                         {"ChangeNameFilter", &This::ChangeNameFilter},
                                         {"SelectTab", &This::SelectTab},
                                         {"[YES]", &This::Store}};
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

bool ItemInventoryLimitBreakSort::Reset(PageEvent&) {
  flags_ = 0;
  ShowChoice();
  return true;
}

bool ItemInventoryLimitBreakSort::ReverseOrder(PageEvent&) {
  direction_ = direction_ == ItemSortDir::Up ? ItemSortDir::Down : ItemSortDir::Up;
  ShowChoice();
  return true;
}

bool ItemInventoryLimitBreakSort::ChangeSort(PageEvent& ev) {
  place_ = ev.id;
  ShowChoice();
  return true;
}

bool ItemInventoryLimitBreakSort::ChangeFilter(PageEvent& ev) {
  if (ev.id >= 0 && size_t(ev.id) < swt_Filters.size()) flags_ ^= 1u << ev.id;
  ShowChoice();
  return true;
}

bool ItemInventoryLimitBreakSort::ChangeNameFilter(PageEvent&) {
  flags_ ^= ItemUtility::FilterName;
  ShowChoice();
  return true;
}

bool ItemInventoryLimitBreakSort::SelectTab(PageEvent&) {
  ShowTab(!isFilterTab_);
  return true;
}

bool ItemInventoryLimitBreakSort::Store(PageEvent&) {
  ItemManager& items = *ItemManager::instance();
  items.limitBreakItemSort = SortChoices().At(place_);
  items.limitBreakItemSortDir = direction_;
  items.limitBreakFilterFlags = flags_;
  items.limitBreakFilterName = FilterName();
  items.SaveFilterSortInfo();
  return false;
}
