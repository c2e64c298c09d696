#pragma once

#include "settings/IPreferences.h"

namespace Quorin {

// The client's own store on this device.
class PlayerPreferences final : public IPreferences {
 public:
  void SetString(std::string_view key, std::string_view value) override;
  void SetInt(std::string_view key, int32_t value) override;
  void SetFloat(std::string_view key, float value) override;
  std::string GetString(std::string_view key, std::string_view defaultValue = "") override;
  int32_t GetInt(std::string_view key, int32_t defaultValue = 0) override;
  float GetFloat(std::string_view key, float defaultValue = 0) override;
  bool HasKey(std::string_view key) override;
  bool Save() override;
  void DeleteAll() override;
  void DeleteKey(std::string_view key) override;
};

} // namespace Quorin
