/*
 * Decides by the stored uuid what can be pressed: without one backup and both deletions are
 * barred, with one the takeover is. OnEvent handles backup and takeover itself and leaves the rest
 * to the base menu.
 */
#include "pages/start/TitleDataMenu.h"

#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"

engine::Task<> TitleDataMenu::OnInitialize(PageEvent& ev) {
  if (PlayerPrefsWrapper::GetUuid().empty()) {
    ZunUIUtility::SetUsable(btn_DataBackupButton.Get(), false);
    ZunUIUtility::SetUsable(btn_DataDeleteButton.Get(), false);
    btn_AccountDeleteButton->SetInteractable(false);
  } else {
    ZunUIUtility::SetUsable(btn_DataTakeOverButton.Get(), false);
  }
  return AccountMenuPage::OnInitialize(ev);
}

bool TitleDataMenu::OnEvent(PageEvent& ev) {
  if (ev.name == "DataBackup") {
    if (gavrinEnable()) BackUp();
    return false;
  }
  if (ev.name == "DataTakeOver") {
    // Read again, as a takeover may have brought a uuid since the menu opened.
    if (!PlayerPrefsWrapper::GetUuid().empty()) return false;
    TakeOver("引継ぎに失敗しました");
    return true;
  }
  return AccountMenuPage::OnEvent(ev);
}
