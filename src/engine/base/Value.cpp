/*
 * Defines the value's copies, moves and text constructors; views and C strings are copied into an
 * owned string.
 */
#include "engine/base/Value.h"

#include <utility>

namespace engine {

Value::Value() = default;
Value::Value(const Value& other) = default;
Value::Value(Value&& other) noexcept = default;
Value& Value::operator=(const Value& other) = default;
Value& Value::operator=(Value&& other) noexcept = default;
Value::~Value() = default;

Value::Value(std::nullptr_t) {}
Value::Value(std::string value) : data_(std::move(value)) {}
Value::Value(std::string_view value) : data_(std::string(value)) {}
// Without this overload a literal would fit std::string and std::string_view equally well.
Value::Value(const char* value) : data_(std::string(value)) {}

} // namespace engine
