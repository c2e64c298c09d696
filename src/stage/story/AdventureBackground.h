#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/draw/RenderTexture.h"
#include "engine/draw/Renderer.h"
#include "engine/tasks/Task.h"

class AssetLoader;
class AssetLoadObject;

// The pictures behind the people of a story: two layers, one of which fades in over the other.
class AdventureBackground : public engine::Component {
 public:
  std::vector<engine::Ref<engine::Renderer>> renderers;
  // For each group of effects; what is sampled first gives a picture without details.
  std::vector<engine::Ref<engine::Material>> materials, samplingMaterials;

  // effect_type: the group x 10 + how strong it is. The callback comes when the picture has been loaded, or after the
  // fade. Changes wait for one another.
  void Change(int32_t image_id, float fade_time, int32_t effect_type, const engine::Callback<void()>& on_complete,
              bool is_wait_fade);

  void OnFirstFrame() override;

  COMPONENT(AdventureBackground, engine::Component, renderers, materials, samplingMaterials)

 private:
  engine::Task<> DoChange(int32_t image_id, float fade_time, int32_t effect_type, engine::Callback<void()> on_complete,
                          bool is_wait_fade);
  engine::Texture* Sample(engine::Texture& picture, engine::Material& material, size_t layer);

  engine::Ref<AssetLoader> loader_;
  std::array<std::unique_ptr<engine::RenderTexture>, 2> renderTextures_; // of sampled pictures
  engine::Ref<AssetLoadObject> currentLoad_;
  size_t currentIndex_ = 0;
  bool isBusy_ = false;
};
