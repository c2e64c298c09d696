/*
 * Owns the canvases of the UI and the parts that act on all of them: blockers, blurred screen,
 * cover and back screen. OnCreated builds these in the order of their dependence, and OnLateFrame
 * advances fades and long presses and watches the safe area. Each change of the canvas container
 * updates the blockers and then decides which canvases are drawn, from front to back. The system
 * blocker is shown while at least one of several independent reasons holds; the methods that
 * change a flag or the counter have it checked again.
 */
#include "ui/root/UISystemManager.h"

#include "core/utility/KavikUtility.h"
#include "engine/device/Clock.h"
#include "engine/draw/Camera.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/InputModule.h"
#include "engine/ui/widgets/Stretch.h"
#include "ui/images/RawImageEx.h"
#include "ui/input/DragArea.h"
#include "ui/input/InputArea.h"
#include "ui/root/CanvasScalerEx.h"
#include "ui/root/Monitor.h"
#include "ui/root/UITweenManager.h"
#include "ui/root/UIUtility.h"
#include "ui/widgets/LongDownableButton.h"
#include "ui/widgets/ScrollRectEx.h"

using engine::SceneObject;

COMPONENT_FIELDS(UISystemManager, canvasRoot, monitorSceneRoot, uiCamera)

void UISystemManager::OnCreated() {
  ComponentSingleton::OnCreated();
  ignoreUpdateBlocker = false;
  // Taken now, so that the first frame does not see the starting area as a change.
  lastSafeArea_ = GetSafeArea();

  eventSystem = engine::EventSystem::Current();
  if (!eventSystem) eventSystem = &UIUtility::CreateEventSystem(&Object());
  if (!uiCamera) {
    uiCamera = &UIUtility::CreateCameraObject("UICamera", &Object(), uiCameraDepth, engine::CameraClear::Color);
  }
  // The container comes before the blockers and the fader, because the fader takes its canvas from
  // it while it is constructed.
  canvasContainer = std::make_unique<CanvasContainer>();
  rendererList = std::make_unique<UIRendererList>(*this);
  effectScreen = std::make_unique<UIEffectScreen>(*this);
  if (!canvasRoot) canvasRoot = &SceneObject::Create("Canvases", &Object());
  if (!monitorSceneRoot) monitorSceneRoot = &SceneObject::Create("MonitorScenes", &Object());
  monitorSceneContainer = std::make_unique<MonitorSceneContainer>(*monitorSceneRoot);

  scaleFactor_ = canvasContainer->Get("scaleFactor", CanvasContainer::NoGroup, false, false);
  blockers = std::make_unique<UIBlockers>(*this);
  fader = std::make_unique<UIFader>(*this);
  // Connected last: the handler needs the blockers and the fader, which do not exist while the
  // canvases above are made.
  containerChanged_ = canvasContainer->onChanged.Connect({this, [this] { OnChangedCanvasContainer(); }});
}

void UISystemManager::OnTeardown() {
  ComponentSingleton::OnTeardown();
  // Lets the controller clear up while the fader still exists.
  fader->SetController(nullptr);
  containerChanged_.Disconnect();
  // These hooks and signals belong to the classes, not to this object, and would otherwise outlast
  // it.
  ButtonEx::ResetHooks();
  Monitor::onShow.DisconnectAll();
  Monitor::onHide.DisconnectAll();
  Monitor::onDisable.DisconnectAll();
  ScrollRectEx::ClearDrags();
}

void UISystemManager::OnLateFrame() {
  // Unscaled time keeps fades and long presses running while the game's own time is slowed or
  // stopped.
  const float dt = engine::Clock::Current().UnscaledFrameTime();
  blockers->FadeColor(dt);
  effectScreen->Fade(dt);
  fader->Update(dt);

  // Goes backwards, so that erasing an entry does not shift those still to be visited.
  for (size_t i = longDownButtons_.size(); i-- > 0;) {
    if (i >= longDownButtons_.size()) continue; // a long press may end others
    const auto button = longDownButtons_[i];
    if (button && (button->longDownTimer -= dt) > 0) continue;
    // Erased before the call, so that OnLongDown may register the button anew. With 0.05 s left
    // and a frame of 0.1 s the timer falls to -0.05 and the press is due. An entry whose button is
    // gone is dropped without a call.
    longDownButtons_.erase(longDownButtons_.begin() + i);
    if (button) button->OnLongDown();
  }

  if (const engine::Rect area = GetSafeArea(); area != lastSafeArea_) {
    lastSafeArea_ = area;
    OnSafeAreaChanged();
  }
}

void UISystemManager::OnAppPaused(bool paused) {
  if (!paused) return;
  // A finger lifted while the app is paused may never be reported, which would leave a button
  // pressed or a drag going on.
  ButtonEx::ClearDown();
  DragArea::ResetDraggingCurrent();
}

// Layers and input.

bool UISystemManager::IsUI(const SceneObject* object) {
  return object && (object->Get<engine::RectTransform>() || IsUILayer(object->Layer()));
}

bool UISystemManager::IsUILayer(int layer) {
  // While a dialog blurs what is below it, those canvases stand on the effected layer and are
  // still UI.
  return layer == UIUtility::uiLayer || (isEffectedLayerEnabled() && layer == instance()->effectScreen->effectedLayer);
}

void UISystemManager::ClearInputDatas() {
  if (!isValid() || !instance()->eventSystem) return;
  if (auto* module = instance()->eventSystem->Get<engine::InputModule>()) module->Clear();
}

float UISystemManager::canvasScaleFactor() const {
  return scaleFactor_.canvas->ScaleFactor();
}

engine::Rect UISystemManager::GetSafeArea() const {
  return UIUtility::safeArea();
}

void UISystemManager::SendSafeAreaChanged() {
  // Includes inactive objects, so that they fit the new area when they are shown later.
  for (ISafeAreaHandler* handler : Object().GetAllBelow<ISafeAreaHandler>(true)) handler->OnSafeAreaChanged();
}

void UISystemManager::RegistLongDownButton(LongDownableButton* button) {
  UnregistLongDownButton(button); // another finger begins anew
  if (button) longDownButtons_.push_back(button);
}

void UISystemManager::UnregistLongDownButton(LongDownableButton* button) {
  // Null matches the entries whose button is gone and so clears them out.
  std::erase_if(longDownButtons_, [&](const auto& registered) { return registered.Get() == button; });
}

// Canvases.

SceneObject& UISystemManager::InstantiateUI(const SceneObject& original, int sort_id, bool with_open,
                                            CanvasItem& item) {
  item = canvasContainer->Get(original, sort_id);
  SceneObject& copy = SceneObject::Clone(original, item.gameObject.Get());
  if (with_open) item.OpenUIInstant();
  return copy;
}

CanvasItem UISystemManager::AttachUI(SceneObject& object, int sort_id, bool with_open, bool need_blocker) {
  CanvasItem item = canvasContainer->Get(object, sort_id, nullptr, nullptr, need_blocker);
  // Keeps the object's local placement, so it lies in the new canvas as it lay in its old parent.
  object.SetParent(item.gameObject.Get(), engine::KeepPlacement::Local);
  if (with_open) item.OpenUIInstant();
  return item;
}

void UISystemManager::OnChangedCanvasContainer() {
  // The blockers go first, because the second step reads their sorting orders.
  UpdateBlockers(false);
  UpdateNoRenderingCanvases();
}

bool UISystemManager::HidesWhatIsBelow(const CanvasItem& item) const {
  if (item.canvas.Get() == fader->canvas.canvas.Get()) {
    // The cover hides only when it is complete and meant to stay. At an opacity of 0.98 the screen
    // below still shows through, and once the target is 0 it must be drawn again although the
    // opacity is still 1.
    return isFaderBackCanvasesNoRendering && fader->canvas.gameObject->IsActiveSelf() && fader->alpha.now == 1 &&
           fader->alpha.target == 1;
  }
  // Other canvases must ask for this themselves and be open, visible and fully opaque.
  return item.backCanvasesNoRendering && item.canvasGroup->IsInteractable() && item.canvasGroup->Alpha() == 1 &&
         item.visible();
}

void UISystemManager::UpdateNoRenderingCanvases() {
  // Can be called before OnCreated has made the fader.
  if (!fader) return;
  const bool wasBackScreenEnabled = backScreenCanvas.canvas && backScreenCanvas.canvas->IsEnabled();
  int cut = -1; // the order of the canvas that hides all below it
  canvasContainer->ForEachFromFront([&](const CanvasItem& item) {
    // A canvas with a motion playing stays as it is and cannot hide others meanwhile.
    if (UITweenManager::IsPlayingRequest(item.canvas.Get())) return true;
    // The first hiding canvas from the front makes the cut. With orders 30, 20 and 10, where 20
    // hides, 30 is drawn if it is interactable, 20 is drawn, and 10 is switched off.
    if (cut == -1 && HidesWhatIsBelow(item)) {
      item.canvas->SetEnabled(true);
      cut = item.SortingOrder();
    } else if (!(ignoreFaderBackCanvasesNoRendering && item.canvas.Get() == fader->canvas.canvas.Get())) {
      item.canvas->SetEnabled(cut == -1 && item.canvasGroup->IsInteractable());
    }
    return true;
  });
  for (const CanvasItem& blocker : {blockers->clear, blockers->color, blockers->effect}) {
    if (!blocker.canvas) continue;
    // The blocker directly below the hiding canvas is spared: with a cut of 20, one at 19 stays
    // and one at 18 is hidden.
    const bool isHidden = cut != -1 && blocker.SortingOrder() < cut - 1;
    blocker.canvas->SetEnabled(!isHidden && blocker.canvasGroup->IsInteractable());
  }
  // Listeners hear only of a real change, so the new state is the opposite of the old.
  if (backScreenCanvas.canvas && backScreenCanvas.canvas->IsEnabled() != wasBackScreenEnabled) {
    onBackScreenCanvasEnabledChange.Emit(!wasBackScreenEnabled);
  }
}

// The picture of the 3D scene.

void UISystemManager::CreateBackScreen(engine::Texture* texture, engine::Material* material, BackscreenMatchMode mode) {
  backScreenCanvas = canvasContainer->Get("BackScreen", 0, true, true);
  auto addImage = [&](SceneObject& object) {
    auto& image = object.Add<RawImageEx>();
    image.shaderType = UIMaterials::Type::Opaque;
    image.SetMaterial(material);
    return &image;
  };
  backScreenImage = addImage(*backScreenCanvas.gameObject);
  rendererList->Add(backScreenCanvas.canvas.Get());
  SceneObject& match = SceneObject::Create("MatchImage", backScreenCanvas.gameObject.Get());
  match.SetLayer(UIUtility::uiLayer);
  // This picture has the fixed size of the reference resolution and leaves the fitting to the
  // scaler, while the one on the canvas itself is for stretching.
  match.Add<engine::RectTransform>().SetSizeDelta(backScreenCanvas.scaler->referenceResolution);
  backScreenMatchImage = addImage(match);
  SetBackScreenTexture(texture, mode);
}

void UISystemManager::SetBackScreenTexture(engine::Texture* texture, BackscreenMatchMode mode) {
  if (!backScreenImage) return;
  const bool isStretched = mode == BackscreenMatchMode::Stretch;
  auto show = [texture](RawImageEx& image, bool isShown) {
    image.SetTexture(isShown ? texture : nullptr);
    image.SetEnabled(isShown);
  };
  // At most one of the two pictures holds the texture; the other lets go of it.
  show(*backScreenImage, texture && isStretched);
  show(*backScreenMatchImage, texture && !isStretched);
  backScreenCanvas.scaler->screenMatchMode =
      mode == BackscreenMatchMode::Shrink ? engine::ScreenMatchMode::Shrink : engine::ScreenMatchMode::Expand;
  // Only Stretch without a texture closes the back screen; the matching modes keep it open even
  // when there is nothing to show.
  const bool isShown = !isStretched || texture;
  backScreenCanvas.gameObject->SetActive(isShown);
  backScreenCanvas.SetOpenCloseInstant(isShown);
  // Comes last, since it reads the open state set just above.
  UpdateNoRenderingCanvases();
}

void UISystemManager::CreateMainInputArea() {
  if (backScreenCanvas.gameObject) backScreenCanvas.gameObject->Add<InputArea>().SetMain();
}

// The system blocker.

bool UISystemManager::IsEnableSystemBlocker() const {
  // One reason is enough: clearing a flag does not unblock while the counter is above 0 or a
  // motion is playing.
  return systemBlockerFlags_ != 0 || kavikSystemBlockerFlags_ != 0 || systemBlockerCounter_ > 0 ||
         UITweenManager::isPlayingRequest() || isEnableSystemBlockerInquiry();
}

void UISystemManager::UpdateSystemBlocker() {
  if (!isValid() || !instance()->blockers) return;
  instance()->blockers->system.gameObject->SetActive(instance()->IsEnableSystemBlocker());
}

void UISystemManager::SetSystemBlockerFlag(int id, bool is_on) {
  // A flag is a single bit, so one clearing ends it however often it was set; the counter needs
  // one Dec for each Inc.
  if (Kavik::Utility::SetBit(systemBlockerFlags_, id, is_on)) UpdateSystemBlocker();
}

void UISystemManager::SetKavikSystemBlockerFlag(KavikBlokcerFlag id, bool is_on) {
  if (Kavik::Utility::SetBit(kavikSystemBlockerFlags_, int(id), is_on)) UpdateSystemBlocker();
}

void UISystemManager::IncSystemBlockerCount() {
  systemBlockerCounter_++;
  UpdateSystemBlocker();
}

void UISystemManager::DecSystemBlockerCount() {
  // Never goes below 0, so a surplus release cannot cancel the next request: 0 stays 0, and the
  // next Inc makes 1.
  if (systemBlockerCounter_ > 0) systemBlockerCounter_--;
  UpdateSystemBlocker();
}

engine::Hold UISystemManager::HoldSystemBlocker() {
  IncSystemBlockerCount();
  // The matching release travels with the Hold, so the caller need not call Dec itself.
  return engine::Hold(engine::Callback<void()>(this, [this] { DecSystemBlockerCount(); }));
}

engine::Hold UISystemManager::HoldCover(bool is_instant) {
  // Counts as one request for the cover: with two holds it stays until both have let go.
  FadeOut(is_instant);
  return engine::Hold(engine::Callback<void()>(this, [this] { FadeIn(); }));
}

bool UISystemManager::isSystemBlocking() const {
  // Asks whether the blocker is really active, parents included, not whether there is a reason for
  // it. The answer is therefore as old as the last UpdateSystemBlocker.
  return blockers && blockers->system.gameObject && blockers->system.gameObject->IsActive();
}
