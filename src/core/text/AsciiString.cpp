/*
 * Builds, edits, searches and parses short texts inside a fixed 64-byte buffer. Numbers are first
 * written to a local array, then padded and appended through AppendDigits, so the length check in
 * the single-byte Append limits them too. Case changes and Replace touch only the used bytes and
 * leave alone the tail, which the hash also reads.
 */
#include "core/text/AsciiString.h"

#include <algorithm>
#include <bit>
#include <charconv>
#include <cmath>

#include "core/text/Characters.h"
#include "engine/text/Utf.h"

AsciiString::AsciiString(const AsciiString& source, int index, int count) {
  // A negative index counts as 0, and the length is cut to what the source has left: index 3 with
  // count 64 on 5 characters copies 2. For an index past the end the length is 0, and the inner
  // min keeps the start iterator within the buffer.
  index = std::max(index, 0);
  length = std::clamp(count, 0, std::max(source.length - index, 0));
  std::copy_n(source.buffer.begin() + std::min(index, capacity), length, buffer.begin());
}

void AsciiString::Append(std::string_view text) {
  if (IsAscii(text)) {
    for (char character : text.substr(0, capacity)) Append(character);
  } else {
    // Each UTF-16 unit gives one byte, so "é", two bytes in UTF-8, is stored as the single byte
    // 0xE9.
    for (char16_t unit : engine::ToUtf16(text)) Append(unit);
  }
}

void AsciiString::Append(const AsciiString& other) {
  const int count = std::min(other.length, capacity - length);
  std::copy_n(other.buffer.begin(), count, buffer.begin() + length);
  length += count;
}

void AsciiString::AppendReverse(const AsciiString& other) {
  const AsciiString source = other;
  for (int i = source.length - 1; i >= 0; i--) Append(source.buffer[i]);
}

void AsciiString::Append(std::span<const uint8_t> bytes, int start, int count) {
  if (start < 0 || static_cast<size_t>(start) >= bytes.size()) return;
  bytes = bytes.subspan(start);
  if (count >= 0) bytes = bytes.first(std::min(bytes.size(), static_cast<size_t>(count)));
  if (bytes.size() >= capacity) return;
  for (uint8_t byte : bytes) Append(byte);
}

void AsciiString::AppendLong(int64_t value, int digitCount, char padChar) {
  auto magnitude = static_cast<uint64_t>(value);
  if (value < 0) {
    Append('-');
    // Negating the unsigned value also works for the lowest int64_t, whose magnitude of 2^63
    // doesn't fit the signed type.
    magnitude = -magnitude;
  }
  char digits[20];
  const auto end = std::to_chars(digits, std::end(digits), magnitude).ptr;
  AppendDigits({digits, end}, digitCount, padChar);
}

void AsciiString::AppendHex(unsigned value, int digitCount, char padChar) {
  char digits[8];
  const auto end = std::to_chars(digits, std::end(digits), value, 16).ptr;
  AppendDigits({digits, end}, digitCount, padChar);
}

void AsciiString::AppendDigits(std::string_view digits, int digitCount, char padChar) {
  const int width = std::min(digitCount, capacity);
  // With digitCount 3, -7 becomes "-007", as the sign is already in place; longer digits are kept
  // whole, so 1234 stays "1234".
  for (int i = static_cast<int>(digits.size()); i < width; i++) Append(padChar);
  Append(digits);
}

void AsciiString::ToLower() {
  for (uint8_t& c : std::span(buffer).first(length)) c = engine::ToLower(static_cast<char>(c));
}

void AsciiString::ToUpper() {
  for (uint8_t& c : std::span(buffer).first(length)) c = engine::ToUpper(static_cast<char>(c));
}

bool AsciiString::HasUpperCase() const {
  return std::ranges::any_of(Bytes(), [](char c) { return c >= 'A' && c <= 'Z'; });
}

void AsciiString::Replace(char oldCharacter, char newCharacter) {
  std::replace(buffer.begin(), buffer.begin() + length, static_cast<uint8_t>(oldCharacter),
               static_cast<uint8_t>(newCharacter));
}

int AsciiString::IndexOf(char character, int startIndex) const {
  const size_t found = Bytes().find(character, std::max(startIndex, 0));
  return found == std::string_view::npos ? -1 : static_cast<int>(found);
}

int AsciiString::LastIndexOf(char character) const {
  const size_t found = Bytes().rfind(character);
  return found == std::string_view::npos ? -1 : static_cast<int>(found);
}

bool AsciiString::Set(int index, uint8_t byte) {
  if (!IsPlace(index)) return false;
  buffer[index] = byte;
  return true;
}

int AsciiString::GetHashCode() const {
  uint32_t hash = 0;
  // The 16 words are only XORed, so "abcdefgh" and "efghabcd" hash alike and equality must settle
  // a match.
  for (uint32_t word : std::bit_cast<std::array<uint32_t, capacity / 4>>(buffer)) hash ^= word;
  return static_cast<int>(hash);
}

bool AsciiString::Equals(std::string_view text) const {
  return IsAscii(text) ? Bytes() == text : ToString() == text;
}

bool AsciiString::StartsWith(std::string_view text) const {
  // Unlike the standard starts_with, an empty prefix doesn't match.
  if (text.empty()) return false;
  return IsAscii(text) ? Bytes().starts_with(text) : ToString().starts_with(text);
}

bool AsciiString::StartsWith(const AsciiString& other) const {
  return !other.isEmpty() && Bytes().starts_with(other.Bytes());
}

int AsciiString::ToInt() const {
  size_t position = length > 0 && (buffer[0] == '-' || buffer[0] == '+') ? 1 : 0;
  const int value = ReadDigits<int>(Bytes(), position);
  return buffer[0] == '-' ? -value : value;
}

float AsciiString::ToFloat() const {
  const std::string_view text = Bytes();
  const bool isNegative = text.starts_with('-');
  size_t i = isNegative ? 1 : 0;
  const auto isDigit = [&] { return i < text.size() && engine::IsDigit(text[i]); };
  const auto isExponent = [&] { return i < text.size() && (text[i] == 'e' || text[i] == 'E'); };

  double value = 0;
  for (; isDigit(); i++) value = value * 10 + (text[i] - '0');
  if (i < text.size() && text[i] == '.') {
    i++;
    double scale = 1;
    // The scale shrinks before each digit is added: "-1.25e2" gives 1 + 0.2 + 0.05, the exponent
    // makes it 125, and the sign comes last.
    for (; isDigit(); i++) value += (scale *= 0.1) * (text[i] - '0');
  }
  if (isExponent()) {
    int exponent = AsciiString(*this, static_cast<int>(i) + 1).ToInt();
    // A value of 0 or infinity can't change any more; without this check an exponent like
    // 999999999 would loop that many times.
    const auto canChange = [&] { return value != 0 && std::isfinite(value); };
    for (; exponent > 0 && canChange(); exponent--) value *= 10;
    for (; exponent < 0 && canChange(); exponent++) value *= 0.1;
  }
  return static_cast<float>(isNegative ? -value : value);
}

std::string AsciiString::ToString() const {
  std::string text;
  text.reserve(length);
  // Each byte is taken as a code point, so 0xE9 grows to two bytes of UTF-8; the cast keeps a
  // signed char from turning negative.
  for (char c : Bytes()) engine::AppendUtf8(text, static_cast<uint8_t>(c));
  return text;
}
