#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace proto {
struct UserInfo;
struct UserNameInfo;
} // namespace proto

// What the client's own screens remember on this device.
namespace PlayerPrefsWrapper {

int32_t GetInt(std::string_view key, int32_t defaultValue = 0);
void SetInt(std::string_view key, int32_t value);
std::string GetString(std::string_view key, std::string_view defaultValue);
void SetString(std::string_view key, std::string_view value);

// False while it can't be read who plays on this device: nobody new may take the place. Each call tries again.
bool IsReadable();

// The id of this device at the login server. A new one is kept apart until the server has registered it.
std::string GetUuid();    // empty until then
std::string InitUUID();   // makes a new one; empty, and all as before, when it can't be stored
std::string GetPreUuid(); // the one that is not registered yet
void RegistUUID();

// For the menus of the title, enciphered.
void SetUserInfo(const proto::UserInfo& user_info);
void SetUserNameInfo(const proto::UserNameInfo& user_name_info);

// The id by which other players know this one.
std::string GetInviteID(std::string_view defaultValue);

} // namespace PlayerPrefsWrapper
