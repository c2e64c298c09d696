#pragma once

#include <cstdint>

#include "battle/screen/BattleMotions.h"
#include "ui/Widgets.h"
#include "ui/text/TextEx.h"

// In how many turns a floor of the tower was won.
class InGameBattleResultTowerQuest : public engine::Component {
 public:
  engine::Ref<TextEx> txt_Turn;

  void Play(int32_t clearTurnNum) {
    Object().SetActive(true);
    SetNumber(txt_Turn, clearTurnNum);
    BattleMotions::Play(BattleMotions::Find(&Object(), "Show"));
  }

  COMPONENT(InGameBattleResultTowerQuest, Component, txt_Turn)
};
