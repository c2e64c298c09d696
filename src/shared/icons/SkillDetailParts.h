#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/math/Color.h"
#include "engine/objects/SceneObject.h"
#include "records/enums/CardViews.h"

class ICardInfo;
class TextEx;
struct OfficeWorkSkillRow;
struct SkillRow;

namespace engine {
class LayoutElement;
}

// The parts of a SkillDetail. Each shows itself when it has something to say.
class SkillDetailPart : public engine::Component {
 public:
  virtual void SetEmpty() { Object().SetActive(false); }

  COMPONENT(SkillDetailPart, Component)
};

class SkillDetailName : public SkillDetailPart {
 public:
  engine::Ref<TextEx> txt_Name;
  engine::Ref<engine::SceneObject> go_Level;
  engine::Ref<TextEx> txt_SkillLv;
  bool EnableLevel = false;

  // The higher one of both levels.
  void Set(SkillDetailCategory category, const SkillRow& skill, int32_t level, int32_t after);
  void SetEmpty() override;

  COMPONENT_CLASS(SkillDetailName, SkillDetailPart)
};

// What the skill's tension form costs.
class SkillDetailTpSp : public SkillDetailPart {
 public:
  engine::Ref<engine::SceneObject> go_TP;
  engine::Ref<TextEx> txt_TpLabel;
  engine::Ref<TextEx> txt_TpNum;

  void Set(SkillDetailCategory category, const ICardInfo* card);

  COMPONENT_CLASS(SkillDetailTpSp, SkillDetailPart)
};

// How long until it can be used again, and how many turns it takes to charge.
class SkillDetailCooltimeChargeturn : public SkillDetailPart {
 public:
  engine::Ref<engine::SceneObject> go_CoolTime;
  engine::Ref<TextEx> txt_CoolTimeNum;
  engine::Ref<engine::SceneObject> go_ChargeTurn;
  engine::Ref<TextEx> txt_ChargeTurnNum;

  void Set(SkillDetailCategory category, const SkillRow& skill);

  COMPONENT_CLASS(SkillDetailCooltimeChargeturn, SkillDetailPart)
};

class SkillDetailSkillText : public SkillDetailPart {
 public:
  engine::Ref<TextEx> txt_Text;
  engine::Ref<engine::LayoutElement> cmp_Text;

  void Set(SkillDetailCategory category, const SkillRow& skill, bool isDetail, int32_t level, int32_t after);
  void Set(const OfficeWorkSkillRow& skill);
  void SetSkillChargeLv(int32_t level) { skillChargeLv_ = level; }
  int32_t GetSkillChargeLv() const;

  COMPONENT_CLASS(SkillDetailSkillText, SkillDetailPart)

 private:
  int32_t skillChargeLv_ = -1; // below 0 for the lowest
};

// What its tension form does, grey while the player can't use it.
class SkillDetailTriggerExplanation : public SkillDetailPart {
 public:
  engine::Ref<TextEx> txt_Title;
  engine::Ref<TextEx> txt_Text;
  engine::Ref<TextEx> txt_Unlock;
  engine::Color disableColor{0.5f, 0.5f, 0.5f};

  void Set(SkillDetailCategory category, const SkillRow& skill, bool isDetail, const std::string& tensionName,
           int32_t rank);
  void SetSkillChargeLv(int32_t level) { skillChargeLv_ = level; }
  int32_t GetSkillChargeLv() const;

  COMPONENT_CLASS(SkillDetailTriggerExplanation, SkillDetailPart)

 private:
  void ShowLock();

  std::optional<engine::Color> textColor_; // as designers chose it
  int32_t skillChargeLv_ = -1;
};

class SkillDetailStatusMaxMsg : public SkillDetailPart {
 public:
  engine::Ref<TextEx> txt_MaxStatusMessage;

  void Set(SkillDetailCategory category, bool isMax, const ICardInfo* card);
  void SetMaxStatusMessage(const std::string& message);

  COMPONENT_CLASS(SkillDetailStatusMaxMsg, SkillDetailPart)
};

// Not in use any more: it stays hidden.
class SkillDetailRoomDispatchType : public SkillDetailPart {
 public:
  engine::Ref<TextEx> txt_RoomDispatchType;

  COMPONENT_CLASS(SkillDetailRoomDispatchType, SkillDetailPart)
};

// What is missing until the skill can be used.
class SkillDetailCondition : public SkillDetailPart {
 public:
  engine::Ref<TextEx> txt_Text;
  engine::Ref<TextEx> txt_ConditionText;

  void Set(const std::string& name, const std::string& condition);

  COMPONENT_CLASS(SkillDetailCondition, SkillDetailPart)
};

struct SkillDetailConditionGroup {
  std::vector<engine::Ref<SkillDetailCondition>> cmp_Conditions;

  // Of an office-work skill: it comes with the card's limits. Other skills have none.
  void Set(int32_t limitBreakCount, bool isMax) const;
  void SetEmpty() const;

  DESCRIBE(SkillDetailConditionGroup, cmp_Conditions)
};
