#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/SceneObject.h"

namespace engine {

// A named set of objects that are loaded and unloaded together.
class Scene final : public Tracked {
 public:
  explicit Scene(std::string_view name) : name_(name) {}

  const std::string& Name() const { return name_; }
  const std::vector<std::unique_ptr<SceneObject>>& Roots() const { return roots_; }
  SceneObject* FindRoot(std::string_view name) const;

  // What a scene of that name holds, made by code. Answers for scenes that come from elsewhere (bundles) are asked
  // first: they give false for a name that they don't know.
  using Builder = void (*)(Scene& scene);
  static void Register(std::string_view name, Builder build);
  static void SetSource(std::function<bool(Scene& scene)> source);

 private:
  friend class SceneObject;
  friend class World;

  bool Build();
  void TearDown();

  std::string name_;
  std::vector<std::unique_ptr<SceneObject>> roots_;
};

} // namespace engine
