#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "game/items/ItemUtility.h"
#include "ui/navigation/Page.h"

class ButtonEx;
class Switcher;
namespace engine {
class InputField;
class Text;
} // namespace engine

// Sorts the pieces that break limits, and shows only some of them. How many are left is told at once; what was chosen
// counts only when the player agrees.
class ItemInventoryLimitBreakSort : public Page {
 public:
  engine::Ref<engine::Text> txt_BaseSortElementTitle;
  std::vector<engine::Ref<Switcher>> swt_Toggles; // the ways to sort
  std::vector<engine::Ref<Switcher>> swt_Filters; // N, R, SR, battle, assist
  engine::Ref<Switcher> swt_NameFilter;
  engine::Ref<engine::InputField> txt_filterName;
  engine::Ref<Switcher> swt_SortTab;
  engine::Ref<Switcher> swt_FilterTab;
  engine::Ref<ButtonEx> btn_SortTab;
  engine::Ref<ButtonEx> btn_FilterTab;
  engine::Ref<engine::SceneObject> go_Sort;
  engine::Ref<engine::SceneObject> go_Filter;
  engine::Ref<engine::SceneObject> go_SortButton;
  engine::Ref<engine::SceneObject> go_FilterButton;
  engine::Ref<engine::Text> txt_SortButton;
  engine::Ref<engine::Text> txt_FilterButton;

  void Needs(engine::TemplateNeeds& needs);
  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(ItemInventoryLimitBreakSort, Page)

 private:
  bool Reset(PageEvent& ev);
  bool ReverseOrder(PageEvent& ev);
  bool ChangeSort(PageEvent& ev);
  bool ChangeFilter(PageEvent& ev);
  bool ChangeNameFilter(PageEvent& ev);
  bool SelectTab(PageEvent& ev);
  bool Store(PageEvent& ev);

  void ShowTab(bool isFilter);
  void ShowChoice();
  std::string FilterName() const; // as names are compared; empty while it is off

  int32_t place_ = 0;
  ItemSortDir direction_{};
  uint32_t flags_ = 0;
  bool isFilterTab_ = false;
  engine::Connection typed_;
};
