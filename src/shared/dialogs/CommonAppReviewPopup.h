#pragma once

#include "shared/dialogs/CommonDialog.h"

// Asks the player for a review in the store, or for what they would rather tell us: that opens the contact page.
class CommonAppReviewPopup : public CommonDialog {
 public:
  engine::Ref<engine::Text> txt_Button1_Android;
  engine::Ref<engine::Text> txt_Button2_Android;
  engine::Ref<engine::Text> txt_Button3_Android;
  engine::Ref<engine::Text> txt_Button1_iOS;
  engine::Ref<engine::Text> txt_Button2_iOS;
  engine::Ref<engine::Text> txt_Button3_iOS;
  engine::Ref<engine::SceneObject> go_AndroidButtonBase;
  engine::Ref<engine::SceneObject> go_iOSButtonBase;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

 private:
  void CheckRequestPage();

  COMPONENT_CLASS(CommonAppReviewPopup, CommonDialog)
};
