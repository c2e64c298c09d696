/*
 * Shows how a limited PvP battle was judged, from the cancel reason and the history that
 * LimitedPvpManager holds. Setup chooses between the time over sign, the score and neither. For
 * the score it calls ShowScore, which fills the rows, the total and the high score mark.
 */
#include "battle/result/InGameBattleResultLimitedPvp.h"

#include <algorithm>

#include "data/tables/TextTables.h"
#include "game/arena/LimitedPvpManager.h"
#include "records/data/PvpAndRaids.h"
#include "ui/Widgets.h"
#include "ui/text/TextEx.h"
#include "ui/text/ZunUIUtility.h"

COMPONENT_FIELDS(InGameBattleResultLimitedPvpScore, txt_NameText, txt_ScoreNum)
COMPONENT_FIELDS(InGameBattleResultLimitedPvp, detailSortOrder, go_Score, cmp_Score, txt_TotalNum, go_HighScore,
                 go_TimeOver)

void InGameBattleResultLimitedPvpScore::Setup(EventLimitedPvpScoreBaseType type, int32_t score) {
  SetText(txt_NameText, Words("ingame_result_event_limited_pvp_score_base_type", int32_t(type)));
  SetText(txt_ScoreNum, ZunUIUtility::Grouped(score));
}

void InGameBattleResultLimitedPvp::Setup() {
  const LimitedPvpManager& manager = *LimitedPvpManager::instance();
  const EventLimitedPvpBattleReason reason = manager.GetCancelReason();
  const auto [history, isHighScore] = manager.GetBattleResult();
  const bool isTimeOver = history && reason == EventLimitedPvpBattleReason::TimeOver;
  // The two flags need different reasons, so they exclude each other. Without a history, or after
  // retiring with reason None, both objects are hidden.
  const bool isJudged =
      history && reason == EventLimitedPvpBattleReason::None && history->game_result != GameResult::Retire;
  Show(go_TimeOver, isTimeOver);
  Show(go_Score, isJudged);
  if (isJudged) ShowScore(*history, isHighScore);
}

void InGameBattleResultLimitedPvp::ShowScore(const proto::EventLimitedPvpBattleHistoryInfoOne& history,
                                             bool isHighScore) {
  const auto& details = history.eva_pt_details;
  // Row i shows the type at detailSortOrder[i]. The shorter list ends the loop: with 5 rows and 4
  // types, the fifth row isn't touched.
  for (size_t i = 0; i < std::min(cmp_Score.size(), detailSortOrder.size()); i++) {
    if (!cmp_Score[i]) continue;
    const EventLimitedPvpScoreBaseType type = detailSortOrder[i];
    const auto detail = std::ranges::find(details, type, &proto::EventLimitedPvpBattlePointDetail::type);
    // A type without an entry in the details still gets its row, with 0 points.
    cmp_Score[i]->Setup(type, detail == details.end() ? 0 : detail->pt);
  }
  SetText(txt_TotalNum, ZunUIUtility::Grouped(history.eva_point));
  Show(go_HighScore, isHighScore);
}
