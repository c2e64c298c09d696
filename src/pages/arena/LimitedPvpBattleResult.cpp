/*
 * Fills the result page of a cup battle from what LimitedPvp().GetBattleResult() holds. LastBattle
 * repacks that history into the record type of the arena, so the base class can draw it, and
 * ShowEnd adds the score and the high score mark afterwards.
 */
#include "pages/arena/LimitedPvpBattleResult.h"

#include "engine/ui/graphics/Text.h"
#include "game/arena/LimitedPvpManager.h"
#include "records/data/Arena.h"
#include "records/data/PvpAndRaids.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(LimitedPvpBattleResult, txt_Score, goHighScore)

// As those of the arena are told.
std::shared_ptr<proto::ArenaBattleHistoryInfo> LimitedPvpBattleResult::LastBattle() const {
  const auto battle = LimitedPvp().GetBattleResult().history;
  // No history gives a null record; otherwise the four fields below are all that is filled.
  if (!battle) return nullptr;
  auto told = std::make_shared<proto::ArenaBattleHistoryInfo>();
  told->game_result = battle->game_result;
  told->reports = battle->reports;
  told->my_user = battle->my_user;
  told->vs_user = battle->vs_user;
  return told;
}

void LimitedPvpBattleResult::ShowEnd(const proto::ArenaBattleHistoryInfo& battle) {
  ArenaBattleResult::ShowEnd(battle);
  const auto [history, isHighScore] = LimitedPvp().GetBattleResult();
  SetNumber(txt_Score, history->eva_point);
  Show(goHighScore, isHighScore);
}
