#pragma once

#include "pages/start/AccountMenuPage.h"

// The title's menu for the account. Whatever doesn't apply to this device can be pressed and then tells why.
class TitleAccountMenu : public AccountMenuPage {
 public:
  // As they were when the menu opened.
  bool isNotDataTakeOver = false; // somebody plays here already
  bool isEmptyPlayerID = false;
  bool isEmptyPlayerName = false;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

 private:
  enum Caution : int32_t { HasPlayer = 1, HasNoPlayer = 2 };

  static void ShowCaution(Caution caution);
  static void ShowServiceOff();
  bool OnDataTakeOver();

  COMPONENT(TitleAccountMenu, AccountMenuPage)
};
