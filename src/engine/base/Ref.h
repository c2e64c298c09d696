#pragma once

#include <cstddef>
#include <functional>
#include <type_traits>

#include "engine/base/Tracked.h"
#include "engine/base/TypeName.h"

namespace engine {

// A reference to a tracked thing that somebody else owns, by its class or by an interface it implements.
// It reads null once that thing is gone; using it then throws NullReference.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}

  template <class U>
    requires std::is_convertible_v<U*, T*>
  Ref(U* thing) : pointer_(thing) {
    if (!thing) return;
    const Tracked* tracked;
    if constexpr (std::is_base_of_v<Tracked, U>) {
      tracked = thing;
    } else {
      tracked = dynamic_cast<const Tracked*>(thing);
    }
    slot_ = tracked ? tracked->Identity() : nullptr;
    if (slot_) generation_ = slot_->generation;
  }

  template <class U>
    requires(std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>)
  Ref(const Ref<U>& other) : pointer_(other.pointer_), slot_(other.slot_), generation_(other.generation_) {}

  T* Get() const { return slot_ && slot_->generation == generation_ ? pointer_ : nullptr; }
  explicit operator bool() const { return Get() != nullptr; }

  T* operator->() const { return &**this; }
  T& operator*() const {
    T* thing = Get();
    if (!thing) throw NullReference(TypeName<T>());
    return *thing;
  }

  // The same thing seen as another class or interface; null when it is none.
  template <class U>
  Ref<U> As() const {
    return dynamic_cast<U*>(Get());
  }

  friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
  friend bool operator==(const Ref& a, std::nullptr_t) { return !a.Get(); }

  size_t Hash() const { return std::hash<const void*>()(slot_) ^ generation_; }

 private:
  template <class>
  friend class Ref;

  T* pointer_ = nullptr;
  IdentitySlot* slot_ = nullptr;
  uint32_t generation_ = 0;
};

} // namespace engine

template <class T>
struct std::hash<engine::Ref<T>> {
  size_t operator()(const engine::Ref<T>& ref) const { return ref.Hash(); }
};
