/*
 * Resolves a dotted name such as "records[1].size" once into steps of byte offsets and list
 * indexes, then reads or writes that number through them as a float. Find does the work by name;
 * Get and Set just walk the steps through Place, starting at the component's fields. The address
 * itself isn't kept, because the component may go and a list may move its elements when it grows.
 */
#include "engine/motion/NumberField.h"

#include <charconv>

#include "engine/math/Scalars.h"

namespace engine {
namespace {

// Set grows a list as far as the index in the name, so this bounds the growth that one name can
// cause; 4095 is the highest index.
constexpr int longestList = 4096;

// Where a part of a vector or colour lies in it, counted in numbers; -1 when it has none of that name.
int PartOf(const Type& type, std::string_view name) {
  // Turns away letters beyond the size: "z" is at 2 in "xyzw", but a vector of two floats has a
  // count of 2. A letter that isn't found is npos and fails the same test.
  size_t count = type.size / sizeof(float);
  for (std::string_view letters : {std::string_view("xyzw"), std::string_view("rgba")}) {
    if ((type.kind == Kind::Color) != (letters[0] == 'r') || name.size() != 1) continue;
    size_t part = letters.find(name[0]);
    return part < count ? int(part) : -1;
  }
  return -1;
}

bool IsVector(const Type& type) {
  return type.kind == Kind::Vector2 || type.kind == Kind::Vector3 || type.kind == Kind::Vector4 ||
         type.kind == Kind::Quaternion || type.kind == Kind::Color;
}

template <class Use>
void UseNumber(const Type& type, void* place, Use use) {
  switch (type.kind) {
    case Kind::Bool:
      return use(*static_cast<bool*>(place));
    case Kind::Int8:
      return use(*static_cast<int8_t*>(place));
    case Kind::Int16:
      return use(*static_cast<int16_t*>(place));
    case Kind::Int32:
      return use(*static_cast<int32_t*>(place));
    case Kind::Int64:
      return use(*static_cast<int64_t*>(place));
    case Kind::UInt8:
      return use(*static_cast<uint8_t*>(place));
    case Kind::UInt16:
      return use(*static_cast<uint16_t*>(place));
    case Kind::UInt32:
      return use(*static_cast<uint32_t*>(place));
    case Kind::UInt64:
      return use(*static_cast<uint64_t*>(place));
    case Kind::Float:
      return use(*static_cast<float*>(place));
    case Kind::Double:
      return use(*static_cast<double*>(place));
    case Kind::Enum:
      return UseNumber(*type.element, place, use);
    default:
      return;
  }
}

} // namespace

std::optional<NumberField> NumberField::Find(const SceneObject& object, std::string_view component,
                                             std::string_view name) {
  NumberField found;
  // The last one wins when several components of that class are on the object.
  for (const auto& own : object.Components()) {
    if (!own->IsDoomed() && own->MyClass().name == component) found.component_ = own.get();
  }
  if (!found.component_) return std::nullopt;

  const Description* record = found.component_->MyClass().description;
  while (!name.empty()) {
    size_t end = std::min(name.find_first_of(".["), name.size());
    std::string_view part = name.substr(0, end);
    Step step;
    if (record) {
      const Field* field = record->Find(part);
      if (!field) return std::nullopt;
      step = {field->offset, field->type, -1};
    } else {
      int number = found.type_ && IsVector(*found.type_) ? PartOf(*found.type_, part) : -1;
      if (number < 0) return std::nullopt;
      step = {uint32_t(number * sizeof(float)), &typeOf<float>, -1};
    }
    found.type_ = step.type;
    name.remove_prefix(end);
    if (name.starts_with('[')) {
      size_t close = name.find(']');
      if (step.type->kind != Kind::List || close == name.npos) return std::nullopt;
      // An empty "[]" or a number too large for an int leaves the index at -1, and the test below
      // refuses it.
      auto read = std::from_chars(name.data() + 1, name.data() + close, step.index);
      if (read.ptr != name.data() + close || step.index < 0 || step.index >= longestList) return std::nullopt;
      found.type_ = step.type->element;
      name.remove_prefix(close + 1);
    }
    if (name.starts_with('.')) name.remove_prefix(1);
    // A vector or colour isn't a record, so its next part goes to PartOf: "color.a" gives number
    // 3, a step of 3 * 4 = 12 bytes.
    record = found.type_->kind == Kind::Record ? &found.type_->record() : nullptr;
    found.steps_.push_back(step);
  }
  bool isNumber = false;
  // A dry run to learn whether the type is a number; the probe has eight bytes because the widest
  // kinds need them.
  double probe = 0;
  if (found.type_) UseNumber(*found.type_, &probe, [&](auto&) { isNumber = true; });
  return isNumber ? std::optional(std::move(found)) : std::nullopt;
}

void* NumberField::Place(bool grows) const {
  Component* component = component_.Get();
  if (!component) return nullptr;
  void* place = component->Fields();
  for (const Step& step : steps_) {
    place = static_cast<std::byte*>(place) + step.offset;
    if (step.index < 0) continue;
    if (step.type->Count(place) <= size_t(step.index)) {
      if (!grows) return nullptr;
      // Reached from Set, not from Get. With index 3, a list of two becomes four long.
      step.type->resize(place, size_t(step.index) + 1);
    }
    place = step.type->elements(place).data() + size_t(step.index) * step.type->element->size;
  }
  return place;
}

float NumberField::Get() const {
  float value = 0;
  if (void* place = Place(false)) UseNumber(*type_, place, [&](auto& number) { value = float(number); });
  return value;
}

void NumberField::Set(float value) const {
  void* place = Place(true);
  if (!place) return;
  UseNumber(*type_, place, [&]<class Number>(Number& number) {
    // Stands before the whole numbers because bool counts as integral too.
    if constexpr (std::is_same_v<Number, bool>) {
      number = value >= 0.5f;
    } else if constexpr (std::is_integral_v<Number>) {
      number = ToWhole<Number>(std::round(value));
    } else {
      number = Number(value);
    }
  });
}

} // namespace engine
