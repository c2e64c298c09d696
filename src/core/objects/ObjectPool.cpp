/*
 * Guards the return of objects to their pool and keeps the free ones as a stack.
 */
#include "core/objects/ObjectPool.h"

#include "engine/base/Log.h"

bool PoolableObjectBase::IsReturnedTwice() const {
  if (isPooled_) engine::LogError("pool", "an object was returned twice");
  return isPooled_;
}

bool PoolableObjectBase::EnterPool() {
  if (IsReturnedTwice()) return false;
  isPooled_ = true; // first: what it lets go in OnPool may return it once more
  try {
    OnPool();
  } catch (...) {
    engine::ReportFailure("pool");
  }
  // Reached even when OnPool threw, so a failing cleanup is reported but doesn't stop the return.
  Renew();
  return true;
}

void* ObjectPoolBase::FreeObjects::TakeLast() {
  if (objects_.empty()) return nullptr;
  void* object = objects_.back();
  objects_.pop_back();
  return object;
}

void ObjectPoolBase::FreeObjects::Clear() {
  // The list is emptied before the first object is destroyed.
  for (void* object : std::exchange(objects_, {})) destroy_(object);
}
