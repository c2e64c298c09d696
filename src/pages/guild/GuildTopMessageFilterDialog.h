#pragma once

#include "ui/navigation/Page.h"

// Whether the guild's chat shows the stamps of thanks for office work.
class GuildTopMessageFilterDialog : public Page {
 public:
  engine::Ref<SwitcherGroup> swt_FilterEnabled;
  float pauseSec = 3; // until it can be changed again: the chat is fetched anew

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(GuildTopMessageFilterDialog, Page)

 private:
  engine::Task<> PauseButtons();
  void SetButtonsUsable(bool isUsable);
};
