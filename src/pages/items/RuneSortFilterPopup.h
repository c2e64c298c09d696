#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "game/items/RuneInventoryManager.h"
#include "ui/navigation/Page.h"

namespace engine {
class Toggle;
} // namespace engine

// How the list of runes is sorted, and which are shown. It is opened with its tab, and answers it when the player
// agrees. Filters work at once, to tell how many runes are left; whoever goes back has them as they were.
class RuneSortFilterPopup : public Page {
 public:
  std::vector<engine::Ref<engine::Toggle>> tgl_Filter;
  engine::Ref<SwitcherGroup> tgl_SortElement;
  std::vector<engine::Ref<ButtonEx>> go_SortDir; // ascending, descending
  std::vector<engine::Ref<ButtonEx>> tgl_Tab;    // sort, filter
  std::vector<engine::Ref<Switcher>> tgl_TabSwitch;
  std::vector<engine::Ref<engine::SceneObject>> go_SortFilterRoot;
  engine::Ref<engine::Text> txt_SelectSetName;
  engine::Ref<engine::Text> txt_FilterResult;
  engine::Ref<engine::Text> txt_BaseSortElementTitle;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(RuneSortFilterPopup, Page)

 private:
  void Sort(PageEvent& ev);
  void ReverseOrder();
  void SelectTab(PageEvent& ev);
  bool SelectSetName(PageEvent& ev);
  void Reset();
  bool Store(PageEvent& ev);
  bool GoBack(PageEvent& ev);

  void ShowTab(RuneInventoryManager::SettingsTab tab);
  void ShowDirection();
  void ShowFilter(uint32_t flags, const std::string& setName);
  void Filter();

  RuneInventoryManager::SettingsTab tab_{};
  bool isAsc_ = false;
  std::string setName_;
  uint32_t flagsBefore_ = 0;
  std::string setNameBefore_;
  bool isFilling_ = false; // the toggles are set here, not by the player
  std::vector<engine::Connection> toggled_;
};
