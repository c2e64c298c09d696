/*
 * Passes one operation on to each member of a deck row through CollItemlist, so the row itself
 * holds no display state of the members.
 */
#include "pages/decks/DeckOne.h"

COMPONENT_FIELDS(DeckOne, cmp_DeckItems)
COMPONENT_FIELDS(DeckItemListItem, cmp_DeckItem)

void DeckOne::CollItemlist(const std::function<void(DeckItem& item)>& callback) {
  // Dereferences without a test, so the list must hold no unset reference.
  for (const auto& item : cmp_DeckItems) callback(*item);
}
void DeckOne::SetDeckData() {
  CollItemlist([](DeckItem& item) {
    item.SetCharData(0, 0, 0);
    item.SetRuneData(std::array<int64_t, 3>());
  });
}
void DeckOne::ChangeViewStatus(ViewStatus viewStatus) {
  CollItemlist([viewStatus](DeckItem& item) { item.ChangeViewStatus(viewStatus); });
}
void DeckOne::ViewAssists() {
  CollItemlist(&DeckItem::ViewAssists);
}
void DeckOne::ViewRune() {
  CollItemlist(&DeckItem::ViewRune);
}
