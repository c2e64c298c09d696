#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

// A read-only view of code or markup, held as bytes, as a UTF-8 text or as a text of 16-bit units. Each unit read is
// combined by XOR with the owner's value, so that a text can stay scrambled where it is stored (0 reads it as it is).
// Small and copied by value; the source must outlive it. An index outside the source throws std::out_of_range.
class VariousCodeReader {
 public:
  VariousCodeReader() = default;
  explicit VariousCodeReader(std::span<const uint8_t> bytes, int xorValue = 0);
  explicit VariousCodeReader(std::string_view str, int xorValue = 0);
  explicit VariousCodeReader(std::u16string_view str, int xorValue = 0);

  int length() const { return length_; }

  // The unit at the index, unscrambled.
  char16_t GetChar(int index) const;
  char16_t operator[](int index) const { return GetChar(index); }

  // The same, with a blank for whatever is not 7-bit ASCII.
  uint8_t GetByte(int index) const {
    const char16_t c = GetChar(index);
    return c < 128 ? static_cast<uint8_t>(c) : ' ';
  }

  // Appends the units from start up to, not including, end; an end below 1 means the whole length.
  void AppendTo(std::u16string& sb, int start = 0, int end = 0) const;
  // The same in UTF-8; the bytes of a one-byte source are taken as UTF-8 already.
  void AppendTo(std::string& sb, int start = 0, int end = 0) const;

  // Bytes are unscrambled; a text is given as it is stored, whatever the XOR value.
  std::string ToString() const;

  void Clear() { *this = VariousCodeReader(); }

 private:
  enum class Source : uint8_t { None, Bytes, Str, WideStr };

  VariousCodeReader(Source source, const void* units, size_t length, int xorValue);
  [[noreturn]] void ThrowOutOfRange(int index) const;
  int EndOf(int end) const { return end < 1 ? length_ : end; }

  const void* units_ = nullptr;
  int length_ = 0;
  int xorValue_ = 0;
  Source source_ = Source::None;
};

inline char16_t VariousCodeReader::GetChar(int index) const {
  if (source_ == Source::None) return 0;
  if (static_cast<unsigned>(index) >= static_cast<unsigned>(length_)) ThrowOutOfRange(index);
  const int unit = source_ == Source::WideStr ? static_cast<const char16_t*>(units_)[index]
                                              : static_cast<const uint8_t*>(units_)[index];
  return static_cast<char16_t>(unit ^ xorValue_);
}
