#include "battle/result/InGameBattleResultPanel.h"

#include "battle/screen/BattleMotions.h"

// A panel that was there before its turn begins both motions when it comes back.
void InGameBattleResultPanel::Play(bool isShown) {
  BattleMotions::Stop(BattleMotions::Find(go_Anim.Get(), isShown ? "Hide" : "Show"));
  BattleMotions::Play(BattleMotions::Find(go_Anim.Get(), isShown ? "Show" : "Hide"));
}

bool InGameBattleResultPanel::IsPlayingTween() const {
  return BattleMotions::IsPlaying(BattleMotions::Find(go_Anim.Get(), "Show")) ||
         BattleMotions::IsPlaying(BattleMotions::Find(go_Anim.Get(), "Hide"));
}
