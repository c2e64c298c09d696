/*
 * Swaps the icon of a predicted skill with two layers: the front one brings in the new icon while
 * the back one takes the old one away. Setup only notes the wanted icon in next_, and a single
 * task, DoShow, works through it until nothing waits.
 */
#include "battle/screen/InGamePredictSkill.h"

#include <utility>

#include "battle/screen/BattleMotions.h"
#include "battle/screen/InGameAssetLoaders.h"
#include "battle/state/InGameManager.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"

COMPONENT_FIELDS(InGamePredictSkillElement, go_Anime, img_SkillIcon, go_Empty)
COMPONENT_FIELDS(InGamePredictSkill, cmp_Front, cmp_Back)

void InGamePredictSkillElement::Setup(InGameManager& battle, int32_t iconid) {
  // Both 0 and 1 give the empty mark; icons are loaded from 2 on.
  const bool hasIcon = iconid > 1;
  Show(go_Empty, !hasIcon);
  Hide(img_SkillIcon);
  InGameAssetLoaders& loaders = InGameAssetLoaders::Of(battle);
  if (hasIcon) loaders.LoadSkillIcon(iconid, loaders.Into(img_SkillIcon));
}

void InGamePredictSkillElement::PlayAnim(bool isShown) {
  BattleMotions::Stop(BattleMotions::Find(go_Anime.Get(), isShown ? "Hide" : "Show"));
  BattleMotions::Play(BattleMotions::Find(go_Anime.Get(), isShown ? "Show" : "Hide"));
}

bool InGamePredictSkillElement::isPlayingAnim() const {
  return BattleMotions::IsPlaying(BattleMotions::Find(go_Anime.Get(), "Show")) ||
         BattleMotions::IsPlaying(BattleMotions::Find(go_Anime.Get(), "Hide"));
}

void InGamePredictSkill::Initialize(InGameManager& battle) {
  manager_ = &battle;
  next_ = -1;
  shown_ = 0;
  for (const auto& element : {cmp_Front, cmp_Back}) {
    if (element) element->Setup(battle, 0);
  }
}

void InGamePredictSkill::Setup(int32_t iconid) {
  if (!manager_ || !cmp_Front) return; // a status whose text leaves this out has none of its parts
  // Asking for the icon already on show also cancels a waiting one: with 5 shown and 7 waiting, a
  // new 5 drops the 7.
  next_ = iconid == shown_ ? -1 : iconid;
  if (next_ >= 0 && !showing_.IsRunning()) showing_ = manager_->StartTask(DoShow());
}

engine::Task<> InGamePredictSkill::DoShow() {
  while (next_ >= 0) {
    // Emptied before the wait, so that a Setup during the motions can leave its icon for the next
    // round.
    shown_ = std::exchange(next_, -1);
    cmp_Front->Setup(*manager_, shown_);
    cmp_Front->PlayAnim(true);
    cmp_Back->PlayAnim(false);
    co_await engine::Until([this] { return !cmp_Front->isPlayingAnim() && !cmp_Back->isPlayingAnim(); });
    cmp_Back->Setup(*manager_, shown_); // the next one leaves from here
  }
}
