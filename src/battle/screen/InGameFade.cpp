/*
 * Shows and hides the cover by switching its object on and off around the motions "Out" and "In";
 * the one started last is kept in playing_.
 */
#include "battle/screen/InGameFade.h"

#include "battle/screen/BattleMotions.h"
#include "engine/ui/CanvasGroup.h"

COMPONENT_FIELDS(InGameFade, cmp_canbasGroup)

void InGameFade::Initialize() {
  Object().SetActive(true);
  Object().SetLocalPosition({0, 0, 0});
  cmp_canbasGroup->SetAlpha(1);
}

void InGameFade::FadeOut() {
  if (Object().IsActiveSelf()) return;
  Object().SetActive(true);
  Play("Out", {});
}

void InGameFade::FadeIn() {
  // The object stays active until "In" has ended, or the fading couldn't be seen.
  Play("In", {this, [this] { Object().SetActive(false); }});
}

bool InGameFade::IsPlaying() const {
  return BattleMotions::IsPlaying(playing_);
}

void InGameFade::Play(std::string_view name, const engine::Callback<void()>& onComplete) {
  BattleMotions::Stop(playing_);
  playing_ = BattleMotions::Find(&Object(), name);
  BattleMotions::Play(playing_, onComplete);
}
