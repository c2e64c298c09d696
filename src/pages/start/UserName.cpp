/*
 * Takes a name from the text field and sends it through UserManager, which answers by one of two
 * callbacks. Every change of the text goes through OnNameChanged, so the button follows the field.
 * The event "[OK]" leads to Confirm, and the page posts "[BACK]" only from the success callback.
 */
#include "pages/start/UserName.h"

#include "data/tables/TextTables.h"
#include "engine/ui/widgets/InputField.h"
#include "game/home/UserManager.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/WrittenText.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/NameField.h"

COMPONENT_FIELDS(UserName, txt_Name, btn_Button, go_ButtonDisable, go_ProhibitedWord, go_Message, go_Overlay,
                 go_CloseButton, go_DebugButton, cmp_DebugSlider, tgl_DebugToggle)

namespace {

// Texts of the group "profile_edit".
enum ProfileText : int32_t { Title, NotAllowed, TooShort };

} // namespace

engine::Task<> UserName::OnInitialize(PageEvent& ev) {
  const bool isFromProfile = ev.page == "ProfileTop";
  LimitToName(*txt_Name, MaxLength);
  typing_ = txt_Name->onValueChanged.Connect({this, &UserName::OnNameChanged});
  txt_Name->SetText(isFromProfile ? UserManager::instance()->username() : "");
  // Called directly so that the button fits the starting text, whether or not setting the text
  // raised a change: an empty field starts with the button unusable.
  OnNameChanged(txt_Name->GetText());
  for (const auto& tool : {go_DebugButton, cmp_DebugSlider, tgl_DebugToggle}) Hide(tool);
  if (isFromProfile) {
    Hide(go_Message);
    Hide(go_Overlay);
  }
  Show(go_CloseButton, isFromProfile);
  return {};
}

void UserName::OnNameChanged(const std::string& name) {
  SetUsable(btn_Button, go_ButtonDisable, !name.empty());
  Hide(go_ProhibitedWord);
}

bool UserName::OnEvent(PageEvent& ev) {
  if (ev.name == "[OK]") {
    Confirm();
    return true; // the page closes when the server has taken the name
  }
  if (ev.name == "Skip") {
    isTutorialSkip_ = true;
    // Without the brackets the event passes by Confirm and goes to the base page, so no name is
    // sent.
    ev.name = "OK";
  }
  return Page::OnEvent(ev);
}

void UserName::Confirm() {
  const std::string name = txt_Name->GetText();
  if (name.empty()) return PageManager::instance()->OpenSystemMessage(Words("profile_edit", TooShort, 1));
  if (isTutorialSkip_) return;
  // The hold is taken before the request and travels inside the callback, which gives it back
  // before asking the page to close.
  const auto close = [this, busy = HoldBusy()]() mutable {
    busy.GiveBack();
    PostEvent("[BACK]");
  };
  const auto refused = [](int64_t, const std::string&) {
    PageManager::instance()->OpenSystemMessage(Words("profile_edit", NotAllowed), {}, Words("profile_edit", Title));
  };
  UserManager::instance()->ChangeUserName(name, {this, close}, {this, refused});
}
