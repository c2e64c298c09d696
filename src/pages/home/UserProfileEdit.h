#pragma once

#include "ui/navigation/Page.h"

class ProfileCommentEdit;
class ProfileNameEdit;

// Two popups above the profile. The server has the last word: what it refuses stays in the field, to be mended.

class UserProfileNameEdit : public Page {
 public:
  engine::Ref<ProfileNameEdit> cmp_ProfileNameEdit;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(UserProfileNameEdit, Page)
};

class UserProfileCommentEdit : public Page {
 public:
  engine::Ref<ProfileCommentEdit> cmp_ProfileCommentEdit;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(UserProfileCommentEdit, Page)
};
