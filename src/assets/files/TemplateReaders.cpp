// Readers of object templates and scenes. A scene is a template whose children are its roots.
#include <stdexcept>

#include "assets/files/AssetBundle.h"
#include "assets/files/AssetReader.h"
#include "assets/files/AssetReferences.h"
#include "assets/files/TemplateMaker.h"
#include "engine/objects/Scene.h"
#include "engine/objects/Template.h"

namespace {

// Templates and scenes share this reader. Prepare isn't called here; the maker finishes the object
// when it is called.
AssetMaker ReadTemplate(const std::string&, SharedBytes bytes) {
  return TemplateMaker(bytes);
}

// Gives false when there is no scene of that name or it isn't a SceneObject. Otherwise each child
// of the loaded original is cloned as a root under the child's own name, and each root is handed
// the shared pointer to the original.
bool FillScene(engine::Scene& scene) {
  const auto original = std::dynamic_pointer_cast<engine::SceneObject>(AssetBundle::LoadScene(scene.Name()));
  if (!original) return false;
  for (size_t i = 0; i < original->ChildCount(); i++) {
    engine::SceneObject& root = engine::SceneObject::Clone(original->Child(i));
    root.SetName(original->Child(i).Name());
    root.KeepAlive(original);
  }
  return true;
}

const AssetReading templates(AssetType::Template, ReadTemplate);
const AssetReading scenes(AssetType::Scene, ReadTemplate);
// The comma expression gives the call a place in static initialisation; the bool itself carries
// nothing.
const bool isSource = (engine::Scene::SetSource(FillScene), true);

} // namespace

// The reading gets a view of the member bytes_, not of the argument, so bytes_ must stay declared
// before reading_. Copies of the maker share one reading, and with it what Prepare has done.
TemplateMaker::TemplateMaker(const SharedBytes& bytes)
    : bytes_(bytes), reading_(std::make_shared<engine::TemplateReading>(bytes_.View())) {}

std::unique_ptr<engine::Object> TemplateMaker::operator()(AssetReferences& references) const {
  // A name alone isn't enough: the asset must also fit the type of the reference that asks for it.
  const auto findAsset = [&](std::string_view name, const engine::Type& reference) {
    return references.Find(name, [&](engine::Object& asset) { return reference.fits(&asset); });
  };
  std::unique_ptr<engine::SceneObject> object = reading_->Finish(findAsset);
  if (!object) throw std::runtime_error("it is no template");
  return object;
}
