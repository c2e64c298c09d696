#pragma once

#include "pages/start/AccountMenuPage.h"

// The title's menu for the player's data. What doesn't apply to this device can't be pressed.
class TitleDataMenu : public AccountMenuPage {
 public:
  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT(TitleDataMenu, AccountMenuPage)
};
