/*
 * Runs two timers on frame time: one holds the animator still, the other carries the model through
 * a push back and a white flash. Feel sets the first alone. Take sets both and starts the second
 * below zero by the length of the stillness, so the push begins as the animator moves again.
 * Update has to run each frame and ends the push by itself.
 */
#include "battle/stage/InGameCharacterBlow.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

#include "battle/stage/InGameCharacterObject.h"
#include "engine/device/Clock.h"
#include "engine/draw/Property.h"
#include "engine/math/Scalars.h"

namespace {

// Seconds and metres.
constexpr float stillTime = 0.06f, hardStillTime = 0.11f;
constexpr float way = 0.16f, hardWay = 0.32f;
constexpr float flashTime = 0.16f, throwTime = 0.07f, returnTime = 0.24f;

// How far it is on its way, 0 to 1: quickly there, slowly back.
float ThrownAt(float time) {
  if (time <= 0) return 0;
  if (time < throwTime) return std::sin(time / throwTime * std::numbers::pi_v<float> / 2);
  return std::max(1 - (time - throwTime) / returnTime, 0.0f);
}

} // namespace

void InGameCharacterBlow::Feel(bool isHard) {
  still_ = isHard ? hardStillTime : stillTime;
}

void InGameCharacterBlow::Take(bool isHard) {
  Feel(isHard);
  way_ = isHard ? hardWay : way;
  // Below zero ThrownAt gives 0 and the flash stays full. After a hard blow this runs from -0.11
  // to 0.31.
  passed_ = -still_;
}

void InGameCharacterBlow::Update() {
  const float time = engine::Clock::Current().FrameTime();
  if (still_ > 0) {
    still_ -= time;
    if (character_.animator) character_.animator->speed = still_ > 0 ? 0 : CharacterObject::speed;
  }
  if (way_ == 0) return;
  Show(way_ * ThrownAt(passed_), std::clamp(1 - passed_ / flashTime, 0.0f, 1.0f));
  passed_ += time;
  if (passed_ > throwTime + returnTime) End();
}

void InGameCharacterBlow::End() {
  still_ = 0;
  // Clearing way_ here means that a second End leaves the model alone.
  if (std::exchange(way_, 0) > 0) Show(0, 0);
}

void InGameCharacterBlow::Show(float thrown, float flash) const {
  constexpr float whitest = 0.75f;
  if (character_.model) character_.model->SetLocalPosition({0, 0, -thrown});
  if (!character_.propertyBlock) return;
  character_.propertyBlock->SetColor(engine::Property<"_FlashColor">, {1, 1, 1, flash * whitest});
  character_.UpdateMaterialProperty();
}
