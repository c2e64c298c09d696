/*
 * Keeps sets of effect values by section and moves the camera's model between them. Change takes a
 * snapshot of where a blend begins and where it leads; Update then moves the model along and has
 * the camera apply it. Values written to a section therefore show only after a Change.
 */
#include "stage/posteffect/Controller.h"

#include <algorithm>

#include "core/lumo/Lumo.h"
#include "engine/device/Clock.h"
#include "stage/posteffect/CameraEffect.h"
#include "stage/posteffect/CameraEffectLumoExtension.h"

namespace camera_effect {

Controller::Controller(CameraEffect& cameraEffect) : cameraEffect_(cameraEffect) {}

Params& Controller::GetEffects(Section section) {
  // Made at first use; the pointer is not replaced later, so references to the values stay good.
  std::unique_ptr<Params>& effects = effects_.at(size_t(section));
  if (!effects) {
    effects = std::make_unique<Params>();
    effects->Reset(cameraEffect_);
  }
  return *effects;
}

bool Controller::IsActive(Section section, CameraEffectType type) const {
  const std::unique_ptr<Params>& effects = effects_.at(size_t(section));
  return effects && effects->Get(type).isActive();
}

void Controller::SetActive(Section section, CameraEffectType type, bool active, float time, float fade) {
  // Written before Change, which chooses the section and copies its values right away.
  GetEffect(section, type).fade = active ? fade : 0;
  Change(type, time);
}

Section Controller::GetActiveSectionIndex(CameraEffectType type) const {
  const Section section = soloSection_ == Section::sizeOf ? Section::Stage : soloSection_;
  return IsActive(section, type) ? section : Section::Disable;
}

void Controller::Change(CameraEffectType type, float time) {
  constexpr float atOnce = 0.00001f, usual = 0.5f;
  // Starts from what the model holds now, so a Change in the middle of a blend goes on without a
  // jump.
  GetEffect(Section::Start, type).Copy(cameraEffect_.model.Get(type));
  GetEffect(Section::End, type).Copy(GetEffect(GetActiveSectionIndex(type), type));
  // At once still needs a time above 0: a leap of length 0 would never count as running, and the
  // end values would not reach the model.
  leaps_.at(size_t(type)) = {.time = time > 0 ? time : time == 0 ? atOnce : usual};
  isChanged_ = true;
}

void Controller::ChangeAllType() {
  for (size_t type = 0; type < Params::Count; type++) Change(CameraEffectType(type), 0);
}

void Controller::SetSoloSection(Section section) {
  if (soloSection_ == section) return;
  soloSection_ = section;
  ChangeAllType();
}

void Controller::Update() {
  if (!isChanged_) return;
  isChanged_ = false;
  const float frameTime = engine::Clock::Current().FrameTime();
  for (size_t i = 0; i < Params::Count; i++) {
    Leap& leap = leaps_[i];
    if (!leap.isRunning()) continue;
    // The cap makes the last ratio exactly 1. With time 0.5 and frames of 0.2 the ratios are 0.4,
    // 0.8 and 1; the next update finds nothing running and applies nothing.
    leap.elapsed = std::min(leap.elapsed + frameTime, leap.time);
    const auto type = CameraEffectType(i);
    GetEffect(Section::Start, type).Lerp(GetEffect(Section::End, type), leap.Ratio(), cameraEffect_.model.Get(type));
    isChanged_ = true;
  }
  if (isChanged_) cameraEffect_.Apply();
}

void Controller::ApplyCode(std::string_view code, float time, bool changeTex, engine::Texture* tex, bool changeTex2,
                           engine::Texture* tex2) {
  if (code.empty()) return;
  CameraEffectLumoExtension host(*this, time, {changeTex, tex}, {changeTex2, tex2});
  Lumo(&host).Interpret(code);
}

} // namespace camera_effect
