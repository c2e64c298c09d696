#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"

class InGameCharacterObject;

// Fills a stage with battle characters, one at a time, to see how many the device can carry. Designers place it in test
// scenes; its buttons call Inc and Dec.
class ModelStressTest : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> root; // of the characters; made for the first one
  std::vector<engine::Ref<InGameCharacterObject>> chrs;

  void Inc(const engine::SceneObject* sender); // nothing without a sender
  void Dec();
  // Writes their number into the text of the object "ex_ModelNum" below.
  void UpdateNum();

  // A copy that shares neither materials, meshes nor clips with the original, so that the device has to carry all of
  // them once more. They go with the copy. Textures stay shared.
  static engine::SceneObject& DeepClone(const engine::SceneObject& original);

  COMPONENT(ModelStressTest, Component, root)
};
