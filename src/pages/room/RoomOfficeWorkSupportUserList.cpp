/*
 * Lists the guild members who helped and lets the player thank them with one stamp. The helpers
 * and the callback for the end come with the opening event and are kept in opened_. Closing the
 * page first offers new stories and then, unless the player goes to one, calls back so that the
 * remaining notices follow.
 */
#include "pages/room/RoomOfficeWorkSupportUserList.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildManager.h"
#include "game/story/StoryManager.h"
#include "shared/icons/PlayerFace.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/WrittenText.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(RoomOfficeWorkSupportUserListItem, img_CharacterIcon, txt_UserName)
COMPONENT_FIELDS(RoomOfficeWorkSupportUserList, lst_MemberList, go_SendThank, btn_SendThank, go_DisableThank,
                 sendStampKey)

void RoomOfficeWorkSupportUserListItem::Show(const proto::OfficeWorkWorkerSupportInfo& helper) {
  SetWritten(txt_UserName, helper.name);
  ShowPlayerFace(img_CharacterIcon, helper.profile_cardid);
}

engine::Task<> RoomOfficeWorkSupportUserList::OnPretreat(PageEvent& ev) {
  opened_ = ev.Take<OfficeHelpers>();
  FillList(lst_MemberList, opened_.helpers, this, &RoomOfficeWorkSupportUserListItem::Show);
  ::Show(go_SendThank, opened_.canThank);
  return {};
}

engine::Task<> RoomOfficeWorkSupportUserList::OnFinalize(PageEvent&) {
  // The callback is copied into the lambda, since the answer may come when this page and its
  // opened_ no longer exist.
  const auto goOn = [onEnd = opened_.onEnd](PageEvent* answer) {
    if (!answer || !answer->isOkOrYes()) onEnd();
  };
  // Bound to the StoryManager and not to this page, which is just closing; a callback tied to the
  // page could be lost, and the notices would stop.
  StoryManager::instance()->ShowAdded({StoryManager::instance().Get(), goOn});
  return {};
}

bool RoomOfficeWorkSupportUserList::OnEvent(PageEvent& ev) {
  if (ev.name != "SendThankChat") return Page::OnEvent(ev);
  SendThanks();
  return true;
}

void RoomOfficeWorkSupportUserList::SendThanks() {
  // Runs only when the stamp has been sent. A refusal goes to ShowRefusal and leaves the button
  // usable for another try.
  const auto onSent = [this] {
    SetUsable(btn_SendThank, go_DisableThank, false); // once
    // The page closes itself after the message, by the same event as its back button.
    PageManager::instance()->OpenSystemMessage(Words("office_work_jv_support", 1),
                                               {this, [this] { PostEvent("[BACK]"); }});
  };
  GuildManager::instance()->SendSubmitStampGuildChat(sendStampKey, {this, onSent}, ShowRefusal(),
                                                     GuildChatSubmitType::OfficeWorkThanks);
}
