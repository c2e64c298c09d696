#pragma once

#include <memory>
#include <string>

#include "core/objects/ComponentSingleton.h"
#include "engine/draw/Texture.h"
#include "engine/tasks/Task.h"

namespace engine {
class Camera;
}

// The root of all screens.
class UIManager : public ComponentSingleton<UIManager> {
 public:
  using TextureCallback = engine::Callback<void(std::shared_ptr<engine::Texture> texture)>;

  engine::Ref<engine::Camera> uiCamera; // draws the canvases

  // Fetches a picture from the web; none when that fails.
  void LoadTextureFromURL(const std::string& url, const TextureCallback& callback);
  engine::Task<void> DoLoadTextureFromURL(std::string url, TextureCallback callback);

  COMPONENT(UIManager, Component)
};
