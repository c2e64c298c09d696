#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/describe/ForEach.h"
#include "engine/math/Color.h"
#include "engine/math/Vectors.h"

// One description a class. A record, an asset or a component lists its fields once, in its body:
//
//   struct Item {
//     int32_t id = 0;
//     std::string name;
//     std::vector<Effect> effects;
//     DESCRIBE(Item, id, name, effects)
//   };
//
// JSON, MessagePack, tables, templates, clones and debug texts all read this table. A field is stored under its own
// name; a trailing underscore, there for C++ alone, is dropped; (field, "name") stores it under another one.
namespace engine {

enum class Kind : uint8_t {
  Bool,
  Int8,
  Int16,
  Int32,
  Int64,
  UInt8,
  UInt16,
  UInt32,
  UInt64,
  Float,
  Double,
  Text,
  Enum,     // stored as its whole number
  Record,   // described itself
  List,     // std::vector
  Optional, // std::optional
  Shared,   // std::shared_ptr: may be null
  Ref,      // to an object of a template or scene, or to an asset
  Vector2,
  Vector3,
  Vector4,
  Quaternion,
  Color,
};

struct ComponentClass;
struct Description;
struct Enumeration;

// What the walkers know of a field's type. Which members are set depends on the kind.
struct Type {
  Kind kind;
  uint32_t size;
  const Type* element = nullptr;            // List, Optional, Shared; for Enum its whole number
  const Description& (*record)() = nullptr; // Record
  const Enumeration& (*names)() = nullptr;  // Enum, when its names are listed

  // List: its length and first element, and how to give it a new length (new elements are as constructed).
  // Optional and Shared: lists of no or one element.
  std::span<std::byte> (*elements)(void* field) = nullptr;
  void* (*resize)(void* field, size_t count) = nullptr;

  const std::type_info* target = nullptr; // Record: its class; Ref: the class that it refers to

  // Ref.
  Tracked* (*get)(const void* field) = nullptr;
  bool (*set)(void* field, Tracked* thing) = nullptr; // false when the field's class does not fit
  bool (*fits)(Tracked* thing) = nullptr;
  const ComponentClass& (*component)() = nullptr; // of the target, when that is a component class

  void (*share)(void* field, const void* from) = nullptr; // Shared, Ref: afterwards both hold the same

  // Copies the described fields, with all that lies in them. What is shared stays shared.
  void Copy(void* field, const void* from) const;

  std::span<const std::byte> Elements(const void* field) const { return elements(const_cast<void*>(field)); }
  size_t Count(const void* field) const { return Elements(field).size() / element->size; }
};

struct Field {
  std::string_view name;
  uint32_t offset;
  const Type* type;

  void* In(void* record) const { return static_cast<std::byte*>(record) + offset; }
  const void* In(const void* record) const { return static_cast<const std::byte*>(record) + offset; }
};

struct Description {
  std::string_view name;
  std::span<const Field> fields; // in declared order, those of a described base class first

  const Field* Find(std::string_view field) const;
};

struct Enumeration {
  struct Member {
    std::string_view name;
    int64_t value;
  };
  std::string_view name;
  std::span<const Member> members;

  // The name of a value, empty when it has none; the first one where several members share a value.
  std::string_view NameOf(int64_t value) const;
  std::optional<int64_t> ValueOf(std::string_view member) const;
};

// The description of T, which must be its own: a class that adds nothing to its base says DESCRIBE_FROM(T, Base).
template <class T>
const Description& DescriptionOf() {
  static_assert(std::is_same_v<typename T::DescribedClass, T>, "this class only inherits a description");
  return T::Describe();
}

namespace describing {

template <class T>
concept HasTable = requires { typename T::DescribedClass; };
template <class T>
concept HasNames = requires(T* value) { DescribeEnumeration(value); };

template <class T>
constexpr Kind KindOfNumber() {
  if constexpr (std::is_same_v<T, bool>) return Kind::Bool;
  if constexpr (std::is_floating_point_v<T>) return sizeof(T) == 4 ? Kind::Float : Kind::Double;
  constexpr Kind wholes[2][4] = {{Kind::Int8, Kind::Int16, Kind::Int32, Kind::Int64},
                                 {Kind::UInt8, Kind::UInt16, Kind::UInt32, Kind::UInt64}};
  return wholes[std::is_unsigned_v<T>][sizeof(T) == 1 ? 0 : sizeof(T) == 2 ? 1 : sizeof(T) == 4 ? 2 : 3];
}

template <class T>
void Share(void* field, const void* from) {
  *static_cast<T*>(field) = *static_cast<const T*>(from);
}

template <Kind kind, class T>
constexpr auto ShareOf() -> void (*)(void*, const void*) {
  if constexpr (kind == Kind::Shared) {
    return Share<T>;
  } else {
    return nullptr; // and no code that copies whole records
  }
}

template <class T>
struct TypeMaker {
  static_assert(HasTable<T>, "a described field is a number, text, enumeration, list or described record");
  static constexpr Type Make() {
    return {.kind = Kind::Record, .size = sizeof(T), .record = &DescriptionOf<T>, .target = &typeid(T)};
  }
};

} // namespace describing

template <class T>
inline constexpr Type typeOf = describing::TypeMaker<T>::Make();

namespace describing {

template <class T>
  requires std::is_arithmetic_v<T>
struct TypeMaker<T> {
  static constexpr Type Make() { return {.kind = KindOfNumber<T>(), .size = sizeof(T)}; }
};

template <class T>
  requires std::is_enum_v<T>
struct TypeMaker<T> {
  static_assert(
      HasNames<T>,
      "an enumeration in a described field needs its ENUM_NAMES right below it, so it stands outside of classes");
  static constexpr Type Make() {
    Type type{.kind = Kind::Enum, .size = sizeof(T), .element = &typeOf<std::underlying_type_t<T>>};
    if constexpr (HasNames<T>) type.names = [](void) -> const Enumeration& { return DescribeEnumeration((T*)nullptr); };
    return type;
  }
};

template <Kind kind, class T>
struct PlainMaker {
  static constexpr Type Make() { return {.kind = kind, .size = sizeof(T)}; }
};
template <>
struct TypeMaker<std::string> : PlainMaker<Kind::Text, std::string> {};
template <>
struct TypeMaker<Vector2> : PlainMaker<Kind::Vector2, Vector2> {};
template <>
struct TypeMaker<Vector3> : PlainMaker<Kind::Vector3, Vector3> {};
template <>
struct TypeMaker<Vector4> : PlainMaker<Kind::Vector4, Vector4> {};
template <>
struct TypeMaker<Quaternion> : PlainMaker<Kind::Quaternion, Quaternion> {};
template <>
struct TypeMaker<Color> : PlainMaker<Kind::Color, Color> {};

template <class T>
struct TypeMaker<std::vector<T>> {
  static_assert(!std::is_same_v<T, bool>, "vector<bool> has no elements to point at; use uint8_t");
  static constexpr Type Make() {
    return {.kind = Kind::List,
            .size = sizeof(std::vector<T>),
            .element = &typeOf<T>,
            .elements =
                [](void* field) {
                  auto& list = *static_cast<std::vector<T>*>(field);
                  return std::span(reinterpret_cast<std::byte*>(list.data()), list.size() * sizeof(T));
                },
            .resize = [](void* field, size_t count) -> void* {
              auto& list = *static_cast<std::vector<T>*>(field);
              list.resize(count);
              return list.data();
            }};
  }
};

template <class T, class Holder, Kind kind>
struct HolderMaker {
  static constexpr Type Make() {
    return {.kind = kind,
            .size = sizeof(Holder),
            .element = &typeOf<T>,
            .elements =
                [](void* field) {
                  auto& holder = *static_cast<Holder*>(field);
                  return std::span(reinterpret_cast<std::byte*>(holder ? &*holder : nullptr), holder ? sizeof(T) : 0);
                },
            .resize = [](void* field, size_t count) -> void* {
              auto& holder = *static_cast<Holder*>(field);
              if (count == 0) {
                holder.reset();
                return nullptr;
              }
              if constexpr (kind == Kind::Shared) {
                holder = std::make_shared<T>();
              } else {
                holder.emplace();
              }
              return &*holder;
            },
            .share = ShareOf<kind, Holder>()};
  }
};
template <class T>
struct TypeMaker<std::optional<T>> : HolderMaker<T, std::optional<T>, Kind::Optional> {};
template <class T>
struct TypeMaker<std::shared_ptr<T>> : HolderMaker<T, std::shared_ptr<T>, Kind::Shared> {};

template <class T>
constexpr const ComponentClass& (*ComponentClassOf())() {
  if constexpr (requires { T::StaticClass(); }) {
    return &T::StaticClass;
  } else {
    return nullptr;
  }
}

template <class T>
concept Complete = requires { sizeof(T); };

template <class T>
struct TypeMaker<Ref<T>> {
  static constexpr Type Make() {
    static_assert(Complete<T>,
                  "a described Ref leads to a class that is only declared here: say COMPONENT_CLASS in the "
                  "header and COMPONENT_FIELDS in the .cpp file, which includes that class");
    return {.kind = Kind::Ref, .size = sizeof(Ref<T>)};
  }
};

template <Complete T>
struct TypeMaker<Ref<T>> {
  static constexpr Type Make() {
    return {.kind = Kind::Ref,
            .size = sizeof(Ref<T>),
            .target = &typeid(T),
            .get = [](const void* field) -> Tracked* {
              return dynamic_cast<Tracked*>(static_cast<const Ref<T>*>(field)->Get());
            },
            .set =
                [](void* field, Tracked* thing) {
                  T* fitting = dynamic_cast<T*>(thing);
                  *static_cast<Ref<T>*>(field) = fitting;
                  return fitting || !thing;
                },
            .fits = [](Tracked* thing) { return dynamic_cast<T*>(thing) != nullptr; },
            .component = ComponentClassOf<T>(),
            .share = Share<Ref<T>>};
  }
};

// Every described class has a function of this name for pointers to it, which doesn't answer when it asks itself: so
// overloading finds the nearest described class above it.
template <class T>
struct Asking {};
template <class T>
struct AskedByOthers {
  template <class Other>
    requires(!std::is_same_v<T, Other>)
  AskedByOthers(Asking<Other>);
};
template <class T>
using NearestBase = std::remove_pointer_t<decltype(DescribedAbove(static_cast<T*>(nullptr), Asking<T>()))>;

constexpr std::string_view StoredName(std::string_view name) {
  if (name.ends_with('_')) name.remove_suffix(1);
  return name;
}

// The fields of a class behind those of its base class, which lies at an offset in it. They are kept for good.
std::span<const Field> Extend(const Description& base, ptrdiff_t offset, std::span<const Field> own);

template <class T, class Base>
std::span<const Field> Extend(std::span<const Field> own) {
  using Described = typename Base::DescribedClass;
  static_assert(
      std::is_same_v<Described, NearestBase<T>>,
      "name the class itself from which this one is derived, not one further up: the fields between get lost");
  constexpr uintptr_t somewhere = 0x10000;
  auto* base = static_cast<Described*>(reinterpret_cast<T*>(somewhere));
  return Extend(Described::Describe(), ptrdiff_t(reinterpret_cast<uintptr_t>(base) - somewhere), own);
}

} // namespace describing

// A template, so that a file pays only for the tables that it reads, not for all that it includes.
#define DESCRIBE(Class, ...)                                                                                \
  ENGINE_DESCRIBED(Class)                                                                                   \
  template <class Self = Class>                                                                             \
  static const engine::Description& Describe() {                                                            \
    static constexpr engine::Field fields[] = {ENGINE_FOR_EACH(ENGINE_FIELD, __VA_ARGS__){"", 0, nullptr}}; \
    static constexpr engine::Description description{#Class, {fields, std::size(fields) - 1}};              \
    return description;                                                                                     \
  }

// For a class of so many parts that the tables of all of them are compiled only once. In its body:
// DESCRIBED_IN_SOURCE(Class); in the source file of that name: DESCRIPTION_OF(Class, fields).
#define DESCRIBED_IN_SOURCE(Class) \
  ENGINE_DESCRIBED(Class)          \
  static const engine::Description& Describe();

#define DESCRIPTION_OF(Class, ...)                                                             \
  const engine::Description& Class::Describe() {                                               \
    ENGINE_FIELDS(Class, __VA_ARGS__)                                                          \
    static constexpr engine::Description description{#Class, {fields, std::size(fields) - 1}}; \
    return description;                                                                        \
  }

// For a class that adds its own fields to those of a described base class.
#define DESCRIBE_FROM(Class, Base, ...)          \
  ENGINE_DESCRIBED(Class)                        \
  static const engine::Description& Describe() { \
    ENGINE_EXTEND(Class, Base, __VA_ARGS__)      \
  }

#define ENGINE_DESCRIBED(Class)                                                                     \
  using DescribedClass = Class;                                                                     \
  [[maybe_unused]] friend Class* DescribedAbove(Class*, engine::describing::AskedByOthers<Class>) { \
    return nullptr;                                                                                 \
  }

#define ENGINE_EXTEND(Class, Base, ...)                                                           \
  ENGINE_FIELDS(Class, __VA_ARGS__)                                                               \
  static const engine::Description description{                                                   \
      #Class, engine::describing::Extend<Class, Base>(std::span(fields, std::size(fields) - 1))}; \
  return description;

#define ENGINE_FIELDS(Class, ...)      \
  using Self [[maybe_unused]] = Class; \
  static constexpr engine::Field fields[] = {ENGINE_FOR_EACH(ENGINE_FIELD, __VA_ARGS__){"", 0, nullptr}};

#define ENGINE_FIELD(field) ENGINE_FIELD_IS(ENGINE_SECOND(ENGINE_PAIR field, Plain, ~), field)
#define ENGINE_PAIR(member, name) ~, Named
#define ENGINE_SECOND(...) ENGINE_SECOND_OF(__VA_ARGS__)
#define ENGINE_SECOND_OF(a, b, ...) b
#define ENGINE_FIELD_IS(kind, field) ENGINE_FIELD_IS_(kind, field)
#define ENGINE_FIELD_IS_(kind, field) ENGINE_FIELD_##kind(field)
#define ENGINE_FIELD_Plain(member) \
  {engine::describing::StoredName(#member), offsetof(Self, member), &engine::typeOf<decltype(Self::member)>},
#define ENGINE_FIELD_Named(pair) ENGINE_FIELD_NAMED pair
#define ENGINE_FIELD_NAMED(member, name) {name, offsetof(Self, member), &engine::typeOf<decltype(Self::member)>},

// Lists the names of an enumeration, beside it in its namespace: ENUM_NAMES(Sex, None, Male, Female).
#define ENUM_NAMES(Enum, ...)                                                                                     \
  template <class Self = Enum, class Enumeration = engine::Enumeration>                                           \
  const engine::Enumeration& DescribeEnumeration(Enum*) {                                                         \
    static constexpr typename Enumeration::Member members[] = {ENGINE_FOR_EACH(ENGINE_ENUM_MEMBER, __VA_ARGS__)}; \
    static constexpr Enumeration enumeration{#Enum, members};                                                     \
    return enumeration;                                                                                           \
  }
#define ENGINE_ENUM_MEMBER(member) {engine::describing::StoredName(#member), int64_t(Self::member)},

template <class T>
  requires std::is_enum_v<T>
std::string_view EnumName(T value) {
  return DescribeEnumeration(static_cast<T*>(nullptr)).NameOf(int64_t(value));
}

template <class T>
  requires std::is_enum_v<T>
std::optional<T> EnumValue(std::string_view name) {
  auto value = DescribeEnumeration(static_cast<T*>(nullptr)).ValueOf(name);
  return value ? std::optional(T(*value)) : std::nullopt;
}

} // namespace engine
