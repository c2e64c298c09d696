/*
 * Turns names into hexadecimal hash text and text into whole numbers. The public overloads share
 * one template for each of the two jobs, so all kinds of names and integers follow the same rules.
 */
#include "core/text/Extension.h"

#include <algorithm>
#include <bit>

#include "core/text/Characters.h"
#include "core/text/Hash.h"

namespace Extension {

namespace {

template <class Name>
void AppendHashes(std::string& text, const Name& name) {
  constexpr std::string_view digits = "0123456789abcdef";
  for (int pattern = 0; pattern < 4; pattern++) {
    auto hash = static_cast<uint32_t>(Hash::GetHashCode(name, pattern));
    // The lowest byte goes first, but within a byte the high digit does: 0x12345678 becomes
    // "78563412".
    for (int byte = 0; byte < 4; byte++, hash >>= 8) {
      text += digits[hash >> 4 & 15];
      text += digits[hash & 15];
    }
  }
}

// Moves past a minus sign even when no digit follows: "-12a" gives -12 and position 3, "-" gives 0
// and position 1.
template <class Int>
Int ParseSigned(std::string_view text, size_t& position) {
  const bool isNegative = position < text.size() && text[position] == '-';
  if (isNegative) position++;
  const Int value = ReadDigits<Int>(text, position);
  return isNegative ? -value : value;
}

} // namespace

void ToLower(std::string& text) {
  for (char& c : text) c = engine::ToLower(c);
}

void Append(std::string& text, const AsciiString& ascii) {
  text += ascii.ToString();
}

void AppendHash128(std::string& text, std::string_view name) {
  AppendHashes(text, name);
}
void AppendHash128(std::string& text, const AsciiString& name) {
  AppendHashes(text, name);
}

int ParseInt(std::string_view text, int& position) {
  // A negative position reads from the start of the text.
  auto index = static_cast<size_t>(std::max(position, 0));
  const int value = ParseSigned<int>(text, index);
  position = static_cast<int>(index);
  return value;
}

int ParseInt(std::string_view text) {
  size_t start = 0;
  return ParseSigned<int>(text, start);
}

int64_t ParseLong(std::string_view text) {
  size_t start = 0;
  return ParseSigned<int64_t>(text, start);
}

} // namespace Extension
