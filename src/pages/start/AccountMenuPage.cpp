/*
 * Serves the account menus with one Auth object for back-up and take-over. OnInitialize makes it
 * and OnTeardown drops it, so BackUp and TakeOver may be called only in between.
 */
#include "pages/start/AccountMenuPage.h"

#include "net/NetworkTmpl.h"
#include "net/login/LoginsvClient.h"
#include "pages/start/TitleMenu.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(AccountMenuPage, btn_DataBackupButton, btn_DataTakeOverButton, btn_AccountDeleteButton,
                 btn_DataDeleteButton)

engine::Task<> AccountMenuPage::OnInitialize(PageEvent&) {
  if (!auth) auth = std::make_unique<Auth>(Auth::ErrorCallback(this, &AccountMenuPage::OnAuthError));
  const Pelmo::LoginsvClient* login = NetworkTmpl::ilogin();
  if (login && login->isGetBackupRegist) auth->IsBackupRegist(BusyUntilCalled(), {});
  return {};
}

bool AccountMenuPage::OnEvent(PageEvent& ev) {
  if (ev.name == "DataDelete") return true;
  if (ev.name != "ToAccountDelete") return Page::OnEvent(ev);
  TitleMenu::OpenAccountDelete(*this);
  return true;
}

void AccountMenuPage::OnTeardown() {
  // Its error callback points at this page, so it goes before the page is torn down.
  auth.reset();
  Page::OnTeardown();
}

void AccountMenuPage::OnAuthError(int64_t code, const std::string& error, SvErr res_code, const std::string& res_str) {
  Auth::AuthErrorSwitchDisplay(code, error, res_code, res_str, *this);
}

bool AccountMenuPage::gavrinEnable() {
  const Pelmo::LoginsvClient* login = NetworkTmpl::ilogin();
  return login && login->gavrinEnable();
}

void AccountMenuPage::BackUp() {
  auth->GavrinBackupRegist(BusyUntilCalled(), {});
}

void AccountMenuPage::TakeOver(const std::string& failure) {
  // The captured busy lasts as long as a copy of this callback does, which keeps the page busy
  // through both requests.
  const Auth::Done settle(this, [failure, busy = HoldBusy()] {
    // The order matters: RegistUUID is called only when the server knows of the back-up.
    const bool isTaken = NetworkTmpl::ilogin()->isBackupRegist && PlayerPrefsWrapper::RegistUUID();
    if (!isTaken) PageManager::instance()->OpenSystemMessageBelt(failure);
  });
  // The second request follows the first, and its answer sets the isBackupRegist that settle
  // reads.
  auth->GavrinDataTakeOver({this, [this, settle] { auth->IsBackupRegist(settle, {}); }}, {});
}
