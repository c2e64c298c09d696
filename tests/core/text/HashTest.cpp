/*
 * Holds the hashes to fixed values and checks that the ways to compute them agree. Names are
 * hashed under four patterns, which together make a 128-bit name in hex; contents get a checksum
 * of four integers that can be built up piece by piece, from bytes, words or a file.
 */
#include <cstdio>
#include <cstring>
#include <fstream>
#include <numeric>
#include <set>
#include <vector>

#include <gtest/gtest.h>

#include "core/text/Extension.h"
#include "core/text/Hash.h"
#include "core/text/Jamming.h"

// Names of stored files follow from these values: whoever has to change one makes every stored file unreadable.
TEST(Hash, NamesNeverChange) {
  const struct {
    const char* name;
    uint32_t hashes[4];
  } names[] = {
      {"", {0, 0, 0, 0}},
      {"a", {0x081020DB, 0x83081761, 0xB68308D6, 0x14B683CA}},
      {"and", {0x02D83F9E, 0x5103A48D, 0x2650E4DE, 0xD3213D02}},
      {"xor/one/container/string", {0x63D3AC7D, 0xC467029E, 0x697D82C9, 0xDE621781}},
      {"Base Layer.Idle", {0xE6C4E0CA, 0xE0ADECB5, 0x604D6012, 0x47A5C43D}},
  };
  for (const auto& [name, hashes] : names) {
    for (int pattern = 0; pattern < 4; pattern++) {
      EXPECT_EQ(static_cast<uint32_t>(Hash::GetHashCode(name, pattern)), hashes[pattern]) << name;
      EXPECT_EQ(Hash::GetHashCode(AsciiString(name), pattern), Hash::GetHashCode(name, pattern)) << name;
    }
  }
  EXPECT_EQ(static_cast<uint32_t>(Hash::GetHashCode("\u753B\u9762/home")), 0x687E51C7u);

  std::string text = "=";
  // The four hashes follow each other with their lowest byte first: 0x02D83F9E becomes 9e3fd802.
  // One name takes 32 digits, so "=" and two names make 65 characters.
  Extension::AppendHash128(text, "and");
  EXPECT_EQ(text, "=9e3fd8028da40351dee45026023d21d3");
  Extension::AppendHash128(text, AsciiString::empty);
  EXPECT_EQ(text.size(), 65u);
}

// No byte occurs twice in the table, so it is a permutation. Only the low eight bits of the index
// count, which makes -1 the same as 255.
TEST(Jamming, HoldsEachByteOnceAndWrapsAround) {
  EXPECT_EQ(std::set(Jamming::bytes256.begin(), Jamming::bytes256.end()).size(), 256u);
  EXPECT_EQ(static_cast<uint32_t>(Jamming::GetJammingInt(255)), 0x2B21B724u);
  EXPECT_EQ(Jamming::GetJammingInt(-1), Jamming::GetJammingInt(255));
}

TEST(Hash, ChecksumsAddUpOverPieces) {
  // With the bytes 1 to 16 each sum holds one byte, so the folding shows: the first integer is 13
  // ^ 24 = 21.
  std::string bytes(16, 0);
  std::iota(bytes.begin(), bytes.end(), 1);
  // Byte k stands in sum k - 1.
  EXPECT_EQ(Hash::FromBytes(bytes),
            (Int4{(1 + 12) ^ (8 + 16), (2 + 11) ^ (7 + 15), (3 + 10) ^ (6 + 14), (4 + 9) ^ (5 + 13)}));

  bytes.resize(1000);
  std::iota(bytes.begin(), bytes.end(), 77);
  const Int4 whole = Hash::FromBytes(bytes);
  // The sums carry the state from piece to piece. The cut at 333 is no multiple of 4 or 16, so the
  // second piece must go on by its position in the whole. An end beyond the data is clipped.
  Hash::Sums sums{};
  Hash::FromBytes(bytes, 0, 333, &sums);
  EXPECT_EQ(Hash::FromBytes(bytes, 333, 1000, &sums), whole);
  EXPECT_EQ(Hash::FromBytes(bytes, 0, 5000), whole);

  std::vector<uint32_t> words(250);
  std::memcpy(words.data(), bytes.data(), bytes.size());
  EXPECT_EQ(Hash::FromUInts(words), whole);
}

TEST(Hash, ReadsFiles) {
  const std::string path = testing::TempDir() + "HashTest.bytes";
  std::ofstream(path, std::ios::binary) << "stored";
  std::string bytes;
  EXPECT_EQ(Hash::FromFile(path, bytes), Hash::FromBytes(bytes));
  EXPECT_EQ(bytes, "stored");
  std::remove(path.c_str());

  // The file is gone by now: the result is a zero checksum, and the former contents of the string
  // must not survive.
  bytes = "earlier";
  EXPECT_EQ(Hash::FromFile(path, bytes), Int4());
  EXPECT_EQ(bytes, "");
}
