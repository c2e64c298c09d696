#pragma once

#include "engine/objects/SceneObject.h"

// A component of which one is the instance: class XManager : public ComponentSingleton<XManager>.
// The first one created while there is none becomes it; a later one lives on as an ordinary component.
// Who overrides OnCreated or OnTeardown calls these first.
template <class T>
class ComponentSingleton : public engine::Component {
 public:
  // Throws NullReference when it is used while there is none.
  static const engine::Ref<T>& instance() { return instance_; }
  static bool isValid() { return bool(instance_); }
  // The same to read, or what the class usually has while there is none.
  static const T& Current() {
    static const T usual{};
    return instance_ ? *instance_ : usual;
  }

  void OnCreated() override { InitializeSingleton(); }
  void OnTeardown() override { Clear(); }

  void InitializeSingleton() {
    if (!instance_) instance_ = static_cast<T*>(this);
  }

  // Destroys the component, not the object that carries it; it stops being the instance at once.
  void DeleteThis() {
    Clear();
    engine::Destroy(this);
  }

 private:
  void Clear() {
    if (instance_.Get() == this) instance_ = nullptr;
  }

  static inline engine::Ref<T> instance_;
};
