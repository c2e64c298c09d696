#pragma once

#include <concepts>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <variant>

#include "engine/base/Callback.h"
#include "engine/base/Ref.h"

namespace engine {

template <class T>
struct IsCallback : std::false_type {};
template <class Signature>
struct IsCallback<Callback<Signature>> : std::true_type {};

// One argument of any kind: nothing, a truth value, a whole number, a float, a text, a reference, a callback or a
// shared object. Reading it as another kind gives nothing; reading it never throws.
class Value {
 public:
  Value();
  Value(const Value& other);
  Value(Value&& other) noexcept;
  Value& operator=(const Value& other);
  Value& operator=(Value&& other) noexcept;
  ~Value();

  Value(std::nullptr_t);
  Value(std::same_as<bool> auto value) : data_(value) {}
  template <class T>
    requires((std::integral<T> && !std::same_as<T, bool>) || std::is_enum_v<T>)
  Value(T value) : data_(static_cast<int64_t>(value)) {
    isUnsigned_ = std::is_unsigned_v<T> && sizeof(T) == 8;
  }
  Value(std::floating_point auto value) : data_(static_cast<double>(value)) {
    isSingle_ = sizeof(value) == sizeof(float);
  }
  Value(std::string value);
  Value(std::string_view value);
  Value(const char* value);
  template <std::derived_from<Polymorphic> T>
  Value(T* thing) : Value(Ref<T>(thing)) {}
  template <class T>
  Value(const Ref<T>& ref) : data_(Ref<Tracked>(dynamic_cast<Tracked*>(ref.Get()))) {}
  template <class T>
  Value(std::shared_ptr<T> shared) : data_(Shared{shared, &typeid(T), PolymorphicOf(shared.get())}) {}
  template <class Signature>
  Value(Callback<Signature> callback) : Value(std::make_shared<Callback<Signature>>(std::move(callback))) {}

  bool IsNull() const { return std::holds_alternative<std::monostate>(data_); }
  bool IsBool() const { return std::holds_alternative<bool>(data_); }
  bool IsInt() const { return std::holds_alternative<int64_t>(data_); }
  bool IsUnsigned64() const { return IsInt() && isUnsigned_; }
  bool IsFloat() const { return std::holds_alternative<double>(data_); }
  bool IsSingle() const { return IsFloat() && isSingle_; } // came from a float, not a double
  bool IsText() const { return std::holds_alternative<std::string>(data_); }

  // Whether it can be read as T: a kind, an enumeration, a class or an interface.
  template <class T>
  bool Is() const {
    if constexpr (std::same_as<T, bool>) {
      return IsBool();
    } else if constexpr (std::integral<T> || std::is_enum_v<T>) {
      return IsInt();
    } else if constexpr (std::floating_point<T>) {
      return IsFloat();
    } else if constexpr (std::same_as<T, std::string>) {
      return IsText();
    } else if constexpr (IsCallback<T>::value) {
      return GetShared<T>() != nullptr;
    } else {
      return GetRef<T>() || GetShared<T>();
    }
  }

  // The number, truth value or text; the given default when it is of another kind.
  template <class T>
  T Get(T otherwise = T()) const {
    if constexpr (IsCallback<T>::value) {
      auto held = GetShared<T>();
      return held ? *held : otherwise;
    } else if constexpr (std::same_as<T, bool>) {
      return IsBool() ? std::get<bool>(data_) : otherwise;
    } else if constexpr (std::integral<T> || std::is_enum_v<T>) {
      return IsInt() ? static_cast<T>(std::get<int64_t>(data_)) : otherwise;
    } else if constexpr (std::floating_point<T>) {
      return IsFloat() ? static_cast<T>(std::get<double>(data_)) : otherwise;
    } else {
      static_assert(std::same_as<T, std::string>, "use GetRef or GetShared for objects");
      return IsText() ? std::get<std::string>(data_) : otherwise;
    }
  }

  // The object behind a reference, by its class or by an interface.
  template <class T>
  Ref<T> GetRef() const {
    auto* ref = std::get_if<Ref<Tracked>>(&data_);
    return ref ? ref->template As<T>() : nullptr;
  }

  // The shared object: any class by its exact type; a Polymorphic one also by base class and interface.
  template <class T>
  std::shared_ptr<T> GetShared() const {
    auto* shared = std::get_if<Shared>(&data_);
    if (!shared) return nullptr;
    if (*shared->type == typeid(T)) return std::static_pointer_cast<T>(shared->object);
    if constexpr (std::is_polymorphic_v<T>) {
      if (auto* found = dynamic_cast<T*>(shared->polymorphic)) return std::shared_ptr<T>(shared->object, found);
    }
    return nullptr;
  }

 private:
  struct Shared {
    std::shared_ptr<void> object;
    const std::type_info* type;
    Polymorphic* polymorphic;
  };

  template <class T>
  static Polymorphic* PolymorphicOf(T* object) {
    if constexpr (std::is_base_of_v<Polymorphic, T>) {
      return object;
    } else {
      return nullptr;
    }
  }

  std::variant<std::monostate, bool, int64_t, double, std::string, Ref<Tracked>, Shared> data_;
  bool isUnsigned_ = false;
  bool isSingle_ = false;
};

} // namespace engine
