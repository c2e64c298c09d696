#pragma once

#include <utility>
#include <vector>

#include "core/objects/PoolFamily.h"
#include "engine/base/Ref.h"

class ObjectPoolBase : public PoolFamily<ObjectPoolBase> {
 protected:
  // Objects of one class that nobody uses; they end with it. Knows the class only by its function, so that a pool more
  // costs hardly any compile time.
  class FreeObjects {
   public:
    explicit FreeObjects(void (*destroy)(void* object)) : destroy_(destroy) {}
    ~FreeObjects() { Clear(); }

    size_t Count() const { return objects_.size(); }
    void Add(void* object) { objects_.push_back(object); }
    void* TakeLast(); // null when there is none
    void Clear();

   private:
    std::vector<void*> objects_;
    void (*destroy_)(void* object);
  };
};

// The free objects of one class; the one returned last is handed out first.
template <class T>
class ObjectPool : public ObjectPoolBase {
 public:
  static T* Get() {
    useCount_++;
    if (void* object = free_.TakeLast()) return static_cast<T*>(object);
    Initialize();
    return new T;
  }
  static void Get(T*& object) { object = Get(); }

  // Takes the caller's variable and clears it.
  static void Release(T*& object) {
    if (!object) return;
    useCount_--;
    Initialize();
    free_.Add(std::exchange(object, nullptr));
  }

  static void DeleteAllObjects() {
    free_.Clear();
    Unregister(&ObjectPool::DeleteAllObjects);
    isRegistered_ = false;
    useCount_ = 0;
  }

  static void Initialize() {
    if (!std::exchange(isRegistered_, true)) Register(&ObjectPool::DeleteAllObjects);
  }
  static PoolInfo GetInfo() { return {typeid(T).name(), useCount_, static_cast<int>(free_.Count())}; }

 private:
  static inline FreeObjects free_{[](void* object) { delete static_cast<T*>(object); }};
  static inline int useCount_ = 0;
  static inline bool isRegistered_ = false;
};

// The base of pooled objects. On its way back to the pool an object clears its state in OnPool and takes a new
// identity: references to it read null, callbacks that it gave out fall silent.
class PoolableObjectBase : public engine::Tracked {
 public:
  virtual void OnPool() {}

 protected:
  // True, with a line in the log, for an object that lies in its pool already.
  bool IsReturnedTwice() const;
  bool EnterPool();
  void LeavePool() { isPooled_ = false; }

 private:
  bool isPooled_ = false;
};

// class Request : public PoolableObject<Request>: taken with Request::Get(), returned with Request::Release(variable).
template <class T>
class PoolableObject : public PoolableObjectBase {
 public:
  static T* Get() {
    T* object = ObjectPool<T>::Get();
    static_cast<PoolableObject*>(object)->LeavePool();
    return object;
  }
  static void Get(T*& object) { object = Get(); }

  static void Release(T*& object) {
    if (!object) return;
    if (static_cast<PoolableObject*>(object)->EnterPool()) {
      ObjectPool<T>::Release(object);
    } else {
      object = nullptr;
    }
  }
  static PoolInfo GetInfo() { return ObjectPool<T>::GetInfo(); }
};

// A pooled object with several owners: taken with one reference, it returns to its pool with the last.
template <class T>
class RefCountPoolableObject : public PoolableObject<T> {
 public:
  void IncRefCount() { refCount_++; }
  int GetRefCount() const { return refCount_; }
  // True when that was the last reference.
  static bool DecRefCount(T& object) { return object.refCount_-- == 1; }

  // Drops the caller's reference and clears the variable.
  static void Release(T*& object) {
    T* released = std::exchange(object, nullptr);
    if (released && !released->IsReturnedTwice() && DecRefCount(*released)) PoolableObject<T>::Release(released);
  }

  void OnPool() override { refCount_ = 1; }

  // Holds one reference and counts its copies.
  class Var {
   public:
    Var() = default;
    explicit Var(T* object) { Set(object); }
    Var(const Var& other) : Var(other.p_) {}
    Var(Var&& other) noexcept : p_(std::exchange(other.p_, nullptr)) {}
    Var& operator=(Var other) noexcept {
      std::swap(p_, other.p_);
      return *this;
    }
    ~Var() { Release(); }

    T* obj() const { return p_; }
    void Set(T* object) {
      if (object) object->IncRefCount();
      Release();
      p_ = object;
    }
    // Takes a new object from the pool, unless it holds one.
    void Create() {
      if (!p_) p_ = PoolableObject<T>::Get();
    }
    void Release() { RefCountPoolableObject::Release(p_); }

    explicit operator bool() const { return p_ != nullptr; }
    T* operator->() const {
      if (!p_) throw engine::NullReference(engine::TypeName<T>());
      return p_;
    }

   private:
    T* p_ = nullptr;
  };

 private:
  int refCount_ = 1;
};
