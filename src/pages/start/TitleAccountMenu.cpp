/*
 * Shows the buttons that don't fit this device as disabled when the menu opens, and remembers the
 * reasons in three flags. OnEvent tests those flags before it acts: a press that doesn't fit
 * brings a caution on a belt, the others lead to the backup, the takeover or the base menu.
 */
#include "pages/start/TitleAccountMenu.h"

#include "data/tables/TextTables.h"
#include "game/session/GameManager.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"

engine::Task<> TitleAccountMenu::OnInitialize(PageEvent& ev) {
  using ZunUIUtility::ShowButtonDisable;
  if (GameManager::isCBT()) {
    Hide(btn_AccountDeleteButton);
  } else {
    isEmptyPlayerName = PlayerPrefsWrapper::GetUserName().empty();
    ShowButtonDisable(btn_AccountDeleteButton.Get(), isEmptyPlayerName);
  }
  // The stored uuid decides: without one there is nothing to back up or delete, with one there is
  // no room for another player's data.
  if (PlayerPrefsWrapper::GetUuid().empty()) {
    isEmptyPlayerID = true;
    for (const auto& button : {btn_DataBackupButton, btn_DataDeleteButton, btn_AccountDeleteButton}) {
      ShowButtonDisable(button.Get(), true);
    }
  } else {
    isNotDataTakeOver = true;
    ShowButtonDisable(btn_DataTakeOverButton.Get(), true);
    ZunUIUtility::SetUsable(btn_AccountDeleteButton.Get(), true);
  }
  return AccountMenuPage::OnInitialize(ev);
}

bool TitleAccountMenu::OnEvent(PageEvent& ev) {
  static constexpr std::string_view needPlayer[] = {"DataBackup", "DataDelete", "ToAccountDelete", "ToPlayDeleteMenu",
                                                    "ToAccountDeleteMenu"};
  if ((isEmptyPlayerName || isEmptyPlayerID) && std::ranges::count(needPlayer, ev.name)) {
    ev.name.clear(); // it leads nowhere
    ShowCaution(HasNoPlayer);
    return false;
  }
  if (ev.name == "DataBackup") {
    gavrinEnable() ? BackUp() : ShowServiceOff();
    return false;
  }
  if (ev.name == "DataTakeOver") return OnDataTakeOver();
  return AccountMenuPage::OnEvent(ev);
}

bool TitleAccountMenu::OnDataTakeOver() {
  if (isNotDataTakeOver) {
    ShowCaution(HasPlayer);
  } else if (!PlayerPrefsWrapper::GetUuid().empty()) {
    // The flag still tells how it was at the opening, so the uuid is read again: a second press
    // must not start another takeover.
    return false; // taken over a moment ago
  } else if (!gavrinEnable()) {
    ShowServiceOff();
  } else {
    TakeOver(Words("system", 12));
    // True only when a takeover has been started.
    return true;
  }
  return false;
}

void TitleAccountMenu::ShowCaution(Caution caution) {
  ShowBelt("account_menu_caution", caution);
}

void TitleAccountMenu::ShowServiceOff() {
  ShowBelt("attention_gavrin_mainte", 0);
}
