#include "net/crypt/AES2.h"

#include "net/crypt/Base64.h"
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

} // namespace

std::string EncryptRJ256(std::string_view text) {
  std::string padded(text);
  padded.resize((text.size() + BlockSize - 1) / BlockSize * BlockSize);
  return Base64::Encode(CurrentKey().cipher.Encrypt(padded, CurrentKey().startValue));
}

std::string DecryptRJ256(std::string_view text) {
  std::string bytes = Base64::Decode(text);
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
