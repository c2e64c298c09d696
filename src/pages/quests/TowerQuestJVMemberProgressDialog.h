/*
 * Declares the page with the guild members' progress in a tower and the row that shows one member.
 * The page keeps the reply and hands its records to the rows one by one.
 */
#pragma once

#include <vector>

#include "records/data/Story.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

class TowerQuestJVMemberListItem : public FilledListItem {
 public:
  engine::Ref<engine::Text> txt_UserName;
  engine::Ref<engine::Text> txt_ProgressStage;
  engine::Ref<engine::Text> txt_ClearDate;
  // Carries the member's user id, with which the page opens the profile.
  engine::Ref<ButtonEx> btn_Base;
  engine::Ref<SplitAlphaImage> img_CharacterIcon;

  void Show(const proto::StoryTowerClearHighestUserInfo& member);

  COMPONENT_CLASS(TowerQuestJVMemberListItem, FilledListItem)
};

// How far the members of the guild have climbed a tower. Opened with one of its floors.
class TowerQuestJVMemberProgressDialog : public Page {
 public:
  engine::Ref<engine::Text> txt_SubTitle; // the tower
  engine::Ref<DynamicList> lst_MemberList;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(TowerQuestJVMemberProgressDialog, Page)

 private:
  // Stays empty until the reply has come, and OnInitialize reads it once.
  std::vector<proto::StoryTowerClearHighestUserInfo> members_;
};
