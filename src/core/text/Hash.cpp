/*
 * Computes two unrelated kinds of hash. Names go through HashUnits, which mixes their units with
 * the jamming table; contents go through AddBytes, which adds bytes up in 16 columns that
 * FromBytes then folds into four numbers. The column sums can be carried from call to call, which
 * lets a file be hashed in pieces.
 */
#include "core/text/Hash.h"

#include <algorithm>
#include <fstream>

#include "core/text/Characters.h"
#include "core/text/Jamming.h"
#include "engine/files/Files.h"
#include "engine/text/Utf.h"

namespace Hash {

namespace {

template <class Unit>
int HashUnits(std::span<const Unit> units, int pattern) {
  if (units.empty()) return 0;
  const int last = static_cast<int>(units.size()) - 1;
  uint32_t sums[4];
  // The four sums start from table words picked by the last four units. A shorter text uses its
  // first unit again for those it lacks.
  for (int k = 0; k < 4; k++) sums[k] = Jamming::GetJammingInt(pattern + 4 * k + units[std::max(last - k, 0)]);
  uint32_t mixer = 0;
  // Runs from the end to the start, and each step's shift depends on all units behind it, so the
  // order must stay. The remainder keeps the shift within 0 to 31.
  for (int i = last; i >= 0; i--) {
    const uint32_t unit = units[i];
    mixer = (mixer + i) ^ unit;
    sums[i % 4] += unit << mixer % 32;
  }
  return static_cast<int>(sums[0] ^ sums[1] ^ sums[2] ^ sums[3]);
}

std::span<const uint8_t> UnitsOf(std::string_view bytes) {
  return {reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()};
}

// Byte i belongs to column i % 16. From 3 to 40, the first loop takes 3 to 15, the second the
// whole block 16 to 31 and the last 32 to 39.
void AddBytes(std::span<const uint8_t> bytes, size_t start, size_t end, Sums& sums) {
  constexpr size_t block = std::tuple_size_v<Sums>;
  Sums t = sums;
  size_t i = start;
  for (; i < end && i % block != 0; i++) t[i % block] += bytes[i];
  for (; i + block <= end; i += block) {
    for (size_t k = 0; k < block; k++) t[k] += bytes[i + k];
  }
  for (; i < end; i++) t[i % block] += bytes[i];
  sums = t;
}

} // namespace

int GetHashCode(std::string_view text, int pattern) {
  // ASCII characters have the same values as bytes and as 16-bit units, so this shortcut gives the
  // same hash without a conversion.
  if (IsAscii(text)) return HashUnits(UnitsOf(text), pattern);
  return HashUnits(std::span<const char16_t>(engine::ToUtf16(text)), pattern);
}

int GetHashCode(const AsciiString& text, int pattern) {
  return HashUnits(UnitsOf(text.Bytes()), pattern);
}

Int4 FromBytes(std::string_view bytes, int start, int length, Sums* sums) {
  Sums own{};
  Sums& t = sums ? *sums : own;
  const size_t end = length < 1 ? bytes.size() : std::min(bytes.size(), static_cast<size_t>(length));
  AddBytes(UnitsOf(bytes), std::max(start, 0), end, t);
  const auto mix = [&](int a, int b, int c, int d) { return static_cast<int>((t[a] + t[b]) ^ (t[c] + t[d])); };
  return {mix(0, 11, 7, 15), mix(1, 10, 6, 14), mix(2, 9, 5, 13), mix(3, 8, 4, 12)};
}

Int4 FromUInts(std::span<const uint32_t> words, int start, int length, Sums* sums) {
  const std::string_view bytes(reinterpret_cast<const char*>(words.data()), words.size_bytes());
  return FromBytes(bytes, start * 4, length * 4, sums);
}

Int4 FromFile(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  // The size must stay a multiple of 16: columns are counted from the start of each piece, and
  // only then do they line up with those of the whole file.
  std::string part(64 << 10, '\0');
  Sums sums{};
  Int4 hash{};
  while (file) {
    file.read(part.data(), static_cast<std::streamsize>(part.size()));
    hash = FromBytes(std::string_view(part).substr(0, file.gcount()), 0, -1, &sums);
  }
  // Reaching the end also makes a read fail, so only bad() tells a real read error here.
  return file.bad() ? Int4() : hash;
}

Int4 FromFile(const std::string& path, std::string& bytes) {
  bytes = engine::ReadFile(path).value_or("");
  return FromBytes(bytes);
}

} // namespace Hash
