#pragma once

#include <string>

#include "ui/navigation/Page.h"

// Begins a battle of the cup against the chosen opponent, with the team that the page below shows. That page goes on:
// with "[PLAY]" into the battle, with "[PLAY_DEIRECT]" because the server plays it.
class LimitedPvpBattleStart : public Page {
 public:
  engine::Ref<engine::SceneObject> go_FirstBattleText; // this one takes none of the day's battles

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(LimitedPvpBattleStart, Page)

 protected:
  static bool IsFirstBattle();

 private:
  engine::Task<> Start(bool isBackground);
  engine::Task<bool> Download();
  void TellRefusal(int64_t code, const std::string& text);

  engine::TaskHandle start_;
};

// Asks whether they mean it, and tells what it takes.
class LimitedPvpBattleChallengeNumConfirm : public LimitedPvpBattleStart {
 public:
  engine::Ref<engine::Text> txt_BeforeChallengeNum;
  engine::Ref<engine::Text> txt_AfterChallengeNum;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(LimitedPvpBattleChallengeNumConfirm, LimitedPvpBattleStart)
};

// Asks whether the player fights, or lets the team do it.
class LimitedPvpBattleSelect : public LimitedPvpBattleStart {
  COMPONENT_CLASS(LimitedPvpBattleSelect, LimitedPvpBattleStart)
};
