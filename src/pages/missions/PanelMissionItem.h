#pragma once

#include "engine/draw/Sprite.h"
#include "game/missions/MissionManager.h"
#include "ui/WidgetClasses.h"

// One mission of a panel. It covers a part of the picture until its reward is received.
class PanelMissionItem : public engine::Component {
 public:
  engine::Ref<TweenGroup> twn_PanelMissionClear;
  engine::Ref<engine::Text> txt_Mission;
  engine::Ref<ButtonEx> btn_GetBtn;
  engine::Ref<engine::Text> txt_GetBtn;
  engine::Ref<ImageEx> img_GetBtn;
  engine::Ref<engine::Slider> sld_Gauge;
  engine::Ref<engine::Text> txt_Rate;
  engine::Ref<DynamicList> lst_RewardList;
  engine::Ref<engine::SceneObject> go_Arrow;       // there are more rewards than are seen
  engine::Ref<engine::Sprite> sprite_open_sprite;  // of the button that leads to where it is done
  engine::Ref<engine::Sprite> sprite_close_sprite; // of the one that receives

  // Null for a field without a mission. A field that is being uncovered shows that.
  void Set(const MissionManager::Mission& mission, bool isPlayMissionClear, bool isAvailable);

  COMPONENT_CLASS(PanelMissionItem, Component)

 private:
  void PlayMissionClear();
  void ShowButton(const proto::UserMissionInfo& mission, bool isAvailable);
};
