#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

#include "engine/objects/ComponentClass.h"
#include "engine/objects/Object.h"

namespace engine {

class SceneObject;

// A part of a scene object that gives it behaviour. Made by SceneObject::Add or with a template, owned by its object.
//
// Its life: OnCreated, inside the call that makes it when its object is active, else at the first activation;
// OnObjectEnabled; OnFirstFrame before its first OnFrame; OnObjectDisabled; OnTeardown, only where OnCreated ran.
// A failure in a hook is logged and ends only that hook.
class Component : public Object {
 public:
  ENGINE_DESCRIBED(Component)
  static const Description& Describe();

  SceneObject& Object() const { return *object_; }
  const std::string& Name() const override; // of its object

  // Enabled and its object active: its frame hooks are called.
  bool IsRunning() const { return running_; }
  bool IsEnabled() const { return enabled_; }
  void SetEnabled(bool enabled);

  // Another component of the same object, null when it has none.
  template <class T>
  T* Get() const;

  // The component as another class or interface; null when it is none. Faster than dynamic_cast.
  template <class T>
  T* As();

  virtual const ComponentClass& MyClass() const = 0;
  // Where the described fields count from: the start of the whole object, whatever its first base class.
  void* Fields() { return dynamic_cast<void*>(this); }
  const void* Fields() const { return dynamic_cast<const void*>(this); }

  virtual void OnCreated() {}
  virtual void OnObjectEnabled() {}
  virtual void OnFirstFrame() {}
  virtual void OnPhysicsStep() {}
  virtual void OnFrame() {}
  virtual void OnLateFrame() {}
  virtual void OnObjectDisabled() {}
  virtual void OnTeardown() {}
  virtual void OnParentChanged() {}
  virtual void OnRectSizeChanged() {}
  virtual void OnAppPaused(bool /*paused*/) {}
  virtual void OnAppFocused(bool /*focused*/) {}

 protected:
  Component();

 private:
  friend class Cloner;
  friend class FrameHooks;
  friend class SceneObject;
  friend class World;

  // Calls one of its hooks; a failure is logged.
  void Run(void (Component::*hook)()) {
    try {
      (this->*hook)();
    } catch (...) {
      ReportFailure(MyClass().name.data());
    }
  }
  static void Extend(std::vector<int32_t>& offsets, uint32_t id, int32_t value); // up to that id
  void Wake();
  void StartRunning();
  void StopRunning();
  void TearDown();

  SceneObject* object_ = nullptr;
  const ComponentClass* class_ = nullptr;
  uint64_t serial_; // counts the components: the order of creation
  bool enabled_ = true;
  bool created_ = false;
  bool running_ = false;
  bool started_ = false; // OnFirstFrame is over
};

// Copies the described fields that both have: all of them between two components of one class. References go on to
// lead where they led. What a setter does besides is not done.
void CopyFields(const Component& from, Component& to);

template <class T>
T* Component::As() {
  // Where T lies in an object of each class, found once by dynamic_cast.
  constexpr int32_t unknown = INT32_MAX, none = INT32_MIN;
  static std::vector<int32_t> offsets;
  uint32_t id = class_ ? class_->id : MyClass().id;
  if (id >= offsets.size()) Extend(offsets, id, unknown);
  int32_t& offset = offsets[id];
  auto* start = reinterpret_cast<std::byte*>(this);
  if (offset == unknown) {
    auto* found = reinterpret_cast<std::byte*>(dynamic_cast<T*>(this));
    offset = found ? int32_t(found - start) : none;
  }
  return offset == none ? nullptr : reinterpret_cast<T*>(start + offset);
}

} // namespace engine
