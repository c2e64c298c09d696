#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "ui/navigation/Page.h"

class UserProfileTitleListItem;

// The titles of the player, two of whom stand on the profile. A tap puts one into the chosen place, or tells more about
// it when the player can't have it there. The server hears of the choice at the end.
class UserProfileTitle : public Page {
 public:
  engine::Ref<DynamicList> lst_Items;
  engine::Ref<engine::Text> txt_Num;
  engine::Ref<engine::Text> txt_OrderLabel;
  engine::Ref<engine::Image> img_SortDirIcon;
  std::vector<engine::Ref<engine::Sprite>> sortDirSprits; // downwards, upwards
  std::vector<engine::Ref<UserProfileTitleListItem>> nowUserTitles;

  bool IsSelected(int32_t titleId) const;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(UserProfileTitle, Page)

 private:
  struct Selected {
    int32_t id = 0; // 0 for none
    int32_t param = 0;
  };
  using Choice = std::pair<std::array<Selected, 2>, size_t>; // and the place

  bool SelectPlace(PageEvent& ev);
  void SelectTitle(PageEvent& ev);
  void ReverseOrder();
  void SendTitles();

  void ShowSelected();
  void ShowList();

  std::array<Selected, 2> selected_;
  size_t place_ = 0;
};
