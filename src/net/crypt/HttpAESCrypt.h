#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "net/crypt/AESCryptBase.h"

// Enciphers the bodies of the social server's requests and replies. Made at the title from the key that the login
// gave; the social client keeps it until its next handshake.
class HttpAESCrypt : public AESCryptBase {
 public:
  HttpAESCrypt() = default;
  explicit HttpAESCrypt(std::string_view key) : AESCryptBase(key) {}

  // Nothing for an empty text.
  std::optional<std::string> EncryptStringToBytes(std::string_view text) {
    std::optional<std::string> bytes(std::in_place);
    if (text.empty() || !Encrypt(text, *bytes)) bytes.reset();
    return bytes;
  }

  // Nothing when the bytes are damaged or another key enciphered them.
  std::optional<std::string> DecryptBytesToString(std::string_view bytes) {
    std::optional<std::string> text(std::in_place);
    if (!Decrypt(bytes, *text)) text.reset();
    return text;
  }
};
