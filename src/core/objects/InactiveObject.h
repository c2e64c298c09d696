#pragma once

#include "core/objects/Singleton.h"
#include "engine/objects/SceneObject.h"

// The root object below which copies of templates sleep until they are moved elsewhere. Made on its first use, it
// survives the loading of scenes and ends with the reset of the game.
class InactiveObject : public Singleton<InactiveObject> {
 public:
  static engine::SceneObject& sceneObject();
  // Puts the object below it; its local placement stays.
  static void Inactivate(engine::SceneObject& target);
  static void Inactivate(engine::Component& target) { Inactivate(target.Object()); }

  void OnSDelete() override;

 private:
  engine::Ref<engine::SceneObject> sceneObject_;
};
