/*
 * Fills a scene by its name, from the source if one is set and answers true, else from the
 * registered builder.
 */
#include "engine/objects/Scene.h"

#include <map>

#include "engine/base/Log.h"

namespace engine {
namespace {

std::map<std::string, Scene::Builder, std::less<>>& Builders() {
  // A static inside a function is made on first use, so Register works even while statics of other
  // files are being initialized.
  static std::map<std::string, Scene::Builder, std::less<>> builders;
  return builders;
}

std::function<bool(Scene&)>& Source() {
  static std::function<bool(Scene&)> source;
  return source;
}

} // namespace

void Scene::Register(std::string_view name, Builder build) {
  Builders().insert_or_assign(std::string(name), build);
}

void Scene::SetSource(std::function<bool(Scene&)> source) {
  Source() = std::move(source);
}

SceneObject* Scene::FindRoot(std::string_view name) const {
  for (const auto& root : roots_) {
    if (root->Name() == name && !root->IsDoomed()) return root.get();
  }
  return nullptr;
}

bool Scene::Build() {
  if (Source() && Source()(*this)) return true;
  auto builder = Builders().find(name_);
  if (builder == Builders().end()) {
    LogError("scene", "there is no scene of the name " + name_);
    return false;
  }
  builder->second(*this);
  return true;
}

// A root's TearDown detaches it from roots_, so the front is taken until none is left.
void Scene::TearDown() {
  while (!roots_.empty()) roots_.front()->TearDown();
}

} // namespace engine
