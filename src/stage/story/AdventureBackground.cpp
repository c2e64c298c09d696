/*
 * Fades story backgrounds into each other with two renderers that swap roles. A change waits for
 * the one before it, loads its picture, optionally draws it through a sampling material into a
 * small texture, and fades it in over the old one. Only then are the old layer's picture and load
 * given up and the current index moved on.
 */
#include "stage/story/AdventureBackground.h"

#include <algorithm>

#include "assets/load/AssetLoader.h"
#include "core/math/MoveFloat.h"
#include "engine/device/Clock.h"
#include "engine/draw/CommandList.h"
#include "engine/draw/Property.h"
#include "ui/images/ImagePaths.h"

using engine::Property;

void AdventureBackground::OnFirstFrame() {
  for (const auto& renderer : renderers) renderer->SetEnabled(false);
}

void AdventureBackground::Change(int32_t image_id, float fade_time, int32_t effect_type,
                                 const engine::Callback<void()>& on_complete, bool is_wait_fade) {
  if (!loader_) loader_ = &Object().Add<AssetLoader>();
  StartTask(DoChange(image_id, fade_time, effect_type, on_complete, is_wait_fade));
}

engine::Task<> AdventureBackground::DoChange(int32_t image_id, float fade_time, int32_t effect_type,
                                             engine::Callback<void()> on_complete, bool is_wait_fade) {
  constexpr int kinds = 10;
  constexpr float strengthOfOne = 0.2f;
  // Changes share the two layers and the current index, so only one may run at a time.
  co_await engine::Until([this] { return !isBusy_; });
  const engine::ScopedValue busy(isBusy_, true);
  engine::Ref<AssetLoadObject> load =
      loader_->Load<engine::Texture>(LoadSupportUtility::GetBackGroundAssetPath(image_id));
  co_await loader_->Wait();
  // Without waiting for the fade, the caller hears as soon as loading ends. The exchange empties
  // the callback, so the call at the end does not run it a second time.
  if (!is_wait_fade) std::exchange(on_complete, {})();

  const size_t next = 1 - currentIndex_;
  if (renderers.size() < renderTextures_.size() || materials.empty()) co_return;
  effect_type = std::max(effect_type, 0);
  const size_t group = size_t(effect_type / kinds);
  // The tens choose the materials and the ones the strength: 23 means group 2 and 3 * 0.2 = 0.6. A
  // group that lacks either material falls back to 0 but keeps its strength.
  const size_t look = group < std::min(materials.size(), samplingMaterials.size()) ? group : 0;
  engine::Texture* picture = load ? load->GetAsset<engine::Texture>() : nullptr;
  engine::Material* sampling = look < samplingMaterials.size() ? samplingMaterials[look].Get() : nullptr;
  if (picture && sampling) {
    picture = Sample(*picture, *sampling, next);
    // The layer now shows the sampled copy, so the loaded picture can go before the fade.
    loader_->ReleaseAssetLoadObject(load);
  }

  engine::Renderer &before = *renderers[currentIndex_], &shown = *renderers[next];
  before.sortingOrder = -2;
  shown.sortingOrder = -1;
  shown.SetMaterial(materials[look].Get());
  shown.properties.SetTexture(Property<"_MainTex">, picture);
  shown.properties.SetFloat(Property<"_Pow">, float(effect_type % kinds) * strengthOfOne);
  // A fade of 0.5 seconds rises by 2 a second. Without a fade time alpha starts at its goal, which
  // also avoids dividing by zero.
  MoveFloat alpha{fade_time > 0 ? 0.0f : 1.0f, 1, fade_time > 0 ? 1 / fade_time : 0};
  // Set before the renderer is enabled, or the first frame could show the alpha left from this
  // layer's last turn.
  shown.properties.SetFloat(Property<"_BaseAlpha">, alpha.now);
  shown.SetEnabled(true);
  while (alpha.isMoving()) {
    co_await engine::NextFrame();
    shown.properties.SetFloat(Property<"_BaseAlpha">, alpha.Update(engine::Clock::Current().SmoothedFrameTime()));
  }
  before.SetEnabled(false);
  // The renderer lets go of the texture before the render texture behind it is destroyed.
  before.properties.SetTexture(Property<"_MainTex">, nullptr);
  renderTextures_[currentIndex_].reset();
  if (currentLoad_) loader_->ReleaseAssetLoadObject(currentLoad_);
  currentLoad_ = load;
  currentIndex_ = next;
  on_complete();
}

// Returns a texture that renderTextures_ owns; it lasts until that layer has been faded over and
// is reset. The copy is 256 by 256 whatever the picture's size.
engine::Texture* AdventureBackground::Sample(engine::Texture& picture, engine::Material& material, size_t layer) {
  constexpr int size = 256;
  auto& sampled = renderTextures_[layer];
  if (!sampled) {
    sampled =
        std::make_unique<engine::RenderTexture>(size, size, engine::TextureFormat::Rgba8, engine::DepthBuffer::No);
  }
  engine::CopyTexture(&picture, {sampled.get()}, &material);
  return sampled.get();
}
