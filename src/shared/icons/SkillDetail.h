#pragma once

#include <memory>
#include <vector>

#include "data/tables/CardTables.h"
#include "records/enums/CardViews.h"
#include "shared/icons/SkillDetailParts.h"

class ICardInfo;
class SkillIcon;
struct OfficeWorkSkillRow;

// Explains a skill of a card: what it does at its level, at the highest one, or what another level would change. Which
// parts a panel has, designers say. Derive from it for a panel that chooses among several skills.
class SkillDetail : public engine::Component {
 public:
  using SkillCategory = SkillDetailCategory;
  // The parts, as bits.
  enum ObjFlags : int32_t {
    None = 0,
    SkillIcon = 1,
    SkillName = 2,
    TpSp = 4,
    CooltimeChargeturn = 8,
    SkillText = 16,
    TriggerExplanation = 32,
    Conditions = 64,
    StatusMaxMsg = 1 << 20,
  };

  // The skill that is shown; without a category or a row there is none.
  struct Data {
    std::shared_ptr<const ICardInfo> cardInfo;
    const SkillRow* skillData = nullptr;
    SkillCategory category{};
    int32_t skillLv = 0;

    bool isEnable() const { return skillData && category != SkillCategory::None; }
  };

  int32_t EnableFlags = 0;
  engine::Ref<::SkillIcon> cmp_SkillIcon;
  engine::Ref<SkillDetailName> cmp_SkillName;
  engine::Ref<SkillDetailTpSp> cmp_TpSp;
  engine::Ref<SkillDetailCooltimeChargeturn> cmp_CooltimeChargeturn;
  engine::Ref<SkillDetailRoomDispatchType> cmp_RoomDispatchType;
  engine::Ref<SkillDetailSkillText> cmp_SkillText;
  engine::Ref<SkillDetailTriggerExplanation> cmp_TriggerExplanation;
  SkillDetailConditionGroup cmp_ConditionGroup;
  engine::Ref<SkillDetailStatusMaxMsg> cmp_StatusMaxMsg;

  static constexpr int32_t OwnLevel = -1; // the one that the card has

  void Set(std::shared_ptr<const ICardInfo> cardInfo, BattleCardSkillCategory skillCategory, bool isDetail, bool isMax,
           int32_t skillLevel = OwnLevel);
  void Set(std::shared_ptr<const ICardInfo> cardInfo, AssistCardSkillCategory skillCategory, bool isDetail, bool isMax,
           int32_t skillLevel = OwnLevel);
  // In battles, by the command that uses it.
  void Set(std::shared_ptr<const ICardInfo> card, int32_t skillId, int32_t skillLevel, GameCardSelectSkill command);
  virtual void SetEmpty();

  void SetMax(bool isMax);
  void SetDiff(int32_t afterSkillLv);

  bool IsEnableFlags(int32_t flags) const { return (EnableFlags & flags) != 0; }
  void OffEnableFlags(int32_t flags) { EnableFlags &= ~flags; }
  const Data& data() const { return data_; }
  bool isMax() const { return isMax_; }
  bool isDetail() const { return isDetail_; }

  static bool GetSkillData(const ICardInfo* card, BattleCardSkillCategory category, const SkillRow*& skill,
                           SkillCategory& skillCategory);
  static bool GetSkillData(const ICardInfo* card, AssistCardSkillCategory category, const SkillRow*& skill,
                           SkillCategory& skillCategory);
  static int32_t GetLevel(SkillCategory category, const ICardInfo* card);
  static int32_t GetMaxLevel(SkillCategory category);
  static SkillType GetTensionSkillTypeBySkillCategory(SkillCategory category);

  COMPONENT_CLASS(SkillDetail, Component)

 protected:
  void Show(Data data, bool isDetail, bool isMax);
  virtual void __SwitchMax(); // the parts that the level changes
  virtual void __SetEmpty();

 private:
  void __Set();
  void ShowAtLevel(int32_t level, int32_t after);
  int32_t ShownLevel() const { return isMax_ ? GetMaxLevel(data_.category) : data_.skillLv; }
  std::string TensionName() const;
  template <class Part>
  Part* Enabled(ObjFlags flag, const engine::Ref<Part>& part) const {
    return IsEnableFlags(flag) ? part.Get() : nullptr;
  }

  Data data_;
  bool isMax_ = false;
  bool isDetail_ = false;
};
