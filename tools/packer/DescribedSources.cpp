// Files as they are, and the sources that are JSON: settings, object templates, scenes.
#include "AtlasLinks.h"
#include "ReferenceScan.h"
#include "SourceKind.h"
#include "assets/files/ModelRecords.h"
#include "core/objects/SettingsClass.h"
#include "engine/describe/Json.h"
#include "engine/describe/JsonValue.h"
#include "engine/objects/Template.h"

using engine::JsonValue;

namespace {

void ConvertFile(const Source& source, Conversion& conversion) {
  conversion.Add(AssetType::Text, source.name, source.Bytes());
}

// References to assets were taken out of the source; others mean nothing in settings.
class NoReferences final : public engine::JsonReferences {
 public:
  explicit NoReferences(Conversion& conversion) : conversion_(conversion) {}

  // Called for a reference that is still in the text after the scan has taken out the assets.
  void Set(const engine::Type&, void*, std::string_view name) override {
    conversion_.Complain("'" + std::string(name) + "' is no path of an asset");
  }
  std::string NameOf(const engine::Type&, const void*) override { return ""; }

 private:
  Conversion& conversion_;
};

// Reads the settings into a real object only to find mistakes; the object is then dropped. Unknown
// fields and unreadable values are complained of, but the asset is still added. Only broken JSON
// or an unknown class ends it early.
void ConvertSettings(const Source& source, Conversion& conversion) {
  JsonValue json;
  if (auto parsed = JsonValue::Parse(source.Bytes(), json); !parsed) return conversion.Complain(parsed.error);
  const std::string name = json["class"].As<std::string>();
  const SettingsClassBase* settingsClass = SettingsClassBase::Find(name);
  if (!settingsClass) return conversion.Complain("there is no class of settings '" + name + "'");

  const engine::Description& description = settingsClass->type.record();
  for (const auto& [key, value] : json.Members()) {
    // "class" chooses the description and is no field of it.
    if (key != "class" && !description.Find(key)) conversion.Complain(name + " has no field '" + key + "'");
  }
  ReferenceScan scan(source.Bytes(), conversion);
  scan.ScanFields(json, description);
  const std::unique_ptr<engine::Asset> settings = settingsClass->create();
  NoReferences none(conversion);
  const auto read =
      engine::ReadJson(scan.WithoutReferences(), settingsClass->type, settingsClass->fields(*settings), &none);
  if (!read) conversion.Complain(read.error);
  // The first line names the class, the rest is the source with its references still in it.
  conversion.Add(AssetType::Settings, source.name, name + "\n" + source.Bytes());
}

// What components name when their source says nothing of it: the sound of a tap.
void AskForDefaults(const engine::SceneObject& object, Conversion& conversion) {
  // Collects apart from the real conversion, so that complaints about defaults are dropped and
  // needs can be compared first.
  Conversion asked("");
  for (const auto& component : object.Components()) {
    for (const engine::Field& field : component->MyClass().description->fields) {
      // Each field becomes a small object of its own, such as {"sound":"..."}, which the scan
      // reads like a source. A value that gives no valid JSON is passed over.
      std::string json = "{";
      engine::AppendJsonText(json, field.name);
      engine::AppendJson(json += ':', *field.type, field.In(component->Fields()));
      JsonValue value;
      if (!JsonValue::Parse(json += '}', value)) continue;
      ReferenceScan(json, asked, ReferenceScan::Source::Made).ScanFields(value, *component->MyClass().description);
    }
  }
  for (const Need& need : asked.needs) {
    if (std::ranges::count(conversion.needs, need.name, &Need::name) == 0) conversion.Ask(need.kind, need.name, 0);
  }
}

// Shared by templates and scenes. The object is built from the text without references, to find
// errors and to see the defaults of its components. The packed asset is the text with its
// references, even when errors were found.
void ConvertObject(AssetType type, const std::string& name, const std::string& bytes, Conversion& conversion) {
  JsonValue json;
  if (auto parsed = JsonValue::Parse(bytes, json); !parsed) return conversion.Complain(parsed.error);
  ReferenceScan scan(bytes, conversion);
  scan.ScanObject(json);
  std::vector<std::string> errors;
  const auto object = engine::TemplateFromJson(scan.WithoutReferences(), {}, &errors);
  for (const std::string& error : errors) conversion.Complain(error);
  if (object) AskForDefaults(*object, conversion);
  conversion.Add(type, name, bytes);
}

// What a material is made of; its shader lies in shaders/.
void ConvertMaterial(const Source& source, Conversion& conversion) {
  MaterialRecord material;
  if (const auto read = engine::FromJson(source.Bytes(), material); !read) return conversion.Complain(read.error);
  for (const MaterialRecord::Picture& picture : material.textures) {
    // Loaded makes the texture's bundle a dependency of the material's bundle.
    conversion.Ask(Need::Kind::Loaded, picture.texture, 0);
  }
  conversion.Add(AssetType::Material, source.name, source.Bytes());
}

void ConvertTemplate(const Source& source, Conversion& conversion) {
  // ContentFolder::AddFile puts an entry under this key because the rule below names the atlas,
  // even if no picture lies in it. Without the entry at() would throw.
  const std::string pictures = source.files.at(std::string(commonAtlas));
  // The links add no line, so line numbers in complaints still fit the source.
  ConvertObject(AssetType::Template, source.name, LinkCommonAtlas(source.Bytes(), pictures), conversion);
}

void ConvertScene(const Source& source, Conversion& conversion) {
  ConvertObject(AssetType::Scene, source.name, source.Bytes(), conversion);
}

// Without an ending the asset is called like the file up to its last dot: "list.txt" is packed as
// "list".
const SourceKind files({.ending = "", .convert = ConvertFile});
const SourceKind settings({.ending = ".settings.json", .convert = ConvertSettings});
const SourceKind materials({.ending = ".material.json", .convert = ConvertMaterial});
// The atlas named here must be the one whose key ConvertTemplate looks up.
const SourceKind templates({.ending = ".template.json", .convert = ConvertTemplate, .atlas = commonAtlas});
const SourceKind scenes({.ending = ".scene.json", .convert = ConvertScene});

} // namespace
