#pragma once

#include "pages/arena/ArenaBattleResults.h"

// How a battle of the cup ended that the server played for the player, and what it counts there.
class LimitedPvpBattleResult : public ArenaBattleResult {
 public:
  engine::Ref<engine::Text> txt_Score;
  engine::Ref<engine::SceneObject> goHighScore;

  COMPONENT_CLASS(LimitedPvpBattleResult, ArenaBattleResult)

 protected:
  std::shared_ptr<proto::ArenaBattleHistoryInfo> LastBattle() const override;
  void ShowEnd(const proto::ArenaBattleHistoryInfo& battle) override;
};
