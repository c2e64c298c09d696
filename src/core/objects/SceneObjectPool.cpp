/*
 * Puts returned objects to sleep and makes a new copy through an immediate InstantiateManager
 * request.
 */
#include "core/objects/SceneObjectPool.h"

#include "core/objects/InstantiateManager.h"

void SceneObjectPoolBase::PutToSleep(engine::SceneObject& object) {
  for (auto* worker : object.GetAllBelow<IWorksForUser>(true)) {
    // A worker that throws is reported, and the others still get to end their work.
    try {
      worker->OnUseEnded();
    } catch (...) {
      engine::ReportFailure("pool");
    }
  }
  object.SetActive(false); // ends the tasks
  object.SetParent(nullptr, engine::KeepPlacement::Local);
}

engine::SceneObject* SceneObjectPoolBase::Instantiate(engine::Ref<engine::Tracked> owner,
                                                      engine::Ref<engine::SceneObject> original,
                                                      engine::SceneObject* parent) {
  engine::SceneObject* made = nullptr;
  // The callback writes to a local by reference, so it must run before this method returns.
  const engine::Callback<void()> takeOver(
      owner.Get(), [&made] { made = InstantiateManager::current->instantiatedSceneObject.Get(); });
  InstantiateManager::Request(owner, original, takeOver, parent, -1, -1, true);
  return made;
}
