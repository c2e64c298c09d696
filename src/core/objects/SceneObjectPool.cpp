#include "core/objects/SceneObjectPool.h"

#include "core/objects/InstantiateManager.h"

engine::SceneObject* SceneObjectPoolBase::Instantiate(engine::Ref<engine::Tracked> owner,
                                                      engine::Ref<engine::SceneObject> original,
                                                      engine::SceneObject* parent) {
  engine::SceneObject* made = nullptr;
  const engine::Callback<void()> takeOver(
      owner.Get(), [&made] { made = InstantiateManager::current->instantiatedSceneObject.Get(); });
  InstantiateManager::Request(owner, original, takeOver, parent, -1, -1, true);
  return made;
}
