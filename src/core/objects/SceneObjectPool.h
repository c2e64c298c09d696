#pragma once

#include <algorithm>
#include <utility>
#include <vector>

#include "core/objects/PoolFamily.h"
#include "engine/objects/SceneObject.h"

// A component that is kept in a SceneObjectPool clears its state in OnPool.
class IPoolableSceneObject {
 public:
  virtual void OnPool() = 0;

 protected:
  ~IPoolableSceneObject() = default;
};

class SceneObjectPoolBase : public PoolFamily<SceneObjectPoolBase> {
 protected:
  // A copy of the template for a living owner, below the parent or, without one, where it sleeps.
  static engine::SceneObject* Instantiate(engine::Ref<engine::Tracked> owner, engine::Ref<engine::SceneObject> original,
                                          engine::SceneObject* parent);
};

// Copies of templates that carry a component T, put to sleep when they are returned and woken when they are taken.
template <class T>
class SceneObjectPool : public SceneObjectPoolBase {
 public:
  // Null when there is none and the owner or the template is gone.
  static engine::Ref<T> Get(engine::Ref<engine::Tracked> owner, engine::Ref<engine::SceneObject> original,
                            engine::SceneObject* parent = nullptr) {
    useCount_++;
    std::erase(free_, nullptr); // destroyed with their scene
    if (free_.empty()) {
      Initialize();
      engine::SceneObject* made = Instantiate(owner, original, parent);
      return made ? made->template Get<T>() : nullptr;
    }
    engine::Ref<T> component = free_.back();
    free_.pop_back();
    if (parent) component->Object().SetParent(parent, engine::KeepPlacement::Local);
    component->Object().SetActive(true);
    return component;
  }

  // Takes the caller's variable and clears it.
  static void Release(engine::Ref<T>& variable) {
    engine::Ref<T> component = std::exchange(variable, nullptr);
    if (!component || std::ranges::find(free_, component) != free_.end()) return;
    component->OnPool();
    component->Object().SetActive(false);
    component->Object().SetParent(nullptr, engine::KeepPlacement::Local);
    useCount_--;
    Initialize();
    free_.push_back(component);
  }

  static void Preload(engine::Ref<engine::Tracked> owner, engine::Ref<engine::SceneObject> original, int count = 1) {
    std::vector<engine::Ref<T>> made;
    for (int i = 0; i < count; i++) made.push_back(Get(owner, original));
    for (engine::Ref<T>& component : made) Release(component);
  }

  static void DeleteAllObjects() {
    for (const engine::Ref<T>& component : std::exchange(free_, {})) {
      if (component) engine::Destroy(&component->Object());
    }
    Unregister(Own());
    isRegistered_ = false;
    useCount_ = 0;
  }

  static void Initialize() {
    if (!std::exchange(isRegistered_, true)) Register(Own());
  }
  static PoolInfo GetInfo() { return {typeid(T).name(), useCount_, static_cast<int>(free_.size())}; }

 private:
  static Pool Own() { return {&SceneObjectPool::DeleteAllObjects, &SceneObjectPool::GetInfo}; }

  static inline std::vector<engine::Ref<T>> free_;
  static inline int useCount_ = 0;
  static inline bool isRegistered_ = false;
};
