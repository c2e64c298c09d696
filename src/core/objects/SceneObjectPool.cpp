#include "core/objects/SceneObjectPool.h"

engine::SceneObject* SceneObjectPoolBase::Instantiate(engine::Ref<engine::Tracked> owner,
                                                      engine::Ref<engine::SceneObject> original,
                                                      engine::SceneObject* parent) {
  if (!owner || !original) return nullptr;
  return &engine::SceneObject::Clone(*original, parent);
}
