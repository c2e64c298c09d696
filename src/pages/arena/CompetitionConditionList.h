#pragma once

#include <cstdint>
#include <vector>

#include "game/arena/CompetitionManager.h"
#include "ui/WidgetClasses.h"
#include "ui/lists/DynamicElementBase.h"

// The conditions that players of a competition can set themselves. Those of one kind and element are its levels: of
// these one at most is chosen, and a second tap gives it back.
class CompetitionConditionList : public engine::Component {
 public:
  using Conditions = CompetitionManager::Conditions;

  engine::Ref<DynamicElements> lst_DynamicElements;

  void CreateList(int32_t groupId, const Conditions& chosen);
  void SelectCond(int32_t conditionId);
  void ClearSelectCond();
  const Conditions& GetSelectConditionList() const { return chosen_; }
  int32_t totalBonusPoint() const;

  COMPONENT_CLASS(CompetitionConditionList, Component)

 private:
  int32_t groupId_ = 0;
  Conditions chosen_;
};

// Titles for lists that group the conditions: any text, and what a kind of condition is called.
class CompetitionConditionTitleElement : public DynamicElementBase {
 public:
  engine::Ref<engine::Text> txt_Title;

  void Refresh(DynamicElements& view, int index, DynamicElement& element) override;

  COMPONENT_CLASS(CompetitionConditionTitleElement, DynamicElementBase)
};

class CompetitionConditionCategoryTitleElement : public DynamicElementBase {
 public:
  engine::Ref<engine::Text> txt_Title;

  void Refresh(DynamicElements& view, int index, DynamicElement& element) override; // of a CompetitionCondition

  COMPONENT_CLASS(CompetitionConditionCategoryTitleElement, DynamicElementBase)
};

// One kind, with its levels side by side.
class CompetitionConditionElement : public DynamicElementBase {
 public:
  struct Category {
    std::vector<CompetitionCondition> levels;
    engine::Ref<CompetitionConditionList> list;
  };

  engine::Ref<engine::Text> txt_Title;
  // For each level; an empty place has a sign of its own.
  std::vector<engine::Ref<ButtonEx>> condButtons;
  std::vector<engine::Ref<engine::SceneObject>> condBaseIcon;
  std::vector<engine::Ref<engine::Text>> condEmptyIcon;
  std::vector<engine::Ref<ImageEx>> condImage;
  std::vector<engine::Ref<TextEx>> condRateLabel;
  std::vector<engine::Ref<engine::Text>> condPointLabel;
  std::vector<engine::Ref<ImageEx>> picked; // marks the chosen one

  void Refresh(DynamicElements& view, int index, DynamicElement& element) override;

  COMPONENT_CLASS(CompetitionConditionElement, DynamicElementBase)
};
