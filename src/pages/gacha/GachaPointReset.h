#pragma once

#include "pages/gacha/GachaPointPage.h"

// Medals whose gacha is over, and what they have become: the first report that home still has.
class GachaPointReset : public GachaPointPage {
 public:
  engine::Ref<engine::Text> txt_ItemName;
  engine::Ref<engine::Text> txt_ItemNum;
  engine::Ref<ImageEx> img_PointIcon;
  engine::Ref<engine::Text> txt_PointBefore;
  engine::Ref<engine::Text> txt_PointAfter;
  engine::Ref<engine::Text> txt_BottomMessage;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(GachaPointReset, GachaPointPage)
};
