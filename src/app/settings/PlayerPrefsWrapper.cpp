#include "app/settings/PlayerPrefsWrapper.h"

#include <stdexcept>

#include <openssl/rand.h>

#include "engine/files/Preferences.h"
#include "net/crypt/AES2.h"
#include "records/player/User.h"

using engine::Preferences;

namespace {

constexpr std::string_view uuidKey = "account/uuid", preUuidKey = "account/pre_uuid";

std::string ReadEnciphered(std::string_view key) {
  return AES2::DecryptRJ256(Preferences::Current().GetText(AES2::EncryptRJ256(key)));
}

// An empty text deletes it.
void SetEnciphered(std::string_view key, std::string_view value) {
  const std::string stored = AES2::EncryptRJ256(key);
  if (value.empty()) return Preferences::Current().Delete(stored);
  Preferences::Current().SetText(stored, AES2::EncryptRJ256(value));
}

// Whoever knows it is this player: it is drawn like a secret.
std::string NewUuid() {
  unsigned char bytes[16];
  if (RAND_bytes(bytes, sizeof(bytes)) != 1) throw std::runtime_error("no random numbers to be had");
  bytes[6] = (bytes[6] & 0x0f) | 0x40; // version 4
  bytes[8] = (bytes[8] & 0x3f) | 0x80;
  std::string text;
  for (int i = 0; i < 16; i++) {
    if (i == 4 || i == 6 || i == 8 || i == 10) text += '-';
    constexpr char digits[] = "0123456789abcdef";
    (text += digits[bytes[i] >> 4]) += digits[bytes[i] & 15];
  }
  return text;
}

bool SaveEnciphered(std::string_view key, std::string_view value) {
  SetEnciphered(key, value);
  return Preferences::Current().Save();
}

} // namespace

int32_t PlayerPrefsWrapper::GetInt(std::string_view key, int32_t defaultValue) {
  return Preferences::Current().GetInt(key, defaultValue);
}

void PlayerPrefsWrapper::SetInt(std::string_view key, int32_t value) {
  Preferences::Current().SetInt(key, value);
}

bool PlayerPrefsWrapper::IsReadable() {
  return Preferences::Current().Refresh() && AES2::FindKey() != SecretState::Unreadable;
}

std::string PlayerPrefsWrapper::GetString(std::string_view key, std::string_view defaultValue) {
  return Preferences::Current().GetText(key, defaultValue);
}

void PlayerPrefsWrapper::SetString(std::string_view key, std::string_view value) {
  Preferences::Current().SetText(key, value);
}

std::string PlayerPrefsWrapper::GetUuid() {
  return ReadEnciphered(uuidKey);
}

std::string PlayerPrefsWrapper::GetPreUuid() {
  return ReadEnciphered(preUuidKey);
}

std::string PlayerPrefsWrapper::InitUUID() {
  if (AES2::FindKey() != SecretState::Kept) return "";
  const std::string former = GetUuid(), formerPre = GetPreUuid(), uuid = NewUuid();
  SetEnciphered(uuidKey, "");
  if (SaveEnciphered(preUuidKey, uuid)) return uuid;
  SetEnciphered(uuidKey, former);
  SetEnciphered(preUuidKey, formerPre);
  return "";
}

void PlayerPrefsWrapper::RegistUUID() {
  const std::string uuid = GetPreUuid();
  if (uuid.empty() || !GetUuid().empty()) return;
  SetEnciphered(preUuidKey, "");
  SaveEnciphered(uuidKey, uuid);
}

void PlayerPrefsWrapper::SetUserInfo(const proto::UserInfo& user_info) {
  SaveEnciphered("account/user_id", std::to_string(user_info.userid));
}

void PlayerPrefsWrapper::SetUserNameInfo(const proto::UserNameInfo& user_name_info) {
  SaveEnciphered("account/user_name", user_name_info.name);
}

std::string PlayerPrefsWrapper::GetInviteID(std::string_view defaultValue) {
  return Preferences::Current().GetText("UserID", defaultValue);
}
