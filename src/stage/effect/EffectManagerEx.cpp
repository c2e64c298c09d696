/*
 * Extends the effect manager with templates that are handed over directly or loaded with other
 * flags, with effects placed on canvases, and with copies made before they are needed. Each way of
 * bringing a template goes through Open, so a name that is there or on its way isn't loaded twice.
 */
#include "stage/effect/EffectManagerEx.h"

#include "assets/load/AssetLoadManager.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "ui/root/UISystemManager.h"

using engine::Ref;
using engine::SceneObject;

COMPONENT_FIELDS(EffectManagerEx)

// Templates

void EffectManagerEx::OnLoadComplate() {
  // The base registers the template first, so its parts already find an EffectCtrl on it when they
  // are told.
  EffectManager::OnLoadComplate();
  if (auto* effect = AssetLoadManager::current->GetAsset<SceneObject>()) TellLoaded(*effect);
}

void EffectManagerEx::TellLoaded(SceneObject& effect) {
  for (auto* part : effect.GetAll<IEffectLoadComplete>()) part->OnLoadComplete();
}

void EffectManagerEx::LoadAhead(const std::string& name, SceneObject* effect) {
  if (!effect) return LoadAhead(name);
  // Pool and template both go by the object's own name; the name passed in counts only when there
  // is no object and it must be loaded.
  if (!Open(effect->Name())) return;
  Register(*effect);
  TellLoaded(*effect);
}

void EffectManagerEx::LoadAhead(const std::string& name, AssetLoadFlag load_flag) {
  if (nameToPath) Load(name, nameToPath(name), load_flag | AssetLoadFlag::UseBundle);
}

void EffectManagerEx::LoadAheadBattle(const std::string& name) {
  Load(name, AssetPath(AssetPacking::one, AssetEncrypt::off, AsciiString("effect_battle"), AsciiString(name)),
       AssetLoadFlag::None);
}

// Effects on canvases

Ref<EffectCtrl> EffectManagerEx::PlayOneShot2D(const engine::Vector2& screen_point, const std::string& name,
                                               const CanvasItem& canvas, engine::RectTransform* parent, int layer,
                                               int sorting_layer_id, int sorting_order, bool is_update_physics) {
  engine::RectTransform* place = parent ? parent : canvas.transform.Get();
  if (!place || !UISystemManager::isValid()) return nullptr;
  const Ref<EffectCtrl> effect =
      Create(name, &place->Object(), layer, sorting_layer_id, sorting_order, is_update_physics);
  if (!effect) return nullptr;
  // Replaces whatever order Create has set, so the sorting_order argument doesn't decide the final
  // order here.
  for (const auto& renderer : effect->Renderers()) renderer->sortingOrder = canvas.SortingOrder();
  const auto point = place->ScreenToLocal(screen_point, UISystemManager::instance()->uiCamera.Get());
  // If the screen point can't be mapped onto the parent's plane, the effect stays at the parent's
  // origin, where Create put it.
  if (point) effect->Object().SetLocalPosition({*point, 0});
  return effect;
}

Ref<EffectCtrl> EffectManagerEx::PlayOneShot2D(const engine::Vector3& position, const std::string& name,
                                               const CanvasItem& canvas, engine::RectTransform* parent, int layer,
                                               int sorting_layer_id, int sorting_order, bool is_update_physics) {
  const engine::Camera* camera = UISystemManager::isValid() ? UISystemManager::instance()->uiCamera.Get() : nullptr;
  if (!camera) return nullptr;
  const engine::Vector2 point = camera->WorldToScreen(position);
  return PlayOneShot2D(point, name, canvas, parent, layer, sorting_layer_id, sorting_order, is_update_physics);
}

// Copies made ahead

void EffectManagerEx::PreInstantiate(const std::string& name) {
  Pool* pool = effectPool.Find(name);
  // Does nothing for a name that wasn't opened or that has a copy waiting, so repeated calls don't
  // pile up copies.
  if (!pool || pool->Count() > 0) return;
  EffectCtrl* effect = Instantiate(name);
  if (!effect) return;
  effect->Object().SetParent(&Object(), engine::KeepPlacement::Local);
  pool->Add(effect);
}

void EffectManagerEx::DestroyInstances() {
  DestroyPooled();
}
