#pragma once

#include <string>
#include <string_view>

// The code by which the login server knows this device's account. It stands enciphered in the local settings store;
// losing it loses the account.
namespace AuthCode {

inline constexpr std::string_view authCodeKey = "auth_code";

std::string Get(); // empty when there is none
// The first code stays until it is deleted.
void Set(std::string_view code);
bool HasKey();
void Delete();

} // namespace AuthCode
