#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

// The Rijndael cipher with blocks of its own length, of which AES is the case of 16 bytes. libcrypto has only that
// one. Not for new formats: what travels is enciphered by AESCryptBase, which also notices damage.
class Rijndael {
 public:
  static constexpr size_t LargestBlock = 32;

  // Keys and blocks have 16, 24 or 32 bytes each; throws std::invalid_argument for other lengths.
  Rijndael(std::string_view key, size_t blockSize);
  ~Rijndael();

  size_t BlockSize() const { return columns_ * 4; }

  // Block chaining (CBC). The bytes are whole blocks, the start value is one: throws std::invalid_argument otherwise.
  std::string Encrypt(std::string_view bytes, std::string_view startValue) const;
  std::string Decrypt(std::string_view bytes, std::string_view startValue) const;

 private:
  // Column by column, the first byte of each lowest.
  using Block = std::array<uint32_t, 8>;
  using RoundKeys = std::array<Block, 15>;

  void ExpandKey(std::string_view key);
  Block Load(std::string_view bytes, size_t offset) const;
  void Store(const Block& block, std::string& bytes, size_t offset) const;
  void CheckLengths(std::string_view bytes, std::string_view startValue) const;
  template <int direction> // 1 enciphers, -1 deciphers
  Block Run(Block block, const RoundKeys& keys) const;

  size_t columns_;
  size_t rounds_;
  RoundKeys keys_{};
  RoundKeys inverseKeys_{}; // for deciphering, in its order
};
