/*
 * Draws the canvases behind an effect target into a texture, which a canvas of its own shows as an
 * image. UpdateCanvasCameras shares the canvases out between the front camera and the effect
 * camera, and the scalers follow through the static camera and size in CanvasScalerEx. When the
 * fade out ends, Fade asks the manager for a blocker update that includes the cameras, which
 * brings the canvases back to the front.
 */
#include "ui/root/UIEffectScreen.h"

#include "engine/draw/Camera.h"
#include "ui/images/RawImageEx.h"
#include "ui/root/CanvasScalerEx.h"
#include "ui/root/UISystemManager.h"
#include "ui/root/UIUtility.h"

UIEffectScreen::~UIEffectScreen() {
  blur.reset(); // it draws into the texture
}

void UIEffectScreen::Create(int width, int height, engine::Material* material, int layer) {
  UIBlockers& blockers = *manager_.blockers;
  // Camera, canvas and sheet are made once; a further call renews the texture and the material.
  if (!blockers.effect.canvas) blockers.effect = blockers.Make("EffectBlocker");
  texture = std::make_unique<engine::RenderTexture>(width, height);
  texture->SetName("UIEffectScreen");
  if (!camera) {
    camera = &UIUtility::CreateCameraObject("EffectCamera", &manager_.Object(), UISystemManager::uiCameraDepth - 1,
                                            engine::CameraClear::Color);
    camera->Object().SetActive(false);
  }
  camera->target = texture.get();
  // The scalers compare a canvas's camera with this one, so it and the size must be set before
  // canvases are moved over.
  CanvasScalerEx::effectCamera = camera;
  CanvasScalerEx::effectScreenSize = texture->Size();
  if (!canvas.canvas) {
    canvas = manager_.canvasContainer->Get("EffectScreen", CanvasContainer::NoGroup, true, true);
    canvas.canvas->SetPlaneDistance(camera->farPlane);
    canvas.gameObject->SetActive(false);
    image = &canvas.gameObject->Add<RawImageEx>();
    image->shaderType = UIMaterials::Type::Opaque;
  }
  image->SetTexture(texture.get());
  image->SetMaterial(material);
  // Without a layer, or when already enabled, the layers and the renderer list stay as they are.
  if (isEnabled() || layer == -1) return;
  effectedLayer = layer;
  camera->layers = 1u << layer;
  manager_.rendererList->Add(manager_.backScreenCanvas.canvas.Get());
  manager_.rendererList->Add(blockers.color.canvas.Get());
  manager_.rendererList->Add(manager_.fader->canvas.canvas.Get());
}

void UIEffectScreen::Resize(const engine::Vector2& size) {
  if (!texture) return;
  texture->Resize(int(size.x), int(size.y));
  // Taken from the texture, whose whole pixels may differ from the size asked for.
  CanvasScalerEx::effectScreenSize = texture->Size();
  if (blur) blur->Refresh();
}

void UIEffectScreen::SetEffectedLayer(engine::SceneObject& object, int sorting_order) const {
  // Objects on other layers keep them, which leaves hidden canvases hidden.
  if (!isEnabled() || (object.Layer() != UIUtility::uiLayer && object.Layer() != effectedLayer)) return;
  const CanvasItem& blocker = manager_.blockers->effect;
  // Uses the effect sheet's present order, so the sheet has to be placed before this is called.
  const bool isBelow = blocker.gameObject->IsActiveSelf() && sorting_order < blocker.SortingOrder();
  object.SetLayerDeep(isBelow ? effectedLayer : UIUtility::uiLayer);
}

bool UIEffectScreen::SetCanvasCamera(const CanvasItem& item, engine::Camera* camera) {
  if (!item.canvas || item.canvas->GetCamera() == camera) return false;
  item.canvas->SetCamera(camera);
  // The scale depends on which camera the canvas has, so it is worked out again at once.
  if (item.scaler) item.scaler->ForceUpdate();
  return true;
}

void UIEffectScreen::UpdateCanvasCameras(const UIBlockers::Targets& targets) {
  if (!isEnabled()) return;
  const auto& [clearTarget, colorTarget, effectTarget] = targets;
  engine::Camera* const front = manager_.uiCamera.Get();
  engine::Camera* current = front;
  bool isChanged = false;
  manager_.canvasContainer->ForEachFromFront([&](const CanvasItem& item) {
    isChanged |= SetCanvasCamera(item, current);
    // Switched after the target itself has its camera: with canvases at 30, 20 and 10 and the
    // target at 20, only the one at 10 goes to the effect camera. Without a target all get the
    // front camera.
    if (effectTarget && item.canvas == effectTarget) current = camera.Get();
    return true;
  });
  // A blocker is drawn with the canvas that it was placed for.
  auto follow = [&](const CanvasItem& blocker, const engine::Ref<engine::Canvas>& target) {
    // Reads the target's camera, so it must run after the walk has settled it.
    isChanged |= SetCanvasCamera(blocker, target ? target->GetCamera() : front);
  };
  UIBlockers& blockers = *manager_.blockers;
  follow(blockers.clear, clearTarget);
  follow(blockers.color, colorTarget);
  SetEffectedLayer(*blockers.color.gameObject, blockers.color.SortingOrder());
  if (effectTarget) follow(blockers.effect, effectTarget);
  camera->Object().SetActive(bool(effectTarget));
  canvas.gameObject->SetActive(bool(effectTarget));
  // Renderers are updated once, after all moves, and only if some canvas changed its camera.
  if (isChanged) manager_.rendererList->UpdateRenderers();
}

void UIEffectScreen::Fade(float dt) {
  if (!blur || !fade.isMoving()) return;
  blur->SetRate(fade.Update(dt));
  // The canvases return to the front camera only when the blur is gone.
  if (!fade.isMoving() && fade.target == 0) manager_.UpdateBlockers(true);
}
