#pragma once

#include <vector>

#include "shared/icons/SkillDetail.h"

namespace engine {
class Text;
}

// The skills of a card side by side, and all about the one that is chosen among them.
class CharacterDetailTopSkillDetail : public SkillDetail {
 public:
  struct SkillLevelUpButton {
    engine::Ref<engine::SceneObject> go;
    engine::Ref<engine::SceneObject> go_SkillLvUpBadge;
    DESCRIBE(SkillLevelUpButton, go, go_SkillLvUpBadge)
  };

  std::vector<engine::Ref<::SkillIcon>> cmp_skillIcon;
  std::vector<engine::Ref<engine::Text>> txt_skillName;
  SkillLevelUpButton skillLvUpBtn; // a panel may do without these two
  SkillLevelUpButton skillLvMaxUpBtn;

  const std::vector<Data>& datas() const { return datas_; }
  int32_t dataIndex() const { return dataIndex_; } // of the chosen one

  void Set(const std::shared_ptr<const ICardInfo>& cardInfo, bool isMax,
           const std::vector<BattleCardSkillCategory>& skillCategories);
  void Set(const std::shared_ptr<const ICardInfo>& cardInfo, bool isMax,
           const std::vector<AssistCardSkillCategory>& skillCategories);
  void SetEmpty() override;
  void Switch(int32_t index);

  bool IsExistLevelupSkill() const { return isLevelUp_; }

  COMPONENT_CLASS(CharacterDetailTopSkillDetail, SkillDetail)

 protected:
  void __SwitchMax() override;
  void __SetEmpty() override;

 private:
  template <class Category>
  void Take(const std::shared_ptr<const ICardInfo>& cardInfo, bool isMax, const std::vector<Category>& categories);
  void ShowIcons();
  void ShowLevelUpButtons();

  std::vector<Data> datas_;
  int32_t dataIndex_ = 0;
  bool isVisbleLevelUp_ = false; // the first skill can still grow; all skills of a card share that
  bool isLevelUp_ = false;       // and can do so now
};
