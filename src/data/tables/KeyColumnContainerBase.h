#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "core/text/AsciiString.h"

// The texts of a column table. Each lies once in one of two pools, its length before it; cells hold its number.
// Numbers, lengths and characters are scrambled with the key of the table; 0 leaves them plain.
class KeyColumnContainerBase {
 public:
  std::vector<uint8_t> stringToByte;    // characters of one byte
  std::vector<uint16_t> stringToUInt16; // UTF-16
  std::vector<int32_t> stringOffsets;   // places in the first pool, and from its length on those in the second

  // Decoded once; the same text again afterwards. From the first pool it has 64 characters at most. Empty for a number
  // that no text has.
  const std::string& GetString(int32_t index, uint8_t key) const;
  void AllCache(uint8_t key) const;
  // These append the text, the second one all of it.
  void GetAsciiString(AsciiString& str, int32_t index, uint8_t key) const;
  void GetStringBuilder(std::string& text, int32_t index, uint8_t key) const;

 private:
  std::u16string Decode(int32_t number, uint8_t key, bool isCut) const;

  mutable std::vector<std::optional<std::string>> stringCaches_;
};
