#pragma once

#include <cstdint>
#include <string>

#include "engine/objects/SceneObject.h"
#include "ui/WidgetClasses.h"

// What the quest page tells beside the towers: the stamina that they take, and of an open tower its name, its rules and
// how far the player is.
class TowerQuestInfo : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_StaminaNow;
  engine::Ref<engine::Text> txt_StaminaMax;
  engine::Ref<engine::Text> txt_StaminaHealTime;
  engine::Ref<engine::SceneObject> go_ProgressTop;
  engine::Ref<engine::SceneObject> go_ProgressBadge;
  engine::Ref<engine::Text> txt_ProgressNow;
  engine::Ref<engine::Text> txt_ProgressMax;
  engine::Ref<engine::SceneObject> go_ClearInfoTop;
  engine::Ref<ButtonEx> btn_JVMemberProgress;
  engine::Ref<engine::Text> txt_ClearNum;
  engine::Ref<engine::SceneObject> go_SelectStoryCursor;
  engine::Ref<ImageEx> img_TitleIcon;
  engine::Ref<engine::Text> txt_StoryTitle;
  engine::Ref<engine::SceneObject> go_CursorL;
  engine::Ref<engine::SceneObject> go_CursorR;
  engine::Ref<engine::SceneObject> go_Regulation;
  engine::Ref<engine::Text> txt_Regulation;
  int32_t defaultBgId = 300000109;

  void UpdateStamina();
  void HideTower();
  void ShowTower(int32_t llll, bool hasLeft, bool hasRight);
  void UpdateClearInfo(int32_t llll);

  COMPONENT_CLASS(TowerQuestInfo, Component)
};
