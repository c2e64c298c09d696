/*
 * Keeps the chosen figure in sex_ and shows it on a two-way switcher, where index 0 stands for
 * male and 1 for female. Taps change only this local state through Choose; Confirm sends it to
 * UserManager and closes the page on success. The header is hidden on entry and comes back in
 * OnFinalize.
 */
#include "pages/start/UserSex.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/UserManager.h"
#include "records/player/User.h"
#include "shared/menus/MenuBars.h"
#include "ui/Widgets.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(UserSex, swt_UserAppearance, txt_Title, txt_TopMessage, btn_OkButton, txt_BottomMessage, txt_Type_A,
                 txt_Type_B)

engine::Task<> UserSex::OnInitialize(PageEvent& ev) {
  VisibleHeader(false, false);
  int32_t id = 0;
  // The order of this list sets the text ids: txt_Title gets 1 and txt_Type_B gets 5.
  for (const auto& text : {txt_Title, txt_TopMessage, txt_BottomMessage, txt_Type_A, txt_Type_B}) {
    id++;
    SetText(text, Words("user_sex", id));
  }
  const UserManager& user = *UserManager::instance();
  const bool isFromProfile = ev.page == "ProfileTop";
  // Without user info the choice starts at male, as it does for a new player.
  sex_ = isFromProfile && user.userinfo ? user.userinfo->sex : Sex::Male;
  swt_UserAppearance->SetActiveSwitcherIndex(sex_ == Sex::Male ? 0 : 1);
  btn_OkButton->SetInteractable(true);
  if (isFromProfile) txt_BottomMessage->Object().SetActive(false);
  return {};
}

engine::Task<> UserSex::OnFinalize(PageEvent&) {
  VisibleHeader(true, false);
  return {};
}

bool UserSex::OnEvent(PageEvent& ev) {
  if (ev.name == "Radio") {
    Choose(ev.id);
  } else if (ev.name == "_Radio") {
    // This event's id is not read; it flips the choice, so male goes to index 1 and female to 0.
    Choose(sex_ == Sex::Male ? 1 : 0);
  } else if (ev.name == "[OK]") {
    Confirm();
  } else {
    return Page::OnEvent(ev);
  }
  return true;
}

void UserSex::Choose(int32_t appearance) {
  swt_UserAppearance->SetActiveSwitcherIndex(appearance);
  btn_OkButton->SetInteractable(true);
  if (appearance == 0) sex_ = Sex::Male;
  if (appearance == 1) sex_ = Sex::Female;
}

void UserSex::Confirm() {
  const auto close = [this, busy = HoldBusy()]() mutable {
    busy.GiveBack();
    PostEvent("[BACK]");
  };
  UserManager::instance()->ChangeUserSex(sex_, {this, close}, ShowRefusal());
}
