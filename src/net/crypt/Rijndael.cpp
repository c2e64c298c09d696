/*
 * Runs the Rijndael cipher over whole blocks of 16, 24 or 32 bytes, each chained to the one
 * before. The tables for substitution and column mixing are computed at compile time. The
 * constructor expands the key into one round key for the start and one for each round, plus a
 * second set in reverse order for deciphering; both are then only read until the destructor wipes
 * them. Encrypt and Decrypt check the lengths, then load each block as columns of four bytes, pass
 * it through Run and store it.
 */
#include "net/crypt/Rijndael.h"

#include <algorithm>
#include <bit>
#include <cstring>
#include <stdexcept>

#include <openssl/crypto.h>

namespace {

// Multiplication in the field of the cipher: polynomials modulo x^8 + x^4 + x^3 + x + 1.
constexpr uint8_t Multiply(uint8_t a, uint8_t b) {
  uint8_t product = 0;
  for (; b; b >>= 1) {
    if (b & 1) product ^= a;
    // Doubles a; when its top bit was set, the overflow is folded back with 0x1B. Multiply(0x80,
    // 2) is therefore 0x1B.
    a = uint8_t(a << 1) ^ (a & 0x80 ? 0x1B : 0);
  }
  return product;
}

constexpr uint32_t Column(uint8_t a, uint8_t b, uint8_t c, uint8_t d) {
  return a | b << 8 | c << 16 | uint32_t(d) << 24;
}

struct Tables {
  std::array<uint8_t, 256> box{};
  std::array<uint8_t, 256> inverseBox{};
  // A byte of the first row, substituted and then mixed into its column. Other rows: the same, rotated.
  std::array<uint32_t, 256> mixed{};
  std::array<uint32_t, 256> inverseMixed{};
};

constexpr Tables MakeTables() {
  Tables tables;
  // p walks all elements but 0 by powers of 3, q is its inverse.
  uint8_t p = 1;
  uint8_t q = 1;
  do {
    p = Multiply(p, 3);
    // 0xF6 is the inverse of 3, so the product of p and q stays 1 at each step.
    q = Multiply(q, 0xF6);
    tables.box[p] = q ^ std::rotl(q, 1) ^ std::rotl(q, 2) ^ std::rotl(q, 3) ^ std::rotl(q, 4) ^ 0x63;
  } while (p != 1);
  // 0 has no inverse and the loop never reaches it; it counts as its own, which leaves just the
  // constant.
  tables.box[0] = 0x63;
  for (int i = 0; i < 256; i++) tables.inverseBox[tables.box[i]] = uint8_t(i);
  for (int i = 0; i < 256; i++) {
    uint8_t s = tables.box[i];
    uint8_t r = tables.inverseBox[i];
    tables.mixed[i] = Column(Multiply(s, 2), s, s, Multiply(s, 3));
    tables.inverseMixed[i] = Column(Multiply(r, 14), Multiply(r, 9), Multiply(r, 13), Multiply(r, 11));
  }
  return tables;
}
constexpr Tables tables = MakeTables();

uint8_t Row(uint32_t column, int row) {
  return uint8_t(column >> 8 * row);
}

uint32_t Substitute(uint32_t column, const std::array<uint8_t, 256>& box) {
  return Column(box[Row(column, 0)], box[Row(column, 1)], box[Row(column, 2)], box[Row(column, 3)]);
}

uint32_t Mix(uint32_t column, const std::array<uint32_t, 256>& mixed) {
  return mixed[Row(column, 0)] ^ std::rotl(mixed[Row(column, 1)], 8) ^ std::rotl(mixed[Row(column, 2)], 16) ^
         std::rotl(mixed[Row(column, 3)], 24);
}

// The column whose rows come from the columns into which the cipher shifts them; `direction` is 1 or -1.
template <int direction, size_t size>
uint32_t Shifted(const std::array<uint32_t, size>& block, size_t columns, size_t column) {
  static constexpr int shifts[2][4] = {{0, 1, 2, 3}, {0, 1, 3, 4}};
  uint32_t shifted = 0;
  for (int row = 0; row < 4; row++) {
    // Adding the number of columns first keeps the index from going below 0. In a block of 8
    // columns, row 3 of column 1 comes from column 5 both ways: (1 + 8 + 4) % 8 and (1 + 8 - 4) %
    // 8.
    size_t from = column + columns + direction * shifts[columns == 8][row];
    shifted |= block[from % columns] & 0xFFu << 8 * row;
  }
  return shifted;
}

bool IsLength(size_t bytes) {
  return bytes == 16 || bytes == 24 || bytes == 32;
}

} // namespace

// The longer of key and block decides the rounds: 16 bytes give 10, 24 give 12 and 32 give 14.
Rijndael::Rijndael(std::string_view key, size_t blockSize)
    : columns_(blockSize / 4), rounds_(std::max(key.size(), blockSize) / 4 + 6) {
  if (!IsLength(key.size()) || !IsLength(blockSize)) {
    throw std::invalid_argument("keys and blocks have 16, 24 or 32 bytes");
  }
  ExpandKey(key);
}

Rijndael::~Rijndael() {
  // A plain clearing of memory that is about to die could be optimised away; this one is not.
  OPENSSL_cleanse(&keys_, sizeof keys_);
  OPENSSL_cleanse(&inverseKeys_, sizeof inverseKeys_);
}

void Rijndael::ExpandKey(std::string_view key) {
  const size_t length = key.size() / 4;
  // The round keys are filled as one run of words that ignores where a round begins, since key and
  // block may differ in length.
  auto word = [this](size_t index) -> uint32_t& { return keys_[index / columns_][index % columns_]; };
  uint8_t constant = 1;
  for (size_t i = 0; i < columns_ * (rounds_ + 1); i++) {
    if (i < length) {
      std::memcpy(&word(i), key.data() + 4 * i, 4);
      continue;
    }
    uint32_t last = word(i - 1);
    if (i % length == 0) {
      // Row 0 is the lowest byte, so rotating right by 8 moves each row up by one, and the
      // constant meets row 0 alone.
      last = Substitute(std::rotr(last, 8), tables.box) ^ constant;
      constant = Multiply(constant, 2);
    } else if (length > 6 && i % length == 4) {
      last = Substitute(last, tables.box);
    }
    word(i) = word(i - length) ^ last;
  }
  for (size_t round = 0; round <= rounds_; round++) {
    inverseKeys_[round] = keys_[rounds_ - round];
    // The first and last round keys are used next to no column mixing, so they stay as they are.
    if (round == 0 || round == rounds_) continue;
    // The inverse table substitutes before it mixes; going through the forward box first cancels
    // that and leaves the mixing alone.
    for (uint32_t& column : inverseKeys_[round]) column = Mix(Substitute(column, tables.box), tables.inverseMixed);
  }
}

template <int direction>
Rijndael::Block Rijndael::Run(Block block, const RoundKeys& keys) const {
  const auto& mixed = direction > 0 ? tables.mixed : tables.inverseMixed;
  const auto& box = direction > 0 ? tables.box : tables.inverseBox;
  for (size_t i = 0; i < columns_; i++) block[i] ^= keys[0][i];
  for (size_t round = 1; round <= rounds_; round++) {
    Block next{};
    for (size_t i = 0; i < columns_; i++) {
      const uint32_t column = Shifted<direction>(block, columns_, i);
      // The last round substitutes without mixing. Results go into a second block because each
      // column is gathered from several columns of the old one.
      next[i] = (round < rounds_ ? Mix(column, mixed) : Substitute(column, box)) ^ keys[round][i];
    }
    block = next;
  }
  return block;
}

static_assert(std::endian::native == std::endian::little, "blocks are copied as they lie in memory");

Rijndael::Block Rijndael::Load(std::string_view bytes, size_t offset) const {
  Block block{};
  std::memcpy(block.data(), bytes.data() + offset, BlockSize());
  return block;
}

void Rijndael::Store(const Block& block, std::string& bytes, size_t offset) const {
  std::memcpy(bytes.data() + offset, block.data(), BlockSize());
}

void Rijndael::CheckLengths(std::string_view bytes, std::string_view startValue) const {
  if (bytes.size() % BlockSize() != 0) throw std::invalid_argument("the bytes are no whole blocks");
  if (startValue.size() != BlockSize()) throw std::invalid_argument("the start value is as long as a block");
}

std::string Rijndael::Encrypt(std::string_view bytes, std::string_view startValue) const {
  CheckLengths(bytes, startValue);
  std::string result(bytes.size(), '\0');
  Block last = Load(startValue, 0);
  for (size_t offset = 0; offset < bytes.size(); offset += BlockSize()) {
    Block block = Load(bytes, offset);
    for (size_t i = 0; i < columns_; i++) block[i] ^= last[i];
    last = Run<1>(block, keys_);
    Store(last, result, offset);
  }
  return result;
}

std::string Rijndael::Decrypt(std::string_view bytes, std::string_view startValue) const {
  CheckLengths(bytes, startValue);
  std::string result(bytes.size(), '\0');
  Block last = Load(startValue, 0);
  for (size_t offset = 0; offset < bytes.size(); offset += BlockSize()) {
    const Block enciphered = Load(bytes, offset);
    Block block = Run<-1>(enciphered, inverseKeys_);
    for (size_t i = 0; i < columns_; i++) block[i] ^= last[i];
    Store(block, result, offset);
    // The chain runs over the enciphered blocks, so a damaged block spoils itself and the one
    // after it, nothing later.
    last = enciphered;
  }
  return result;
}
