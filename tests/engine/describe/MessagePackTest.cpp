/*
 * Tests the binary form of described records, where a record is a list of its values in declared
 * order, without field names. ToMessagePack and FromMessagePack handle one whole value;
 * MessagePackWriter and MessagePackReader go through several in one buffer. After a failure
 * WhatFailed tells input that merely ends too early from input that is malformed or does not fit.
 */
#include "Everything.h"
#include "engine/describe/Json.h"
#include "engine/describe/MessagePack.h"

using namespace engine;
using namespace std::string_literals;

namespace {

struct Text {
  std::string text;
  DESCRIBE(Text, text)
};
struct Ping {
  DESCRIBE(Ping)
};
// Holds its own kind, so input can nest as deep as it likes: each level takes two bytes 91, one
// for the record and one for its list.
struct Tree {
  std::vector<Tree> below;
  DESCRIBE(Tree, below)
};

} // namespace

TEST(MessagePack, WritesShortestNumbersAndClassicTexts) {
  // The values lie where the format changes: 127 fits into one byte and 128 needs CC before it,
  // -32 fits and -33 needs D0. The suffix s keeps zero bytes, which would otherwise end the text.
  const std::pair<int64_t, std::string> numbers[] = {
      {0, "\x00"s},
      {127, "\x7F"},
      {128, "\xCC\x80"},
      {256, "\xCD\x01\x00"s},
      {-32, "\xE0"},
      {-33, "\xD0\xDF"},
      {-129, "\xD1\xFF\x7F"},
      {65536, "\xCE\x00\x01\x00\x00"s},
      {INT64_MIN, "\xD3\x80\x00\x00\x00\x00\x00\x00\x00"s},
      {INT64_MAX, "\xCF\x7F\xFF\xFF\xFF\xFF\xFF\xFF\xFF"s},
  };
  for (const auto& [number, bytes] : numbers) EXPECT_EQ(ToMessagePack(number), bytes) << number;

  EXPECT_EQ(ToMessagePack(Text{std::string(31, 'a')}), "\x91\xBF" + std::string(31, 'a'));
  // A one-byte head reaches up to 31 bytes. From 32 on the length takes 16 bits behind DA; the
  // 8-bit form D9 is read but not written.
  EXPECT_EQ(ToMessagePack(Text{std::string(32, 'a')}), "\x91\xDA\x00\x20"s + std::string(32, 'a'));
  EXPECT_EQ(ToMessagePack(Text{std::string(65536, 'a')}).substr(0, 6), "\x91\xDB\x00\x01\x00\x00"s);
  // Bytes get the head of a text, A2 for two of them, and not the binary form C4.
  EXPECT_EQ(ToMessagePack(std::vector<uint8_t>{1, 2}), "\xA2\x01\x02");
  EXPECT_EQ(ToMessagePack(Mood::Angry), "\xFD");
  // Floats stay floats, also where a whole number would do.
  EXPECT_EQ(ToMessagePack(1.0f), "\xCA\x3F\x80\x00\x00"s);
  EXPECT_EQ(ToMessagePack(0x1p64), "\xCB\x43\xF0\x00\x00\x00\x00\x00\x00"s);
  EXPECT_EQ(ToMessagePack(Ping()), "\x90");
}

TEST(MessagePack, ReadsBackWhatItWrote) {
  Everything read, full = Everything::Full();
  EXPECT_EQ(FromMessagePack(ToMessagePack(full), read).error, "");
  EXPECT_EQ(ToJson(read), ToJson(full));
}

TEST(MessagePack, ReadsEveryFormat) {
  for (const std::string& bytes : {"\xA1x"s, "\xD9\x01x"s, "\xDA\x00\x01x"s, "\xDB\x00\x00\x00\x01x"s, "\xC4\x01x"s,
                                   "\xC5\x00\x01x"s, "\xC6\x00\x00\x00\x01x"s}) {
    std::string text;
    EXPECT_TRUE(FromMessagePack(bytes, text));
    EXPECT_EQ(text, "x");
  }
  for (const std::string& bytes : {"\x05"s, "\xCC\x05"s, "\xCD\x00\x05"s, "\xCE\x00\x00\x00\x05"s, "\xD0\x05"s,
                                   "\xD1\x00\x05"s, "\xD3\x00\x00\x00\x00\x00\x00\x00\x05"s}) {
    int8_t whole = 0;
    float number = 0;
    EXPECT_TRUE(FromMessagePack(bytes, whole) && FromMessagePack(bytes, number));
    // Both fields have read 5, whatever the width in the input, so the sum is 10.
    EXPECT_EQ(whole + number, 10);
  }
  // Surplus fields of every form are passed over, missing ones keep what they hold.
  std::string surplus =
      "\x97\x01\xA1x\xC0\x81\x01\x92\xC2\xC3\xD4\x01z\xC7\x02\x01zz\xCB\x00\x00\x00\x00\x00\x00\x00\x00"s;
  std::vector<Part> parts;
  // 93 announces three records: one of seven values, of which two are fields, one with only the id
  // 2, and an empty one that keeps the default id 5.
  EXPECT_TRUE(FromMessagePack("\x93" + surplus + "\x91\x02\x90", parts));
  EXPECT_EQ(parts, (std::vector<Part>{{1, "x"}, {2, ""}, {5, ""}}));
}

TEST(MessagePack, ReadsValueByValue) {
  std::string bytes;
  MessagePackWriter writer(bytes);
  // The head only announces a count; the caller must then write just as many values, here the part
  // and the bytes.
  writer.WriteListHead(2);
  writer.Write(Part{10, ""});
  writer.WriteBytes("abc");

  MessagePackReader reader(bytes);
  uint32_t count = 0;
  Part part;
  std::string_view text;
  // The calls must follow the order of writing, and the chain stops at the first that fails.
  EXPECT_TRUE(reader.ReadListHead(count) && reader.Read(part) && reader.ReadBytes(text) && reader.AtEnd());
  EXPECT_EQ(count, 2u);
  EXPECT_EQ(part.id, 10);
  EXPECT_EQ(text, "abc");
}

TEST(MessagePack, TellsIncompleteFromMalformedAndUnfitting) {
  using Problem = MessagePackReader::Problem;
  std::string full = ToMessagePack(Everything::Full());
  for (size_t length = 0; length < full.size(); length++) {
    std::vector<char> cut(full.begin(), full.begin() + length);
    Everything thing;
    MessagePackReader reader({cut.data(), cut.size()}), skipper({cut.data(), cut.size()});
    // Read fails, so the || goes on to Skip, and both readers have a failure to tell.
    EXPECT_FALSE(reader.Read(thing) || skipper.Skip());
    EXPECT_EQ(reader.WhatFailed(), Problem::Incomplete) << length;
    EXPECT_EQ(skipper.WhatFailed(), Problem::Incomplete) << length;
  }

  // The type of thing decides what is read; its value does not matter.
  auto fails = [](const std::string& bytes, auto thing, MessagePackLimits limits = {}) {
    MessagePackReader reader(bytes, limits);
    return reader.Read(thing) ? Problem::None : reader.WhatFailed();
  };
  // C1 is the one first byte that MessagePack never uses.
  EXPECT_EQ(fails("\xC1", 0), Problem::Malformed);
  EXPECT_EQ(fails("\xCD\x01\x00"s, int8_t()), Problem::Unfitting);
  EXPECT_EQ(fails("\xA1x", 0), Problem::Unfitting);
  EXPECT_EQ(fails("\x90", 0), Problem::Unfitting);
  // Over four billion records are announced and none follows: that counts as cut off, not as
  // unfitting.
  EXPECT_EQ(fails("\xDD\xFF\xFF\xFF\xFF", std::vector<Everything>()), Problem::Incomplete);
  EXPECT_EQ(fails(std::string(100'000, '\x91'), Tree()), Problem::Unfitting);
  // 103 bytes of input ask for 100 whole records, which take far more memory than the 10,000 bytes
  // allowed.
  EXPECT_EQ(fails("\xDC\x00\x64"s + std::string(100, '\x90'), std::vector<Everything>(), {.memory = 10'000}),
            Problem::Unfitting);

  Everything thing;
  // CC 80 is 128, one more than tiny can hold, and ends with the fourth byte.
  EXPECT_EQ(FromMessagePack("\x92\xC2\xCC\x80", thing).error, "tiny: the value does not fit the field (byte 4)");
}
