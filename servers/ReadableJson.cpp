/*
 * Turns a record into JSON text with names for enumeration members, parses that, drops empty
 * members from the inside out, and lays out the rest.
 */
#include "ReadableJson.h"

#include <algorithm>

#include "engine/describe/JsonValue.h"

namespace servers {
namespace {

// Records have no references; asking for them brings the names of enumeration members.
struct NamesOnly final : engine::JsonReferences {
  void Set(const engine::Type&, void*, std::string_view) override {}
  std::string NameOf(const engine::Type&, const void*) override { return ""; }
} names;

// Compares the text exactly, so it relies on compact JSON without blanks inside the brackets.
bool IsEmpty(std::string_view json) {
  static constexpr std::string_view empty[] = {"0", "false", "null", "\"\"", "[]", "{}"};
  return std::ranges::find(empty, json) != std::end(empty);
}

std::string WithoutEmpty(const engine::JsonValue& value) {
  std::string json;
  if (value.IsObject()) {
    for (const auto& [key, member] : value.Members()) {
      const std::string text = WithoutEmpty(member);
      // Judged after the member itself was thinned out: {"a":{"b":0},"c":1} becomes {"c":1},
      // because a has shrunk to {}.
      if (IsEmpty(text)) continue;
      if (!json.empty()) json += ',';
      engine::AppendJsonText(json, key);
      (json += ':') += text;
    }
    return "{" + json + "}";
  }
  if (value.IsList()) {
    for (const engine::JsonValue& element : value.Elements()) {
      if (!json.empty()) json += ',';
      // Elements stay even when they are empty, since dropping one would move those behind it:
      // [0,5] remains [0,5].
      json += WithoutEmpty(element);
    }
    return "[" + json + "]";
  }
  return std::string(value.Json());
}

} // namespace

std::string ToReadableJson(const engine::Type& type, const void* record) {
  std::string json;
  engine::AppendJson(json, type, record, &names);
  engine::JsonValue value;
  engine::JsonValue::Parse(json, value);
  const std::string rest = WithoutEmpty(value);
  engine::JsonValue::Parse(rest, value);
  return engine::LayOutJson(value);
}

} // namespace servers
