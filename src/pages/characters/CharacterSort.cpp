/*
 * Applies the chosen sort key and direction to a whole set of lists and keeps the buttons in step.
 * Initialize has to run first, because the click ids it hands out are the indices that OnEvent
 * passes to SelectKey.
 */
#include "pages/characters/CharacterSort.h"

#include "cards/lists/CardList.h"
#include "data/EnumExtensions.h"
#include "shared/cards/CardListChoices.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageEvent.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(CharacterSort, swt_Order, items, swt_ites)

void CharacterSort::Initialize(const CardList& list, bool isCompetition) {
  for (size_t i = 0; i < items.size(); i++) {
    CharacterSortItem& item = *items[i];
    item.SetClickId(static_cast<int32_t>(i));
    item.SetLabel(EnumExtensions::ToNameString(item.sortTyoe));
    if (item.sortTyoe == CardSortType::Cost) Show(items[i], isCompetition);
    if (item.sortTyoe == list.sortType()) item.SetOn(true);
  }
  swt_Order->SetOn(list.reverse());
}

void CharacterSort::OnEvent(const PageEvent& ev, const Lists& lists) {
  if (ev.name == "Order") {
    for (const auto& list : lists) list->SortSwitch();
    swt_Order->Switch();
  } else if (ev.name == "sortTypeSelect") {
    SelectKey(ev.id, lists);
  }
}

void CharacterSort::SelectKey(int32_t index, const Lists& lists) {
  // A negative index turns huge as size_t, so one test rejects both ends. A key that is already on
  // sorts nothing again.
  if (static_cast<size_t>(index) >= items.size() || items[index]->IsOn()) return;
  for (const auto& list : lists) list->Sort(items[index]->sortTyoe, list->reverse());
  items[index]->SetOn(true);
}
