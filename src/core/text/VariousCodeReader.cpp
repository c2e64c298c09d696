/*
 * Gives bytes, UTF-8 and 16-bit text one way of being read. The constructors reduce each source to
 * a pointer, a length and a kind, and all copying goes through GetChar, which undoes the XOR and
 * checks the index.
 */
#include "core/text/VariousCodeReader.h"

#include <stdexcept>

#include "engine/text/Utf.h"

VariousCodeReader::VariousCodeReader(Source source, const void* units, size_t length, int xorValue)
    : units_(units), length_(static_cast<int>(length)), xorValue_(xorValue), source_(source) {}

VariousCodeReader::VariousCodeReader(std::span<const uint8_t> bytes, int xorValue)
    : VariousCodeReader(Source::Bytes, bytes.data(), bytes.size(), xorValue) {}

VariousCodeReader::VariousCodeReader(std::string_view str, int xorValue)
    : VariousCodeReader(Source::Str, str.data(), str.size(), xorValue) {}

VariousCodeReader::VariousCodeReader(std::u16string_view str, int xorValue)
    : VariousCodeReader(Source::WideStr, str.data(), str.size(), xorValue) {}

void VariousCodeReader::AppendTo(std::u16string& sb, int start, int end) const {
  // An end beyond the length isn't cut off: GetChar throws there, after the units before it were
  // appended.
  for (int i = start; i < EndOf(end); ++i) sb += GetChar(i);
}

void VariousCodeReader::AppendTo(std::string& sb, int start, int end) const {
  // The units are collected first because a character may take two of them, which can't be
  // converted one at a time.
  if (source_ == Source::WideStr) {
    std::u16string units;
    AppendTo(units, start, end);
    sb += engine::ToUtf8(units);
    return;
  }
  for (int i = start; i < EndOf(end); ++i) sb += static_cast<char>(GetChar(i));
}

std::string VariousCodeReader::ToString() const {
  VariousCodeReader stored = *this;
  // Only the copy loses its XOR value, so this reader goes on unscrambling.
  if (source_ != Source::Bytes) stored.xorValue_ = 0;
  std::string text;
  stored.AppendTo(text);
  return text;
}

void VariousCodeReader::ThrowOutOfRange(int index) const {
  throw std::out_of_range("Code of length " + std::to_string(length_) + " read at " + std::to_string(index));
}
