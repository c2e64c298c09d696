#pragma once

#include <functional>
#include <vector>

#include "pages/decks/DeckItem.h"
#include "ui/lists/FilledList.h"

// Rows that their list's owner fills: a whole deck, and one member of it.
class DeckOne : public FilledListItem {
 public:
  std::vector<engine::Ref<DeckItem>> cmp_DeckItems; // its four members
  int32_t deckIndex = -1;

  void CollItemlist(const std::function<void(DeckItem& item)>& callback); // calls it for each member
  void SetDeckData();                                                     // empties it
  void ChangeViewStatus(ViewStatus viewStatus);
  void ViewAssists();
  void ViewRune();

  COMPONENT_CLASS(DeckOne, FilledListItem)
};

class DeckItemListItem : public FilledListItem {
 public:
  engine::Ref<DeckItem> cmp_DeckItem;

  DeckItem& item() const { return *cmp_DeckItem; }

  COMPONENT_CLASS(DeckItemListItem, FilledListItem)
};
