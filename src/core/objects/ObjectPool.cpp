#include "core/objects/ObjectPool.h"

#include "engine/base/Log.h"

bool PoolableObjectBase::EnterPool() {
  if (isPooled_) {
    engine::LogError("pool", "an object was returned twice");
    return false;
  }
  OnPool();
  Renew();
  isPooled_ = true;
  return true;
}
