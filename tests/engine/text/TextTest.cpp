/*
 * Pins down the text helpers with fixed inputs and answers: conversion between UTF-8 and UTF-16,
 * reading and writing of numbers, HTML colours, Japanese sorting, and splitting and trimming. The
 * tests share no state and may run in any order. Where many inputs follow one rule they stand in a
 * table that a loop walks through. A refused text is expected as an empty optional, so it can't be
 * mistaken for a zero or for black.
 */
#include <limits>

#include <gtest/gtest.h>

#include "engine/text/Collator.h"
#include "engine/text/HtmlColor.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include "engine/text/Utf.h"

namespace engine {
namespace {

TEST(Utf, BothWays) {
  // The last four bytes are U+10FFFF, the highest code point. The five characters take 14 bytes
  // but 7 UTF-16 units, so a length that counted bytes or characters would fail below.
  const std::string utf8 = "aé花😀\xF4\x8F\xBF\xBF";
  const std::u16string utf16 = u"aé花😀\xDBFF\xDFFF";
  EXPECT_EQ(ToUtf16(utf8), utf16);
  EXPECT_EQ(ToUtf8(utf16), utf8);
  EXPECT_EQ(Utf16Length(utf8), utf16.size());
}

TEST(Utf, BrokenPlacesAreReplaced) {
  struct Case {
    std::string_view utf8;
    std::u16string_view expected;
  };
  // A sequence that starts well but is cut off gives one replacement: E8 8A could still become a
  // character. C0, E0 80 and ED A0 can't begin any, so there every byte is replaced by itself, as
  // with the three of ED A0 80.
  for (const Case& c : {Case{"a\x80z", u"a\xFFFDz"},   // a middle byte alone
                        {"\xE8\x8A", u"\xFFFD"},       // cut off
                        {"\xE8\x8Az", u"\xFFFDz"},     // the next character is kept
                        {"\xC0\xAF", u"\xFFFD\xFFFD"}, // longer than needed
                        {"\xE0\x80\xAF", u"\xFFFD\xFFFD\xFFFD"},
                        {"\xED\xA0\x80", u"\xFFFD\xFFFD\xFFFD"},           // half a pair
                        {"\xF4\x90\x80\x80", u"\xFFFD\xFFFD\xFFFD\xFFFD"}, // above the last character
                        {"\xFF", u"\xFFFD"}}) {
    EXPECT_EQ(ToUtf16(c.utf8), c.expected);
  }
  // A high half without its low half and a low half alone give one replacement each, and the z
  // between them survives.
  EXPECT_EQ(ToUtf8(u"a\xD83Dz\xDE00"), "a\uFFFDz\uFFFD");
  EXPECT_EQ(ToUtf8(u"\xD83D"), "\uFFFD");
}

TEST(Numbers, Parse) {
  EXPECT_EQ(ParseInt(" +42\n"), 42);
  EXPECT_EQ(ParseInt("-2147483648"), INT32_MIN);
  EXPECT_EQ(ParseInt<int64_t>("9223372036854775807"), INT64_MAX);
  // 2147483648 is one above INT32_MAX and must be refused, not wrapped or clamped. The last text
  // is a full-width digit one, which doesn't count as a digit.
  for (const char* text : {"", " ", "+", "-", "+-1", "++1", "1 2", "1.0", "0x1", "2147483648", "１"}) {
    EXPECT_EQ(ParseInt(text), std::nullopt) << text;
  }
  EXPECT_EQ(ParseInt<uint8_t>("-1"), std::nullopt);

  EXPECT_EQ(ParseFloat(" -1.5e2 "), -150);
  EXPECT_EQ(ParseFloat("+.5"), 0.5f);
  // Numbers too small for the type become zero, while those too large are refused: 1e-60 lies
  // below the smallest float and 1e-400 below the smallest double.
  EXPECT_EQ(ParseFloat("1e-60"), 0);
  EXPECT_EQ(ParseDouble("1e-400"), 0);
  for (const char* text : {"", "1,5", "1.5f", "1e", "inf", "nan", "1e400", "-1e400", "1e-400x"}) {
    EXPECT_EQ(ParseDouble(text), std::nullopt) << text;
    EXPECT_EQ(ParseFloat(text), std::nullopt) << text;
  }
  // Fits a double but exceeds the largest float, about 3.4e38.
  EXPECT_EQ(ParseFloat("1e39"), std::nullopt);
}

TEST(Numbers, WrittenOnesReadBack) {
  using Limits = std::numeric_limits<double>;
  // Compared exactly, not nearly: 0.1 + 0.2 differs from 0.3 in its last bit and needs 17 digits
  // to read back as itself.
  for (double number :
       {0.0, 0.1 + 0.2, -1.5, 1e15, 123456789012345.0, 1e-5, 1.25e-7, Limits::max(), Limits::denorm_min()}) {
    EXPECT_EQ(ParseDouble(ToText(number)), number) << ToText(number);
  }
  // Widened to a double this would be 0.10000000149..., so a float has to be written with no more
  // digits than a float needs.
  EXPECT_EQ(ToText(0.1f), "0.1");
  EXPECT_EQ(ToText(-1234.5), "-1234.5");
  EXPECT_EQ(ToText(100000.0f), "100000");
  EXPECT_EQ(ToText(1.5e300), "1.5E+300");
  EXPECT_EQ(ToText(-1.5e-7), "-1.5E-7");
}

TEST(HtmlColor, ReadAndWritten) {
  struct Case {
    const char* text;
    std::optional<Color32> expected;
  };
  // A short form doubles its digits: f80 is FF, 88, 00, or 255, 136, 0. A fourth or an eighth
  // digit place belongs to alpha.
  for (const Case& c : {Case{"#f80", Color32(255, 136, 0)},
                        {"#F808", Color32(255, 136, 0, 136)},
                        {"#12aBcD", Color32(0x12, 0xAB, 0xCD)},
                        {"#12abcd00", Color32(0x12, 0xAB, 0xCD, 0)},
                        {"Red", Color32(255, 0, 0)},
                        {"", {}},
                        {"#", {}},
                        {"#12345", {}},
                        {"#12345g", {}},
                        {"123456", {}},
                        {"reddish", {}}}) {
    EXPECT_EQ(ParseHtmlColor(c.text), c.expected) << c.text;
  }
  EXPECT_EQ(ToHtml(Color32(1, 171, 255)), "#01ABFF");
  EXPECT_EQ(ToHtml(Color32(1, 171, 255, 0)), "#01ABFF00");
}

TEST(Collator, JapaneseOrder) {
  const Collator& order = Collator::Japanese();
  // By reading, whether in katakana or hiragana; characters after syllables, and in the order of the national code.
  const char* sorted[] = {"1", "a", "B", "あい", "アウ", "か", "ガ", "き", "亜", "一"};
  // Neighbours are compared both ways round, so an order that contradicts itself fails too.
  for (size_t i = 1; i < std::size(sorted); i++) {
    EXPECT_LT(order.Compare(sorted[i - 1], sorted[i]), 0) << sorted[i - 1] << ' ' << sorted[i];
    EXPECT_GT(order.Compare(sorted[i], sorted[i - 1]), 0) << sorted[i - 1] << ' ' << sorted[i];
  }
  EXPECT_EQ(order.Compare("花", "花"), 0);
  EXPECT_NE(order.Compare("\xFF", "a"), 0);
  EXPECT_EQ(order.Compare({}, {}), 0);
}

TEST(Strings, SplitAndTrim) {
  // Three separators give four pieces, the empty ones included. An empty text is therefore one
  // empty piece, not none.
  EXPECT_EQ(Split("a,,b,", ','), (std::vector<std::string_view>{"a", "", "b", ""}));
  EXPECT_EQ(Split("", ','), std::vector<std::string_view>{""});
  EXPECT_EQ(Trim("\t a b\r\n"), "a b");
  EXPECT_EQ(Trim("  "), "");
  EXPECT_TRUE(EqualsIgnoreCase("Ab1é", "aB1é"));
  EXPECT_FALSE(EqualsIgnoreCase("ab", "abc"));
}

} // namespace
} // namespace engine
