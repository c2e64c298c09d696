#pragma once

#include <cstdint>

#include "engine/objects/Component.h"

namespace engine {
class Text;
}

// A value before and after a growth, and by how much it rises.
class LevelupBeforeAfterParam : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_Value;
  engine::Ref<engine::Text> txt_BeforeValue; // the one after, whatever it is called
  engine::Ref<engine::Text> txt_PlusValue;

  int32_t value() const { return value_; }
  int32_t afterValue() const { return afterValue_; }
  void Set(int32_t value);
  void SetAfter(int32_t value);

  COMPONENT_CLASS(LevelupBeforeAfterParam, Component)

 private:
  int32_t value_ = 0;
  int32_t afterValue_ = 0;
};
