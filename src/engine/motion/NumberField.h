#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "engine/objects/SceneObject.h"

namespace engine {

// A number among the described fields of a component, found once by name: "fieldOfView", "blendShapeWeights[3]",
// "color.a", "records[1].size".
class NumberField {
 public:
  // Nothing when the object has no such component, or that no such number.
  static std::optional<NumberField> Find(const SceneObject& object, std::string_view component, std::string_view name);

  // 0 when the component is gone, or the list shorter by now.
  float Get() const;
  // A list grows as far as needed.
  void Set(float value) const;

 private:
  struct Step {
    uint32_t offset = 0;
    const Type* type = nullptr; // of what lies there
    int index = -1;             // the element, for a list
  };
  void* Place(bool grows) const;

  Ref<Component> component_;
  std::vector<Step> steps_;
  const Type* type_ = nullptr; // of the number
};

} // namespace engine
