/*
 * Builds a deactivated root on demand, hangs objects below it and destroys it together with the
 * singleton.
 */
#include "core/objects/InactiveObject.h"

engine::SceneObject& InactiveObject::sceneObject() {
  // Has to come first, because instance() is dereferenced right after it.
  Create();
  engine::Ref<engine::SceneObject>& root = instance()->sceneObject_;
  if (!root) {
    root = &engine::SceneObject::Create("InactiveRoot");
    root->SetActive(false);
    root->KeepAcrossScenes();
  }
  return *root;
}

void InactiveObject::Inactivate(engine::SceneObject& target) {
  target.SetParent(&sceneObject(), engine::KeepPlacement::Local);
}

void InactiveObject::OnSDelete() {
  engine::Destroy(sceneObject_.Get());
}
