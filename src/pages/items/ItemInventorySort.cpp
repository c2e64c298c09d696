/*
 * Lets the player choose a sort and a direction for one item list. OnInitialize copies the stored
 * choice into place_ and direction_, events change those copies and redraw the buttons, and only
 * [YES] writes them back to ItemManager.
 */
#include "pages/items/ItemInventorySort.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/items/ItemManager.h"
#include "ui/Widgets.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"

DESCRIPTION_OF(ItemInventorySort::SortButton, switcher, button, onText, offText)
COMPONENT_FIELDS(ItemInventorySort, txt_BaseSortElementTitle, txt_sortDirButton, cmp_sortButton)

ItemInventorySort::Settings ItemInventorySort::Stored() const {
  // The exchange is tested first, so its own order is used whatever listType says.
  ItemManager& items = *ItemManager::instance();
  if (target_.isExchange) return {items.exchangeItemSort, items.exchangeItemSortDir};
  if (target_.listType == ItemListType::StatusUp) return {items.statusUpItemSort, items.statusUpItemSortDir};
  return {items.itemSort, items.itemSortDir};
}

engine::Task<> ItemInventorySort::OnInitialize(PageEvent& ev) {
  // Must come first: Stored and the choices both depend on target_.
  target_ = ev.Take<ItemSortTarget>();
  const ItemSortChoices& choices = ItemSortChoices::Of(target_.listType);
  place_ = choices.PlaceOf(Stored().sort);
  direction_ = Stored().direction;
  SetText(txt_BaseSortElementTitle, Words("base_sort_element", 1));
  for (size_t i = 0; i < cmp_sortButton.size(); i++) {
    // Buttons without a sort are hidden: with 6 buttons and 4 sorts, places 4 and 5 get an empty
    // label.
    const std::string label = i < choices.sorts.size() ? Words(choices.textGroup, int32_t(i)) : "";
    SetText(cmp_sortButton[i].onText, label);
    SetText(cmp_sortButton[i].offText, label);
    Show(cmp_sortButton[i].switcher, !label.empty());
  }
  ShowChoice();
  return {};
}

void ItemInventorySort::ShowChoice() {
  for (size_t i = 0; i < cmp_sortButton.size(); i++) {
    const bool isChosen = int32_t(i) == place_;
    if (cmp_sortButton[i].switcher) cmp_sortButton[i].switcher->SetOn(isChosen);
    if (cmp_sortButton[i].button) cmp_sortButton[i].button->SetInteractable(!isChosen);
  }
  SetText(txt_sortDirButton, ItemUtility::GetSortDirName(direction_));
}

bool ItemInventorySort::OnEvent(PageEvent& ev) {
  if (ev.name == "ChangeSort") {
    place_ = ev.id;
    ShowChoice();
  } else if (ev.name == "SortDir") {
    direction_ = direction_ == ItemSortDir::Up ? ItemSortDir::Down : ItemSortDir::Up;
    ShowChoice();
  } else if (ev.name == "[YES]") {
    // The const covers only the references themselves, so the assignments below still reach
    // ItemManager's own settings.
    const Settings stored = Stored();
    stored.sort = ItemSortChoices::Of(target_.listType).At(place_);
    stored.direction = direction_;
  }
  return Page::OnEvent(ev);
}
