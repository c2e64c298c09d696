#pragma once

#include <string>
#include <string_view>

// Enciphers names and values of the local settings store, so that its file doesn't show them in the clear. Equal texts
// always give the same printable one: an enciphered name can be looked up. The key belongs to this installation.
namespace AES2 {

std::string EncryptRJ256(std::string_view text);
// Empty for what this installation did not encipher, as far as the form tells.
std::string DecryptRJ256(std::string_view text);

} // namespace AES2
