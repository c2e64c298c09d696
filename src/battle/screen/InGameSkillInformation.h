#pragma once

#include <cstdint>
#include <vector>

#include "engine/tasks/Task.h"
#include "records/enums/BattleCards.h"
#include "shared/icons/SkillDetail.h"
#include "shared/icons/SkillIcon.h"
#include "ui/WidgetClasses.h"

class InGameCard;

// The picture of the tension skill that belongs to a command.
class InGameSkillIcon : public SkillIcon {
 public:
  void SetupTension(const InGameCard& card, GameCardSelectSkill command);

  COMPONENT(InGameSkillIcon, SkillIcon)
};

// The card whose skill it is: that of the battle, or an assist card.
class InGameSkillCharaIcon : public IconBase {
 public:
  void LoadIcon(const InGameCard& card, GameCardSelectSkill command);

  COMPONENT(InGameSkillCharaIcon, IconBase)
};

// Explains a skill as it is charged now. Of the skill and its tension form, the one that will be used stands out.
class InGameSkillDetail : public SkillDetail {
 public:
  engine::Ref<InGameSkillIcon> cmp_SkillIconTrigger__;
  engine::Ref<engine::CanvasGroup> cmp_CanvasGroupNormal;
  engine::Ref<engine::CanvasGroup> cmp_CanvasGroupTrigger;
  std::vector<float> canvasGroupAlpha{0.5f, 1}; // of the other one, and of the one that will be used
  engine::Ref<ScrollRectEx> cmp_ScrollRect;

  void Set(InGameCard& card, int32_t skillid, int32_t level, GameCardSelectSkill command);

  COMPONENT_CLASS(InGameSkillDetail, SkillDetail)

 private:
  engine::Task<> DoUpdateScroll();
};

// What the skill does that the player is choosing.
class InGameSkillInformation : public engine::Component {
 public:
  engine::Ref<InGameSkillDetail> cmp_SkillInfoArea;  // of a skill that has a tension form
  engine::Ref<InGameSkillDetail> cmp_SkillInfoArea2; // of any other
  engine::Ref<TextEx> cmp_Title;
  engine::Ref<InGameSkillCharaIcon> cmp_Chara;

  void Setup(InGameCard& card, int32_t skillid, int32_t level, GameCardSelectSkill command);

  COMPONENT_CLASS(InGameSkillInformation, Component)
};
