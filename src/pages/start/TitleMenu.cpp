/*
 * Turns the menu's button events into a website, a full download, a repair or the way to deleting
 * the account; unknown events go to Page. While the download or the repair runs, a hold inside its
 * callback keeps the page busy. OpenAccountDelete is static and posts its event to the menu it is
 * given.
 */
#include "pages/start/TitleMenu.h"

#include "data/player/PlayerPrefsWrapper.h"
#include "game/session/GameManager.h"
#include "game/session/MainObject.h"
#include "game/system/Websites.h"
#include "net/NetworkTmpl.h"
#include "net/login/LoginsvClient.h"
#include "settings/OutGameSettings.h"
#include "shared/download/DownloadManager.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(TitleMenu, btn_DLButton, btn_RepairButton, go_AccountDeleteBtn, go_InfoBtn)

engine::Task<> TitleMenu::OnInitialize(PageEvent&) {
  const bool isRefused = MainObject::isValid() && MainObject::instance()->isAppVersionError;
  // Needs a known version of the asset bundles and a client whose own version wasn't refused.
  ZunUIUtility::SetUsable(btn_DLButton.Get(), DownloadManager::isValidAssetbundleVersion() && !isRefused);
  if (GameManager::isCBT()) go_InfoBtn->SetActive(false);
  return {};
}

bool TitleMenu::OnEvent(PageEvent& ev) {
  if (ev.name == "Notice") {
    Utility::ShowWebsite(OutGameSettings::Current().news, BusyUntilCalled());
  } else if (ev.name == "Info") {
    Utility::ShowWebsite(OutGameSettings::Current().contact, BusyUntilCalled());
  } else if (ev.name == "DL") {
    if (DownloadManager::isValid()) DownloadAll();
  } else if (ev.name == "Repair") {
    if (DownloadManager::isValid()) {
      // The empty lambda is there for its hold: the page is free again when the callback is
      // dropped.
      DownloadManager::instance()->CheckAndRepair({this, [busy = HoldBusy()](bool) {}});
    }
  } else if (ev.name == "ToAccountDelete") {
    OpenAccountDelete(*this);
  } else {
    return Page::OnEvent(ev);
  }
  return true;
}

void TitleMenu::DownloadAll() {
  const auto onComplete = [busy = HoldBusy()](bool, bool is_reset) -> engine::Task<> {
    Pelmo::LoginsvClient* login = NetworkTmpl::ilogin();
    // Only a reset leaves the login, and only if its gate was passed; otherwise the login stays as
    // it is.
    if (is_reset && login && login->gateined()) {
      login->GateOut();
      login->TitleDataOut();
    }
    return {};
  };
  DownloadManager& downloads = *DownloadManager::instance();
  // The address may not be set yet: the title page does that only after a login, and this menu
  // opens without one.
  downloads.InitializeAssetBundleURL();
  downloads.CheckAndDownloadAll(true, {this, onComplete});
}

void TitleMenu::OpenAccountDelete(Page& menu) {
  if (PlayerPrefsWrapper::GetUserName().empty()) {
    ShowBelt("account_delete_warning", 1);
  } else {
    menu.PostEvent("ToAccountDeleteMenu");
  }
}
