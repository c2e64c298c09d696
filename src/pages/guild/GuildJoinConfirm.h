#pragma once

#include "pages/guild/GuildStarts.h"
#include "ui/navigation/Page.h"

class CommonGuildMemberInfo;
class CommonGuildTitle;

// Asks the guild to let the player in, and tells them what has come of it; then they see its hall, or the search again.
void RequestToJoin(const proto::GuildGetInfo& guild);

// One guild and who leads it: to look at, to join, or to take back the wish to join.
class GuildJoinConfirm : public Page {
 public:
  using ShowType = GuildJoinConfirmStart::ShowType;

  engine::Ref<Switcher> cmp_Layout; // a guild, or nothing but a message
  engine::Ref<CommonGuildTitle> lnk_GuildTitle;
  engine::Ref<CommonGuildMemberInfo> lnk_MemberInfo;
  engine::Ref<engine::Text> txt_Title;
  engine::Ref<engine::Text> txt_Message;
  engine::Ref<engine::Text> txt_Comment;
  engine::Ref<engine::Text> txt_Button;
  engine::Ref<engine::Text> txt_BlankMessage;
  engine::Ref<engine::Text> txt_JVName;
  engine::Ref<ButtonEx> btn_Button;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(GuildJoinConfirm, Page)

 private:
  void UpdateInfo();
  void Confirm();

  GuildJoinConfirmStart start_;
};
