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

void OfficeHelpers::Write(PageEvent& ev) const {
  ev.objects.Add(std::make_shared<std::vector<proto::OfficeWorkWorkerSupportInfo>>(helpers));
  ev.objects.Add(engine::Value(onEnd));
  ev.ints.Add(canThank);
}

OfficeHelpers OfficeHelpers::Of(const PageEvent& ev) {
  const auto helpers = ev.GetObject(0).GetShared<std::vector<proto::OfficeWorkWorkerSupportInfo>>();
  return {.helpers = helpers ? *helpers : std::vector<proto::OfficeWorkWorkerSupportInfo>(),
          .onEnd = ev.GetObject(1).Get<engine::Callback<void()>>(),
          .canThank = ev.GetInt(0) == 1};
}

void RoomOfficeWorkSupportUserListItem::Show(const proto::OfficeWorkWorkerSupportInfo& helper) const {
  SetWritten(txt_UserName, helper.name);
  ShowPlayerFace(img_CharacterIcon, helper.profile_cardid);
}

engine::Task<> RoomOfficeWorkSupportUserList::OnPretreat(PageEvent& ev) {
  opened_ = OfficeHelpers::Of(ev);
  const auto fill = [this](const RoomOfficeWorkSupportUserListItem& row, int index) {
    row.Show(opened_.helpers.at(size_t(index)));
  };
  FillList<RoomOfficeWorkSupportUserListItem>(lst_MemberList, int(opened_.helpers.size()), this, fill);
  ::Show(go_SendThank, opened_.canThank);
  return Page::OnPretreat(ev);
}

engine::Task<> RoomOfficeWorkSupportUserList::OnFinalize(PageEvent& ev) {
  const auto goOn = [onEnd = opened_.onEnd](PageEvent* answer) {
    if (!answer || !answer->isOkOrYes()) onEnd();
  };
  StoryManager::instance()->ShowAdded({StoryManager::instance().Get(), goOn});
  return Page::OnFinalize(ev);
}

bool RoomOfficeWorkSupportUserList::OnEvent(PageEvent& ev) {
  if (ev.name != "SendThankChat") return Page::OnEvent(ev);
  SendThanks();
  return true;
}

void RoomOfficeWorkSupportUserList::SendThanks() {
  const auto onSent = [this] {
    SetUsable(btn_SendThank, go_DisableThank, false); // once
    PageManager::instance()->OpenSystemMessage(Words("office_work_jv_support", 1),
                                               {this, [this] { PostEvent("[BACK]"); }});
  };
  GuildManager::instance()->SendSubmitStampGuildChat(sendStampKey, {this, onSent}, ShowRefusal(),
                                                     GuildChatSubmitType::OfficeWorkThanks);
}
