#pragma once

#include <string>
#include <string_view>

#include "net/crypt/AESCryptBase.h"

// Enciphers the messages of the action server. Made from a room's key; the connection to that room keeps it.
class MsgPackAESCrypt : public AESCryptBase {
 public:
  MsgPackAESCrypt() = default;
  explicit MsgPackAESCrypt(std::string_view key) : AESCryptBase(key) {}

  // False when the cipher is off, or the bytes are damaged or enciphered under another key.
  bool EncryptBytes(std::string_view bytes, std::string& encrypted) { return Encrypt(bytes, encrypted); }
  bool DecryptBytes(std::string_view bytes, std::string& decrypted) { return Decrypt(bytes, decrypted); }
};
