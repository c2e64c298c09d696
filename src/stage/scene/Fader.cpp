/*
 * Draws a square over everything on the camera of the same object, with a material whose _Process
 * runs from 0 to 1. FadeStart sets direction, colour and pattern, then Play starts the tween, and
 * OnFrame moves it on.
 */
#include "stage/scene/Fader.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Property.h"
#include "engine/objects/SceneObject.h"

using engine::Property;

void Fader::OnCreated() {
  m_Material = std::make_unique<engine::Material>("Zun/Fader");
  cover_.DrawMesh(engine::Mesh::Square(), engine::Matrix4(1), *m_Material);
  if (auto* camera = Get<engine::Camera>()) camera->AddCommands(engine::CameraPoint::AfterEverything, cover_);
}

void Fader::FadeStart(Fade fade, float time, const engine::Color& color, const Tween::Action& callback) {
  FadeStart(fade, time, color, nullptr, callback);
}

void Fader::FadeStart(Fade fade, float time, const engine::Color& color, engine::Texture* pattern,
                      const Tween::Action& callback) {
  // Fade::In reaches the shader as 0 and Fade::Out as 1; _Process rises in both.
  m_Material->SetFloat(Property<"_FadeInOut">, float(fade));
  m_Material->SetFloat(Property<"_PatternEnable">, pattern ? 1 : 0);
  if (pattern) m_Material->SetTexture(Property<"_PatternTex">, pattern);
  m_Material->SetColor(Property<"_Color">, color);
  Play(time, callback);
}

void Fader::Play(float time, const Tween::Action& callback) {
  // No time: a running fade is stopped first, so that it can't overwrite the end state, and
  // callback runs before this returns.
  if (time <= 0) {
    tween.Stop();
    SetProcess(1);
    callback();
    return;
  }
  SetProcess(0);
  tween.onComplete = callback; // also none, in place of that of the last fade
  tween.Play(0, 1, time, 0, nullptr, {}, {this, [this] { SetProcess(tween.value.x); }});
}

void Fader::SetProcess(float process) {
  m_Material->SetFloat(Property<"_Process">, process);
}
