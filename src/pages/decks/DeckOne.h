#pragma once

#include <functional>
#include <vector>

#include "pages/decks/DeckItem.h"
#include "ui/lists/DynamicListItemBase.h"

// Rows that their list's owner fills: a whole deck, and one member of it.
class DeckOne : public DynamicListItemBase {
 public:
  std::vector<engine::Ref<DeckItem>> cmp_DeckItems; // its four members
  int32_t deckIndex = -1;
  engine::Callback<void(int32_t index, DeckOne& row)> onUpdateItem;

  void CollItemlist(const std::function<void(DeckItem& item)>& callback); // calls it for each member
  void SetDeckData();                                                     // empties it
  void ChangeViewStatus(ViewStatus viewStatus);
  void ViewAssists();
  void ViewRune();
  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(DeckOne, DynamicListItemBase)
};

class DeckItemListItem : public DynamicListItemBase {
 public:
  engine::Ref<DeckItem> cmp_DeckItem;
  engine::Callback<void(int32_t index, DeckItemListItem& row)> onUpdateItem;

  DeckItem& item() const { return *cmp_DeckItem; }
  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(DeckItemListItem, DynamicListItemBase)
};
