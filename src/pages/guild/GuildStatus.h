#pragma once

#include "game/guild/GuildStatusStart.h"
#include "pages/guild/GuildMemberPage.h"

class CommonGuildTitle;

// All about one guild: what it says of itself, its members, and how it has done in events. From the search the player
// can join it.
class GuildStatus : public GuildMemberPage {
 public:
  using Mode = GuildStatusStart::Mode;

  engine::Ref<SwitcherGroup> swt_Tabs;
  engine::Ref<Switcher> cmp_Switcher; // what belongs to the tab
  engine::Ref<DynamicList> lst_HistoryList;
  engine::Ref<CommonGuildTitle> lnk_GuildTitle;
  engine::Ref<CommonGuildMemberInfo> lnk_MemberInfo; // who leads it
  engine::Ref<engine::Text> txt_JVName;
  engine::Ref<engine::Text> txt_Message;
  engine::Ref<engine::Text> txt_Comment;
  engine::Ref<ButtonEx> btn_RightButton;
  engine::Ref<engine::Text> txt_RightButton;
  engine::Ref<engine::Text> txt_LeftButton;
  engine::Ref<engine::SceneObject> go_HistoryEmpty;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  void OnPageStart() override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(GuildStatus, GuildMemberPage)

 protected:
  Member MemberAt(int32_t row) const override; // below 0 the leader

 private:
  void ShowTab(int32_t tab);
  void ShowHistory();
  void ShowButtons();
  void ToRanking(PageEvent& ev);
  const proto::GuildGetInfo* Info() const;

  GuildStatusStart start_;
  bool isHistoryKnown_ = false;
};
