#include "battle/result/InGameBattleResultPanel.h"

#include "battle/screen/BattleMotions.h"

void InGameBattleResultPanel::Play(bool isShown) {
  BattleMotions::Play(BattleMotions::Find(go_Anim.Get(), isShown ? "Show" : "Hide"));
}

void InGameBattleResultPanel::Hurry() {
  for (const char* name : {"Show", "Hide"}) {
    const engine::Ref<TweenGroup> motion = BattleMotions::Find(go_Anim.Get(), name);
    if (BattleMotions::IsPlaying(motion)) motion->FinishImmediate();
  }
}

bool InGameBattleResultPanel::IsPlayingTween() const {
  return BattleMotions::IsPlaying(BattleMotions::Find(go_Anim.Get(), "Show")) ||
         BattleMotions::IsPlaying(BattleMotions::Find(go_Anim.Get(), "Hide"));
}
