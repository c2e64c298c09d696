#pragma once

#include <concepts>
#include <memory>
#include <vector>

#include "engine/base/Ref.h"

// The registry of the plain singletons, so that the reset of the game can delete all of them.
class SingletonBase : public engine::Tracked {
 public:
  // Each one that lives hears OnSDelete once, in the order in which their classes were first created.
  static void DeleteAll();

  virtual void DeleteThis() = 0;
  virtual void OnSCreate() {}
  virtual void OnSDelete() {}

 protected:
  using DeleteFunction = void (*)();
  static void Register(DeleteFunction deleteInstance);
};

// A plain object of which there is at most one: class X : public Singleton<X>. Made by Create, ended by Delete.
template <class T>
class Singleton : public SingletonBase {
 public:
  static engine::Ref<T> instance() { return owned_.get(); }
  static bool isValid() { return owned_ != nullptr; }

  // Does nothing when there is one already. U is T or a class derived from it.
  template <class U = T>
  static void Create() {
    static_assert(std::derived_from<U, T>);
    if (owned_) return;
    owned_ = std::make_unique<U>();
    Register(&Singleton::Delete);
    owned_->OnSCreate();
  }

  static void Delete() {
    if (!owned_) return;
    struct End {
      ~End() { owned_.reset(); }
    } evenAfterAFailure;
    owned_->OnSDelete();
  }

  void DeleteThis() override { Delete(); }

 private:
  static inline std::unique_ptr<T> owned_;
};
