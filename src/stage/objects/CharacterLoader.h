#pragma once

#include "stage/objects/ObjectLoader.h"

class AssetLoader;
class CharacterObject;

// Loads a character. Its model is made below an inactive object and comes to the fore when all is there.
class CharacterLoader : public ObjectLoader {
 public:
  engine::Ref<CharacterObject> target;
  int32_t modelId = 0;
  int32_t animId = 0; // the model whose motions it uses
  engine::Ref<AssetLoader> loader;
  engine::Ref<engine::SceneObject> hideTransform;

  void OnCreated() override;

  COMPONENT(CharacterLoader, ObjectLoader)
};
