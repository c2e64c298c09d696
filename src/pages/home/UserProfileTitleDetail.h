#pragma once

#include "ui/navigation/Page.h"

class UserTitleIcon;

// A title, and how it is earned.
struct TitleDetailUIData {
  engine::Ref<TextEx> txt_Detail;
  engine::Ref<UserTitleIcon> lnk_UserTitle;

  void Show(int32_t titleId) const;

  DESCRIBED_IN_SOURCE(TitleDetailUIData)
};

// The popup that tells of one title: the event's id.
class UserProfileSingleTitleDetail : public Page {
 public:
  engine::Ref<TextEx> txt_Detail;
  engine::Ref<UserTitleIcon> lnk_UserTitle;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(UserProfileSingleTitleDetail, Page)
};

// The one that also tells what comes next in its chain.
class UserProfileTitleDetail : public Page {
 public:
  TitleDetailUIData cmp_Detail;
  TitleDetailUIData cmp_NextDetail;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(UserProfileTitleDetail, Page)
};
