/*
 * Fades the blend shapes of a face and, on top of that, runs a speaking mouth and blinks.
 * CharaModelBlendShape keeps a weight for each shape and leads them toward the active one. The
 * mouth chooses its next shape once the last fade is over, while the blink steps through its own
 * states and writes a single weight straight to the renderer.
 */
#include "stage/model/CharaModelBlendShape.h"

#include <algorithm>

#include "engine/device/Clock.h"
#include "engine/math/Random.h"
#include "engine/math/Scalars.h"

namespace {

constexpr float fullWeight = 100;

} // namespace

CharaModelBlendShape::CharaModelBlendShape(engine::SkinnedMeshRenderer* renderer) : renderer_(renderer) {
  if (renderer && renderer->mesh) values_.resize(renderer->mesh->blendShapes.size());
}

bool CharaModelBlendShape::Update(float move, float weight_scale) {
  isMoving_ = false;
  if (!renderer_) return false;
  for (int i = 0; i < static_cast<int>(values_.size()); i++) {
    const float target = i == active_ ? fullWeight : 0;
    if (values_[i] != target) {
      // The active shape rises while the others fall. With a move of 16 a full change takes 7
      // updates, and isMoving_ is still true in the one that arrives.
      values_[i] = engine::MoveTowards(values_[i], target, move);
      isMoving_ = true;
    }
    // Written even when nothing moved, because the scale may have changed. Scaling only the output
    // lets values_ reach its target exactly.
    renderer_->SetBlendShapeWeight(i, values_[i] * weight_scale);
  }
  return isMoving_;
}

CharaModelMouth::CharaModelMouth(engine::SkinnedMeshRenderer* renderer, std::vector<int32_t> random_mouth_ids)
    : randomMouthIDs_(std::move(random_mouth_ids)), blendShape_(renderer) {}

void CharaModelMouth::SetRandom(bool active, bool speak) {
  // On each switch the mouth starts from the shape of the expression.
  if (active != random_) randomIndex_ = activeIndex_;
  random_ = active;
  speak_ = speak;
}

void CharaModelMouth::SetRandomWeightScale(float scale) {
  // Stored less one, so that a target of 0 means full size when the mouth isn't random: 0.4
  // becomes -0.6, and Update adds the 1 again.
  randomWeightScale_ = engine::Clamp01(scale) - 1;
}

int CharaModelMouth::NextRandomIndex() const {
  // An open shape is followed by a closed mouth and, while speaking, that by a new open shape.
  if (randomIndex_ != RandIndexClose || !speak_) return RandIndexClose;
  engine::Random& random = engine::Random::instance();
  // Int leaves out its upper bound, hence the + 1. Listed ids count from 1, so id 6 gives index 5.
  if (randomMouthIDs_.empty()) return random.Int(RandIndexStart, RandIndexEnd + 1);
  return randomMouthIDs_[random.Int(0, static_cast<int32_t>(randomMouthIDs_.size()))] - 1;
}

bool CharaModelMouth::Update(float move) {
  moveWeightScale_.target = random_ ? randomWeightScale_ : 0;
  // A new shape is set only when the last is reached, or the mouth would turn round halfway.
  if (!blendShape_.isMoving()) {
    if (random_) randomIndex_ = NextRandomIndex();
    blendShape_.SetActive(random_ ? randomIndex_ : activeIndex_);
  }
  const float scale = moveWeightScale_.Update(engine::Clock::Current().FrameTime()) + 1;
  return blendShape_.Update(move, scale);
}

void CharaModelBlink::Force() {
  step_ = Step::Close;
  timer_ = OpenCloseTime;
}

void CharaModelBlink::Update(float dt, float animator_speed) {
  if (!renderer_ || index_ < 0) return;
  switch (step_) {
    case Step::Init:
      if (animator_speed == 0) break;
      // 3, 4 or 5 seconds.
      timer_ = static_cast<float>(engine::Random::instance().Int(3, 6));
      step_ = Step::Wait;
      break;
    case Step::Wait:
      timer_ -= dt;
      if (animator_speed <= 0) {
        Stop();
      } else if (timer_ < 0) {
        Force();
      }
      break;
    case Step::Close:
      timer_ -= dt;
      // The timer falls from 0.15 to 0 while the weight rises: at 0.03 left it is 0.8. Below 0 the
      // clamp holds it at full.
      SetBlendShapeWeight(1 - timer_ / OpenCloseTime);
      if (timer_ <= 0) step_ = Step::Closed;
      break;
    case Step::Closed:
      // Shut for one update, with the timer refilled for opening.
      timer_ = OpenCloseTime;
      SetBlendShapeWeight(1);
      step_ = Step::Open;
      break;
    case Step::Open:
      timer_ -= dt;
      SetBlendShapeWeight(timer_ / OpenCloseTime);
      if (timer_ <= 0) Stop();
      break;
  }
}

void CharaModelBlink::SetBlendShapeWeight(float v) {
  renderer_->SetBlendShapeWeight(index_, std::clamp(v * fullWeight, 0.0f, fullWeight));
}
