#include "battle/result/InGameBattleResultPanel.h"

#include "battle/screen/BattleMotions.h"

// A panel that was there before its turn begins both motions when it comes back.
void InGameBattleResultPanel::Play(bool isShown) {
  BattleMotions::Stop(BattleMotions::Find(go_Anim.Get(), isShown ? "Hide" : "Show"));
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
