/*
 * Enciphers byte strings with Rijndael in chained 32-byte blocks after padding them, and
 * separately masks byte ranges by adding a repeating 21-step pattern. The two halves share
 * nothing. A key or start value that the caller leaves out comes from DeviceSecret, which is asked
 * at the first such use and whose answer then serves until the process ends. Deciphering mirrors
 * enciphering and then checks the padding, the one sign of damage or a wrong key that it has.
 */
#include "net/crypt/AES.h"

#include <array>

#include "net/crypt/DeviceSecret.h"
#include "net/crypt/Rijndael.h"

namespace AES {
namespace {

const std::string& DefaultKey() {
  static const std::string key = DeviceSecret("aes_key", Rijndael::LargestBlock);
  return key;
}
const std::string& DefaultStartValue() {
  static const std::string startValue = DeviceSecret("aes_iv", Rijndael::LargestBlock);
  return startValue;
}

using ScrambleTable = std::array<uint8_t, 21>;
constexpr ScrambleTable SCRAMBLE_KEY = {0x9D, 0x27, 0xE1, 0x5A, 0x38, 0xC6, 0x0F, 0x73, 0xB4, 0x1C, 0x8E,
                                        0x42, 0xF9, 0x65, 0xAB, 0x10, 0xD7, 0x3E, 0x86, 0x59, 0xCC};
constexpr ScrambleTable SCRAMBLE_KEY2 = {0x4B, 0xF0, 0x16, 0x8D, 0xA2, 0x7E, 0x35, 0xD9, 0x61, 0xC8, 0x03,
                                         0x9A, 0x57, 0xEE, 0x2C, 0xB1, 0x78, 0x04, 0xDF, 0x93, 0x46};
constexpr ScrambleTable SCRAMBLE_KEY3 = {0xE3, 0x5C, 0x81, 0x2F, 0xD4, 0x19, 0xB6, 0x6A, 0x07, 0xFD, 0x98,
                                         0x31, 0xCA, 0x74, 0x0D, 0xA7, 0x52, 0xEB, 0x3F, 0x88, 0x15};

template <int direction>
bool Scramble(std::span<uint8_t> data, size_t offset, size_t keyOffset) {
  const size_t length = SCRAMBLE_KEY.size();
  for (size_t i = offset, k = keyOffset; i < data.size(); i++, k++) {
    k %= length;
    // The sum is cut to 8 bits, so subtracting the same amount restores the byte exactly, whatever
    // wrapped. At k = 20 the other two tables are read at 23 % 21 = 2 and 28 % 21 = 7.
    data[i] += direction * (SCRAMBLE_KEY[k] + SCRAMBLE_KEY2[(k + 3) % length] + SCRAMBLE_KEY3[(k + 8) % length]);
  }
  return !data.empty();
}

} // namespace

std::string EncryptRJ256(std::string_view bytes, std::optional<std::string_view> key,
                         std::optional<std::string_view> startValue) {
  // From 1 to 32, never 0: 40 bytes get 24 more and 32 bytes get a whole block, so the last byte
  // tells the length in either case.
  const size_t padding = Rijndael::LargestBlock - bytes.size() % Rijndael::LargestBlock;
  std::string padded(bytes);
  padded.append(padding, char(padding));
  return Rijndael(key ? *key : DefaultKey(), Rijndael::LargestBlock)
      .Encrypt(padded, startValue ? *startValue : DefaultStartValue());
}

std::optional<std::string> DecryptRJ256(std::string_view bytes, std::optional<std::string_view> key,
                                        std::optional<std::string_view> startValue) {
  if (bytes.empty() || bytes.size() % Rijndael::LargestBlock != 0) return std::nullopt;
  std::string plain = Rijndael(key ? *key : DefaultKey(), Rijndael::LargestBlock)
                          .Decrypt(bytes, startValue ? *startValue : DefaultStartValue());
  const size_t padding = uint8_t(plain.back());
  if (padding == 0 || padding > Rijndael::LargestBlock || !plain.ends_with(std::string(padding, char(padding))))
    return std::nullopt;
  plain.resize(plain.size() - padding);
  return plain;
}

bool Encode(std::span<uint8_t> data, size_t offset, size_t keyOffset) {
  return Scramble<1>(data, offset, keyOffset);
}

bool Decode(std::span<uint8_t> data, size_t offset, size_t keyOffset) {
  return Scramble<-1>(data, offset, keyOffset);
}

} // namespace AES
