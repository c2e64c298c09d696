/*
 * Times a character's second idle through the animator's parameter "idl_02". Setup enables this
 * only if the controller has such a clip, and SetActive starts or ends the waiting. Update counts
 * down during the first idle, asks for the second, and draws a new wait once the animator has left
 * the first. The timer is also the state: above 0 it counts, otherwise the second idle has been
 * asked for.
 */
#include "stage/model/CharaModelIdle2.h"

#include <algorithm>

#include "engine/device/Clock.h"
#include "engine/math/Random.h"
#include "stage/model/CharaModel.h"
#include "stage/model/CharaModelBattleData.h"
#include "stage/settings/InGameSettings.h"

namespace {

const engine::MotionName idl_01("idl_01"), idl_02("idl_02");

engine::Vector2 WaitTimeOf(const CharaModel& model) {
  const auto* battleData = dynamic_cast<const CharaModelBattleData*>(model.data.Get());
  // A wait of 0, 0 in the model's data means the common one from the settings.
  if (battleData && battleData->idle2WaitTime != engine::Vector2(0)) return battleData->idle2WaitTime;
  return InGameSettings::Current().inGameCharacterObject.idl2WaitTimeMinMax;
}

// Whether the controller's own clips have a second idle in place of the dummy.
bool HasSecondIdle(const engine::AnimatorController* controller) {
  // A controller that overrides nothing, or none at all, counts as having no second idle.
  const auto* replaced = dynamic_cast<const engine::OverrideController*>(controller);
  const engine::StateMachine* states = replaced ? replaced->States() : nullptr;
  if (!states) return false;
  return std::ranges::any_of(states->Clips(), [&](engine::AnimationClip* clip) {
    if (clip->Name() != CharaModelIdle2::DummyName) return false;
    const engine::AnimationClip* played = replaced->Played(clip);
    // The dummy clip marks the slot; it must be played as a clip of another name to count.
    return played && played->Name() != CharaModelIdle2::DummyName;
  });
}

} // namespace

void CharaModelIdle2::Setup(const CharaModel& model) {
  if (!model.animator || !HasSecondIdle(model.animator->Controller())) return;
  active = false;
  enabled = true;
  waitTime = WaitTimeOf(model);
  timer = 0;
  animator_ = model.animator;
}

void CharaModelIdle2::SetActive(bool isActive) {
  // Repeated calls with the same value don't restart the wait.
  if (!enabled || !animator_ || isActive == active) return;
  active = isActive;
  if (active) SetWaitTime();
  animator_->SetInt(idl_02, active ? NextIdl1 : NextForceIdl1);
}

void CharaModelIdle2::Update() {
  if (!enabled || !active || !animator_) return;
  const bool isFirst = animator_->Current().nameHash == idl_01.hash;
  if (timer > 0) {
    // Time in other states doesn't count: of a 5 second wait, 2 seconds of idle followed by an
    // attack leave 3.
    if (!isFirst) return;
    timer -= engine::Clock::Current().FrameTime();
    // With the timer used up, the next updates watch for the animator to leave the first idle.
    if (timer <= 0) animator_->SetInt(idl_02, NextIdl2);
  } else if (!isFirst) { // it has begun: from there back to the first
    SetWaitTime();
    // Left at NextIdl2, the parameter would go on asking for the second idle.
    animator_->SetInt(idl_02, NextIdl1);
  }
}

void CharaModelIdle2::SetWaitTime() {
  timer = engine::Random::instance().Float(waitTime.x, waitTime.y);
}
