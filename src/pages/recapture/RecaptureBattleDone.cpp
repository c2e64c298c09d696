/*
 * Starts a front effect at the anchor and a sound without waiting for either, then ends once the
 * tween group has played through.
 */
#include "pages/recapture/RecaptureBattleDone.h"

#include "shared/dialogs/FrontEffect.h"
#include "sound/SoundManagerEx.h"
#include "ui/tweens/PlayToEnd.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(RecaptureBattleDone, twn_Anim, rt_EFAnchor)

engine::Task<> RecaptureBattleDone::Play() {
  StartTask(PlayFrontEffect("ef_ui_02000_001_003_00", &rt_EFAnchor->Object()));
  if (SoundManagerEx::isValid()) SoundManagerEx::instance()->PlaySE("se_60500009");
  co_await PlayToEnd(twn_Anim);
}
