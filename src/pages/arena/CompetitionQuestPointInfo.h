#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "records/data/Arena.h"
#include "ui/WidgetClasses.h"

// A part of the score.
class CompetitionQuestPointElement : public engine::Component {
 public:
  enum class DrawTextType : int32_t { None, Point, Percent }; // per cent are kept per mille

  DrawTextType drawType{};
  engine::Ref<engine::Text> txt_Point;

  void SetPoint(int32_t point);

  COMPONENT_CLASS(CompetitionQuestPointElement, Component)
};
ENUM_NAMES(CompetitionQuestPointElement::DrawTextType, None, Point, Percent)

// The score that the chosen conditions would bring, with its rank.
class CompetitionQuestPointInfo : public engine::Component {
 public:
  enum class ScoreType : size_t {
    Total,
    HighScore,
    BasePoint,
    SelectPoint, // of the conditions
    DifficultyBonus,
    CharacterBonus,
    CostBonus,
    Num
  };

  std::vector<engine::Ref<CompetitionQuestPointElement>> pointElementList; // in that order
  engine::Ref<ImageEx> img_Rank;

  void Initialize(const proto::CompetitionInfo& competition);
  void SetPoint(ScoreType type, int32_t point);
  int32_t GetPoint(ScoreType type) const { return points_[size_t(type)]; }
  void UpdateTotalScore();

  COMPONENT_CLASS(CompetitionQuestPointInfo, Component)

 private:
  std::array<int32_t, size_t(ScoreType::Num)> points_{};
  std::vector<proto::CompetitionScoreRankInfo> scoreRanks_;
};
