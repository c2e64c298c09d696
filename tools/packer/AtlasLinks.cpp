/*
 * Inserts links to the pictures of one atlas into the settings component of a template, as text,
 * so the rest of the JSON stays as it was. The described fields of CommonAtlas decide which names
 * are looked up among the given pictures. The finished object goes right behind the opening brace
 * of the component's fields. Without picture names, valid JSON or such a component the text comes
 * back unchanged.
 */
#include "AtlasLinks.h"

#include <set>

#include "engine/describe/JsonValue.h"
#include "settings/OutGameSettings.h"
#include "texts/TextLine.h"

using engine::JsonValue;

namespace {

using Names = std::set<std::string, std::less<>>;

void AppendLink(std::string& json, const Names& pictures, const std::string& name) {
  if (pictures.contains(name)) {
    engine::AppendJsonText(json, std::string(commonAtlas) + "#" + name);
  } else {
    json += "null";
  }
}

// Some arrays begin with 1: their first place stays empty.
void AppendLinks(std::string& json, const Names& pictures, const std::string& name) {
  // One past the highest number found, and places 0 and 1 are both tried. With only _1 and _2 it
  // becomes 2, then 3, which gives [null, _1, _2]. A later gap ends the list.
  size_t count = 0;
  for (size_t i = 0; i < 2 || i <= count; i++) {
    if (pictures.contains(name + "_" + std::to_string(i))) count = i + 1;
  }
  json += '[';
  for (size_t i = 0; i < count; i++) {
    if (i > 0) json += ',';
    AppendLink(json, pictures, name + "_" + std::to_string(i));
  }
  json += ']';
}

std::string LinksTo(const Names& pictures) {
  std::string json;
  for (const engine::Field& field : CommonAtlas::Describe().fields) {
    const bool isList = field.type->kind == engine::Kind::List;
    const engine::Type& type = isList ? *field.type->element : *field.type;
    if (*type.target != typeid(engine::Sprite)) continue;
    json += json.empty() ? "{" : ",";
    engine::AppendJsonText(json, field.name);
    json += ':';
    isList ? AppendLinks(json, pictures, std::string(field.name)) : AppendLink(json, pictures, std::string(field.name));
  }
  return json + "}";
}

} // namespace

std::string LinkCommonAtlas(std::string_view json, std::string_view pictures) {
  JsonValue object;
  if (pictures.empty() || !JsonValue::Parse(json, object)) return std::string(json);
  for (const JsonValue& component : object["components"].Elements()) {
    const JsonValue fields = component["fields"];
    if (component["class"].As<std::string>() != "OutGameSettings" || !fields.IsObject()) continue;
    // Of a record that stands twice each field has what was said last.
    const std::vector<std::string> names = SplitWords(pictures, '\n');
    std::string links = "\"linkResources\":{\"commonAtlas\":" + LinksTo({names.begin(), names.end()}) + "}";
    if (!fields.Members().empty()) links += ',';
    // The difference of pointers is a position in the text only because the parsed value views the
    // caller's own bytes.
    return std::string(json).insert(size_t(fields.Json().data() + 1 - json.data()), links);
  }
  return std::string(json);
}
