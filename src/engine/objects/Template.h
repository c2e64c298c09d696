#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/SceneObject.h"

namespace engine {

// Object templates as readable JSON:
//
//   {"name": "Window", "position": [0, 10, 0],
//    "components": [{"class": "Button", "fields": {"sound": "ui/ok", "label": "Frame/Label"}}],
//    "children": [{"name": "Frame", "active": false, "children": [{"name": "Label", ...}]}]}
//
// What is left out has its default; a child has the layer of its parent. The rotation is in degrees. Enumerations
// are given by name. A reference is the path of an object below the top one, "." for that itself, and means the object
// or its first component that fits the field; "Frame/Label#1" means its second component. Of children with one name
// the second is "Label[1]". What is no such path is the name of an asset.

// Gives the asset of that name which fits the reference (its class is `reference.target`), null when there is none.
using AssetFinder = std::function<Object*(std::string_view name, const Type& reference)>;

// A template to be cloned; null when the text is no JSON. What is wrong in it is left out, and told in the list of
// errors or, without one, in the log.
std::unique_ptr<SceneObject> TemplateFromJson(std::string_view json, const AssetFinder& findAsset = {},
                                              std::vector<std::string>* errors = nullptr);

// The same in steps, for templates of thousands of objects, which take longer than a frame has.
class TemplateReading {
 public:
  // Reads all that needs no objects, on any thread. The text must outlive this.
  explicit TemplateReading(std::string_view json);
  ~TemplateReading();

  // Makes some more, on the main thread, but for what refers to assets. True when nothing else is left to do.
  bool Prepare();
  // Does the rest, once.
  std::unique_ptr<SceneObject> Finish(const AssetFinder& findAsset, std::vector<std::string>* errors = nullptr);

 private:
  class Reader;
  std::unique_ptr<Reader> reader_;
};

std::string TemplateToJson(const SceneObject& object);

} // namespace engine
