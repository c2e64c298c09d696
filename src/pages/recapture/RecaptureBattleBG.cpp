/*
 * Moves, fades and lights a layered picture of a town. ConvPos turns a requested view into a
 * position and a scale for a tween to reach; OnLateFrame advances the tweens, and SetPos applies
 * view and offset together to the layers and the common root. Fades and lights step towards
 * activeLayerIndex_ and litArea_, so a new request in mid-course just changes the goal. OnCreated
 * must come first, since the shader update uses both materials unchecked.
 */
#include "pages/recapture/RecaptureBattleBG.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "core/math/Curves.h"
#include "engine/device/Clock.h"
#include "engine/draw/Property.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/graphics/MeshGraphic.h"
#include "ui/images/RawImageEx.h"

using engine::Property, engine::Vector2, engine::Vector3, engine::Vector4;

DESCRIPTION_OF(RecaptureBattleBG::Area, viewPrms, image)
DESCRIPTION_OF(RecaptureBattleBG::Layer, canvasGroup, sceneObject, rootTransform, posTransform, mapImage)
COMPONENT_FIELDS(RecaptureBattleBG, areas, layers, gridAlphaAnimTime, gridOffsetAnimTime, gridUVOffset, viewOffsetScale,
                 rt_ScreenSizeModel, rt_MapMaxSizeModel, rt_MapMinSizeModel, rt_PosCommon, rt_EffectRoot)

namespace {

// A missing rectangle counts as 1 by 1, so ConvPos can still divide by its height.
Vector2 SizeOf(const engine::Ref<engine::RectTransform>& rectangle) {
  return rectangle ? rectangle->Size() : Vector2(1);
}

void SetMaterial(const engine::Ref<engine::Graphic>& image, engine::Material* material) {
  if (auto* drawn = image ? image->As<engine::MeshGraphic>() : nullptr) drawn->SetMaterial(material);
}

} // namespace

// One material serves all layers and another all lights, so UpdateShaderProperties sets each value
// just once.
void RecaptureBattleBG::OnCreated() {
  mapMaterial_ = std::make_unique<engine::Material>("Quorin/UI/TownMap");
  highlightMaterial_ = std::make_unique<engine::Material>("Quorin/UI/TownPlace");
  for (const Layer& layer : layers) {
    if (layer.mapImage) layer.mapImage->SetMaterial(mapMaterial_.get());
  }
  for (const Area& area : areas) {
    SetMaterial(area.image, highlightMaterial_.get());
    if (area.image) area.image->SetColor({1, 1, 1, 0});
  }
}

// The images were given plain pointers to materials that this component owns, so they let go of
// them before the materials are destroyed.
void RecaptureBattleBG::OnTeardown() {
  for (const Layer& layer : layers) {
    if (layer.mapImage) layer.mapImage->SetMaterial(nullptr);
  }
  for (const Area& area : areas) SetMaterial(area.image, nullptr);
}

void RecaptureBattleBG::OnFirstFrame() {
  if (!hasView_) SetView({0.5f, 0.5f, 0}, Normal, 0, false);
}

// The view

Vector3 RecaptureBattleBG::ConvPos(const View& pos, bool clamp, bool whole_view) const {
  const Vector2 screen = SizeOf(rt_ScreenSizeModel), least = SizeOf(rt_MapMinSizeModel);
  // A whole view ignores pos.z and fits the height without enlarging: a screen of 900 against a
  // model of 1200 gives 0.75, one of 1500 gives 1.
  const float scale = !whole_view ? pos.z : std::min(screen.y / least.y, 1.0f);
  // The middle, 0.5, needs no shift; x = 0.75 on a map 2000 wide at scale 0.5 gives -0.25 * 2000 *
  // 0.5 = -250.
  Vector2 place = -(Vector2(pos) - 0.5f) * SizeOf(rt_MapMaxSizeModel) * scale;
  if (clamp) {
    // The absolute value keeps the lower bound below the upper one, whichever of screen and map is
    // larger: 1000 against 1400 allows -200 to 200.
    const Vector2 gap = glm::abs(screen - least * scale) / 2.0f;
    place = glm::clamp(place, -gap, gap);
  }
  return {place, scale};
}

void RecaptureBattleBG::SetView(const View& prms, int32_t layer_idx, float time, bool clamp) {
  // The first view has nothing to move from, so the time is dropped for its layer too.
  if (!std::exchange(hasView_, true)) time = 0;
  wholeView_ = prms.z <= 0;
  const Vector3 target = ConvPos(prms, clamp, wholeView_);
  // Only the whole town follows viewOffset_; for a closer view the offset runs back to 0.
  const Vector3 offset(wholeView_ ? viewOffset_ : Vector2(0), 0);
  if (time <= 0) {
    viewMoveTween_.Stop();
    viewMoveTween_.value = target;
  } else {
    viewMoveTween_.Play(viewMoveTween_.value, target, time, 0, &Curves::easeInOut());
  }
  viewOffsetTween_.Play(viewOffsetTween_.value, offset, time > 0 ? time : 0.1f);
  SetPos();
  SetLayer(layer_idx, time);
}

// An index out of range falls back to area 0, which also puts the light out, as 0 in litArea_
// means none. Without areas not even the layer changes.
void RecaptureBattleBG::SetAreaView(int32_t index, bool need_highlight, int32_t layer_idx, float move_time) {
  if (areas.empty()) return;
  const int32_t area = index > 0 && size_t(index) < areas.size() ? index : 0;
  SetView(areas[size_t(area)].viewPrms, layer_idx, move_time, false);
  litArea_ = need_highlight ? area : 0;
}

void RecaptureBattleBG::SetViewOffset(const Vector2& offset) {
  // Kept in a closer view too, so that the next whole view starts from the latest offset.
  viewOffset_ = offset * viewOffsetScale;
  if (!wholeView_) return;
  if (viewOffsetTween_.isPlaying()) {
    // The running tween gets a new goal instead of a restart, so steady input doesn't keep setting
    // it back.
    viewOffsetTween_.to = Vector3(viewOffset_, 0);
  } else if (viewOffsetTween_.value.Vector2() != viewOffset_) {
    viewOffsetTween_.value = Vector3(viewOffset_, 0);
    SetPos();
  }
}

void RecaptureBattleBG::SetPos() {
  const Vector3 view = viewMoveTween_.value.Vector3();
  const Vector2 offset = viewOffsetTween_.value.Vector2();
  const auto place = [&](const engine::Ref<engine::RectTransform>& rectangle) {
    if (!rectangle) return;
    rectangle->Object().SetLocalScale(Vector3(view.z));
    // The two axes take the offset with opposite signs: (15, 15) moves x by -15 and y by +15.
    rectangle->SetAnchoredPosition({view.x - offset.x, view.y + offset.y});
  };
  for (const Layer& layer : layers) place(layer.posTransform);
  place(rt_PosCommon);
}

// Day, evening and night

void RecaptureBattleBG::SetLayer(int32_t idx, float time) {
  // Asking for the current layer again leaves a running fade and its speed alone.
  if (idx == activeLayerIndex_ || idx < 0 || size_t(idx) >= layers.size()) return;
  const bool isCovered = idx < std::exchange(activeLayerIndex_, idx); // it is seen as the others go
  layerChangeSpeed_ = time > 0 ? 1 / time : 0;
  const Layer& shown = layers[size_t(idx)];
  if (!shown.sceneObject || !shown.canvasGroup) return;
  // A layer that is still active keeps its alpha, so a fade can turn back midway. A hidden one
  // starts at 0 if it fades in on top, or at 1 if it lies under the old one.
  if (!shown.sceneObject->IsActiveSelf()) shown.canvasGroup->SetAlpha(time > 0 && !isCovered ? 0 : 1);
  shown.sceneObject->SetActive(true);
  // At speed 0 OnLateFrame doesn't call UpdateLayers, so the change is settled here in one full
  // step.
  if (time <= 0) UpdateLayers(0);
}

// From the top one down: those above the new one fade, those below it stay until it covers them.
void RecaptureBattleBG::UpdateLayers(float dt) {
  const float step = layerChangeSpeed_ > 0 ? layerChangeSpeed_ * dt : 1;
  bool isCovered = false;
  for (int32_t i = int32_t(layers.size()) - 1; i >= 0; i--) {
    const Layer& layer = layers[size_t(i)];
    if (!layer.sceneObject || !layer.canvasGroup) continue;
    float alpha = layer.canvasGroup->Alpha();
    if (i >= activeLayerIndex_) {
      alpha = engine::MoveTowards(alpha, i == activeLayerIndex_ ? 1.0f : 0.0f, step);
      layer.canvasGroup->SetAlpha(alpha);
    }
    // The active layer stays on even at alpha 0, or it could never fade in. isCovered is set only
    // after this, so it hides the layers below and not the active one itself.
    layer.sceneObject->SetActive(i == activeLayerIndex_ || (!isCovered && alpha > 0));
    isCovered |= i == activeLayerIndex_ && alpha >= 1;
  }
}

void RecaptureBattleBG::UpdateLights(float dt) {
  constexpr float speed = 2;
  // Starts at 1 because area 0 has no light of its own; at speed 2 a light takes half a second.
  for (size_t i = 1; i < areas.size(); i++) {
    const auto& image = areas[i].image;
    if (!image) continue;
    const float before = image->GetColor().a, target = int32_t(i) == litArea_ ? 1.0f : 0.0f;
    if (before != target) image->SetColor({1, 1, 1, engine::MoveTowards(before, target, speed * dt)});
  }
}

void RecaptureBattleBG::OnLateFrame() {
  UpdateShaderProperties();
  const float dt = engine::Clock::Current().FrameTime();
  if (viewMoveTween_.isPlaying() || viewOffsetTween_.isPlaying()) {
    viewMoveTween_.Update(dt);
    viewOffsetTween_.Update(dt);
    SetPos();
  }
  if (layerChangeSpeed_ > 0) UpdateLayers(dt);
  UpdateLights(dt);
}

// Three colours come and go one after the other, and their grids turn in small circles.
void RecaptureBattleBG::UpdateShaderProperties() {
  const double now = engine::Clock::Current().GameTime();
  const auto wave = [](double turns) { return float(std::sin(2 * std::numbers::pi * turns)); };
  const auto circle = [&](double phase) {
    // Both animation times are divisors and must not be 0.
    const double turns = now / gridOffsetAnimTime + phase;
    // A quarter turn ahead, the sine is a cosine, so the pair runs round a circle with radius
    // gridUVOffset.
    return Vector2(wave(turns), wave(turns + 0.25)) * gridUVOffset;
  };
  constexpr double third = 1 / 3.0;
  const double turns = now / gridAlphaAnimTime;
  // Brings the waves from -1..1 to 0..1. A third of a turn apart, they add up to 1.5 at any time.
  const Vector3 strength = Vector3(wave(turns), wave(turns + third), wave(turns + 2 * third)) * 0.5f + 0.5f;
  mapMaterial_->SetVector(Property<"_Params">, Vector4(strength, 0));
  mapMaterial_->SetVector(Property<"_Params2">, Vector4(circle(0), circle(third)));
  mapMaterial_->SetVector(Property<"_Params3">, Vector4(circle(2 * third), 0, 0));
  constexpr double breath = 3;
  // Swings between 0.55 and 0.9 once in three seconds.
  highlightMaterial_->SetFloat(Property<"_Alpha">, 0.725f + 0.175f * wave(now / breath));
}
