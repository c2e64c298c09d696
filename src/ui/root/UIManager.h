#pragma once

#include <memory>
#include <string>

#include "engine/draw/Texture.h"
#include "engine/tasks/Task.h"
#include "ui/root/UISystemManager.h"

// The root of all screens.
class UIManager : public UISystemManager {
 public:
  static engine::Ref<UIManager> instance() { return UISystemManager::instance().As<UIManager>(); }

  using TextureCallback = engine::Callback<void(std::shared_ptr<engine::Texture> texture)>;

  // Fetches a picture from the web; none when that fails.
  void LoadTextureFromURL(const std::string& url, const TextureCallback& callback);
  engine::Task<void> DoLoadTextureFromURL(std::string url, TextureCallback callback);

  COMPONENT(UIManager, UISystemManager)
};
