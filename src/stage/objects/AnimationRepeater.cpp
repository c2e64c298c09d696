/*
 * Waits each frame until the clip player has stopped, counts off a random pause and plays the clip
 * again.
 */
#include "stage/objects/AnimationRepeater.h"

#include <algorithm>

#include "engine/device/Clock.h"
#include "engine/math/Random.h"

void AnimationRepeater::OnCreated() {
  targetAnimation = Get<engine::ClipPlayer>();
}

// After the clip player has begun by itself.
void AnimationRepeater::OnFirstFrame() {
  if (targetAnimation && targetAnimation->playsAtStart) Play();
}

void AnimationRepeater::Play() {
  isPlaying = true;
  if (!targetAnimation) return;
  // A stopped player is what OnFrame waits for, so stopping it brings on the first pause.
  enableFirstDuration ? targetAnimation->Stop() : targetAnimation->Play();
}

void AnimationRepeater::OnFrame() {
  if (!isPlaying || !enable || !targetAnimation || targetAnimation->IsPlaying()) return;
  if (!std::exchange(checkFirst_, true)) {
    timeCounter_ = 0;
    // With 2 and 5 seconds, a draw of 0.5 gives 3.5; a maximum below the minimum gives the
    // minimum.
    currentDurationTime_ =
        durationMinTime + engine::Random::instance().Unit() * std::max(durationMaxTime - durationMinTime, 0.0f);
  }
  timeCounter_ += engine::Clock::Current().FrameTime();
  if (timeCounter_ < currentDurationTime_) return;
  targetAnimation->Play();
  checkFirst_ = false;
}
