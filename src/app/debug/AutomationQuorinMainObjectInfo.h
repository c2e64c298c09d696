#pragma once

#include <string_view>
#include <vector>

#include "engine/base/Value.h"

namespace engine {
class SceneObject;
}

// What an automatic test may ask about the objects below the main object.
//
// The query's name stands at position 1 of a call, its arguments behind it.
class AutomationQuorinMainObjectInfo {
 public:
  engine::Value GetInfo(const std::vector<engine::Value>& args) const;

  bool ExistMainChildObject(std::string_view namePart) const; // directly below it
  bool ExistSearchObject(std::string_view name) const;
  bool ExistSearchObjectInChild(std::string_view parentName, std::string_view childName) const;

  // The first active object of that name, the node itself or one below it; null when there is none.
  static engine::SceneObject* SearchChild(std::string_view check_name, engine::SceneObject& node);
};
