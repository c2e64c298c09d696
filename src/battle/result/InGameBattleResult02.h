#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "battle/result/ExpSteps.h"
#include "battle/result/InGameBattleResultPanel.h"
#include "engine/tasks/Task.h"
#include "ui/WidgetClasses.h"

class InGameBattleResultDeck;

// The second page of a victory: the experience that it brought, the player's rank and the deck.
class InGameBattleResult02 : public InGameBattleResultPanel {
 public:
  engine::Ref<engine::SceneObject> go_PlayerEXP; // each of these has a text "Num"
  engine::Ref<engine::SceneObject> go_CharaEXP;
  engine::Ref<engine::SceneObject> go_CPEXP;
  engine::Ref<SplitAlphaImage> img_PlayerLvGauge;
  engine::Ref<TextEx> txt_PlayerLvNum;
  engine::Ref<TextEx> txt_PlayerLvNextNum; // what is missing for the next rank
  float playerLvGaugeAnimTime = 1;         // seconds for each rank
  engine::Ref<InGameBattleResultDeck> cmp_Deck;

  void Setup() override;
  bool isPlaying() const override;
  void Hurry(); // the player won't wait: all gauges are there at once

  COMPONENT_CLASS(InGameBattleResult02, InGameBattleResultPanel)

 private:
  void ShowExp();
  void ShowRank(int32_t rank, float rate, int32_t missing);
  engine::Task<> DoPlayPlayerLv(std::vector<ExpSteps::Step> steps, ExpSteps::Progress end);

  int32_t prevPlayerExp_ = -1; // until it has been asked for
  engine::TaskHandle playingGauge_;
  bool isSkipped_ = false;
};
