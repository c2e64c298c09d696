/*
 * Picks the settings entry whose hours cover the server's hour and gives its look to the stage:
 * lut, ambient colour, matcap, fog, materials and active objects. OnFrame compares that entry with
 * nowTimeZoneIndex about once a second; a difference leads to Apply, either at once or in the
 * DoChange task, which hides the switch behind a cover that fades in and out. Apply sets
 * nowTimeZoneIndex, so during the fade out the old entry still counts.
 */
#include "stage/scene/RoomStageTimeZone.h"

#include <algorithm>

#include "data/time/SvTime.h"
#include "engine/device/Clock.h"
#include "settings/GlobalSettings.h"
#include "stage/model/CharaModel.h"
#include "stage/scene/StageShaderSettings.h"
#include "ui/root/Blocker.h"
#include "ui/root/UISystemManager.h"

COMPONENT_FIELDS(RoomStageTimeZone, settings)

using engine::SceneObject;

int RoomStageTimeZone::Settings::HourToIndex() const {
  return HourToIndex(SvTime::Now().Hour());
}

int RoomStageTimeZone::Settings::HourToIndex(int hour) const {
  const auto covers = [hour](const Data& data) {
    if (data.hour.size() < 2) return false;
    const int from = data.hour[0], to = data.hour[1];
    // From 22 to 5 the second form holds: 23 passes by 22 <= 23, 3 by 3 < 5, and 12 by neither.
    // From 6 to 10, hour 10 is already out.
    return from < to ? from <= hour && hour < to : from <= hour || hour < to;
  };
  // Where entries overlap, the first in the list wins.
  const auto found = std::ranges::find_if(datas, covers);
  return found == datas.end() ? -1 : int(found - datas.begin());
}

engine::Texture* RoomStageTimeZone::GetNowMatcapTex() const {
  const auto index = size_t(nowTimeZoneIndex);
  return index < settings.datas.size() ? settings.datas[index].charaMatcapTex.Get() : nullptr;
}

void RoomStageTimeZone::Apply(int index) {
  // HourToIndex gives -1 when no entry fits; the look then stays as it is.
  if (index < 0 || size_t(index) >= settings.datas.size()) return;
  nowTimeZoneIndex = index;
  const Data& data = settings.datas[size_t(index)];
  if (const auto shaders = StageShaderSettings::instance()) {
    shaders->lut.tex = data.lut;
    shaders->lut.Apply();
  }
  const engine::Color& color = data.charaColor;
  const bool isSet = color.r != 0 || color.g != 0 || color.b != 0 || color.a != 0;
  const engine::Color light = isSet ? color : engine::Color::White;
  GlobalSettings::SetAmbientColor(light.r, light.g, light.b, light.a);
  CharaModel::ReplaceMatcapTexAll(data.charaMatcapTex.Get());
  Kavik::ShaderSettings::SetEnableFog(true);
  Kavik::ShaderSettings::SetFog(data.fog);
  ReplaceMaterials(size_t(index));
  for (const SceneObjectActivity& activity : data.sceneObjectActivities) {
    if (activity.sceneObject) activity.sceneObject->SetActive(activity.isActive);
  }
}

void RoomStageTimeZone::ReplaceMaterials(size_t index) {
  for (const MaterialReplacements& one : settings.datas[index].materialReplacements) {
    // A negative index becomes a huge one here and fails the size check.
    const auto part = size_t(one.subMeshIndex);
    if (one.renderer && one.material && part < one.renderer->materials.size()) {
      one.renderer->materials[part] = one.material;
    }
  }
  if (!settings.stageSettings) return;
  for (engine::Renderer* renderer : settings.stageSettings->Object().GetAllBelow<engine::Renderer>(true)) {
    if (renderer->materials.empty()) continue;
    for (const auto& [materials] : settings.materialReplacements2) {
      if (std::ranges::find(materials, renderer->materials[0]) == materials.end()) continue;
      // A list too short for this time falls back to its first material. The break keeps a later
      // list from matching the material just put in.
      renderer->materials[0] = materials[index < materials.size() ? index : 0];
      break;
    }
  }
}

void RoomStageTimeZone::OnFrame() {
  const double now = engine::Clock::Current().GameTime();
  if (now < checkTime_) return;
  checkTime_ = now + 1;
  const int index = settings.HourToIndex();
  // While a change runs, no second one starts; a later check finds what is still different.
  if (index < 0 || index == nowTimeZoneIndex || coChange_) return;
  if ((settings.fadeOutTime <= 0 && settings.fadeInTime <= 0) || !UISystemManager::isValid()) {
    Apply(index);
  } else {
    coChange_ = StartTask(DoChange(index));
  }
}

engine::Task<> RoomStageTimeZone::DoChange(int index) {
  if (index < 0 || size_t(index) >= settings.datas.size()) co_return;
  if (!fader_) {
    SceneObject& object =
        SceneObject::Create("RoomStageTimeZoneFader", UISystemManager::instance()->backScreenCanvas.gameObject.Get());
    auto& place = object.Add<engine::RectTransform>();
    place.SetAnchors({0, 0}, {1, 1});
    place.SetSizeDelta({0, 0});
    fader_ = &object.Add<Blocker>();
    fader_->raycastTarget = false;
  }
  fader_->SetColor(settings.datas[size_t(index)].fadeColor);
  co_await Fade(0, 1, settings.fadeOutTime);
  Apply(index);
  if (settings.fadeInTime > 0) {
    for (int i = 0; i < 2; i++) co_await engine::NextFrame(); // until the new look is drawn
  }
  co_await Fade(1, 0, settings.fadeInTime);
}

engine::Task<> RoomStageTimeZone::Fade(float from, float to, float seconds) {
  // With 2 seconds, 0.5 passed gives a share of 0.25. With none the share is 1 at once, and no
  // frame is waited for.
  for (float passed = 0;; passed += engine::Clock::Current().FrameTime()) {
    if (!fader_) co_return; // the room is gone
    const float share = seconds > 0 ? std::min(passed / seconds, 1.0f) : 1;
    engine::Color color = fader_->GetColor();
    color.a = from + (to - from) * share;
    fader_->SetColor(color);
    if (share >= 1) co_return;
    co_await engine::NextFrame();
  }
}

void RoomStageTimeZone::OnTeardown() {
  ComponentSingleton::OnTeardown();
  // The cover hangs under the canvas of UISystemManager, not under this object, so it has to be
  // destroyed here.
  if (Blocker* fader = fader_.Get()) engine::Destroy(&fader->Object());
  fader_ = nullptr;
}
