#pragma once

#include "shared/dialogs/CommonDialog.h"

// A message across the screen that goes by itself, as soon as its motion "OffAnim" is over.
class CommonMessageBelt : public CommonDialog {
 public:
  engine::Ref<engine::SceneObject> go_Base;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  void SetMessage(const std::string& message);
  void OnFrame() override;

  COMPONENT(CommonMessageBelt, CommonDialog, go_Base)

 private:
  engine::Ref<TweenGroup> twn_Base_;
};
