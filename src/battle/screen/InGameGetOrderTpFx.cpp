/*
 * Flies an effect between two places and then lets the panel of the active character take up the
 * new tension points. Play starts DoPlay as a task of the battle manager; it aims the motion,
 * waits for its end and calls OnComplete. Where the effect or the motion is missing, the flight is
 * left out but OnComplete still runs, so the panel is updated either way.
 */
#include "battle/screen/InGameGetOrderTpFx.h"

#include "battle/screen/BattleMotions.h"
#include "battle/screen/InGameActiveCharacter.h"
#include "battle/screen/InGameTop.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameMediator.h"
#include "stage/effect/EffectManager.h"
#include "stage/settings/InGameSettings.h"

void InGameGetOrderTpFx::Play(const engine::Vector3& begin, const engine::Vector3& end) {
  if (InGameMediator::isValid()) InGameMediator::manager()->StartTask(DoPlay(begin, end));
}

// Takes the places by value, since the coroutine may outlive the references given to Play.
engine::Task<> InGameGetOrderTpFx::DoPlay(engine::Vector3 begin, engine::Vector3 end) {
  const std::string& name = InGameSettings::Current().effect.getOrderTp;
  const engine::Ref<EffectCtrl> effect =
      EffectManager::isValid() ? EffectManager::instance()->Create(name, &Object()) : nullptr;
  const TweenGroup* move = BattleMotions::Find(&Object(), "Move");
  if (effect && move && move->tweenArray.size() >= 2) {
    TweenGroup* found = effect->Get<TweenGroup>();
    const engine::Ref<TweenGroup> motion = found ? found : &effect->Object().Add<TweenGroup>();
    // Only a group added here needs the settings of "Move"; one that the effect already has is
    // kept.
    if (!found) motion->CopyParams(*move);
    const engine::Vector3 from = Object().ToLocal(begin), to = Object().ToLocal(end);
    // Tween 0 moves along x and tween 1 along y, both in this object's own space.
    for (int axis = 0; axis < 2; axis++) {
      TweenAction& tween = motion->tweenArray[size_t(axis)];
      tween.targetObject = &effect->Object();
      tween.from = from[axis];
      tween.to = to[axis];
    }
    BattleMotions::Play(motion);
    co_await engine::Until([motion] { return !BattleMotions::IsPlaying(motion); });
  }
  OnComplete();
}

void InGameGetOrderTpFx::OnComplete() {
  InGameManager* battle = InGameMediator::manager();
  InGameActiveCharacter* panel = battle ? PartOf(*battle, &InGameTop::cmp_ActiveCharacter) : nullptr;
  if (!panel) return;
  panel->BusyTpSilent(false);
  if (const InGamePlayer* self = battle->entities->self()) panel->OnUpdateTensionPoint(*self);
}
