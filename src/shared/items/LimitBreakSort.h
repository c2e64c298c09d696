#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "game/items/LimitBreakChoice.h"
#include "ui/navigation/Page.h"

// Sorts the pieces that break limits, and shows only some of them. How many are left is told at once; what was chosen
// counts only when the player agrees. The pages that derive from it know whose list it is.
class LimitBreakSort : public Page {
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

  COMPONENT_CLASS(LimitBreakSort, Page)

 protected:
  virtual LimitBreakChoice Stored() const = 0;
  virtual void Store(const LimitBreakChoice& choice) = 0;
  virtual std::string FoundBy(const LimitBreakChoice& choice) const = 0; // tells how many are left then

 private:
  void Reset();
  void ReverseOrder();
  void ChangeSort(PageEvent& ev);
  void ChangeFilter(PageEvent& ev);
  void ChangeNameFilter();
  void SelectTab();
  bool Agree(PageEvent& ev);

  void ShowTab(bool isFilter);
  void ShowChoice();
  LimitBreakChoice Choice() const; // with the name as names are compared, none while that is off

  LimitBreakChoice choice_;
  bool isFilterTab_ = false;
  engine::Connection typed_;
};
