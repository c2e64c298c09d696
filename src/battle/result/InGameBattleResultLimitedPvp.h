#pragma once

#include <vector>

#include "battle/result/InGameBattleResultPanel.h"
#include "records/enums/EventBattles.h"

class TextEx;
namespace proto {
struct EventLimitedPvpBattleHistoryInfoOne;
}

// For what points were given, and how many.
class InGameBattleResultLimitedPvpScore : public engine::Component {
 public:
  engine::Ref<TextEx> txt_NameText;
  engine::Ref<TextEx> txt_ScoreNum;

  void Setup(EventLimitedPvpScoreBaseType type, int32_t score);

  COMPONENT_CLASS(InGameBattleResultLimitedPvpScore, Component)
};

// How a fight between players with limited decks was judged, whoever won it; or that it took too long to count.
class InGameBattleResultLimitedPvp : public InGameBattleResultPanel {
 public:
  std::vector<EventLimitedPvpScoreBaseType> detailSortOrder; // one for each row
  engine::Ref<engine::SceneObject> go_Score;
  std::vector<engine::Ref<InGameBattleResultLimitedPvpScore>> cmp_Score;
  engine::Ref<TextEx> txt_TotalNum;
  engine::Ref<engine::SceneObject> go_HighScore;
  engine::Ref<engine::SceneObject> go_TimeOver;

  void Setup() override;

  COMPONENT_CLASS(InGameBattleResultLimitedPvp, InGameBattleResultPanel)

 private:
  void ShowScore(const proto::EventLimitedPvpBattleHistoryInfoOne& history, bool isHighScore);
};
