/*
 * Walks JSON values side by side with the descriptions of their types and asks the conversion for
 * the assets they refer to. ScanObject goes down the objects of a template and hands the fields of
 * components to ScanFields; from there Scan chooses by the kind of each type and returns to
 * ScanFields for records. References are also remembered as views into the source, which
 * WithoutReferences cuts out once the scan is done. The values must therefore come from the same
 * text that the constructor got, and that text must outlive this object.
 */
#include "ReferenceScan.h"

#include <algorithm>

#include "NamedAssets.h"
#include "assets/files/AssetPath.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/objects/ComponentClass.h"
#include "engine/objects/SceneObject.h"

using engine::JsonValue;
using engine::Kind;

namespace {

// "xor/one/background/bg_12", "xor/all/font". The start of a path, which the game completes, is none.
bool IsAssetPath(std::string_view text) {
  // The size is checked first, since substr throws when it starts beyond the end. In
  // "xor/one/background/bg_12" the names are at 0 and 4, their slashes at 3 and 7.
  const auto isOneOf = [&](size_t place, const auto& names) {
    return text.size() > place + 3 && text[place + 3] == '/' && std::ranges::count(names, text.substr(place, 3)) > 0;
  };
  if (!isOneOf(0, AssetPath::encryptNames) || !isOneOf(4, AssetPath::packingNames)) return false;
  // The search starts behind the second slash. "xor/all/font" has no further one and passes
  // because of "all"; "xor/one/font" would not.
  const bool hasFolderOnly = text.find('/', 8) == std::string_view::npos;
  if (hasFolderOnly && text.substr(4, 3) != "all") return false;
  return !text.ends_with('/') && !text.ends_with('_') && text.find('{') == std::string_view::npos;
}

bool IsInTemplates(const engine::Type& type) {
  return type.component || *type.target == typeid(engine::SceneObject) || *type.target == typeid(engine::Object);
}

AssetType TypeFor(const engine::Type& type) {
  if (*type.target == typeid(engine::Sprite)) return AssetType::Sprite;
  if (*type.target == typeid(engine::Texture)) return AssetType::Texture;
  if (*type.target == typeid(engine::Object)) return AssetType::Any; // a sound
  return IsInTemplates(type) ? AssetType::Template : AssetType::Any;
}

} // namespace

void ReferenceScan::ScanFields(const JsonValue& fields, const engine::Description& description) {
  for (const auto& [name, value] : fields.Members()) {
    // Fields that the description doesn't know are passed over without a complaint, as are
    // components of unknown classes in ScanObject.
    if (const engine::Field* field = description.Find(name)) Scan(value, *field->type);
  }
}

void ReferenceScan::ScanObject(const JsonValue& object) {
  for (const auto& [key, member] : object.Members()) {
    if (key == "components") {
      for (const JsonValue& component : member.Elements()) {
        const auto* componentClass = engine::ComponentClass::Find(component["class"].As<std::string>());
        if (componentClass) ScanFields(component["fields"], *componentClass->description);
      }
    } else if (key == "children") {
      for (const JsonValue& child : member.Elements()) ScanObject(child);
    }
  }
}

void ReferenceScan::Scan(const JsonValue& value, const engine::Type& type) {
  switch (type.kind) {
    case Kind::Text:
      return ScanText(value);
    case Kind::Ref:
      return ScanReference(value, type);
    case Kind::Record:
      return ScanFields(value, type.record());
    case Kind::List:
      for (const JsonValue& element : value.Elements()) Scan(element, *type.element);
      return;
    case Kind::Optional:
    case Kind::Shared:
      return Scan(value, *type.element);
    default:
      return;
  }
}

void ReferenceScan::ScanText(const JsonValue& value) {
  const std::string text = value.As<std::string>();
  // A text that is no path may still be the name of an asset. An empty result means that it is
  // neither, and nothing is asked for.
  const std::string path = IsAssetPath(text) ? text : PathOfNamedAsset(text);
  if (!path.empty()) conversion_.Ask(Need::Kind::AtHand, path, LineOf(value));
}

void ReferenceScan::ScanReference(const JsonValue& value, const engine::Type& type) {
  const std::string text = value.As<std::string>();
  // Objects and components of the same template are found there, by other paths.
  if (text.empty() || (IsInTemplates(type) && !IsAssetPath(text))) return;
  conversion_.Ask(Need::Kind::Loaded, text, LineOf(value), TypeFor(type));
  references_.push_back(value.Json());
}

int ReferenceScan::LineOf(const JsonValue& value) const {
  if (!isWritten_) return 0;
  return 1 + static_cast<int>(std::count(json_.data(), value.Json().data(), '\n'));
}

std::string ReferenceScan::WithoutReferences() const {
  std::string text;
  const char* at = json_.data();
  // Copies what lies between the references, so they must be in the order of the text: `at` only
  // moves forward, and a reference before it would make a range that ends before it starts.
  for (std::string_view reference : references_) {
    text.append(at, reference.data()).append("null");
    at = reference.data() + reference.size();
  }
  return text.append(at, json_.data() + json_.size());
}
