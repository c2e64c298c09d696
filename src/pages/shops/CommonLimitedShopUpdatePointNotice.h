#pragma once

#include "shared/dialogs/CommonMessage.h"

// Tells that the goods of the limited shop can be changed once more, and leads there.
class CommonLimitedShopUpdatePointNotice : public CommonMessage {
 public:
  engine::Ref<Switcher> tgl_CheckBox; // never again
  engine::Ref<engine::Text> txt_PointNum;
  engine::Ref<engine::Text> txt_RemainUpdateNum;
  engine::Ref<engine::RectTransform> img_GaugeDrop;
  engine::Ref<engine::RectTransform> img_GaugeBody;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(CommonLimitedShopUpdatePointNotice, CommonMessage)

 private:
  static void GoToShop(const std::string& from);
};
