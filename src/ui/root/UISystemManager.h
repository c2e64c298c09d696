#pragma once

#include <memory>
#include <vector>

#include "core/math/MoveFloat.h"
#include "core/objects/ComponentSingleton.h"
#include "engine/base/Hold.h"
#include "ui/WidgetClasses.h"
#include "ui/root/CanvasContainer.h"
#include "ui/root/MonitorSceneContainer.h"
#include "ui/root/UIBlockers.h"
#include "ui/root/UIEffectScreen.h"
#include "ui/root/UIFader.h"
#include "ui/root/UIRendererList.h"

namespace engine {
class Camera;
class EventSystem;
} // namespace engine

// The root of all that is drawn on the screen and touched: the camera of the canvases and their pool, the blockers
// between them, the cover of the whole screen, the picture of the 3D scene at the bottom. Its time goes on while the
// game's stands still. The game's UIManager is the one that start-up adds.
class UISystemManager : public ComponentSingleton<UISystemManager> {
 public:
  enum class BackscreenMatchMode : int32_t { Stretch, Expand, Shrink };
  enum class KavikBlokcerFlag : int32_t { PageSystem };

  static constexpr int uiCameraDepth = 50;
  static constexpr int faderSortID = 16;
  static inline bool ignoreUpdateBlocker = false; // the blockers stay where they are

  engine::Ref<engine::EventSystem> eventSystem;
  std::unique_ptr<CanvasContainer> canvasContainer;
  std::unique_ptr<MonitorSceneContainer> monitorSceneContainer;
  std::unique_ptr<UIRendererList> rendererList;
  std::unique_ptr<UIBlockers> blockers;
  std::unique_ptr<UIFader> fader;
  std::unique_ptr<UIEffectScreen> effectScreen;
  engine::Ref<engine::SceneObject> canvasRoot;
  engine::Ref<engine::SceneObject> monitorSceneRoot;
  engine::Ref<engine::Camera> uiCamera;
  CanvasItem backScreenCanvas;
  engine::Ref<RawImageEx> backScreenImage;      // fills the screen
  engine::Ref<RawImageEx> backScreenMatchImage; // keeps the shape of what it shows
  engine::Signal<void(bool isEnabled)> onBackScreenCanvasEnabledChange;
  bool isFaderBackCanvasesNoRendering = true;
  bool ignoreFaderBackCanvasesNoRendering = false;

  static bool IsUI(const engine::SceneObject* object);
  static bool IsUILayer(int layer);
  static bool isEffectedLayerEnabled() { return isValid() && instance()->effectScreen->isEnabled(); }
  static void ClearInputDatas();
  float canvasScaleFactor() const;

  // A canvas with a copy of a template, or with an object that is there.
  engine::SceneObject& InstantiateUI(const engine::SceneObject& original, int sort_id, bool with_open,
                                     CanvasItem& item);
  CanvasItem AttachUI(engine::SceneObject& object, int sort_id, bool with_open, bool need_blocker = false);

  // The picture of the 3D scene, below everything else.
  void CreateBackScreen(engine::Texture* texture, engine::Material* material, BackscreenMatchMode mode);
  void SetBackScreenTexture(engine::Texture* texture, BackscreenMatchMode mode);
  // Makes gestures on the 3D scene of the touches that no widget takes.
  void CreateMainInputArea();

  // Their Late step counts down to the long press.
  void RegistLongDownButton(LongDownableButton* button);
  void UnregistLongDownButton(LongDownableButton* button);

  void SendSafeAreaChanged();
  virtual engine::Rect GetSafeArea() const;
  virtual void OnSafeAreaChanged() { SendSafeAreaChanged(); }

  // Blockers; see UIBlockers.
  void UpdateBlockers(bool is_update_cameras) { blockers->Update(is_update_cameras); }
  virtual int GetBlockerType(const CanvasItem& item) const { return int(item.blockerType); }
  virtual void OnEffectBlockerChanged(int /*old_order*/, int /*new_order*/) {}
  virtual bool IsEnableSystemBlocker() const;
  // Whoever else may want the screen to be blocked; asked whenever that is decided anew.
  static inline engine::Callback<bool()> isEnableSystemBlockerInquiry;
  static void UpdateSystemBlocker();
  void SetSystemBlockerFlag(int id, bool is_on);
  void SetKavikSystemBlockerFlag(KavikBlokcerFlag id, bool is_on);
  uint32_t GetSystemBlockerFlags() const { return systemBlockerFlags_; }
  void IncSystemBlockerCount();
  void DecSystemBlockerCount();
  engine::Hold HoldSystemBlocker();
  int GetSystemBlockerCounter() const { return systemBlockerCounter_; }
  bool isSystemBlocking() const;

  // The cover of the screen; see UIFader.
  void FadeOut(bool is_instant) { fader->FadeOut(0, is_instant); }
  void FadeOut(int fade_type, bool is_instant) { fader->FadeOut(fade_type, is_instant); }
  void FadeIn(int fade_type = 0) { fader->FadeIn(fade_type); }
  [[nodiscard]] engine::Hold HoldCover(bool is_instant = false); // covered as long as it is held
  void FadeOutStart() { fader->FadeOutStart(); }
  bool isFadeAnimPlaying() const { return fader->alpha.isMoving(); }
  bool isFadeOut() const { return fader->alpha.target == 1; }
  int fadeOutCount() const { return fader->count; }

  // Stops drawing what lies below an opaque canvas that fills the screen.
  void UpdateNoRenderingCanvases();
  virtual void OnChangedCanvasContainer();

  void OnCreated() override;
  void OnTeardown() override;
  void OnLateFrame() override;
  void OnAppPaused(bool paused) override;

  COMPONENT_CLASS(UISystemManager, ComponentSingleton<UISystemManager>)

 private:
  bool HidesWhatIsBelow(const CanvasItem& item) const;

  CanvasItem scaleFactor_;
  engine::Rect lastSafeArea_;
  std::vector<engine::Ref<LongDownableButton>> longDownButtons_;
  uint32_t systemBlockerFlags_ = 0;
  uint32_t kavikSystemBlockerFlags_ = 0;
  int systemBlockerCounter_ = 0;
  engine::Connection containerChanged_;
};
