/*
 * Pins down a string of at most 64 one-byte characters, and the four bytes that can be read as
 * integers, shorts, a float or a colour. Appending, number conversion, cutting and comparing are
 * each driven to their limits, since callers get clipped text, 0, -1 or false there instead of an
 * exception.
 */
#include <limits>

#include <gtest/gtest.h>

#include "core/text/AsciiString.h"
#include "core/text/Byte4.h"

TEST(AsciiString, DropsWhatGoesBeyond64Characters) {
  AsciiString text(std::string(70, 'x'));
  EXPECT_EQ(text.length, 64);
  text.Append('y');
  text.Append(text);
  text.AppendInt(7);
  EXPECT_EQ(text.ToString(), std::string(64, 'x'));
}

// The digit count is a minimum and leaves out the sign, so -5 with 3 digits is "-005". Padding is
// clipped to leave room for the digits: 1000 places for 12 become 62 zeros and "12". The smallest
// int is there because its negation doesn't fit an int.
TEST(AsciiString, WritesNumbers) {
  const auto int_ = [](int value, int digitCount = 0, char padChar = '0') {
    return AsciiString(value, digitCount, padChar).ToString();
  };
  EXPECT_EQ(int_(0), "0");
  EXPECT_EQ(int_(-5, 3), "-005");
  EXPECT_EQ(int_(1234, 2), "1234");
  EXPECT_EQ(int_(7, 4, ' '), "   7");
  EXPECT_EQ(int_(std::numeric_limits<int>::min()), "-2147483648");
  EXPECT_EQ(int_(12, 1000), std::string(62, '0') + "12");
  EXPECT_EQ(AsciiString(255u).ToString(), "ff");

  AsciiString text;
  text.AppendHex(255);
  text.AppendLong(std::numeric_limits<int64_t>::min());
  EXPECT_EQ(text.ToString(), "000000ff-9223372036854775808");
}

// Reading stops at the first character that doesn't belong, and no digits give 0. ToInt wraps
// around: 4294967301 is 2^32 + 5 and gives 5. ToFloat, unlike ToInt, takes no leading plus, and a
// huge exponent must neither stall it nor turn 0 into NaN.
TEST(AsciiString, ReadsNumbers) {
  const std::pair<const char*, int> ints[] = {{"+12x", 12}, {"-", 0}, {"", 0}, {"-7", -7}, {"4294967301", 5}};
  for (const auto& [text, value] : ints) EXPECT_EQ(AsciiString(text).ToInt(), value) << text;

  const std::pair<const char*, float> floats[] = {
      {"1.5e2", 150}, {"-0.25", -0.25f}, {"3e-1", 0.3f},       {"+1", 0},           {"", 0},
      {"2.5x", 2.5f}, {"7E1", 70},       {"1e-2000000000", 0}, {"0e2000000000", 0}, {"-", 0}};
  for (const auto& [text, value] : floats) EXPECT_FLOAT_EQ(AsciiString(text).ToFloat(), value) << text;
}

TEST(AsciiString, FindsAndCuts) {
  const AsciiString path("xor/one/icon");
  EXPECT_EQ(path.IndexOf('/'), 3);
  EXPECT_EQ(path.IndexOf('/', 4), 7);
  EXPECT_EQ(path.IndexOf('/', 64), -1);
  EXPECT_EQ(path.LastIndexOf('/'), 7);
  EXPECT_EQ(path.LastIndexOf('z'), -1);
  EXPECT_TRUE(path.StartsWith("xor/"));
  EXPECT_FALSE(path.StartsWith(""));
  EXPECT_FALSE(path.StartsWith(AsciiString("xor/one/icons")));

  AsciiString part = path;
  // Source and target are the same object here, so the copy must bear overlapping.
  part.Substring(4, 3, part);
  EXPECT_EQ(part, AsciiString("one"));
  path.Substring(8, part);
  EXPECT_TRUE(part.Equals("icon"));
  path.Substring(12, 5, part);
  EXPECT_TRUE(part.isEmpty());
  EXPECT_EQ(AsciiString(path, 100), AsciiString::empty);

  part.AppendReverse(AsciiString("cba"));
  part.ToUpper();
  part.Replace('B', '_');
  EXPECT_EQ(part.ToString(), "A_C");
  EXPECT_TRUE(part.HasUpperCase());
  part.ToLower();
  EXPECT_FALSE(part.HasUpperCase());
}

// A stretch of 64 bytes is refused whole, not clipped. From 60 only 4 of the 10 wanted bytes
// exist, and from 62 there are 2, which makes six.
TEST(AsciiString, AppendsBytesOnlyWhenFewerThan64) {
  const std::vector<uint8_t> bytes(64, 'b');
  AsciiString text;
  text.Append(bytes);
  EXPECT_TRUE(text.isEmpty());
  text.Append(bytes, 60, 10);
  text.Append(bytes, 62);
  EXPECT_EQ(text.ToString(), "bbbbbb");
}

// Equality and hash take in the bytes behind the length too: a byte set at 63 makes two "key"
// strings differ, though their length is 3.
TEST(AsciiString, WritesBeyondTheLengthCountForEquality) {
  AsciiString a("key"), b("key");
  EXPECT_EQ(a, b);
  EXPECT_EQ(a.GetHashCode(), b.GetHashCode());
  EXPECT_TRUE(a.Set(63, 1));
  EXPECT_EQ(a.Get(63), 1);
  EXPECT_NE(a, b);
  EXPECT_NE(a.GetHashCode(), b.GetHashCode());
  EXPECT_FALSE(a.Set(64, 1));
  EXPECT_EQ(a[-1], 0);
  // "key" as the lowest bytes of the first word
  EXPECT_EQ(b.GetHashCode(), 0x0079656B);
}

// Each character becomes one byte: U+3042 is kept as 0x42, so it no longer equals its source,
// while U+00D7 fits and comes back unchanged.
TEST(AsciiString, KeepsTheLowByteOfOtherCharacters) {
  EXPECT_EQ(AsciiString("\u00D7\u3042").length, 2);
  EXPECT_EQ(AsciiString("\u00D7\u3042")[1], 0x42);
  EXPECT_EQ(AsciiString("2\u00D7").ToString(), "2\u00D7");
  EXPECT_TRUE(AsciiString("2\u00D7").Equals("2\u00D7"));
  EXPECT_FALSE(AsciiString("\u3042").Equals("\u3042"));
}

// The first byte is the lowest, so the upper short is 0x8403, which is negative.
TEST(Byte4, SharesItsBits) {
  const Byte4 bytes(1, 2, 3, 0x84);
  EXPECT_EQ(bytes.UInt(), 0x84030201u);
  EXPECT_EQ(bytes.short0(), 0x0201);
  EXPECT_LT(bytes.short1(), 0);
  EXPECT_EQ(Byte4(1.0f).Int(), 0x3F800000);
  EXPECT_EQ(Byte4(0x3F800000).Float(), 1.0f);
  Byte4 copy;
  copy.FromColor32(bytes.ToColor32());
  EXPECT_EQ(copy, bytes);
}
