#include "pages/decks/DeckOne.h"

COMPONENT_FIELDS(DeckOne, cmp_DeckItems)
COMPONENT_FIELDS(DeckItemListItem, cmp_DeckItem)

void DeckOne::SetDeckData() {
  for (const auto& item : cmp_DeckItems) {
    item->SetCharData(0, 0, 0);
    item->SetRuneData(std::array<int64_t, 3>());
  }
}
void DeckOne::ChangeViewStatus(ViewStatus viewStatus) {
  for (const auto& item : cmp_DeckItems) item->ChangeViewStatus(viewStatus);
}
void DeckOne::SetViewItemType(DeckItem::ViewItemType type) {
  for (const auto& item : cmp_DeckItems) item->SetViewItemType(type);
}

void DeckOne::UpdateItem(int index, int, int) {
  if (onUpdateItem) onUpdateItem(index, *this);
}
void DeckItemListItem::UpdateItem(int index, int, int) {
  if (onUpdateItem) onUpdateItem(index, *this);
}
