#pragma once

#include <memory>

#include "engine/draw/Material.h"
#include "engine/objects/SceneObject.h"
#include "ui/tweens/Tween.h"

// Makes the image on its object a cover of one colour that comes or goes, all at once or along a pattern: where that is
// dark it begins.
class SkitFader : public engine::Component {
 public:
  using Done = engine::Callback<void()>;
  enum class Fade : int32_t { In, Out };

  void FadeStart(Fade fade, float time, const engine::Color& color, const Done& cb) {
    FadeStart(fade, time, color, nullptr, cb);
  }
  void FadeStart(Fade fade, float time, const engine::Color& color, engine::Texture* pattern, const Done& cb);
  bool isPlaying() const { return tween_.isPlaying(); }

  void OnCreated() override;
  void OnFrame() override { tween_.Update(); }

  COMPONENT(SkitFader, engine::Component)

 private:
  std::unique_ptr<engine::Material> material_;
  Tween tween_{Tween::ValueType::Float};
};
