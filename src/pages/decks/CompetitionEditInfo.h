#pragma once

#include <vector>

#include "engine/math/Color.h"
#include "records/data/Arena.h"
#include "ui/WidgetClasses.h"
#include "ui/lists/DynamicElementBase.h"

class QuestInfoCommon;
struct CompetitionCondition;

// What the conditions of a competition change in the battle: those of the enemies first, then those of the player's
// side.
class CompetitionSelectBonusList : public engine::Component {
 public:
  engine::Ref<DynamicElements> lst_DynamicElements; // the models of its elements: a condition, a title

  void CreateList(const std::vector<CompetitionCondition>& conditions);

  COMPONENT_CLASS(CompetitionSelectBonusList, Component)
};

class CompetitionSelectBonusListItem : public DynamicElementBase {
 public:
  engine::Ref<engine::Text> txt_EffectValue;
  engine::Ref<ImageEx> img_AttributeIcon; // where it is for one element

  void Refresh(DynamicElements& view, int index, DynamicElement& element) override; // null tells that there is none

  COMPONENT_CLASS(CompetitionSelectBonusListItem, DynamicElementBase)
};

class CompetitionSelectBonusTitleItem : public DynamicElementBase {
 public:
  enum class TitleColorType : int32_t { Defalute, Enemy, Ally };
  struct InfoData {
    std::string title;
    TitleColorType colorType = TitleColorType::Defalute;
  };

  engine::Ref<engine::Text> txt_Title;
  engine::Ref<engine::Image> img_Back;   // behind the first title
  std::vector<engine::Color> titleColor; // by TitleColorType

  void Refresh(DynamicElements& view, int index, DynamicElement& element) override;

  COMPONENT_CLASS(CompetitionSelectBonusTitleItem, DynamicElementBase)
};

// Which points the conditions are worth, beside the player's best.
class CompetitionEditPointInfo : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_DeckCost;
  engine::Ref<engine::Text> txt_DeckCostBonus;
  engine::Ref<engine::Text> txt_TotalBonusPoint;
  engine::Ref<engine::Text> txt_HighScore;
  engine::Ref<engine::SceneObject> go_NotUpdateHighScore;
  engine::Ref<ImageEx> img_Rank;
  engine::Ref<ImageEx> img_highSocreRank;
  std::vector<engine::Color> highScoreColors; // beaten, not beaten
  int32_t costBonus = 0;                      // points

  void Setup(const proto::CompetitionInfo& competition, int32_t conditionPoints, int32_t deckCost);

  COMPONENT_CLASS(CompetitionEditPointInfo, Component)
};

// The competition for which a deck is made, in two tabs: what its conditions bring, and who waits where.
class CompetitionEditInfo : public engine::Component {
 public:
  enum class InfoType : int32_t { CondInfo, QuestInfo };

  engine::Ref<SwitcherGroup> tabSwitcherGroup;
  engine::Ref<Switcher> infoSwitcherGroup;
  engine::Ref<CompetitionSelectBonusList> cmp_CompetitionSelectBonusList;
  engine::Ref<CompetitionEditPointInfo> cmp_CompetitionEditPointInfo;
  engine::Ref<QuestInfoCommon> cmp_QuestInfoCommon;

  void Setup(); // for the competition and the deck that are on the screen
  void ChangeInfo(InfoType type);

  COMPONENT_CLASS(CompetitionEditInfo, Component)
};
