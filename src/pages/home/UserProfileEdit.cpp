/*
 * Two popups that fill their field when they open and send its text on "OnChangeButton". The page
 * goes back only from the success callback; a failure opens a message and leaves the field alone.
 * The name goes through UserManager, the comment straight into a server call.
 */
#include "pages/home/UserProfileEdit.h"

#include "data/tables/TextTables.h"
#include "game/home/UserManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/home/ProfileTextEdit.h"
#include "records/methods/Account.h"
#include "ui/navigation/PageManager.h"

COMPONENT_FIELDS(UserProfileNameEdit, cmp_ProfileNameEdit)
COMPONENT_FIELDS(UserProfileCommentEdit, cmp_ProfileCommentEdit)

namespace {

// Serves both popups. The code and text of the failure are dropped, so the player reads the same
// words whatever the reason was.
void TellRefusal() {
  PageManager::instance()->OpenSystemMessage(Words("profile_edit", 1), {}, Words("profile_edit", 0));
}

} // namespace

engine::Task<> UserProfileNameEdit::OnInitialize(PageEvent&) {
  cmp_ProfileNameEdit->Initialize();
  return {};
}

bool UserProfileNameEdit::OnEvent(PageEvent& ev) {
  if (ev.name == "OnChangeButton") {
    UserManager::instance()->ChangeUserName(cmp_ProfileNameEdit->Written(), {this, [this] { PostEvent("[BACK]"); }},
                                            {this, [](int64_t, const std::string&) { TellRefusal(); }});
  }
  return Page::OnEvent(ev);
}

engine::Task<> UserProfileCommentEdit::OnInitialize(PageEvent&) {
  cmp_ProfileCommentEdit->Initialize();
  return {};
}

bool UserProfileCommentEdit::OnEvent(PageEvent& ev) {
  if (ev.name == "OnChangeButton") {
    // The text is read at the press; what is typed afterwards isn't part of this request.
    SocialsvProtoGen::Send(proto::ChangeUserCommentSendData{cmp_ProfileCommentEdit->Written()},
                           {this, [this](auto) { PostEvent("[BACK]"); }},
                           {this, [](int64_t, const std::string&) { TellRefusal(); }});
  }
  return Page::OnEvent(ev);
}
