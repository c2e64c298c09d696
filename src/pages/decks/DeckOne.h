#pragma once

#include <vector>

#include "pages/decks/DeckItem.h"
#include "ui/lists/DynamicListItemBase.h"

// Rows that their list's owner fills: a whole deck, and one member of it.
class DeckOne : public DynamicListItemBase {
 public:
  std::vector<engine::Ref<DeckItem>> cmp_DeckItems; // its four members
  engine::Callback<void(int32_t index, DeckOne& row)> onUpdateItem;

  void SetDeckData(); // empties it
  void ChangeViewStatus(ViewStatus viewStatus);
  void SetViewItemType(DeckItem::ViewItemType type);
  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(DeckOne, DynamicListItemBase)
};

class DeckItemListItem : public DynamicListItemBase {
 public:
  engine::Ref<DeckItem> cmp_DeckItem;
  engine::Callback<void(int32_t index, DeckItemListItem& row)> onUpdateItem;

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(DeckItemListItem, DynamicListItemBase)
};
