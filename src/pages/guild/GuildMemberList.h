#pragma once

#include "pages/guild/GuildMemberPage.h"
#include "pages/guild/GuildStarts.h"

class CommonGuildTitle;

// All members of the player's guild, or of another one.
class GuildMemberList : public GuildMemberPage {
 public:
  engine::Ref<CommonGuildTitle> lnk_GuildTitle;
  engine::Ref<engine::Text> txt_NowMemberNum;
  engine::Ref<engine::Text> txt_MaxMemberNum;
  engine::Ref<engine::Text> txt_SortText;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(GuildMemberList, GuildMemberPage)

 private:
  void UpdateList() override;

  GuildMemberListStart start_;
  Members logMemberList_; // of the other guild
};
