/*
 * Gets the linker's single copy of its template from InstantiateManager, either by a request made
 * on creation or at once when the copy is asked for. OnComplete receives the result of both.
 */
#include "core/objects/TemplateLinker.h"

#include <utility>

#include "core/objects/InstantiateManager.h"

void TemplateLinker::OnCreated() {
  Request(isImmediate);
}

void TemplateLinker::Request(bool is_immediate) {
  if (!template_ || instantiatedObject_) return;
  isRequesting_ = true;
  InstantiateManager::Request(this, template_, {this, &TemplateLinker::OnComplete}, keepInactive ? nullptr : &Object(),
                              needSetLayer ? Object().Layer() : -1, weight, is_immediate);
}

void TemplateLinker::OnComplete() {
  isRequesting_ = false;
  const engine::Ref<engine::SceneObject>& made = InstantiateManager::current->instantiatedSceneObject;
  // A copy that arrives when the linker already has one is destroyed, so there is never a second.
  if (instantiatedObject_) {
    engine::Destroy(made.Get());
  } else {
    instantiatedObject_ = made;
  }
}

engine::SceneObject* TemplateLinker::instantiatedObject() {
  if (!instantiatedObject_) {
    // The waiting request is withdrawn before the immediate one is made, as both would otherwise
    // deliver a copy.
    if (std::exchange(isRequesting_, false) && InstantiateManager::isValid()) {
      InstantiateManager::instance()->Cancel(this, template_);
    }
    Request(true);
  }
  return instantiatedObject_.Get();
}

engine::SceneObject* TemplateLinker::ActivateInstantiatedObject() {
  if (instantiatedObject_ && !instantiatedObject_->IsActive()) {
    instantiatedObject_->SetParent(&Object(), engine::KeepPlacement::Local);
  }
  return instantiatedObject_.Get();
}
