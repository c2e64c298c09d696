#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

// A text of at most 64 one-byte characters, copied by value and never on the heap: a key for names and a builder for
// short texts. What goes beyond 64 characters is dropped in silence. A character of a text becomes its low 8 bits.
struct AsciiString {
  static constexpr int capacity = 64;
  static const AsciiString empty;

  int length = 0;
  // Zero from the length on; equality and hash read all of it.
  std::array<uint8_t, capacity> buffer{};

  AsciiString() = default;
  explicit AsciiString(int value, int digitCount = 0, char padChar = '0') { AppendInt(value, digitCount, padChar); }
  explicit AsciiString(unsigned value, int digitCount = 0, char padChar = '0') {
    AppendHex(value, digitCount, padChar);
  }
  explicit AsciiString(std::string_view text) { Append(text); }
  AsciiString(const AsciiString& source, int index, int count = capacity);

  bool isEmpty() const { return length == 0; }
  void Clear() { *this = AsciiString(); }

  void Append(uint8_t byte) {
    if (length < capacity) buffer[length++] = byte;
  }
  void Append(char character) { Append(static_cast<uint8_t>(character)); }
  void Append(char16_t character) { Append(static_cast<uint8_t>(character)); }
  void Append(std::string_view text);
  void Append(const AsciiString& other);
  void AppendReverse(const AsciiString& other);
  // Appends the bytes from start on, all of them for a count below 0; nothing at all when that is 64 or more.
  void Append(std::span<const uint8_t> bytes, int start = 0, int count = -1);

  // The pad characters fill the digits up to digitCount; a minus sign comes before them and doesn't count.
  void AppendInt(int value, int digitCount = 0, char padChar = '0') { AppendLong(value, digitCount, padChar); }
  void AppendLong(int64_t value, int digitCount = 0, char padChar = '0');
  void AppendHex(unsigned value, int digitCount = 8, char padChar = '0');

  void ToLower();
  void ToUpper();
  bool HasUpperCase() const;
  void Replace(char oldCharacter, char newCharacter);

  int IndexOf(char character, int startIndex = 0) const;
  int LastIndexOf(char character) const;

  // Reads and writes reach all 64 places, whatever the length; outside them a read gives 0 and a write false.
  uint8_t Get(int index) const { return IsPlace(index) ? buffer[index] : 0; }
  uint8_t operator[](int index) const { return Get(index); }
  bool Set(int index, uint8_t byte);

  void Substring(int index, int count, AsciiString& destination) const { destination = {*this, index, count}; }
  void Substring(int index, AsciiString& destination) const { destination = {*this, index}; }

  int GetHashCode() const;
  bool Equals(const AsciiString& other) const { return *this == other; }
  bool Equals(std::string_view text) const;
  bool StartsWith(std::string_view text) const;
  bool StartsWith(const AsciiString& other) const;
  bool operator==(const AsciiString& other) const = default;

  // The leading decimal digits after an optional sign; wraps at 32 bits.
  int ToInt() const;
  // A decimal number with an optional minus sign, fraction and exponent; reading stops at the first other character.
  float ToFloat() const;
  std::string ToString() const;

  // The characters as they lie in memory.
  std::string_view Bytes() const { return {reinterpret_cast<const char*>(buffer.data()), static_cast<size_t>(length)}; }

 private:
  static bool IsPlace(int index) { return static_cast<unsigned>(index) < capacity; }
  void AppendDigits(std::string_view digits, int digitCount, char padChar);
};

inline const AsciiString AsciiString::empty;
