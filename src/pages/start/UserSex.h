#pragma once

#include "records/enums/Users.h"
#include "ui/navigation/Page.h"

// Asks which figure the player has in stories; from the profile the same page changes it.
class UserSex : public Page {
 public:
  engine::Ref<SwitcherGroup> swt_UserAppearance; // 0 is the male one, 1 the female one
  engine::Ref<engine::Text> txt_Title;
  engine::Ref<engine::Text> txt_TopMessage;
  engine::Ref<ButtonEx> btn_OkButton;
  engine::Ref<engine::Text> txt_BottomMessage;
  engine::Ref<engine::Text> txt_Type_A;
  engine::Ref<engine::Text> txt_Type_B;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

 private:
  void Choose(int32_t appearance);
  void Confirm();

  Sex sex_ = Sex::Male;

  COMPONENT_CLASS(UserSex, Page)
};
