#pragma once

#include <memory>
#include <string>

#include "engine/draw/Texture.h"
#include "engine/tasks/Task.h"
#include "ui/root/UISystemManager.h"

class AssetLoader;

// The root of the game's screens: what always lies above or below the pages, the look of the cover between them, and
// the start of the page system. Start-up adds it and waits for DoInitialize.
class UIManager : public UISystemManager {
 public:
  using TextureCallback = engine::Callback<void(std::shared_ptr<engine::Texture> texture)>;

  static constexpr engine::Color ClearColor{0.92f, 0.93f, 0.95f};
  static constexpr float dpiBase = 320; // a screen of that density has the scale 1

  // Null before start-up has made it.
  static engine::Ref<UIManager> instance() { return UISystemManager::instance().As<UIManager>(); }

  CanvasItem frontEffectCanvas; // for effects above the pages
  CanvasItem loadingCanvas;
  CanvasItem connectingCanvas;
  CanvasItem downloadBarCanvas;
  engine::Ref<engine::Camera> skitCamera; // of stories
  float screenRate = 1;
  int dragThreshould = 10; // in points of a screen of scale 1
  engine::Color fadeColor = ClearColor;
  float fadeSpeed = 4.5f;
  engine::Ref<engine::Texture> faderTexture;
  engine::Ref<RawImageEx> faderImage;

  engine::Task<> DoInitialize();
  void SetDragThreshold(int threshold);

  // Where a point of the world is seen, for markers on the back screen; z is its distance along the view.
  engine::Vector3 WorldToLocalScreenPoint(const engine::Camera& camera, const engine::Vector3& position,
                                          float renderer_scale) const;
  void ForceVisibleBackScreenCanvas();

  // One request for the cover less, without lifting it.
  void FadeInOnlyCount();
  void FadeOutWithSpeed(float speed);
  void FadeInWithSpeed(float speed);
  bool IsEnableSystemBlocker() const override;

  // Fetches a picture from the web; none when that fails.
  void LoadTextureFromURL(const std::string& url, const TextureCallback& callback);
  engine::Task<> DoLoadTextureFromURL(std::string url, TextureCallback callback);

  void OnCreated() override;
  void OnSafeAreaChanged() override;

 private:
  void OnFade(bool is_covered);
  void FitSize();
  static engine::Vector2 SizeOfEffectScreen();
  void ConnectSounds();
  void SetupBlockerButtonSE();
  void TakeScreenRate();

  engine::Connection faded_;
  engine::Connection buttonSounds_;
  engine::Connection sliderSounds_;

  COMPONENT_CLASS(UIManager, UISystemManager)
};
