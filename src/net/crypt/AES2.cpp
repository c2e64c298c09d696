/*
 * Turns texts into Base64 of chained Rijndael blocks and back, under one key and start value that
 * are fetched at first use and replaced as a pair. The fixed start value is what makes equal texts
 * come out equal.
 */
#include "net/crypt/AES2.h"

#include "net/crypt/Base64.h"
#include "net/crypt/Rijndael.h"

namespace AES2 {
namespace {

constexpr std::string_view keyName = "preferences_key", startName = "preferences_iv";

struct Key {
  SecretState cipherState, startState;
  Rijndael cipher{DeviceSecret(keyName, Rijndael::LargestBlock, &cipherState), Rijndael::LargestBlock};
  std::string startValue = DeviceSecret(startName, Rijndael::LargestBlock, &startState);
};

Key& CurrentKey() {
  static Key key;
  return key;
}

} // namespace

std::string EncryptRJ256(std::string_view text) {
  std::string padded(text);
  // Rounds up to whole blocks with zero bytes: 33 becomes 64, while 0 and 32 stay.
  padded.resize((text.size() + Rijndael::LargestBlock - 1) / Rijndael::LargestBlock * Rijndael::LargestBlock);
  return Base64::Encode(CurrentKey().cipher.Encrypt(padded, CurrentKey().startValue));
}

std::string DecryptRJ256(std::string_view text) {
  std::string bytes = Base64::Decode(text);
  // One 32-byte block is 44 characters, which decode to 33 bytes; the division cuts that back to
  // 32.
  bytes.resize(bytes.size() / Rijndael::LargestBlock *
               Rijndael::LargestBlock); // without the zero bytes of the padded Base64 text
  std::string plain = CurrentKey().cipher.Decrypt(bytes, CurrentKey().startValue);
  std::erase(plain, '\0');
  return plain;
}

SecretState FindKey() {
  Key& key = CurrentKey();
  // Kept is the lowest value, so the pair counts as kept only when both halves are.
  const auto state = [&key] { return std::max(key.cipherState, key.startState); };
  if (state() != SecretState::Kept) key = Key();
  return state();
}

bool RenewKey() {
  if (!GiveUpDeviceSecret(keyName) || !GiveUpDeviceSecret(startName)) return false;
  CurrentKey() = Key();
  return FindKey() == SecretState::Kept;
}

} // namespace AES2
