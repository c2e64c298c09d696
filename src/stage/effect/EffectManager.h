#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "assets/files/AssetPath.h"
#include "assets/load/AssetLoadFlag.h"
#include "core/collections/Dictionary.h"
#include "core/objects/ComponentSingleton.h"
#include "stage/effect/EffectCtrl.h"

class AssetLoader;

// Shows the effects of all screens, by their names. Loads their templates ahead, moves every effect that plays, and
// keeps those that have ended for the next time:
//
//   EffectManager::instance()->LoadAhead("ef_btl_frost");             // when the screen is set up
//   co_await Until([] { return !EffectManager::instance()->isLoading(); });
//   Ref<EffectCtrl> frost = EffectManager::instance()->Create("ef_btl_frost", &hand);
//   if (frost) frost->Stop();                                         // it may have ended by itself
class EffectManager : public ComponentSingleton<EffectManager> {
 public:
  using NameToPath = AssetPath (*)(std::string_view name);

  static inline NameToPath nameToPath = nullptr; // where templates are; without it none are loaded

  void LoadAhead(const std::string& name);
  bool isLoading() const;
  bool IsLoaded(const std::string& name) const;

  // Plays it below the parent, or below the manager; null for one that isn't loaded. -1 leaves layers and sorting as
  // the template has them. One that is created inactive begins when somebody activates its object.
  engine::Ref<EffectCtrl> Create(const std::string& name, engine::SceneObject* parent = nullptr, int layer = -1,
                                 int sorting_layer_id = -1, int sorting_order = -1, bool is_update_physics = false,
                                 bool is_inactive = false);
  void PlayOneShot(const engine::Vector3& local_position, const std::string& name,
                   engine::SceneObject* parent = nullptr, int layer = -1, int sorting_layer_id = -1,
                   int sorting_order = -1, bool is_update_physics = false);
  // At a place in the world.
  void PlayOneShot(const engine::Vector3& position, const engine::Quaternion& rotation, const std::string& name,
                   engine::SceneObject* parent = nullptr, int layer = -1, int sorting_layer_id = -1,
                   int sorting_order = -1, bool is_update_physics = false);

  void Clear();      // ends and forgets everything, templates too
  void ClearPools(); // forgets the templates; what plays goes on
  bool disableEffectRecycling() const { return disableEffectRecycling_; }
  void SetDisableEffectRecycling(bool is_disabled); // effects that have ended are destroyed
  // Effects in front of it don't follow the blocker of dialogs; 0 for no limit.
  int limitUIEffectSortingOrder() const { return limitUIEffectSortingOrder_; }
  void SetLimitUIEffectSortingOrder(int sorting_order) { limitUIEffectSortingOrder_ = sorting_order; }

  virtual void AddLoader();
  virtual void ClearLoader(); // releases what it holds

  void OnCreated() override;
  void OnFrame() override { Update(false); }
  void OnPhysicsStep() override { Update(true); }
  void OnTeardown() override;

 protected:
  using Pool = Kavik::Collections::List<engine::Ref<EffectCtrl>>;

  // Loads the template of a name that nobody has asked for.
  void Load(const std::string& name, const AssetPath& path, AssetLoadFlag load_flag);
  // False for a name whose template is there or on its way.
  bool Open(const std::string& name);
  virtual void OnLoadComplate();
  // Its own name counts.
  void Register(engine::SceneObject& effect);
  // A copy that sleeps; null without a template.
  EffectCtrl* Instantiate(const std::string& name) const;
  void DestroyPooled();

  Kavik::Collections::Dictionary<std::string, engine::Ref<engine::SceneObject>> effectTemplates;
  // Those that wait, by their names. A name is here from the moment its template is asked for.
  Kavik::Collections::Dictionary<std::string, Pool> effectPool;
  Pool effects; // that play; those that are gone read null until the next step
  engine::Ref<AssetLoader> loader;

 private:
  void Update(bool is_physics);
  EffectCtrl* Take(const std::string& name);
  void TakeBack(EffectCtrl& effect);
  void DestroyEffects();
  void AddUIEffectRenderers(EffectCtrl& effect, int sorting_order);
  void RemoveUIEffectRenderers(EffectCtrl& effect);
  bool IsUIEffect(EffectCtrl& effect, int sorting_order) const;

  bool disableEffectRecycling_ = false;
  int limitUIEffectSortingOrder_ = 0;

  COMPONENT_CLASS(EffectManager, ComponentSingleton<EffectManager>)
};
