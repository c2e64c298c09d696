/*
 * Turns a described thing into text by switching on its kind and reading its memory through the
 * Type table. DebugText and the helpers for records and lists call each other, so the text nests
 * as deep as the data. The pointer must lead to an object of exactly the given type, since the
 * casts rely on it.
 */
#include "engine/describe/DebugText.h"

#include "engine/describe/WholeNumber.h"
#include "engine/objects/Object.h"
#include "engine/text/Numbers.h"

namespace engine {
namespace {

std::string WholeText(Kind kind, const void* field) {
  WholeNumber number = LoadWhole(kind, field);
  return number.isNegative ? ToText(static_cast<int64_t>(number.bits)) : ToText(number.bits);
}

std::string EnumText(const Type& type, const void* field) {
  std::string_view name;
  if (type.names) name = type.names().NameOf(static_cast<int64_t>(LoadWhole(type.element->kind, field).bits));
  return name.empty() ? WholeText(type.element->kind, field) : std::string(name);
}

std::string RecordText(const Description& description, const void* record) {
  std::string text = std::string(description.name) + ": ";
  for (const Field& field : description.fields) {
    bool isRecord = field.type->kind == Kind::Record;
    std::string inner = DebugText(*field.type, field.In(record));
    // A record field reads "item={ Item: id=3, }," because the inner text brings its own name and
    // closing comma.
    text.append(field.name) += isRecord ? "={ " + inner + " }," : "=" + inner + ",";
  }
  return text;
}

std::string ListText(std::span<const std::byte> elements, const Type& element) {
  std::string text = "[";
  // Steps in bytes, not in elements: three 4-byte elements are visited at 0, 4 and 8.
  for (size_t at = 0; at < elements.size(); at += element.size) {
    std::string inner = DebugText(element, &elements[at]);
    text.append(at > 0 ? ", " : "") += element.kind == Kind::Record ? "{ " + inner + " }" : inner;
  }
  return text + "]";
}

} // namespace

std::string DebugText(const Type& type, const void* thing) {
  switch (type.kind) {
    case Kind::Bool:
      return *static_cast<const bool*>(thing) ? "true" : "false";
    case Kind::Float:
      return ToText(*static_cast<const float*>(thing));
    case Kind::Double:
      return ToText(*static_cast<const double*>(thing));
    case Kind::Text:
      return *static_cast<const std::string*>(thing);
    case Kind::Enum:
      // An enumeration stored as bool reads true or false, even when its names are listed.
      return type.element->kind == Kind::Bool ? DebugText(*type.element, thing) : EnumText(type, thing);
    case Kind::Record:
      return RecordText(type.record(), thing);
    case Kind::List:
      return ListText(type.Elements(thing), *type.element);
    case Kind::Optional:
    case Kind::Shared: {
      std::span<const std::byte> held = type.Elements(thing);
      // An optional number 5 reads "[5]"; an empty list, unlike an empty optional, reads "[]".
      return held.empty() ? "none" : ListText(held, *type.element);
    }
    case Kind::Ref: {
      // An empty reference and one to a tracked thing that is no Object both read "none".
      auto* object = dynamic_cast<Object*>(type.get(thing));
      return object ? object->Name() : "none";
    }
    case Kind::Vector2:
    case Kind::Vector3:
    case Kind::Vector4:
    case Kind::Quaternion:
    case Kind::Color:
      return ListText({static_cast<const std::byte*>(thing), type.size}, typeOf<float>);
    default:
      return WholeText(type.kind, thing);
  }
}

} // namespace engine
