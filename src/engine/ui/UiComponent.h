#pragma once

#include "engine/objects/SceneObject.h"

namespace engine {

class RectTransform;

// Runs one of many things; a failure is logged under that name and ends only this one.
template <class Action>
void RunCaught(std::string_view name, Action action) {
  try {
    action();
  } catch (...) {
    ReportFailure(name.data());
  }
}

// The base of components that live in canvases and hear what happens above them there.
class UiComponent : public Component {
 public:
  // Of its object, which is given one when it has none.
  RectTransform& Rectangle() const;
  void OnCreated() override { Rectangle(); }
  // What its object wants to be sized by has changed: its layout is done again.
  virtual void SetLayoutDirty();

  // A canvas above was added, removed, switched on or off, or sorts itself in another way. Whoever is moved below
  // another canvas hears OnParentChanged.
  virtual void OnCanvasHierarchyChanged() {}
  // A canvas group on its object or above it has changed.
  virtual void OnCanvasGroupChanged() {}

  // Calls a hook of all enabled ones on the object and below it.
  static void TellBelow(const SceneObject& object, void (UiComponent::*hook)());

 private:
  mutable Ref<RectTransform> rectangle_;

  COMPONENT(UiComponent, Component)
};

} // namespace engine
