#pragma once

#include <concepts>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/describe/Json.h"

namespace engine {

// A part of a JSON text whose form no record describes. It only points into the text, which must outlive it.
class JsonValue {
 public:
  JsonValue() = default; // null

  // Checks the whole text.
  static ReadResult Parse(std::string_view json, JsonValue& value);
  template <std::same_as<std::string> Temporary>
  static ReadResult Parse(Temporary&& json, JsonValue& value) = delete; // it would be gone at once

  bool IsNull() const { return json_[0] == 'n'; }
  bool IsText() const { return json_[0] == '"'; }
  bool IsList() const { return json_[0] == '['; }
  bool IsObject() const { return json_[0] == '{'; }

  // What stands under the key; null when there is nothing.
  JsonValue operator[](std::string_view key) const;
  std::vector<std::pair<std::string, JsonValue>> Members() const; // none when it is no object
  std::vector<JsonValue> Elements() const;                        // none when it is no list

  // As a number, text, list or described record; the default when it does not fit.
  template <class T>
  T As(T otherwise = T()) const {
    T value{};
    return !IsNull() && Read(typeOf<T>, &value) ? value : otherwise;
  }
  ReadResult Read(const Type& type, void* thing, JsonReferences* references = nullptr) const {
    return ReadJson(json_, type, thing, references, document_);
  }

  std::string_view Json() const { return json_; }

 private:
  JsonValue(std::string_view json, const char* document) : json_(json), document_(document) {}

  std::string_view json_ = "null";
  const char* document_ = nullptr;
};

// The same JSON for people: what fits into a line stays in one, the rest is indented.
std::string LayOutJson(const JsonValue& value);

} // namespace engine
