#pragma once

#include <string>
#include <vector>

#include "data/tables/BattleTables.h"
#include "game/arena/CompetitionManager.h"
#include "ui/WidgetClasses.h"
#include "ui/lists/DynamicElementBase.h"

// What the dialog of a competition tells besides: where it is fought, against whom, what may be asked for in the
// battle, and which conditions are chosen.

class CompetitionQuestAreaInfo : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_AreaName;
  engine::Ref<ImageEx> img_AreaIcon;

  void UpdatePlace(FavoritePlace place);

  COMPONENT_CLASS(CompetitionQuestAreaInfo, Component)
};

class CompetitionQuestEnemyInfo : public engine::Component {
 public:
  engine::Ref<DynamicList> lst_EnemyList;
  int32_t horizonEnemycount = 2; // so many fit

  void UpdateEnemyList(const std::vector<proto::EnemyInfo>& enemies);

  COMPONENT_CLASS(CompetitionQuestEnemyInfo, Component)
};

class CompetitionCEOOfferListItem : public DynamicElementBase {
 public:
  engine::Ref<engine::Text> txt_Title;

  void Refresh(DynamicElements& view, int index, DynamicElement& element) override;

  COMPONENT_CLASS(CompetitionCEOOfferListItem, DynamicElementBase)
};

// A difficulty by its name, which is written twice: as it is, and as its shadow.
class CompetitionCEOOfferDifficultyElement : public engine::Component {
 public:
  std::vector<engine::Ref<engine::Text>> txt_Title;

  void Setup(Difficulty difficulty);

  COMPONENT_CLASS(CompetitionCEOOfferDifficultyElement, Component)
};

// What a difficulty adds to the points, in per cent.
class CompetitionDifficultyElement : public engine::Component {
 public:
  std::vector<engine::Ref<engine::Text>> txt_Rate;

  void Setup(float rate);

  COMPONENT_CLASS(CompetitionDifficultyElement, Component)
};

class CompetitionCEOInfo : public engine::Component {
 public:
  engine::Ref<DynamicElements> lst_DynamicElements;
  engine::Ref<engine::SceneObject> go_EmptyInfo;
  // How wide a text will be, and what a second line takes.
  float baseElementSizeX = 54;
  float elementFontSize = 12;
  float alphanumericElementFontSize = 8;
  float baseElementSpaceY = 4;
  float widthSpace = -10;

  void CreateList(const proto::StoryOfferDetail& offers);

  COMPONENT_CLASS(CompetitionCEOInfo, Component)

 private:
  bool TakesTwoLines(const std::string& text) const;
};

// A chosen condition.
class CompetitionSelectConditionElement : public DynamicElementBase {
 public:
  engine::Ref<ImageEx> condImage;
  engine::Ref<TextEx> condRateLabel;
  engine::Ref<engine::Text> condPointLabel;

  void Refresh(DynamicElements& view, int index, DynamicElement& element) override;

  COMPONENT_CLASS(CompetitionSelectConditionElement, DynamicElementBase)
};

class CompetitionSelctConditionInfo : public engine::Component {
 public:
  engine::Ref<DynamicElements> lst_DynamicElements;
  engine::Ref<engine::SceneObject> go_EmptyInfo;
  int32_t newLineElementCount = 3; // in each row

  void CreateList(const CompetitionManager::Conditions& chosen);

  COMPONENT_CLASS(CompetitionSelctConditionInfo, Component)
};
