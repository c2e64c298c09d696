#pragma once

#include <string>
#include <string_view>

#include "net/crypt/DeviceSecret.h"

// Enciphers names and values of the local settings store, so that its file doesn't show them in the clear. Equal texts
// always give the same printable one: an enciphered name can be looked up. The key belongs to this installation.
namespace AES2 {

std::string EncryptRJ256(std::string_view text);
// Empty for what this installation did not encipher, as far as the form tells.
std::string DecryptRJ256(std::string_view text);

// Whether the key lasts. Where it doesn't, each call looks for it again; with another one, everything enciphered by
// then is unknown.
SecretState FindKey();
// Goes on with a new key, where the old one can't be used any more: everything enciphered by then is unknown.
bool RenewKey();

} // namespace AES2
