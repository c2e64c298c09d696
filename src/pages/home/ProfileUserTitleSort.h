#pragma once

#include "ui/navigation/Page.h"

// The popup in which the player chooses how the titles are sorted. Only "OK" changes something.
class ProfileUserTitleSort : public Page {
 public:
  engine::Ref<SwitcherGroup> tgl_Toggles; // in the order of UserTitleSortType
  engine::Ref<Switcher> swt_SortBase;     // downwards, upwards

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(ProfileUserTitleSort, Page)
};
