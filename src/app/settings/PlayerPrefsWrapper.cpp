#include "app/settings/PlayerPrefsWrapper.h"

#include "engine/files/Preferences.h"
#include "net/crypt/AES2.h"
#include "records/player/User.h"

using engine::Preferences;

namespace {

void SaveEnciphered(std::string_view key, std::string_view value) {
  Preferences::Current().SetText(AES2::EncryptRJ256(key), AES2::EncryptRJ256(value));
  Preferences::Current().Save();
}

} // namespace

int32_t PlayerPrefsWrapper::GetInt(std::string_view key, int32_t defaultValue) {
  return Preferences::Current().GetInt(key, defaultValue);
}

void PlayerPrefsWrapper::SetInt(std::string_view key, int32_t value) {
  Preferences::Current().SetInt(key, value);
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
