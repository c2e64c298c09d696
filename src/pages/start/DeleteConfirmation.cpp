/*
 * Deletes the player's account once a switch is on and [YES] is pressed. Execute logs in first if
 * need be, and Delete sends the request. Success, and an error that says the account is already
 * deleted, both end in OnDeleted, which clears this device's data and resets the pages.
 */
#include "pages/start/DeleteConfirmation.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/session/GameManager.h"
#include "net/NetworkTmpl.h"
#include "net/login/AuthCode.h"
#include "net/login/LoginsvClient.h"
#include "settings/GlobalSettings.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/WrittenText.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(DeleteConfirmation, txt_Name, cmp_Switcher, btn_Yes)

engine::Task<> DeleteConfirmation::OnInitialize(PageEvent& ev) {
  SetText(txt_Name, Words("account_delete_name", 1, AsWritten(PlayerPrefsWrapper::GetUserName())));
  // Off until the switch is turned on; each SelectSwitcher sets it anew.
  ZunUIUtility::SetUsable(btn_Yes.Get(), false);
  return CommonMessage::OnInitialize(ev);
}

bool DeleteConfirmation::OnEvent(PageEvent& ev) {
  if (ev.name == "SelectSwitcher") {
    cmp_Switcher->Switch();
    ZunUIUtility::SetUsable(btn_Yes.Get(), cmp_Switcher->IsOn());
  }
  // SelectSwitcher comes through here as well and goes on to CommonMessage.
  if (ev.name != "[YES]") return CommonMessage::OnEvent(ev);
  Execute();
  return true; // it stays open: after a refusal the player may try again
}

void DeleteConfirmation::OnTeardown() {
  auth.reset();
  CommonMessage::OnTeardown();
}

void DeleteConfirmation::Execute() {
  // The callback holds the page busy, from the login until the deletion is answered.
  const engine::Callback<void()> onSuccess(this, [busy = HoldBusy()] { OnDeleted(); });
  // A player who is logged in needs no Auth, so none is made.
  if (NetworkTmpl::ilogin()->logined()) return Delete(onSuccess);
  if (!auth) auth = std::make_unique<Auth>(Auth::ErrorCallback(this, &DeleteConfirmation::OnAuthError));
  const auto onConnected = [this, onSuccess](std::shared_ptr<proto::ConnectReceiveData> data) {
    // Without data the connection has failed, and nothing is deleted.
    if (data) Delete(onSuccess);
  };
  auth->LoginAndConnect({this, onConnected});
}

void DeleteConfirmation::Delete(const engine::Callback<void()>& on_success) {
  const auto tell = [](int64_t, const std::string& text) { PageManager::instance()->OpenSystemMessage(text); };
  SendDelete(on_success, {this, tell});
}

void DeleteConfirmation::OnAuthError(int64_t code, const std::string& error, SvErr res_code,
                                     const std::string& res_str) {
  // The code can come as res_code or inside the error text, so both are looked at. An account that
  // is already gone counts as a success, as when the answer to an earlier deletion was lost.
  if (IsDeleted(res_code) || IsDeleted(Auth::ErrorIn(error))) return OnDeleted();
  Auth::AuthErrorSwitchDisplay(code, error, res_code, res_str, *this);
}

void DeleteConfirmation::OnDeleted() {
  // Clearing the store keeps who plays here: that goes first.
  AuthCode::Delete();
  PlayerPrefsWrapper::DeleteUUID();
  PlayerPrefsWrapper::DeleteIsLoggedin();
  PlayerPrefsWrapper::DeleteIsAgreed();
  // The auto code is stored under a key for each server, so one deletion would leave the others
  // behind.
  for (const ServerInfo& server : GlobalSettings::Current().serverInfos) {
    PlayerPrefsWrapper::DeleteKey(PlayerPrefsWrapper::ToAutoCodeKey(server.name));
  }
  GameManager::ClearPlayerPrefs();
  // The pages are reset last, when the old player's data is gone. Without a PageManager the data
  // is cleared all the same.
  if (const auto pages = PageManager::instance()) pages->ForceReset();
}
