#pragma once

#include <memory>
#include <string>

#include "game/session/Auth.h"
#include "net/social/Refused.h"
#include "shared/dialogs/CommonMessage.h"

// The last question before the player's records are deleted for good. The player must tick that it is meant. Then the
// server deletes them, this device forgets who played on it, and the game starts anew.
class DeleteConfirmation : public CommonMessage {
 public:
  engine::Ref<engine::Text> txt_Name;
  engine::Ref<Switcher> cmp_Switcher;
  engine::Ref<ButtonEx> btn_Yes;
  std::unique_ptr<Auth> auth; // once it had to log in

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  void OnTeardown() override;

 protected:
  // Asks the server to delete. When it refuses, all stays as it is.
  virtual void SendDelete(const engine::Callback<void()>& on_success, const Refused& on_refusal) = 0;
  // A failed login tells that there is nothing left to delete.
  virtual bool IsDeleted(SvErr /*error*/) const { return false; }

 private:
  void Execute();
  void Delete(const engine::Callback<void()>& on_success);
  static void OnDeleted();
  void OnAuthError(int64_t code, const std::string& error, SvErr res_code, const std::string& res_str);

  COMPONENT_CLASS(DeleteConfirmation, CommonMessage)
};
