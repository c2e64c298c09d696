#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "engine/objects/SceneObject.h"

namespace engine {

// Copies an object with all below it: the described fields of its components, and references between them.
class Cloner {
 public:
  static std::unique_ptr<SceneObject> Copy(const SceneObject& original);

 private:
  std::unique_ptr<SceneObject> CopyObject(const SceneObject& original);
  void CopyFields(const Component& original, Component& copy);
  void Repoint(const Type& type, void* field);
  Tracked* CopyOf(Tracked* original);

  std::vector<std::pair<const Tracked*, Tracked*>> copies_;
  std::vector<std::pair<const Type*, void*>> references_; // fields that may hold references
  bool sorted_ = false;
};

} // namespace engine
