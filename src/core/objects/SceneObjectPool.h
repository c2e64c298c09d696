#pragma once

#include <cstdint>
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

 private:
  template <class T>
  friend class Pooled;
  template <class T>
  friend class SceneObjectPool;

  uint32_t uses_ = 0; // counts how often it was returned
};

// A component on the object of a pooled one, or below it, that works for whoever has it: loads, tweens. When the object
// returns to its pool, it ends what is under way, so that nothing arrives at the next user. Tasks end by themselves.
class IWorksForUser {
 public:
  virtual void OnUseEnded() = 0;

 protected:
  ~IWorksForUser() = default;
};

// What the user of a pooled component keeps, and captures in callbacks. It reads null as soon as the component was
// returned, whoever has it next, or is gone.
template <class T>
class Pooled {
 public:
  Pooled() = default;
  Pooled(std::nullptr_t) {}

  T* Get() const {
    T* component = component_.Get();
    return component && UsesOf(*component) == use_ ? component : nullptr;
  }
  explicit operator bool() const { return Get() != nullptr; }
  T* operator->() const { return &**this; }
  T& operator*() const {
    T* component = Get();
    if (!component) throw engine::NullReference(engine::TypeName<T>());
    return *component;
  }
  friend bool operator==(const Pooled& a, const Pooled& b) { return a.Get() == b.Get(); }

 private:
  template <class>
  friend class SceneObjectPool;
  explicit Pooled(T* component) : component_(component), use_(component ? UsesOf(*component) : 0) {}
  static uint32_t UsesOf(const IPoolableSceneObject& pooled) { return pooled.uses_; }

  engine::Ref<T> component_;
  uint32_t use_ = 0;
};

class SceneObjectPoolBase : public PoolFamily<SceneObjectPoolBase> {
 protected:
  // Ends the work of its user, and takes it to where it sleeps.
  static void PutToSleep(engine::SceneObject& object);
  // A copy of the template for a living owner, below the parent or, without one, where it sleeps.
  static engine::SceneObject* Instantiate(engine::Ref<engine::Tracked> owner, engine::Ref<engine::SceneObject> original,
                                          engine::SceneObject* parent);
};

// Copies of templates that carry a component T, put to sleep when they are returned and woken when they are taken.
template <class T>
class SceneObjectPool : public SceneObjectPoolBase {
 public:
  // Null when there is none and the owner or the template is gone.
  static Pooled<T> Get(engine::Ref<engine::Tracked> owner, engine::Ref<engine::SceneObject> original,
                       engine::SceneObject* parent = nullptr) {
    useCount_++;
    std::erase_if(free_, &IsGone); // with their scene, or with a parent that somebody gave them
    if (free_.empty()) {
      Initialize();
      engine::SceneObject* made = Instantiate(owner, original, parent);
      return Pooled<T>(made ? made->template Get<T>() : nullptr);
    }
    engine::Ref<T> component = free_.back();
    free_.pop_back();
    if (parent) component->Object().SetParent(parent, engine::KeepPlacement::Local);
    component->Object().SetActive(true);
    return Pooled<T>(component.Get());
  }

  // Takes the caller's variable and clears it.
  static void Release(Pooled<T>& variable) {
    engine::RunningGuard running; // what its hooks destroy stays readable here
    engine::Ref<T> component = std::exchange(variable, nullptr).Get();
    if (IsGone(component)) return;
    static_cast<IPoolableSceneObject&>(*component).uses_++;
    try {
      component->OnPool();
    } catch (...) {
      engine::ReportFailure("pool");
    }
    useCount_--;
    if (IsGone(component)) return;
    PutToSleep(component->Object());
    Initialize();
    free_.push_back(component);
  }

  static void Preload(engine::Ref<engine::Tracked> owner, engine::Ref<engine::SceneObject> original, int count = 1) {
    std::vector<Pooled<T>> made;
    for (int i = 0; i < count; i++) made.push_back(Get(owner, original));
    for (Pooled<T>& component : made) Release(component);
  }

  static void DeleteAllObjects() {
    for (const engine::Ref<T>& component : std::exchange(free_, {})) {
      if (component) engine::Destroy(&component->Object());
    }
    Unregister(&SceneObjectPool::DeleteAllObjects);
    isRegistered_ = false;
    useCount_ = 0;
  }

  static void Initialize() {
    if (!std::exchange(isRegistered_, true)) Register(&SceneObjectPool::DeleteAllObjects);
  }
  static PoolInfo GetInfo() { return {typeid(T).name(), useCount_, static_cast<int>(free_.size())}; }

 private:
  // Also when it was given to Destroy in this frame.
  static bool IsGone(const engine::Ref<T>& component) {
    return !component || component->IsDoomed() || component->Object().IsDoomed();
  }

  static inline std::vector<engine::Ref<T>> free_;
  static inline int useCount_ = 0;
  static inline bool isRegistered_ = false;
};
