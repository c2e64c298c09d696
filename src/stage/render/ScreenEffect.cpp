/*
 * Shows a short pulse of colour fringes over the UI camera's picture whenever a button is pressed.
 * The press sets the time to 0 and hangs a prepared copy command on the camera; OnFrame moves the
 * time along the curve, passes the value to the material and ends the pulse after the last key. A
 * negative time means that no pulse runs.
 */
#include "stage/render/ScreenEffect.h"

#include "engine/device/Clock.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Property.h"
#include "ui/root/UISystemManager.h"
#include "ui/widgets/ButtonEx.h"

ScreenEffect::ScreenEffect()
    : chromaticAberrationCurve({{0, 0}, {0.06f, 0.004f}, {0.25f, 0}}), material_("Hidden/ScreenEffect") {}

void ScreenEffect::OnCreated() {
  ComponentSingleton::OnCreated();
  const engine::CommandTexture picture = engine::CommandTexture::CameraTarget();
  // Recorded once with a pointer to the material, whose value OnFrame then changes while the
  // command stays the same.
  commands_.Copy(picture, picture, &material_);
  pressed_ = ButtonEx::onPointerDown.Connect({this, [this](ButtonEx&, engine::PointerEventData*) {
                                                SetChromaticAberration(true);
                                                return true;
                                              }});
}

void ScreenEffect::SetChromaticAberration(bool b) {
  const bool isPulsing = timeChromaticAberration_ >= 0;
  const bool pulses = b && enableChromaticAberration && !chromaticAberrationCurve.keys.empty();
  // A press during a pulse starts the time again from 0, but the check below keeps the commands
  // from being added twice.
  timeChromaticAberration_ = pulses ? 0 : -1;
  engine::Camera* camera = UISystemManager::isValid() ? UISystemManager::instance()->uiCamera.Get() : nullptr;
  if (pulses == isPulsing || !camera) return;
  constexpr auto point = engine::CameraPoint::AfterEverything;
  pulses ? camera->AddCommands(point, commands_) : camera->RemoveCommands(point, commands_);
}

void ScreenEffect::OnFrame() {
  if (timeChromaticAberration_ < 0) return;
  // Unscaled time lets the pulse run on while the game's time is slowed or stopped.
  timeChromaticAberration_ += engine::Clock::Current().UnscaledFrameTime();
  material_.SetFloat(engine::Property<"_ChromaticAberrationValue">,
                     chromaticAberrationCurve.Evaluate(timeChromaticAberration_));
  // back() relies on SetChromaticAberration starting no pulse on a curve without keys. With the
  // curve of the constructor the pulse ends at 0.25.
  if (timeChromaticAberration_ >= chromaticAberrationCurve.keys.back().time) SetChromaticAberration(false);
}
