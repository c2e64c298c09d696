/*
 * Loads a stage's scene, keeps hold of its settings, renderers and flares, and changes how the
 * stage, the light on characters and the depth of field look over time. DoLoadStageScene starts
 * the loader and waits; the new stage is expected to report through SetSceneSettings meanwhile,
 * and OnStageLoaded then sets the first state. Later calls work on sceneSettings, which is null
 * between stages. Changes with a time run on tweens that OnFrame moves, so a new change stops the
 * old one first. Reset ends the stage, drops what was held and stops the tweens.
 */
#include "stage/scene/StageGroundManager.h"

#include "assets/load/AssetLoader.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Light.h"
#include "engine/draw/Property.h"
#include "engine/effects/LensFlare.h"
#include "engine/objects/Scene.h"
#include "engine/physics/ObjectCollider.h"
#include "settings/GlobalSettings.h"
#include "stage/camera/DofAutoFocus.h"
#include "stage/model/CharaLayer.h"
#include "stage/model/CharaModel.h"
#include "stage/objects/AnimationTrigger.h"
#include "stage/render/RenderManager.h"
#include "stage/scene/SinglePlanarReflection.h"
#include "stage/scene/StageGroundSettings.h"
#include "stage/settings/InGameSettings.h"

using engine::Color;
using engine::SceneObject;

namespace {

template <class T>
std::vector<engine::Ref<T>> AllBelow(const SceneObject& object) {
  const std::vector<T*> found = object.GetAllBelow<T>();
  return {found.begin(), found.end()};
}

void ApplyFPS() {
  if (InGameQualitySettings::isValid()) InGameQualitySettings::instance()->ApplyFPS();
}

} // namespace

void StageGroundManager::OnCreated() {
  ComponentSingleton::OnCreated();
  loader = &Object().Add<AssetLoader>();
}

void StageGroundManager::OnFrame() {
  // A tween moves only while it is in this list; Reset stops the same ones.
  for (Tween* tween : {&tweenColor_, &tweenAmbientColor_, &tweenCharaLightColor_, &tweenCharaLightIntensity_,
                       &tweenCharaLightRotate_, &dofTween_}) {
    tween->Update();
  }
}

// Stages come and go

void StageGroundManager::LoadStageScene(const std::string& stage_name) {
  StartTask(DoLoadStageScene(stage_name));
}

engine::Task<> StageGroundManager::DoLoadStageScene(std::string stage_name) {
  const engine::Ref<StageGroundSettings> before = sceneSettings;
  const std::string nameBefore = std::exchange(stageName, stage_name);
  loader->LoadScene(AssetPath("xor/one/stage/" + stage_name), false);
  while (loader->isLoading()) co_await engine::NextFrame();
  // Success shows in sceneSettings, not in the loader: with bg_a standing and bg_b failing, it
  // still equals before, and stageName becomes bg_a again.
  if (!sceneSettings || sceneSettings == before) {
    stageName = sceneSettings ? nameBefore : ""; // it couldn't be loaded: whoever asks again may try again
    co_return;
  }
  OnStageLoaded();
}

// Needs sceneSettings. defaultShadowQuality has to be set before EnableShadow, which combines
// both.
void StageGroundManager::OnStageLoaded() {
  HideCameras();
  PlaceShadowPanel();
  defaultShadowQuality = true;
  FocusOn(nullptr);
  EnableShadow(true);
  TurnOffLensFlare(false);
  sceneSettings->EnableFog(true);
}

void StageGroundManager::SetSceneSettings(StageGroundSettings& settings) {
  sceneSettings = &settings;
  _renderers = AllBelow<engine::Renderer>(settings.Object());
  lensFlares = AllBelow<engine::LensFlare>(settings.Object());
  // The collider hangs on the main camera, not on the stage, so the last one is destroyed before
  // another is added.
  engine::Destroy(lensFlareControlCollider.Get());
  if (RenderManager::isValid() && RenderManager::instance()->mainCamera) {
    auto& collider = RenderManager::instance()->mainCamera->Object().Add<engine::BoxCollider>();
    collider.SetEnabled(false);
    collider.isTrigger = true;
    // A thin plate close to the camera, from 0.015 to 0.025 along z; it stays off until
    // TurnOffLensFlare switches it on.
    collider.size = {1, 1, 0.01f};
    collider.center = {0, 0, 0.02f};
    lensFlareControlCollider = &collider;
  }
  ApplyFPS();
}

// Stages may have cameras for those who design them; only mirrors need theirs.
void StageGroundManager::HideCameras() const {
  // Goes through all roots of the scene, as cameras may stand outside the object of the settings.
  for (const auto& root : sceneSettings->Object().GetScene()->Roots()) {
    for (const engine::Camera* camera : root->GetAllBelow<engine::Camera>()) {
      // A mirror's camera sits on the mirror's own object, so switching that off would take the
      // mirror away.
      if (!camera->Get<Kavik::SinglePlanarReflection>()) camera->Object().SetActive(false);
    }
  }
}

void StageGroundManager::PlaceShadowPanel() {
  if (!InGameQualitySettings::isValid()) return;
  if (const SceneObject* panel = InGameQualitySettings::instance()->shadowCasterPanel.Get()) {
    // The clone is changed, not the panel in the quality settings, which serves the next stage as
    // well.
    SceneObject& placed = SceneObject::Clone(*panel);
    placed.SetLayerDeep(charaLayer);
    shadowCasterPanelRenderer = placed.GetBelow<engine::Renderer>();
    SetShadowPanelColor(sceneSettings->shadowLight.color);
  }
  sceneSettings->ApplyShadowLight();
}

void StageGroundManager::Reset() {
  // EndScene needs the settings, so it comes before they are dropped; the assets are released only
  // after the lists have let go of the stage's objects.
  if (sceneSettings) sceneSettings->EndScene();
  sceneSettings = nullptr;
  _renderers.clear();
  lensFlares.clear();
  stageName.clear();
  stageVisible = true;
  engine::Destroy(lensFlareControlCollider.Get());
  lensFlareControlCollider = nullptr;
  loader->ReleaseAllAssetLoadObjects();
  for (Tween* tween : {&tweenColor_, &tweenAmbientColor_, &tweenCharaLightColor_, &tweenCharaLightIntensity_,
                       &tweenCharaLightRotate_, &dofTween_}) {
    tween->Stop();
  }
  ApplyFPS();
  CharaModel::ReplaceMatcapTexAll(nullptr);
}

// What is seen of it

void StageGroundManager::SetVisible(bool is_visible) {
  if (!sceneSettings) return;
  for (const auto& renderer : _renderers) {
    if (renderer) renderer->SetEnabled(is_visible);
  }
  EnableLensFlares(is_visible);
  stageVisible = is_visible;
  EnableShadow(is_visible);
  sceneSettings->EnableFog(is_visible);
  CharaModel::ReplaceMatcapTexAll(is_visible ? sceneSettings->charaLight.replacementMatcapTex.Get() : nullptr);
  onSetVisible.Emit(is_visible);
}

void StageGroundManager::EnableShadow(bool enable) {
  // Shadows are on only if both agree: with defaultShadowQuality false, asking for them leaves
  // them off.
  engine::Light::areShadowsOn = enable && defaultShadowQuality;
}

void StageGroundManager::SetShadowPanelColor(const Color& color) {
  engine::Material* material = shadowCasterPanelRenderer ? shadowCasterPanelRenderer->OwnMaterial() : nullptr;
  if (!material) return;
  // The tint of the stage also goes on the shadow: 0.5 under a tint of 0.5 gives 0.25.
  material->SetColor(engine::Property<"_ShadowColor">, sceneSettings ? color * sceneSettings->nowColor : color);
}

void StageGroundManager::EnableLensFlares(bool enable) {
  for (const auto& flare : lensFlares) {
    if (flare) flare->SetEnabled(enable);
  }
}

void StageGroundManager::TurnOffLensFlare(bool enable) {
  if (lensFlareControlCollider) lensFlareControlCollider->SetEnabled(enable);
}

void StageGroundManager::AnimationTrigger(AnimationTriggerType type) {
  if (!sceneSettings) return;
  // The :: is needed, as the method of the same name hides the class in here.
  for (auto* trigger : sceneSettings->Object().GetAllBelow<::AnimationTrigger>()) trigger->Play(type);
}

// Its tint

void StageGroundManager::SetColor(const Color& color, float time, const Action& callback) {
  if (sceneSettings) isColorChange = true;
  Tint(color, time, callback);
}

void StageGroundManager::ResetColor(float time, const Action& callback) {
  // isColorChange falls only when white is reached, before callback runs, so callback can already
  // see it.
  Tint(Color::White, time, {this, [this, callback] {
                              isColorChange = false;
                              callback();
                            }});
}

// done also runs without a stage, at once, so that a caller who goes on from there isn't held up.
// With a time it runs at the tween's end.
void StageGroundManager::Tint(const Color& color, float time, const Action& done) {
  if (!sceneSettings) return done();
  const auto set = [this](const Color& now) {
    // Tested at each step, as the stage may go while the tween runs.
    if (sceneSettings) sceneSettings->SetColor(now);
  };
  tweenColor_.Stop();
  if (time <= 0) {
    set(color);
    return done();
  }
  tweenColor_.onComplete = {this, [set, color, done] {
                              set(color);
                              done();
                            }};
  // Starts from what is shown now, so a tint that cuts off another one goes on without a jump.
  tweenColor_.Play(sceneSettings->nowColor, color, time, 0, nullptr, {},
                   {this, [this, set] { set(tweenColor_.value.Color()); }});
}

// Light on characters

void StageGroundManager::SetCharaLight(const Color& color, float intensity, const engine::Vector3& angles, float time,
                                       bool force_enable) {
  if (!sceneSettings || !sceneSettings->charaLightComponent) return;
  engine::Light& light = *sceneSettings->charaLightComponent;
  // All three stop first; one still running would overwrite the values set below.
  tweenCharaLightColor_.Stop();
  tweenCharaLightIntensity_.Stop();
  tweenCharaLightRotate_.Stop();
  if (time <= 0) {
    light.color = color;
    light.intensity = intensity;
    sceneSettings->charaLightForceEnable = force_enable;
    sceneSettings->SetCharaLightDir(angles);
    return;
  }
  tweenCharaLightColor_.Play(light.color, color, time, 0, nullptr, {},
                             {&light, [this, &light] { light.color = tweenCharaLightColor_.value.Color(); }});
  tweenCharaLightIntensity_.Play(
      light.intensity, intensity, time, 0, nullptr, {},
      {&light, [this, &light] { light.intensity = tweenCharaLightIntensity_.value.Float(); }});
  if (force_enable) sceneSettings->charaLightForceEnable = true;
  StageGroundSettings& settings = *sceneSettings;
  tweenCharaLightRotate_.Play(settings.charaLight.angles, angles, time, 0, nullptr,
                              {&settings, [&settings, angles] { settings.SetCharaLightDir(angles); }},
                              {&settings, [this, &settings] {
                                 settings.SetCharaLightDir(engine::ToEuler(tweenCharaLightRotate_.value.Quaternion()));
                                 settings.charaLightForceEnable = false; // it only begins without the limit
                               }});
}

void StageGroundManager::ResetCharaLight(float time) {
  if (!sceneSettings) return;
  SetCharaLight(sceneSettings->defaultCharaLightColor, sceneSettings->defaultCharaLightIntensity,
                sceneSettings->defaultCharaLightRotate, time, false);
}

void StageGroundManager::SetCharaAmbient(Color color, float time, bool force_emissive) {
  if (!sceneSettings) return;
  // The wish is carried in alpha alone; the settings get no other sign of it.
  if (force_emissive) color.a = 1;
  tweenAmbientColor_.Stop();
  if (time <= 0) return sceneSettings->SetCharaAmbient(color, false);
  StageGroundSettings& settings = *sceneSettings;
  tweenAmbientColor_.Play(
      settings.nowCharaAmbient, color, time, 0, nullptr, {},
      {&settings, [this, &settings] { settings.SetCharaAmbient(tweenAmbientColor_.value.Color(), false); }});
}

void StageGroundManager::SetSettingsCharaAmbient(float time) {
  if (!sceneSettings) return;
  if (sceneSettings->overwriteCharaAmbient) {
    SetCharaAmbient(sceneSettings->charaAmbient, time);
  } else {
    SetCharaAmbient(GlobalSettings::Current().defaultCharaAmbient, time);
  }
}

// Depth of field

DofAutoFocus* StageGroundManager::AutoFocus() const {
  return RenderManager::isValid() ? RenderManager::instance()->autoFocus.Get() : nullptr;
}

void StageGroundManager::FocusOn(SceneObject* target) const {
  DofAutoFocus* focus = AutoFocus();
  if (!focus) return;
  // A null target is allowed and clears the last one; the offsets are read from the settings anew
  // each time.
  focus->focusTarget = target;
  focus->focusOffsetVec = InGameSettings::Current().inGameBattle.dofFocusOffsetVec;
  focus->focusOffsetDistance = InGameSettings::Current().inGameBattle.dofFocusOffsetDistance;
}

void StageGroundManager::EnableDof(SceneObject* focus_target) {
  FocusOn(focus_target);
  if (sceneSettings) sceneSettings->UpdateDOF();
}

void StageGroundManager::DisableDof() {
  FocusOn(nullptr);
  if (RenderManager::isValid()) RenderManager::instance()->ChangeDepthOfField(false);
}

void StageGroundManager::SetDofFocusTarget(SceneObject* focus_target) {
  DofAutoFocus* focus = AutoFocus();
  if (!focus) return;
  // Without a target the automatic focus is switched off and keeps its last one.
  focus->SetEnabled(focus_target != nullptr);
  if (!focus_target) return;
  FocusOn(focus_target);
  // A distance still moved by SetDofDistance would work against the focus on the target.
  dofTween_.Stop();
}

void StageGroundManager::EnableDofEvent(float back_rate, bool enable_front, float front_rate) {
  if (!RenderManager::isValid()) return;
  RenderManager& render = *RenderManager::instance();
  dofTween_.Stop();
  // The defaults go first, since they would otherwise wipe out the parameters set next.
  render.ApplyDepthOfFieldDefaultParams();
  render.SetDepthOfFieldParams(back_rate, enable_front, front_rate);
  render.ChangeDepthOfField(true);
  // SetDofDistance works only while this flag is set, and DisableDofEvent clears it.
  dofEventFlag_ = true;
}

void StageGroundManager::SetDofDistance(float distance, float time) {
  if (!RenderManager::isValid()) return;
  RenderManager& render = *RenderManager::instance();
  dofTween_.Stop();
  if (!dofEventFlag_) return;
  // From here on the distance is given by hand; DisableDofEvent switches the automatic focus on
  // again.
  if (DofAutoFocus* focus = AutoFocus()) focus->SetEnabled(false);
  if (time <= 0) return render.SetDepthOfFieldFocusDistance(distance);
  dofTween_.Play(render.GetDepthOfFieldFocusDistance(), distance, time, 0, nullptr, {},
                 {&render, [this, &render] { render.SetDepthOfFieldFocusDistance(dofTween_.value.Float()); }});
}

void StageGroundManager::DisableDofEvent() {
  if (!RenderManager::isValid()) return;
  dofTween_.Stop();
  // Only the first call after EnableDofEvent goes on; further ones end here and leave the focus
  // alone.
  if (!std::exchange(dofEventFlag_, false)) return;
  if (DofAutoFocus* focus = AutoFocus()) focus->SetEnabled(true);
  FocusOn(nullptr);
  if (sceneSettings) {
    sceneSettings->UpdateDOF();
  } else {
    RenderManager::instance()->ApplyDepthOfFieldDefaultParams();
  }
}
