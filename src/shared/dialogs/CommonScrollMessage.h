#pragma once

#include "shared/dialogs/CommonMessage.h"

// A message of any length: it scrolls where it doesn't fit.
class CommonScrollMessage : public CommonMessage {
 public:
  engine::Ref<ScrollRectEx> scl_Scroll;
  engine::Ref<engine::Text> txt_StaticMessage; // shows a message that fits
  engine::Ref<engine::SceneObject> go_ScrollBase;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(CommonScrollMessage, CommonMessage)
};
