/*
 * Brings the values set for one stage into force. StartScene reports to StageGroundManager, builds
 * a light below its own object and sends out tint, ambient, shadows and post-processing; EndScene
 * puts tint and ambient back and switches post-processing off. The results go to shared places
 * such as GlobalSettings, the global shader properties and RenderManager, while the fields here
 * keep what was asked for. The yaw of the character light can be held to a list of directions,
 * which is worked out as the direction is sent and not stored.
 */
#include "stage/scene/StageGroundSettings.h"

#include <cmath>

#include "engine/draw/Light.h"
#include "engine/draw/Property.h"
#include "engine/math/Scalars.h"
#include "settings/GlobalSettings.h"
#include "settings/ShaderSettings.h"
#include "stage/model/CharaLayer.h"
#include "stage/model/CharaModel.h"
#include "stage/render/RenderManager.h"
#include "stage/scene/StageGroundManager.h"

using engine::Color;
using engine::Vector3;

namespace {

constexpr uint32_t charaLayers = 1u << charaLayer | 1u << 25;

void SetUsualCharaAmbient(StageGroundSettings& settings) {
  settings.SetCharaAmbient(GlobalSettings::Current().defaultCharaAmbient);
}

} // namespace

void StageGroundSettings::StartScene() {
  charaLightForceEnable = false;
  if (StageGroundManager::isValid()) StageGroundManager::instance()->SetSceneSettings(*this);

  engine::SceneObject& light = engine::SceneObject::Create("chara_light", &Object());
  // Shadows fall by shadowLight.angles, whereas the shading of characters goes by
  // charaLight.angles through a shader property; turning one leaves the other.
  light.SetRotation(engine::FromEuler(shadowLight.angles));
  charaLightComponent = &light.Add<engine::Light>();
  charaLightComponent->layers = charaLayers;
  charaLightComponent->color = defaultCharaLightColor;
  charaLightComponent->intensity = defaultCharaLightIntensity;
  // SetCharaLightDir writes over charaLight.angles, so the angles the stage came with are kept
  // apart.
  defaultCharaLightRotate = charaLight.angles;
  _SetCharaLightDir(charaLight.angles);
  // Has to follow the making of charaLightComponent, or its resolution and strength would be
  // passed over.
  ApplyShadowLight();

  // A stage's own light and shadows are part of its meshes.
  for (engine::Renderer* renderer : Object().GetAllBelow<engine::Renderer>()) {
    if (renderer->castsShadow != engine::ShadowCasting::Only) renderer->castsShadow = engine::ShadowCasting::Off;
    renderer->receivesShadow = false;
  }
  SetColor(Color::White);
  if (overwriteCharaAmbient) {
    SetCharaAmbient(charaAmbient);
  } else {
    SetUsualCharaAmbient(*this);
  }
  if (!RenderManager::isValid()) return;
  ApplyPostProcess();
  CharaModel::ReplaceMatcapTexAll(charaLight.replacementMatcapTex.Get());
}

// Uses the same setters as StartScene, so nowColor and nowCharaAmbient still match what was last
// sent.
void StageGroundSettings::EndScene() {
  SetColor(Color::White);
  SetUsualCharaAmbient(*this);
  if (RenderManager::isValid()) RenderManager::instance()->EnablePostProcess(false);
}

void StageGroundSettings::SetColor(const Color& color) {
  nowColor = color;
  GlobalSettings::SetStageColor(color.r, color.g, color.b, color.a);
}

void StageGroundSettings::SetCharaAmbient(const Color& color, bool force_emissive) {
  nowCharaAmbient = color;
  GlobalSettings::SetAmbientColor(color.r, color.g, color.b, color.a, force_emissive);
}

void StageGroundSettings::EnableFog(bool enable) {
  Kavik::ShaderSettings::SetEnableFog(enable);
}

// Half a turn about the up axis plus the offset in degrees: 0 gives 180, 30 gives 210.
engine::Quaternion StageGroundSettings::GetStageWinRotate() const {
  return engine::AngleAxis(float(winRotateOffset) + 180, engine::Up);
}

// Light on characters

void StageGroundSettings::ApplyShadowLight(const InGameQualitySettings::InGameOption* setting) {
  using ShadowType = InGameQualitySettings::InGameOption::ShadowType;
  // With no quality settings either, the pointer stays null and counts as not real time;
  // isRealTime being true therefore means that the resolution can be read.
  if (!setting && InGameQualitySettings::isValid()) setting = &InGameQualitySettings::instance()->setting();
  const bool isRealTime = setting && setting->shadowType == ShadowType::RealTime;
  if (charaLightComponent) {
    charaLightComponent->shadowResolution = isRealTime ? setting->shadowResolution : 0;
    charaLightComponent->shadowStrength = shadowLight.strength;
  }
  if (!StageGroundManager::isValid()) return;
  if (auto* panel = StageGroundManager::instance()->shadowCasterPanelRenderer.Get()) panel->SetEnabled(isRealTime);
}

// Keeps the angles as asked, without the limit, so that lifting the limit later brings them back.
void StageGroundSettings::SetCharaLightDir(const Vector3& angles) {
  charaLight.angles = angles;
  _SetCharaLightDir(angles);
}

// Takes a copy, since the limit may change the yaw. The vector sent points against the light's
// forward, towards where it comes from.
void StageGroundSettings::_SetCharaLightDir(Vector3 angles) const {
  if (!charaLightForceEnable && charaLightLimitInfo_.enable) angles.y = LimitYaw(angles.y);
  engine::GlobalProperties().SetVector(engine::Property<"_CharaLightDir">,
                                       {engine::FromEuler(angles) * -engine::Forward, 0});
}

// The nearest of the directions that are allowed; of two that are equally near the one clockwise.
float StageGroundSettings::LimitYaw(float yaw) const {
  const CharaLightLimitInfo& limit = charaLightLimitInfo_;
  // Without this an empty list would leave the start value of nearest, the largest float, to be
  // added to the yaw.
  if (limit.dirY.empty()) return yaw;
  float nearest = std::numeric_limits<float>::max();
  for (const float direction : limit.dirY) {
    // The 180 makes a direction of 0 shine against targetCharaDirY. With a target of 0 and dirY of
    // -30 and 30, the yaws 150 and 210 are allowed: 170 turns by -20 to 150, and 180, equally far
    // from both, goes to 210 in whichever order they are listed.
    const float turn = engine::DeltaAngle(yaw, limit.targetCharaDirY + direction + 180);
    const float more = std::abs(turn) - std::abs(nearest);
    if (more < 0 || (more == 0 && turn >= 0)) nearest = turn;
  }
  return yaw + nearest;
}

void StageGroundSettings::EnableCharaLightLimitAngleY(float target_chara_dir,
                                                      const CharaLightLimitSettings& limit_settings) {
  if (!limit_settings.enable) return DisableCharaLightLimitAngleY();
  // Sent again at once from the angles as asked, so a new limit does not start from a yaw that an
  // earlier one had moved.
  charaLightLimitInfo_ = {limit_settings.dirY, true, target_chara_dir};
  _SetCharaLightDir(charaLight.angles);
}

void StageGroundSettings::DisableCharaLightLimitAngleY() {
  charaLightLimitInfo_.enable = false;
  _SetCharaLightDir(charaLight.angles);
}

// The look of the picture

void StageGroundSettings::ApplyPostProcess() {
  if (!RenderManager::isValid()) return;
  RenderManager& render = *RenderManager::instance();
  const auto* option = InGameQualitySettings::isValid() ? &InGameQualitySettings::instance()->setting() : nullptr;
  if (option && option->overrideFXAA) option->ApplyFXAA();
  // Depth of field starts switched off, even if the stage overwrites it; UpdateDOF is what turns
  // it on.
  render.ChangeDepthOfField(false);
  render.SetBloomRadius(option ? option->bloomRadius : -1);
  if (overwriteBloom) {
    render.SetBloomParams(bloom.threshold, bloom.intensity, bloom.dynamicRangeScale, bloom.fxDynamicRangeScale);
    render.ChangeBloom(bloom.enabled);
  } else {
    render.ChangeBloomDefaultParams();
  }
}

// The values go out before the switch, so that the blur comes on with them; while it is off they
// are not sent.
void StageGroundSettings::UpdateDOF() {
  if (!RenderManager::isValid()) return;
  RenderManager& render = *RenderManager::instance();
  const bool isOn = overwriteDof && dof.enabled;
  if (isOn) {
    render.SetDepthOfFieldParams(dof.focusDistance, dof.linearMaxRate, dof.linearMaxExp, dof.exponential,
                                 dof.backBlurRate);
  }
  render.ChangeDepthOfField(isOn);
}

void StageGroundSettings::UpdateBloom(float time) {
  if (!RenderManager::isValid()) return;
  RenderManager& render = *RenderManager::instance();
  const bool isOn = overwriteBloom && bloom.enabled;
  if (isOn) {
    render.SetBloomParams(bloom.threshold, bloom.intensity, bloom.dynamicRangeScale, bloom.fxDynamicRangeScale);
  }
  render.ChangeBloom(isOn, time);
}
