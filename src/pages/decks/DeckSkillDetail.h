#pragma once

#include <memory>

#include "records/enums/Cards.h"
#include "shared/icons/SkillDetail.h"
#include "ui/WidgetClasses.h"

// A skill of a card on the page that chooses cards. A button turns to what a trigger adds to it.
class DeckSkillDetail : public SkillDetail {
 public:
  engine::Ref<engine::Text> txt_SkillType;
  engine::Ref<engine::SceneObject> go_TriggerBtn;
  engine::Ref<ButtonEx> btn_TriggerBtn;
  engine::Ref<::SkillIcon> cmp_TriggerSkillIcon; // in the place of the other one
  engine::Ref<engine::SceneObject> go_SkillText;
  engine::Ref<engine::SceneObject> go_TriggerText;

  void SetSkillInfo(const std::shared_ptr<const ICardInfo>& card, BattleCardSkillCategory category);
  void SetSkillInfo(const std::shared_ptr<const ICardInfo>& card, AssistCardSkillCategory category);
  void SetSwitchSkillText() { SetViewSkillText(!isViewSkillText_); }
  void SetTriggerButtonEventID(int32_t id);

  COMPONENT_CLASS(DeckSkillDetail, SkillDetail)

 private:
  void SetViewSkillText(bool isView);
  void ShowTriggerButton();

  bool isViewSkillText_ = true;
};
