#include "settings/PlayerPreferences.h"

#include "engine/files/Preferences.h"

using engine::Preferences;

namespace Quorin {

void PlayerPreferences::SetString(std::string_view key, std::string_view value) {
  Preferences::Current().SetText(key, value);
}

void PlayerPreferences::SetInt(std::string_view key, int32_t value) {
  Preferences::Current().SetInt(key, value);
}

void PlayerPreferences::SetFloat(std::string_view key, float value) {
  Preferences::Current().SetFloat(key, value);
}

std::string PlayerPreferences::GetString(std::string_view key, std::string_view defaultValue) {
  return Preferences::Current().GetText(key, defaultValue);
}

int32_t PlayerPreferences::GetInt(std::string_view key, int32_t defaultValue) {
  return Preferences::Current().GetInt(key, defaultValue);
}

float PlayerPreferences::GetFloat(std::string_view key, float defaultValue) {
  return Preferences::Current().GetFloat(key, defaultValue);
}

bool PlayerPreferences::HasKey(std::string_view key) {
  return Preferences::Current().Has(key);
}

bool PlayerPreferences::Save() {
  return Preferences::Current().Save();
}

void PlayerPreferences::DeleteAll() {
  Preferences::Current().DeleteAll();
}

void PlayerPreferences::DeleteKey(std::string_view key) {
  Preferences::Current().Delete(key);
}

} // namespace Quorin
