/*
 * Runs modifiers from the top down: each links itself to the nearest ancestor with an enabled
 * modifier, and that one then calls it after its own OnUpdate. A modifier with no running one
 * above starts by itself.
 */
#include "stage/rig/TransformModifierBase.h"

#include <algorithm>

namespace Kavik {

void TransformModifierBase::CallUpdate(bool callParent) {
  if (!isSetupHierarchy_) {
    FindParentBase();
    // The one above hasn't linked itself yet; when it updates, it calls this one, which is now in
    // its list.
    if (parentBase_ && !parentBase_->isSetupHierarchy_) return;
  }
  if (!callParent && parentBase_ && parentBase_->IsRunning()) return;

  OnUpdate();
  for (size_t i = 0; i < childBaseList_.size(); i++) {
    TransformModifierBase* child = childBaseList_[i].Get();
    if (child && child->IsRunning()) child->CallUpdate(true);
  }
}

void TransformModifierBase::FindParentBase() {
  for (const engine::SceneObject* above = Object().Parent(); above && !parentBase_; above = above->Parent()) {
    const auto modifiers = above->GetAll<TransformModifierBase>();
    const auto found = std::ranges::find_if(modifiers, &TransformModifierBase::IsEnabled);
    if (found != modifiers.end()) parentBase_ = *found;
  }
  if (parentBase_) parentBase_->childBaseList_.push_back(this);
  isSetupHierarchy_ = true;
}

void TransformModifierBase::ResetHierarchy() {
  // Else the old parent would go on calling this one.
  if (TransformModifierBase* parent = parentBase_.Get()) std::erase(parent->childBaseList_, this);
  parentBase_ = nullptr;
  isSetupHierarchy_ = false;
  ResetTransform();
}

} // namespace Kavik
