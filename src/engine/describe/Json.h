#pragma once

#include <string>
#include <string_view>

#include "engine/describe/Description.h"
#include "engine/describe/ReadResult.h"

namespace engine {

// Any described record, or a list of them, from and to JSON. Fields are found by their stored names. Unknown ones are
// ignored; missing ones and those that are null keep what they hold, an optional or shared one becomes empty.
// Whole numbers are exact. After an error the record holds what was read until there.
template <class T>
ReadResult FromJson(std::string_view json, T& thing);

// Fields in declared order, without white space; an empty text is "", an empty list [], an empty optional or shared
// field null. Enumerations are whole numbers.
template <class T>
std::string ToJson(const T& thing);

// What templates add: references, which are texts there, and the names of enumeration members.
class JsonReferences {
 public:
  // Sets a field of the kind Ref to what has that name. When nothing fits it takes note, and the reading goes on.
  virtual void Set(const Type& type, void* field, std::string_view name) = 0;
  // Empty when it refers to nothing that has a name.
  virtual std::string NameOf(const Type& type, const void* field) = 0;

 protected:
  ~JsonReferences() = default;
};

// Where the text is a part of a document, the place of an error is told from the start of that.
ReadResult ReadJson(std::string_view json, const Type& type, void* thing, JsonReferences* references = nullptr,
                    const char* document = nullptr);
// With references it writes the names of enumeration members too.
void AppendJson(std::string& json, const Type& type, const void* thing, JsonReferences* references = nullptr);
// A text with its quotation marks and escapes.
void AppendJsonText(std::string& json, std::string_view text);

template <class T>
ReadResult FromJson(std::string_view json, T& thing) {
  return ReadJson(json, typeOf<T>, &thing);
}

template <class T>
std::string ToJson(const T& thing) {
  std::string json;
  AppendJson(json, typeOf<T>, &thing);
  return json;
}

} // namespace engine
