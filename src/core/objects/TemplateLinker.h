#pragma once

#include "engine/objects/SceneObject.h"

// Makes its copy of an object template when it is created, in its turn, or at once when the copy is asked for.
class TemplateLinker : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> template_;
  bool keepInactive = false; // the copy sleeps below the inactive root in place of the linker
  bool needSetLayer = false; // the copy gets the layer of the linker's object
  float weight = -1;
  bool isImmediate = false; // the copy is made within the linker's creation

  // Null only without a template.
  engine::SceneObject* instantiatedObject();
  bool isInstantiated() const { return bool(instantiatedObject_); }
  // Brings a sleeping copy to the linker.
  engine::SceneObject* ActivateInstantiatedObject();

  void OnCreated() override;

  COMPONENT(TemplateLinker, Component, (template_, "template"), keepInactive, needSetLayer, weight, isImmediate)

 private:
  void Request(bool is_immediate);
  void OnComplete();

  engine::Ref<engine::SceneObject> instantiatedObject_;
  bool isRequesting_ = false;
};

// What a linker's copy is: `CharaIcon* icon = ShowLinked<CharaIcon>(lnk_Icon);` Copies of hidden templates come hidden,
// so it is switched on. Null where nothing is linked, or something else.
template <class T>
T* ShowLinked(const engine::Ref<TemplateLinker>& linker) {
  engine::SceneObject* copy = linker ? linker->instantiatedObject() : nullptr;
  if (copy) copy->SetActive(true);
  return copy ? copy->Get<T>() : nullptr;
}
