#pragma once

#include <array>
#include <cstdint>

#include "assets/files/AssetReader.h"

// How a bundle lies in a file, lowest byte first: the head, a record for each entry, their names, their contents, the
// last two in the order of the records and without gaps. What follows is ignored.
namespace AssetBundleFormat {

constexpr std::array<char, 4> mark = {'A', 'B', 'N', '1'};

struct Head {
  std::array<char, 4> mark;
  uint32_t count;
};

struct Record {
  AssetType type;
  uint32_t nameLength;
  uint32_t storedLength;
  uint32_t length; // longer than stored: packed by zlib
};

// What one asset may unpack to, and how much a packed byte can become at most.
constexpr uint32_t maxUnpacked = 512 << 20;
constexpr uint32_t maxRatio = 1032;

} // namespace AssetBundleFormat
