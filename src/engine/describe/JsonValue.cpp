#include "engine/describe/JsonValue.h"

#include "engine/describe/JsonScanner.h"

namespace engine {

ReadResult JsonValue::Parse(std::string_view json, JsonValue& value) {
  JsonScanner scanner(json);
  std::string_view whole;
  if (!scanner.ReadAny(whole) || !(scanner.AtEnd() || scanner.Fail("more text follows"))) return {scanner.Error()};
  value = JsonValue(whole, json.data());
  return {};
}

JsonValue JsonValue::operator[](std::string_view key) const {
  for (auto& [name, value] : Members()) {
    if (name == key) return value;
  }
  return {};
}

std::vector<std::pair<std::string, JsonValue>> JsonValue::Members() const {
  std::vector<std::pair<std::string, JsonValue>> members;
  JsonScanner scanner(json_);
  scanner.ReadObject([&] {
    std::string key;
    scanner.ReadKey(key);
    members.emplace_back(std::move(key), JsonValue(scanner.TakeChecked(), document_));
    return true;
  });
  return members;
}

std::vector<JsonValue> JsonValue::Elements() const {
  std::vector<JsonValue> elements;
  JsonScanner scanner(json_);
  scanner.ReadList([&] {
    elements.push_back(JsonValue(scanner.TakeChecked(), document_));
    return true;
  });
  return elements;
}

namespace {

void LayOut(const JsonValue& value, size_t indent, std::string& text) {
  constexpr size_t width = 100;
  auto members = value.Members();
  for (const JsonValue& element : value.Elements()) members.emplace_back("", element);
  if (members.empty()) {
    text += value.Json();
    return;
  }
  bool fits = indent + value.Json().size() <= width;
  std::string newLine = fits ? "" : "\n" + std::string(indent, ' ');
  text += value.Json().front();
  for (size_t i = 0; i < members.size(); i++) {
    if (i > 0) text += fits ? ", " : ",";
    if (!fits) text += newLine + "  ";
    if (value.IsObject()) {
      AppendJsonText(text, members[i].first);
      text += ": ";
    }
    LayOut(members[i].second, indent + 2, text);
  }
  text += newLine;
  text += value.Json().back();
}

} // namespace

std::string LayOutJson(const JsonValue& value) {
  std::string text;
  LayOut(value, 0, text);
  return text + "\n";
}

} // namespace engine
