#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/math/Color.h"
#include "engine/objects/Component.h"
#include "ui/WidgetClasses.h"

class GrowBulkCardStatus;
class ICardInfo;
class ICardStatus;
class LevelupBeforeAfterParam;
class SkillDetail;

// Small parts of the panels in which cards grow: each shows numbers as they are and as they would become.

// Graphics with two looks: their own colours, and those of what has changed.
class ChangeColors : public engine::Component {
 public:
  std::vector<engine::Ref<engine::Graphic>> targets;
  std::vector<engine::Color> targetColors;       // one for each target
  std::vector<engine::Color> targetChangeColors; // the same

  void SetEnable(bool isChanged);
  bool enable() const { return isChanged_; }

  COMPONENT_CLASS(ChangeColors, Component)

 private:
  bool isChanged_ = false;
};

// A number that looks changed where it doesn't rise.
class LevelupChangeColorNum : public ChangeColors {
 public:
  engine::Ref<engine::Text> txt_Num;

  void Set(int32_t number, int32_t before);

  COMPONENT_CLASS(LevelupChangeColorNum, ChangeColors)
};

// Something that a growth brings besides.
class PowerupBonus : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_Label;

  void Set(const std::string& text);

  COMPONENT_CLASS(PowerupBonus, Component)
};

// What a card's values rise to.
class CharacterDetailLevelupStatus : public engine::Component {
 public:
  engine::Ref<LevelupBeforeAfterParam> cmp_Hp;
  engine::Ref<LevelupBeforeAfterParam> cmp_Attack;
  engine::Ref<LevelupBeforeAfterParam> cmp_Deffence;
  engine::Ref<LevelupBeforeAfterParam> cmp_Support;

  void Set(const ICardStatus& now, const ICardStatus& then) const;
  void SetAfter(const ICardStatus& then) const;

  COMPONENT_CLASS(CharacterDetailLevelupStatus, Component)
};

// The same of a rank, with what that brings.
class CharacterDetailReleaseStatus : public CharacterDetailLevelupStatus {
 public:
  std::vector<engine::Ref<PowerupBonus>> cmp_Bounus;

  COMPONENT_CLASS(CharacterDetailReleaseStatus, CharacterDetailLevelupStatus)
};

// The card's special skill, and what changes in it.
class CharacterDetailSkillUpStatus : public engine::Component {
 public:
  engine::Ref<SkillDetail> cmp_SkillDetail;

  void Set(const std::shared_ptr<ICardInfo>& card, const ICardStatus& then) const;
  void SetAfter(const ICardStatus& then) const;

  COMPONENT_CLASS(CharacterDetailSkillUpStatus, Component)
};

// What a card's level and rank become, when both rise together.
class CharacterDetailBulkLevelNumbers1 : public engine::Component {
 public:
  engine::Ref<LevelupChangeColorNum> cmp_CardLevel;
  engine::Ref<LevelupChangeColorNum> cmp_PowerLevel;

  virtual void Set(const ICardStatus& now, const ICardStatus& then) const;

  COMPONENT_CLASS(CharacterDetailBulkLevelNumbers1, Component)
};

// The same with its skill.
class CharacterDetailBulkLevelNumbers2 : public CharacterDetailBulkLevelNumbers1 {
 public:
  engine::Ref<LevelupChangeColorNum> cmp_SkillLevel;

  void Set(const ICardStatus& now, const ICardStatus& then) const override;

  COMPONENT_CLASS(CharacterDetailBulkLevelNumbers2, CharacterDetailBulkLevelNumbers1)
};

// One of the two, as the player chose.
class CharacterDetailBulkLevel : public engine::Component {
 public:
  engine::Ref<Switcher> swi_SkillCheckBox;
  engine::Ref<Switcher> swi_Switcher;
  engine::Ref<CharacterDetailBulkLevelNumbers1> cmp_LevelList1;
  engine::Ref<CharacterDetailBulkLevelNumbers2> cmp_LevelList2;

  void Set(const GrowBulkCardStatus& growth, bool hasSkill) const;

  COMPONENT_CLASS(CharacterDetailBulkLevel, Component)
};

// Whether all that can be done, and else why not.
class CharacterDetailBulkRun : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_Message;
  engine::Ref<engine::SceneObject> go_Disable;

  void Set(const GrowBulkCardStatus& growth) const;

  COMPONENT_CLASS(CharacterDetailBulkRun, Component)
};

// Values and skill on two sheets.
class CharacterDetailBulkStatus : public engine::Component {
 public:
  engine::Ref<Switcher> swi_Switcher;
  engine::Ref<CharacterDetailReleaseStatus> cmp_PowerUpStatus;
  engine::Ref<CharacterDetailSkillUpStatus> cmp_SkillLvUpStatus;
  engine::Ref<SwitcherGroup> swi_Tab;

  void EnableTab(bool isShown) const; // hidden tabs leave the values
  void SelectTab(int32_t index) const;

  COMPONENT_CLASS(CharacterDetailBulkStatus, Component)
};
