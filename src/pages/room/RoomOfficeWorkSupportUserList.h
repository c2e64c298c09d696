#pragma once

#include <vector>

#include "records/data/OfficeWork.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

// What the list is opened with.
struct OfficeHelpers {
  std::vector<proto::OfficeWorkWorkerSupportInfo> helpers;
  engine::Callback<void()> onEnd; // when no new story leads away
  bool canThank = false;
};

// Somebody who has helped.
class RoomOfficeWorkSupportUserListItem : public FilledListItem {
 public:
  engine::Ref<SplitAlphaImage> img_CharacterIcon;
  engine::Ref<engine::Text> txt_UserName;

  void Show(const proto::OfficeWorkWorkerSupportInfo& helper);

  COMPONENT_CLASS(RoomOfficeWorkSupportUserListItem, FilledListItem)
};

// Members of the guild who have helped with a work. One stamp in the guild's chat thanks them all.
class RoomOfficeWorkSupportUserList : public Page {
 public:
  engine::Ref<DynamicList> lst_MemberList;
  engine::Ref<engine::SceneObject> go_SendThank;
  engine::Ref<ButtonEx> btn_SendThank;
  engine::Ref<engine::SceneObject> go_DisableThank;
  int32_t sendStampKey = 1;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(RoomOfficeWorkSupportUserList, Page)

 private:
  void SendThanks();

  OfficeHelpers opened_;
};
