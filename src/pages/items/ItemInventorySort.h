#pragma once

#include <vector>

#include "shared/items/ItemSortChoices.h"
#include "ui/navigation/Page.h"

// What the page is opened with.
struct ItemSortTarget {
  ItemListType listType{};
  bool isExchange = false; // of the materials for an exchange, which has an order of its own
};

// In which order a tab of the inventory shows its items.
class ItemInventorySort : public Page {
 public:
  struct SortButton {
    engine::Ref<Switcher> switcher;
    engine::Ref<ButtonEx> button;
    engine::Ref<engine::Text> onText;
    engine::Ref<engine::Text> offText;
    DESCRIBED_IN_SOURCE(SortButton)
  };

  engine::Ref<engine::Text> txt_BaseSortElementTitle;
  engine::Ref<engine::Text> txt_sortDirButton;
  std::vector<SortButton> cmp_sortButton;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(ItemInventorySort, Page)

 private:
  // The settings that are changed, once the player agrees.
  struct Settings {
    ItemSort& sort;
    ItemSortDir& direction;
  };
  Settings Stored() const;
  void ShowChoice();

  ItemSortTarget target_;
  int32_t place_ = 0;
  ItemSortDir direction_{};
};
