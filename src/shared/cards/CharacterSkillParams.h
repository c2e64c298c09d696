#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "ui/WidgetClasses.h"

// The numbers of a skill, each with its label. A page's text has those that it wants to show.
class CharacterSkillParams : public engine::Component {
 public:
  enum PARAM : int32_t { RANK, COST_SP, COOL_TIME, TIME_BACK_ATK, CHARGE_TURN, SKILL_ATK, END };

  std::vector<engine::Ref<engine::Text>> txt_Labels;
  std::vector<engine::Ref<engine::Text>> txt_Values;

  void InitValues(bool is_battle_card);                      // all 0
  void SetValue(PARAM param, int32_t val, bool isNoneValue); // a dash in place of 0
  void SetLabel(PARAM param, const std::string& label);
  int32_t GetValue(PARAM param) const;
  void SetVisible(PARAM param, bool isVisible); // with what lies around it

  engine::Text* GetLabelObj(PARAM param) const; // null for those that aren't there
  engine::Text* GetValueObj(PARAM param) const;

  COMPONENT_CLASS(CharacterSkillParams, Component)
};

// A skill in short: what it is called and does, its picture and its numbers.
class CharacterSkillOutline : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_ItemName;
  engine::Ref<engine::Text> txt_DescText;
  engine::Ref<SplitAlphaImage> img_Icon;
  engine::Ref<CharacterSkillParams> skillParams;

  COMPONENT_CLASS(CharacterSkillOutline, Component)
};
