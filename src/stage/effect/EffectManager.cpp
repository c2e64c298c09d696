/*
 * Keeps one template and one pool of sleeping copies per effect name, hands copies out, steps
 * those that play and takes them back when they end. Open makes the empty pool that marks a name
 * as asked for, the loader brings the asset, and Register stores it as the template. Create then
 * wakes a pooled copy or clones a new one, and Update or the effect's OnDelete leads it to
 * TakeBack. A name that was never opened has no pool, so Create returns null for it.
 */
#include "stage/effect/EffectManager.h"

#include <utility>

#include "assets/load/AssetLoader.h"
#include "core/objects/InactiveObject.h"
#include "engine/draw/Renderer.h"
#include "ui/navigation/PageCommands.h"
#include "ui/root/UISystemManager.h"

using engine::KeepPlacement;
using engine::Ref;
using engine::SceneObject;

COMPONENT_FIELDS(EffectManager)

namespace {

const PageCommand load("Load", PageCommand::When::AfterNew,
                       [](PageContext&, const CommandData& command, const PageData*) {
                         const std::string name = command.GetString(0);
                         if (EffectManager::isValid() && name.starts_with("ef_")) {
                           EffectManager::instance()->LoadAhead(name);
                         }
                       });

} // namespace

void EffectManager::OnCreated() {
  ComponentSingleton::OnCreated();
  AddLoader();
}

void EffectManager::OnTeardown() {
  DestroyEffects();
  ClearPools();
  ClearLoader();
  ComponentSingleton::OnTeardown();
}

// Templates

void EffectManager::AddLoader() {
  if (!loader) loader = &Object().GetOrAdd<AssetLoader>();
}

void EffectManager::ClearLoader() {
  if (loader) loader->ReleaseAllAssetLoadObjects();
}

bool EffectManager::isLoading() const {
  return loader && loader->isLoading();
}

// A name has its pool from the moment it is asked for, so the template is tested too: it is
// missing while the load runs and reads null once destroyed.
bool EffectManager::IsLoaded(const std::string& name) const {
  return nameToPath && !name.empty() && effectPool.ContainsKey(name) && effectTemplates.Item(name);
}

void EffectManager::LoadAhead(const std::string& name) {
  if (nameToPath) Load(name, nameToPath(name), AssetLoadFlag::UseBundle);
}

void EffectManager::Load(const std::string& name, const AssetPath& path, AssetLoadFlag load_flag) {
  if (name.empty() || !loader || !Open(name)) return;
  loader->Load<SceneObject>(path, load_flag, {this, &EffectManager::OnLoadComplate});
}

bool EffectManager::Open(const std::string& name) {
  if (effectPool.Add(name, {})) return true;
  // Whoever brought the template may have taken it along.
  return effectTemplates.ContainsKey(name) && !effectTemplates.Item(name) && effectTemplates.Remove(name);
}

void EffectManager::OnLoadComplate() {
  if (auto* effect = AssetLoadManager::current->GetAsset<SceneObject>()) Register(*effect);
}

void EffectManager::Register(SceneObject& effect) {
  // Instantiate relies on each template having an EffectCtrl, so one that comes without gets it
  // here, and Reset collects its parts.
  if (!effect.Get<EffectCtrl>()) effect.Add<EffectCtrl>().Reset();
  effectTemplates.Add(effect.Name(), &effect);
}

// Effects that begin

Ref<EffectCtrl> EffectManager::Create(const std::string& name, SceneObject* parent, int layer, int sorting_layer_id,
                                      int sorting_order, bool is_update_physics, bool is_inactive) {
  EffectCtrl* effect = Take(name);
  if (!effect) return nullptr;
  effects.Add(effect);
  SceneObject& object = effect->Object();
  object.SetParent(parent ? parent : &Object(), KeepPlacement::Local);
  object.SetLocalPosition({0, 0, 0});
  object.SetLocalRotation({1, 0, 0, 0});
  object.SetLocalScale({1, 1, 1});
  effect->SetRenderersLayer(layer);
  effect->SetRenderersSortingLayerID(sorting_layer_id, sorting_order);
  // Must follow SetRenderersLayer, because IsUIEffect reads the layer from the top renderer.
  AddUIEffectRenderers(*effect, sorting_order);
  effect->OnDelete = {this, &EffectManager::TakeBack};
  effect->isUpdatePhysics = is_update_physics;
  effect->isActivateOnUpdate = false;
  // Taken before activation, which runs the effect's Initialize: should the effect be taken back
  // there, this Ref reads null, while one made afterwards would refer to its renewed self.
  const Ref<EffectCtrl> created = effect;
  if (!is_inactive) object.SetActive(true);
  return created;
}

EffectCtrl* EffectManager::Take(const std::string& name) {
  Pool* pool = effectPool.Find(name);
  if (!pool) return nullptr;
  // Copies whose objects were destroyed while they waited read null and are dropped on the way to
  // a live one. Its last user may have changed the speed, so that is set back.
  while (pool->Count() > 0) {
    EffectCtrl* effect = pool->PopBack().Get();
    if (!effect) continue;
    effect->SetSpeed(1);
    return effect;
  }
  return Instantiate(name);
}

EffectCtrl* EffectManager::Instantiate(const std::string& name) const {
  const Ref<SceneObject> original = effectTemplates.Item(name);
  if (!original) return nullptr;
  // Below an inactive parent the clone doesn't start to play. Its own inactive state then keeps it
  // asleep when Create moves it to an active parent, and the name is set because TakeBack finds
  // the pool by it.
  SceneObject& object = SceneObject::Clone(*original, &InactiveObject::sceneObject());
  object.SetActive(false);
  object.SetName(name);
  return object.Get<EffectCtrl>();
}

void EffectManager::PlayOneShot(const engine::Vector3& local_position, const std::string& name, SceneObject* parent,
                                int layer, int sorting_layer_id, int sorting_order, bool is_update_physics) {
  const auto effect = Create(name, parent, layer, sorting_layer_id, sorting_order, is_update_physics);
  if (effect) effect->Object().SetLocalPosition(local_position);
}

void EffectManager::PlayOneShot(const engine::Vector3& position, const engine::Quaternion& rotation,
                                const std::string& name, SceneObject* parent, int layer, int sorting_layer_id,
                                int sorting_order, bool is_update_physics) {
  const auto effect = Create(name, parent, layer, sorting_layer_id, sorting_order, is_update_physics);
  if (!effect) return;
  effect->Object().SetPosition(position);
  effect->Object().SetRotation(rotation);
}

// Effects that play

// From the last to the first: those that callbacks create wait for the next step.
void EffectManager::Update(bool is_physics) {
  for (int i = effects.Count() - 1; i >= 0; i--) {
    // Callbacks may shorten the list during the loop, so the index is checked again, and the Ref
    // is tested anew after each call that could end the effect.
    const Ref<EffectCtrl> effect = i < effects.Count() ? effects.datas[i] : nullptr;
    if (!effect || effect->isUpdatePhysics != is_physics) continue;
    if (std::exchange(effect->isActivateOnUpdate, false)) effect->Object().SetActive(true);
    if (effect && effect->IsRunning()) effect->OnUpdate();
    if (effect && effect->isEnd()) TakeBack(*effect);
  }
  // TakeBack leaves the list alone; its entries merely read null after Renew and are removed here,
  // once no index depends on them.
  std::erase(effects.datas, nullptr);
}

void EffectManager::TakeBack(EffectCtrl& effect) {
  SceneObject& object = effect.Object();
  // Cleared before the object is deactivated, so that nothing run by that can call them again.
  effect.OnEnd = effect.OnDelete = nullptr;
  object.SetActive(false);
  RemoveUIEffectRenderers(effect);
  effect.Renew(); // from here on it has ended for everybody who still refers to it
  // The pool is gone if ClearPools ran while the effect played; the copy is then destroyed, as it
  // is with recycling disabled. Otherwise it is added after Renew, so the pool's Ref stays valid
  // while older ones read null.
  Pool* pool = disableEffectRecycling_ ? nullptr : effectPool.Find(object.Name());
  if (!pool) return engine::Destroy(&object);
  object.SetParent(&Object(), KeepPlacement::Local);
  pool->Add(&effect);
}

// Effects on pages lie above or below the blocker of a dialog, as canvases do.

bool EffectManager::IsUIEffect(EffectCtrl& effect, int sorting_order) const {
  // With a limit of 100, orders 1 to 99 pass; with 0, all from 1 up. The default of -1 never does.
  if (sorting_order < 1 || (limitUIEffectSortingOrder_ > 0 && sorting_order >= limitUIEffectSortingOrder_))
    return false;
  return UISystemManager::isValid() && effect.GetTopRenderer() &&
         UISystemManager::IsUILayer(effect.GetTopRenderer()->Object().Layer());
}

void EffectManager::AddUIEffectRenderers(EffectCtrl& effect, int sorting_order) {
  if (!UISystemManager::isEffectedLayerEnabled() || !IsUIEffect(effect, sorting_order)) return;
  for (const auto& renderer : effect.Renderers()) UISystemManager::instance()->rendererList->Add(renderer.Get());
}

void EffectManager::RemoveUIEffectRenderers(EffectCtrl& effect) {
  const engine::Renderer* top = effect.GetTopRenderer();
  if (!top || !IsUIEffect(effect, top->sortingOrder)) return;
  for (const auto& renderer : effect.Renderers()) UISystemManager::instance()->rendererList->Remove(renderer.Get());
}

// Memory

void EffectManager::Clear() {
  DestroyEffects();
  ClearPools();
  if (!loader) return;
  // Destroyed at once, since AddLoader makes a new loader only when the Ref already reads null.
  engine::DestroyNow(loader.Get());
  AddLoader();
}

void EffectManager::DestroyEffects() {
  // The list is emptied first, so code that runs during destruction finds no effects in it.
  for (const auto& effect : std::exchange(effects.datas, {})) {
    if (!effect) continue;
    RemoveUIEffectRenderers(*effect);
    engine::Destroy(&effect->Object());
  }
}

void EffectManager::DestroyPooled() {
  for (auto& entry : effectPool.list.datas) {
    // Only the copies go; the names keep their empty pools, so templates can be cloned again
    // without loading.
    for (const auto& effect : std::exchange(entry.value.datas, {})) {
      if (effect) engine::Destroy(&effect->Object());
    }
  }
}

void EffectManager::ClearPools() {
  DestroyPooled();
  effectPool.Clear();
  effectTemplates.Clear();
}

void EffectManager::SetDisableEffectRecycling(bool is_disabled) {
  disableEffectRecycling_ = is_disabled;
  // Only waiting copies are destroyed here; those that play follow when TakeBack gets them.
  DestroyPooled();
}
