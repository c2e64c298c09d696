/*
 * Keeps the parts of a competition's score, shows them and works out the total with its rank.
 * Initialize comes first, as it clears the parts and brings the rank limits. SetPoint doesn't
 * touch the total, so UpdateTotalScore has to follow once the parts are set.
 */
#include "pages/arena/CompetitionQuestPointInfo.h"

#include "assets/load/AssetLoader.h"
#include "engine/text/Format.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/CompetitionUtility.h"
#include "shared/icons/CompetitionIcons.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"

COMPONENT_FIELDS(CompetitionQuestPointElement, drawType, txt_Point)
COMPONENT_FIELDS(CompetitionQuestPointInfo, pointElementList, img_Rank)

void CompetitionQuestPointElement::SetPoint(int32_t point) {
  // In the order of DrawTextType. A per mille value of 155 is shown as "+15%", the rest being cut
  // off.
  constexpr std::string_view forms[] = {"{0:D}", "{0:D}pt", "+{0:D}%"};
  SetText(txt_Point,
          engine::Format(forms[size_t(drawType)], drawType == DrawTextType::Percent ? point * 100 / 1000 : point));
}

void CompetitionQuestPointInfo::Initialize(const proto::CompetitionInfo& competition) {
  scoreRanks_ = competition.score_ranks;
  for (size_t i = 0; i < points_.size(); i++) SetPoint(ScoreType(i), 0);
  SetPoint(ScoreType::HighScore, competition.high_score);
  SetPoint(ScoreType::BasePoint, competition.detail.base_point);
}

void CompetitionQuestPointInfo::SetPoint(ScoreType type, int32_t point) {
  const auto place = size_t(type);
  points_[place] = point;
  // The value counts even where no widget shows it.
  if (place < pointElementList.size() && pointElementList[place]) pointElementList[place]->SetPoint(point);
}

void CompetitionQuestPointInfo::UpdateTotalScore() {
  using enum ScoreType;
  const int32_t points = GetPoint(BasePoint) + GetPoint(SelectPoint) + GetPoint(CostBonus);
  // Multiplied before dividing, to keep the bonus in whole numbers: 2000 points with a bonus of
  // 150 give 2000 * 1150 / 1000 = 2300.
  const int32_t total = points * (GetPoint(DifficultyBonus) + 1000) / 1000;
  SetPoint(Total, total);
  CompetitionUtility::LoadRankImage(Object().GetOrAdd<AssetLoader>(), *img_Rank,
                                    CompetitionUtility::GetScoreRank(total, scoreRanks_));
}
