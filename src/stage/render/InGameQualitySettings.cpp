/*
 * Turns a quality level into settings of the renderer, the reflections, the shaders and the clock.
 * A level number is first resolved to an InGameOption, whose values are then handed to the
 * managers that exist at that moment. ApplySceneSettings is the full sequence for a scene:
 * textures first, then frame rate, then effects, because making the textures switches the main
 * effects off. ResetSetting takes the textures away again.
 */
#include "stage/render/InGameQualitySettings.h"

#include <algorithm>

#include "engine/device/Clock.h"
#include "engine/draw/Properties.h"
#include "settings/GlobalSettings.h"
#include "stage/render/RenderManager.h"
#include "stage/scene/SinglePlanarReflection.h"
#include "stage/scene/StageGroundManager.h"
#include "stage/scene/StageGroundSettings.h"
#include "stage/story/AdventureFacade.h"
#include "ui/navigation/PageBase.h"
#include "ui/navigation/PageContext.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UIManager.h"

namespace {

// Some pages show something else with another level.
void TellPages() {
  if (!PageManager::isValid() || !PageManager::instance()->normalContext) return;
  for (const PageHierarchy::Data* data : PageManager::instance()->normalContext->hierarchy.dataList.datas) {
    PageBase* page = data->page.Get();
    if (!page || !page->Object().IsActive() || page->isBusy()) continue;
    if (page->Name().find("LimitedPvpTop") != std::string::npos) page->PostEvent("ChangeInGameQuality");
  }
}

} // namespace

// -1 means the level in force here but the lowest level in GetSettings, so a caller of the Apply
// methods cannot ask for the lowest by number; it applies only when the player's option itself is
// -1.
const InGameQualitySettings::InGameOption& InGameQualitySettings::LevelOf(int32_t quality) const {
  return quality < 0 ? setting() : GetSettings(quality);
}

const InGameQualitySettings::InGameOption& InGameQualitySettings::setting() const {
  return GetSettings(GlobalSettings::Current().option.quality());
}

const InGameQualitySettings::InGameOption& InGameQualitySettings::GetSettings(int32_t quality) const {
  switch (quality) {
    case 2:
      return high;
    case 0:
      return low;
    case -1:
      return lowest;
    default:
      return middle;
  }
}

void InGameQualitySettings::ApplySetting(int32_t quality) {
  const InGameOption& option = LevelOf(quality);
  using Kavik::SinglePlanarReflection;
  // Reflections and the shader keyword need no RenderManager, so they are set before the first
  // early return.
  SinglePlanarReflection::isEnabled = option.planarReflectionResolution > 0;
  if (SinglePlanarReflection::isEnabled) SinglePlanarReflection::SetRenderTexSize(option.planarReflectionResolution);
  SetIsQualityLow(option.enableQualityLowKeyword);
  if (!RenderManager::isValid()) return;
  RenderManager& render = *RenderManager::instance();
  render.InitializeRender(option.screenSize);
  if (!UISystemManager::isValid()) return;
  // InitializeRender has just replaced the texture, so the back screen must be given the new one;
  // the one it had before is destroyed.
  UISystemManager::instance()->SetBackScreenTexture(render.renderTex(), UISystemManager::BackscreenMatchMode::Stretch);
  TellPages();
}

void InGameQualitySettings::ApplyPostProcess(int32_t quality) {
  const InGameOption& option = LevelOf(quality);
  // Without the override the edge smoothing chosen by the stage stays as it is, while the bloom
  // radius comes from the level either way.
  if (option.overrideFXAA) option.ApplyFXAA();
  option.ApplyBloom();
}

void InGameQualitySettings::ApplySceneSettings() {
  ApplySetting();
  ApplyFPS();
  if (!RenderManager::isValid()) return;
  RenderManager& render = *RenderManager::instance();
  // Has to follow ApplySetting, since InitializeRender ends with FXAA, bloom and depth of field
  // switched off.
  setting().ApplyFXAA();
  render.ChangeDepthOfField(false);
  const ScreenPostProcessDefaultParams::Bloom& usual = render.defaultParams.bloom;
  // Threshold and intensity return to the usual values here; the radius, and whether bloom shows
  // at all, come from the level in the next call.
  render.SetBloomParams(usual.threshold, usual.intensity, usual.fxDynamicRangeScale);
  setting().ApplyBloom();
}

void InGameQualitySettings::ResetSetting() {
  if (RenderManager::isValid()) RenderManager::instance()->ClearRenderTexture();
  if (const auto ui = UIManager::instance()) {
    ui->SetBackScreenTexture(nullptr, UISystemManager::BackscreenMatchMode::Stretch);
    ui->ForceVisibleBackScreenCanvas();
  }
  // The 2D rate comes back only if neither a stage with scene settings nor an adventure is present
  // by now.
  ApplyFPS();
}

void InGameQualitySettings::InGameOption::ApplyFXAA() const {
  if (!RenderManager::isValid()) return;
  RenderManager& render = *RenderManager::instance();
  if (enableFXAA && FXAAQuality != AAQuality::None) {
    // None takes the value 0, so the presets start one lower: Default is 3 and becomes preset 2.
    const int preset = std::clamp(int(FXAAQuality) - 1, 0, int(camera_effect::FxaaQuality::ExtremeQuality));
    render.SetFXAAQuality(camera_effect::FxaaQuality(preset));
  }
  // With FXAA enabled but its quality None, the effect is switched on with the preset it already
  // had.
  render.ChangeFXAA(enableFXAA);
}

void InGameQualitySettings::InGameOption::ApplyBloom() const {
  if (!RenderManager::isValid()) return;
  RenderManager::instance()->SetBloomRadius(bloomRadius);
  // The switch comes after the radius because values are taken up only when their effect is
  // switched or changed.
  RenderManager::instance()->ChangeBloom(bloomRadius > 0);
}

void InGameQualitySettings::ApplyFPS() {
  const bool isStageShown = StageGroundManager::isValid() && StageGroundManager::instance()->sceneSettings;
  int32_t rate = fpsValues.fps2D;
  if (isStageShown || AdventureFacade::isValid()) {
    const int32_t chosen = GlobalSettings::Current().option.graphicQuorinFPS;
    // With the default values a choice of 2 gives 60, 0 gives 30 and any other number 45.
    rate = chosen == 2 ? fpsValues.fps3DHigh : chosen == 0 ? fpsValues.fps3DLow : fpsValues.fps3DMiddle;
  }
  engine::Clock::Current().SetTargetFrameRate(std::max(rate, 1));
}

bool InGameQualitySettings::isQualityLow() {
  return engine::GlobalKeywords().Has(engine::PropertyId(shaderKeyword_QualityLow));
}

void InGameQualitySettings::SetIsQualityLow(bool is_low) {
  engine::GlobalKeywords().Set(engine::PropertyId(shaderKeyword_QualityLow), is_low);
}
