#pragma once

#include <memory>

#include "engine/draw/RenderTexture.h"
#include "engine/objects/SceneObject.h"
#include "ui/tweens/Tween.h"

class RawImageEx;
class RectMask2DSoft;

namespace engine {
class Camera;
}

// What is seen while one background takes the place of another. The flashes come with the new one.
enum class BackGroundFadeType : int32_t { Normal, LeftFlash, AllFlash };

// Covers the back screen with a still of it while that changes, and then lets the still fade. Stands on a canvas of its
// own right above the back screen.
class BackGroundFader : public engine::Component {
 public:
  // Takes what is seen there now, with an older still that is fading.
  void TakeStill(bool is_blurred = false);
  void FadeOut(float time); // the still goes at once when there is no time
  void Flash(BackGroundFadeType type);
  void Hide();

  void OnCreated() override;
  void OnFrame() override;

  COMPONENT(BackGroundFader, Component)

 private:
  void HideStill();
  void HideFlash();

  engine::Ref<engine::Camera> bgCamera_; // draws the still, within a call
  engine::Ref<RawImageEx> bgFaderImage_;
  std::shared_ptr<engine::RenderTexture> bgScreenRenderTexture_;
  Tween fade_{Tween::ValueType::Float};

  engine::Ref<RectMask2DSoft> flashMask_;
  engine::Ref<RawImageEx> flashImage_;
  Tween flash_{Tween::ValueType::Float};
};
