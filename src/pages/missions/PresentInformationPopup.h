#pragma once

#include "shared/dialogs/CommonDialog.h"

class Icon;

// The letter that came with a present. The present comes with the event.
class PresentInformationPopup : public CommonDialog {
 public:
  engine::Ref<engine::Text> txt_ItemName;
  engine::Ref<engine::Text> txt_TimeLimit;
  engine::Ref<Icon> cmp_Icon;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(PresentInformationPopup, CommonDialog)
};
