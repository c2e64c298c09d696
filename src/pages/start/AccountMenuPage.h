#pragma once

#include <memory>
#include <string>

#include "game/session/Auth.h"
#include "ui/navigation/Page.h"

// The base of the title's menus for the player's account. A back-up, and a take-over by a device on which nobody plays
// yet, happen on pages of the account service.
class AccountMenuPage : public Page {
 public:
  engine::Ref<ButtonEx> btn_DataBackupButton;
  engine::Ref<ButtonEx> btn_DataTakeOverButton;
  engine::Ref<ButtonEx> btn_AccountDeleteButton;
  engine::Ref<ButtonEx> btn_DataDeleteButton;
  std::unique_ptr<Auth> auth; // as long as the page is open

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  void OnTeardown() override;

 protected:
  static bool gavrinEnable(); // there is an account service
  void BackUp();
  // The account counts as this device's own only when the server knows of its back-up. Otherwise the words are shown.
  void TakeOver(const std::string& failure);

 private:
  void OnAuthError(int64_t code, const std::string& error, SvErr res_code, const std::string& res_str);

  COMPONENT_CLASS(AccountMenuPage, Page)
};
