/*
 * Converts text between UTF-8 and UTF-16, one character at a time. Both NextCharacter overloads
 * decode and move the position on, and ToUtf16, ToUtf8, Utf16Length and CutText loop over them.
 * Each call uses up at least one unit, so these loops end on broken input too, which comes out as
 * ReplacementCharacter.
 */
#include "engine/text/Utf.h"

#include <cstdint>

namespace engine {
namespace {

constexpr bool IsHighSurrogate(char16_t unit) {
  return unit >= 0xD800 && unit < 0xDC00;
}
constexpr bool IsLowSurrogate(char16_t unit) {
  return unit >= 0xDC00 && unit < 0xE000;
}

// How a character of several bytes starts: its length, its first bits, and where its second byte must lie so that
// it is neither too long for its value, nor half a pair, nor above the last character. Length 0: no such start.
struct Start {
  int length = 0;
  char32_t bits = 0;
  uint8_t secondFrom = 0x80, secondTo = 0xBF;
};

Start StartOf(uint8_t byte) {
  // 0xC0 and 0xC1 could only spell values below 0x80, which take one byte; 0x80 to 0xBF only
  // continue a character; and 0xF4 is the start of 0x10FFFF, the last one.
  if (byte < 0xC2 || byte > 0xF4) return {};
  if (byte < 0xE0) return {2, byte & 0x1Fu};
  if (byte < 0xF0) {
    return {3, byte & 0x0Fu, uint8_t(byte == 0xE0 ? 0xA0 : 0x80), uint8_t(byte == 0xED ? 0x9F : 0xBF)};
  }
  return {4, byte & 0x07u, uint8_t(byte == 0xF0 ? 0x90 : 0x80), uint8_t(byte == 0xF4 ? 0x8F : 0xBF)};
}

} // namespace

char32_t NextCharacter(std::string_view utf8, size_t& position) {
  uint8_t first = utf8[position++];
  if (first < 0x80) return first;
  Start start = StartOf(first);
  if (start.length == 0) return ReplacementCharacter;
  char32_t character = start.bits;
  for (int i = 1; i < start.length; i++) {
    uint8_t from = i == 1 ? start.secondFrom : 0x80, to = i == 1 ? start.secondTo : 0xBF;
    if (position == utf8.size()) return ReplacementCharacter;
    uint8_t byte = utf8[position];
    // The position stays on the byte that doesn't fit: E2 82 41 gives one replacement, then the
    // letter A.
    if (byte < from || byte > to) return ReplacementCharacter; // it may start the next character
    character = character << 6 | (byte & 0x3F);
    position++;
  }
  return character;
}

char32_t NextCharacter(std::u16string_view utf16, size_t& position) {
  char16_t first = utf16[position++];
  if (IsHighSurrogate(first) && position < utf16.size() && IsLowSurrogate(utf16[position])) {
    // 0xD7C0 is 0xD800 less 0x40, which adds the 0x10000 that pairs leave out: D83D DE00 gives
    // 0x1F400 | 0x200 = 0x1F600.
    return ((first - 0xD7C0) << 10) | (utf16[position++] & 0x3FF);
  }
  return IsHighSurrogate(first) || IsLowSurrogate(first) ? ReplacementCharacter : first;
}

void AppendUtf8(std::string& text, char32_t character) {
  if (character > 0x10FFFF || (character >= 0xD800 && character < 0xE000)) character = ReplacementCharacter;
  if (character < 0x80) {
    text += static_cast<char>(character);
    return;
  }
  int following = character < 0x800 ? 1 : character < 0x10000 ? 2 : 3;
  constexpr uint8_t starts[] = {0, 0xC0, 0xE0, 0xF0};
  // 0x20AC has two following bytes: E2 holds its top bits, then 82 and AC hold six bits each.
  text += static_cast<char>(starts[following] | character >> (6 * following));
  while (following-- > 0) text += static_cast<char>(0x80 | (character >> (6 * following) & 0x3F));
}

std::u16string ToUtf16(std::string_view utf8) {
  std::u16string result;
  result.reserve(utf8.size());
  for (size_t position = 0; position < utf8.size();) {
    char32_t character = NextCharacter(utf8, position);
    if (character >= 0x10000) {
      result += static_cast<char16_t>(0xD7C0 + (character >> 10));
      character = 0xDC00 | (character & 0x3FF);
    }
    result += static_cast<char16_t>(character);
  }
  return result;
}

std::string ToUtf8(std::u16string_view utf16) {
  std::string result;
  // Enough for the worst case: a unit alone makes up to three bytes, a pair four.
  result.reserve(utf16.size() * 3);
  for (size_t position = 0; position < utf16.size();) AppendUtf8(result, NextCharacter(utf16, position));
  return result;
}

size_t Utf16Length(std::string_view utf8) {
  size_t length = 0;
  for (size_t position = 0; position < utf8.size();) length += NextCharacter(utf8, position) >= 0x10000 ? 2 : 1;
  return length;
}

// Broken places count as characters too, and the "…" comes on top of the limit: "abcd" cut to 3 is
// "abc…".
std::string CutText(std::string_view utf8, size_t mostCharacters) {
  size_t end = 0;
  for (; mostCharacters > 0 && end < utf8.size(); mostCharacters--) NextCharacter(utf8, end);
  return std::string(utf8.substr(0, end)) + (end < utf8.size() ? "…" : "");
}

} // namespace engine
