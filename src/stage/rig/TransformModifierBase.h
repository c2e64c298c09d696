#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"

namespace Kavik {

// Places or turns its object after the motion, by a rule of its own, and puts it back when it is switched off. One
// below another runs after that, in the same frame.
class TransformModifierBase : public engine::Component {
 public:
  // Runs this one and those below it. It leaves that to the one above it, unless that one calls.
  void CallUpdate(bool callParent);
  // The next update looks anew for the one above.
  void ResetHierarchy();
  virtual void ResetTransform() = 0;
  virtual void OnUpdate() = 0;

  void OnObjectEnabled() override { CallUpdate(false); }
  void OnLateFrame() override { CallUpdate(false); }
  void OnObjectDisabled() override { ResetTransform(); }
  void OnParentChanged() override { ResetHierarchy(); }
  void OnTeardown() override { ResetHierarchy(); }

  COMPONENT(TransformModifierBase, Component)

 private:
  void FindParentBase();

  bool isSetupHierarchy_ = false;
  std::vector<engine::Ref<TransformModifierBase>> childBaseList_;
  engine::Ref<TransformModifierBase> parentBase_;
};

} // namespace Kavik
