#pragma once

#include <string>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "engine/base/Signal.h"
#include "engine/tasks/Task.h"
#include "ui/tweens/Tween.h"

class AssetLoader;
class DofAutoFocus;
enum class AnimationTriggerType : int32_t;
class StageGroundSettings;

namespace engine {
class BoxCollider;
class LensFlare;
class Renderer;
} // namespace engine

// Loads the stages on which characters stand, and changes their light and colours while something happens there.
class StageGroundManager : public ComponentSingleton<StageGroundManager> {
 public:
  using Action = engine::Callback<void()>;

  static inline engine::Signal<void(bool is_visible)> onSetVisible;

  engine::Ref<AssetLoader> loader;                // holds the stage
  engine::Ref<StageGroundSettings> sceneSettings; // null while there is no stage
  std::vector<engine::Ref<engine::Renderer>> _renderers;
  std::vector<engine::Ref<engine::LensFlare>> lensFlares;
  std::string stageName; // of the stage that is there or on its way
  bool stageVisible = true;
  bool isColorChange = false;        // the stage has a tint
  bool defaultShadowQuality = false; // whether there are shadows while the stage is shown
  engine::Ref<engine::Renderer> shadowCasterPanelRenderer;
  engine::Ref<engine::BoxCollider> lensFlareControlCollider; // before the main camera; hides the flares while enabled

  bool isColorAnime() const { return tweenColor_.isPlaying(); }

  // The stage "bg_..." takes the place of the scene that is there.
  void LoadStageScene(const std::string& stage_name);
  engine::Task<> DoLoadStageScene(std::string stage_name);
  void Reset();

  // The settings of a stage tell that they are there,
  void SetSceneSettings(StageGroundSettings& settings);
  // and who loads its scene that all of it is.
  void OnStageLoaded();

  void SetVisible(bool is_visible);
  void EnableShadow(bool enable);
  void SetShadowPanelColor(const engine::Color& color);
  void SetColor(const engine::Color& color, float time, const Action& callback = {});
  void ResetColor(float time, const Action& callback = {});
  void EnableLensFlares(bool enable);
  void TurnOffLensFlare(bool enable);

  // The light on characters. A forced one comes from where it is told, whatever limits are set.
  void SetCharaLight(const engine::Color& color, float intensity, const engine::Vector3& angles, float time,
                     bool force_enable);
  void ResetCharaLight(float time);
  void SetCharaAmbient(engine::Color color, float time = 0, bool force_emissive = true);
  void SetSettingsCharaAmbient(float time = 0); // as the stage says

  // Parts of the stage play what they have for it.
  void AnimationTrigger(AnimationTriggerType type);

  // Depth of field. An event blurs by values of its own until it is over.
  void EnableDof(engine::SceneObject* focus_target);
  void DisableDof();
  void SetDofFocusTarget(engine::SceneObject* focus_target);
  void EnableDofEvent(float back_rate, bool enable_front, float front_rate);
  void SetDofDistance(float distance, float time);
  void DisableDofEvent();

  void OnCreated() override;
  void OnFrame() override;

 private:
  void HideCameras() const;
  void PlaceShadowPanel();
  void Tint(const engine::Color& color, float time, const Action& done);
  DofAutoFocus* AutoFocus() const;
  void FocusOn(engine::SceneObject* target) const;

  Tween tweenColor_{Tween::ValueType::Clamp01_4};
  Tween tweenAmbientColor_{Tween::ValueType::Clamp01_4};
  Tween tweenCharaLightColor_{Tween::ValueType::Clamp01_4};
  Tween tweenCharaLightIntensity_{Tween::ValueType::Float};
  Tween tweenCharaLightRotate_{Tween::ValueType::EulerAnglesSlerp};
  Tween dofTween_{Tween::ValueType::Float};
  bool dofEventFlag_ = false; // an event blurs

  COMPONENT(StageGroundManager, ComponentSingleton<StageGroundManager>)
};
