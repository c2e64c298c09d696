#pragma once

#include <memory>

#include "engine/draw/CommandList.h"
#include "engine/draw/Material.h"
#include "engine/objects/Component.h"
#include "ui/tweens/Tween.h"

// Covers the whole picture of the camera on its object with a colour (Out), or lays it open again (In): evenly, or
// along a pattern, whose dark parts come first. What a fade has reached stays.
class Fader : public engine::Component {
 public:
  enum class Fade { In, Out };

  void FadeStart(Fade fade, float time, const engine::Color& color, const Tween::Action& callback = {});
  void FadeStart(Fade fade, float time, const engine::Color& color, engine::Texture* pattern,
                 const Tween::Action& callback = {});
  // The last fade again.
  void Play(float time, const Tween::Action& callback);
  bool isPlaying() const { return tween.isPlaying(); }

  void OnCreated() override;
  void OnFrame() override { tween.Update(); }

 private:
  void SetProcess(float process);

  std::unique_ptr<engine::Material> m_Material;
  Tween tween{Tween::ValueType::Float};
  engine::CommandList cover_{"fader"};

  COMPONENT(Fader, Component)
};
