#pragma once

#include "settings/IPreferences.h"

namespace Quorin {

// One store before another: it takes over from the second what is read. Both outlive it.
class NestedPreferences final : public IPreferences {
 public:
  NestedPreferences(IPreferences& first, IPreferences& second) : first(first), second(second) {}

  void SetString(std::string_view key, std::string_view value) override { first.SetString(key, value); }
  void SetInt(std::string_view key, int32_t value) override { first.SetInt(key, value); }
  void SetFloat(std::string_view key, float value) override { first.SetFloat(key, value); }

  std::string GetString(std::string_view key, std::string_view defaultValue = "") override {
    if (IsOnlyInSecond(key)) first.SetString(key, second.GetString(key, defaultValue));
    return first.GetString(key, defaultValue);
  }
  int32_t GetInt(std::string_view key, int32_t defaultValue = 0) override {
    if (IsOnlyInSecond(key)) first.SetInt(key, second.GetInt(key, defaultValue));
    return first.GetInt(key, defaultValue);
  }
  float GetFloat(std::string_view key, float defaultValue = 0) override {
    if (IsOnlyInSecond(key)) first.SetFloat(key, second.GetFloat(key, defaultValue));
    return first.GetFloat(key, defaultValue);
  }

  bool HasKey(std::string_view key) override { return first.HasKey(key) || second.HasKey(key); }
  bool Save() override {
    const bool isFirstSaved = first.Save();
    return second.Save() && isFirstSaved;
  }
  void DeleteAll() override {
    first.DeleteAll();
    second.DeleteAll();
  }
  void DeleteKey(std::string_view key) override {
    first.DeleteKey(key);
    second.DeleteKey(key);
  }

  IPreferences& first;
  IPreferences& second;

 private:
  bool IsOnlyInSecond(std::string_view key) { return !first.HasKey(key) && second.HasKey(key); }
};

} // namespace Quorin
