#include "core/objects/ObjectPool.h"

#include "engine/base/Log.h"

bool PoolableObjectBase::EnterPool() {
  if (isPooled_) {
    engine::LogError("pool", "an object was returned twice");
    return false;
  }
  isPooled_ = true; // first: what it lets go in OnPool may return it once more
  OnPool();
  Renew();
  return true;
}
