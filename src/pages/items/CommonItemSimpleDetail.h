#pragma once

#include "records/data/Common.h"
#include "ui/navigation/Page.h"

class Icon;

// A small note beside an icon: what it is, and how many the player has.
class CommonItemSimpleDetail : public Page {
 public:
  engine::Ref<Icon> cmp_Icon;
  engine::Ref<engine::SceneObject> t_Base; // stands at one of the two places, where it doesn't hide the icon
  engine::Ref<engine::SceneObject> t_RightPos;
  engine::Ref<engine::SceneObject> t_LeftPos;
  engine::Ref<engine::Text> txt_title;
  engine::Ref<engine::Text> txt_ItemName;
  engine::Ref<engine::Text> txt_ItemInfo;
  engine::Ref<engine::SceneObject> go_ItemNum;
  engine::Ref<engine::Text> txt_ItemNum;
  engine::Ref<engine::SceneObject> go_PurchaseIcon;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(CommonItemSimpleDetail, Page)

 private:
  void SetPosition(const engine::SceneObject* beside);
  void ShowReward(const cache::RewardSimple& reward);
  void ShowNumber(int64_t number);
};
