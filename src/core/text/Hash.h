#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "core/text/AsciiString.h"
#include "core/text/Int4.h"

// The hashes that names of stored files and the checks of their contents are made of.
namespace Hash {

// The hash of a name, one for each pattern from 0 to 3; 0 for the empty text. A text counts in 16-bit units.
int GetHashCode(std::string_view text, int pattern = 0);
int GetHashCode(const AsciiString& text, int pattern = 0);

// Where the bytes of a stream that comes in pieces add up; all zero before the first.
using Sums = std::array<uint32_t, 16>;

// A checksum that finds damage, not tampering. A length below 1 means all; with a start above 0, or less than all,
// length is the position to stop before.
Int4 FromBytes(std::string_view bytes, int start = 0, int length = -1, Sums* sums = nullptr);
// The same over the words' bytes, lowest first; start and length count words.
Int4 FromUInts(std::span<const uint32_t> words, int start = 0, int length = -1, Sums* sums = nullptr);

// A file that can't be read gives all zeros and no bytes.
Int4 FromFile(const std::string& path);
Int4 FromFile(const std::string& path, std::string& bytes);

} // namespace Hash
