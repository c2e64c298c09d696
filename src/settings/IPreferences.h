#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Quorin {

// What remembers texts, whole numbers and floats by name. An absent name answers the default.
class IPreferences {
 public:
  virtual ~IPreferences() = default;

  virtual void SetString(std::string_view key, std::string_view value) = 0;
  virtual void SetInt(std::string_view key, int32_t value) = 0;
  virtual void SetFloat(std::string_view key, float value) = 0;
  virtual std::string GetString(std::string_view key, std::string_view defaultValue = "") = 0;
  virtual int32_t GetInt(std::string_view key, int32_t defaultValue = 0) = 0;
  virtual float GetFloat(std::string_view key, float defaultValue = 0) = 0;
  virtual bool HasKey(std::string_view key) = 0;
  virtual bool Save() = 0; // false when it can't be stored now
  virtual void DeleteAll() = 0;
  virtual void DeleteKey(std::string_view key) = 0;
};

} // namespace Quorin
