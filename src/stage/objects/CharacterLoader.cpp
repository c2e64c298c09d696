/*
 * Gives the loader an AssetLoader on its own object and an inactive child to hide things under.
 */
#include "stage/objects/CharacterLoader.h"

#include "assets/load/AssetLoader.h"
#include "stage/objects/CharacterObject.h"

void CharacterLoader::OnCreated() {
  loader = &Object().Add<AssetLoader>();
  engine::SceneObject& hide = engine::SceneObject::Create("Hide", &Object());
  hide.SetActive(false);
  hideTransform = &hide;
}
