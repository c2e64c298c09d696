#pragma once

#include <vector>

#include "settings/WebViewSetting.h"
#include "ui/navigation/Page.h"

// Tells that the game has ended, and leads to the refund of what was paid for.
class CommonClose : public Page {
 public:
  enum ClosedType : int32_t {
    Refund,       // something can be paid back
    NothingLeft,  // nothing was left to pay back
    RefundClosed, // too late for it
    Farewell,     // only words
  };

  std::vector<engine::Ref<engine::SceneObject>> go_Messages; // one for each type
  engine::Ref<engine::SceneObject> go_PlayerInfo;
  engine::Ref<engine::SceneObject> go_RefundButton;
  engine::Ref<engine::SceneObject> go_InfoButton;
  engine::Ref<engine::Text> txt_UserID;
  engine::Ref<engine::Text> txt_Point;
  WebViewSetting refund;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  static ClosedType GetServiceClosedType();

 private:
  COMPONENT_CLASS(CommonClose, Page)
};
