#include "net/crypt/AES2.h"

#include <algorithm>

#include <openssl/evp.h>

#include "net/crypt/Rijndael.h"

namespace AES2 {
namespace {

constexpr size_t BlockSize = 32;

struct Key {
  SecretState cipherState, startState;
  Rijndael cipher{DeviceSecret("preferences_key", BlockSize, &cipherState), BlockSize};
  std::string startValue = DeviceSecret("preferences_iv", BlockSize, &startState);
};

Key& CurrentKey() {
  static Key key;
  return key;
}

const unsigned char* Bytes(std::string_view text) {
  return reinterpret_cast<const unsigned char*>(text.data());
}

std::string ToBase64(std::string_view bytes) {
  std::string text((bytes.size() + 2) / 3 * 4, '\0');
  EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), Bytes(bytes), int(bytes.size()));
  return text;
}

// Zero bytes stand where the text was padded. Empty when it isn't Base64.
std::string FromBase64(std::string_view text) {
  std::string bytes(text.size() / 4 * 3, '\0');
  int length = EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()), Bytes(text), int(text.size()));
  bytes.resize(size_t(std::max(length, 0)));
  return bytes;
}

} // namespace

std::string EncryptRJ256(std::string_view text) {
  std::string padded(text);
  padded.resize((text.size() + BlockSize - 1) / BlockSize * BlockSize);
  return ToBase64(CurrentKey().cipher.Encrypt(padded, CurrentKey().startValue));
}

std::string DecryptRJ256(std::string_view text) {
  std::string bytes = FromBase64(text);
  bytes.resize(bytes.size() / BlockSize * BlockSize); // without the zero bytes of the padded Base64 text
  std::string plain = CurrentKey().cipher.Decrypt(bytes, CurrentKey().startValue);
  std::erase(plain, '\0');
  return plain;
}

SecretState FindKey() {
  Key& key = CurrentKey();
  const auto state = [&key] { return std::max(key.cipherState, key.startState); };
  if (state() != SecretState::Kept) key = Key();
  return state();
}

} // namespace AES2
