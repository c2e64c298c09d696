#pragma once

#include <string_view>

#include "engine/objects/Object.h"

namespace engine {

// An object outside of scenes: a texture, a sprite, a font, a table, settings. Whoever loads it owns it,
// calls OnCreated when its fields are set, and OnObjectDisabled before it is unloaded.
class Asset : public Object {
 public:
  const std::string& Name() const override { return name_; }
  void SetName(std::string_view name) { name_ = name; }

  virtual void OnCreated() {}
  virtual void OnObjectDisabled() {}

 private:
  std::string name_;
};

} // namespace engine
