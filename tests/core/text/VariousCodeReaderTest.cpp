/*
 * Checks one reader over bytes, UTF-8 text or UTF-16 text, optionally with a key that is undone as
 * single characters are read. Positions count the units of the source, not characters.
 */
#include <gtest/gtest.h>

#include "core/text/VariousCodeReader.h"

TEST(VariousCodeReader, ReadsEachKindOfSource) {
  const std::vector<uint8_t> bytes = {'a', 0xC3, 0xA9, 'b'};
  const VariousCodeReader code(bytes);
  // The accented letter takes two of the four bytes. An index gives the raw byte and GetByte a
  // space in its place; only ToString decodes the pair.
  EXPECT_EQ(code.length(), 4);
  EXPECT_EQ(code[1], 0xC3);
  EXPECT_EQ(code.GetByte(1), ' ');
  EXPECT_EQ(code.ToString(), "a\u00E9b");
  EXPECT_THROW(code.GetChar(4), std::out_of_range);
  EXPECT_THROW(code.GetChar(-1), std::out_of_range);

  const VariousCodeReader wide(u"x\u3042\U0001F600");
  EXPECT_EQ(wide.length(), 4);
  EXPECT_EQ(wide[1], u'\u3042');
  EXPECT_EQ(wide.ToString(), "x\u3042\U0001F600");

  const VariousCodeReader none;
  EXPECT_EQ(none.length(), 0);
  // Without a source any position gives 0, where a real source throws.
  EXPECT_EQ(none.GetChar(7), 0);
  EXPECT_EQ(none.ToString(), "");
}

TEST(VariousCodeReader, UnscramblesWhileReading) {
  constexpr int key = 0x5A;
  std::string scrambled = "f(1)";
  for (char& c : scrambled) c ^= key;

  const VariousCodeReader text(std::string_view(scrambled), key);
  EXPECT_EQ(text[0], u'f');
  EXPECT_EQ(text.GetByte(3), ')');
  // ToString gives text back as stored, while for bytes it undoes the key.
  EXPECT_EQ(text.ToString(), scrambled);

  const std::vector<uint8_t> stored(scrambled.begin(), scrambled.end());
  EXPECT_EQ(VariousCodeReader(stored, key).ToString(), "f(1)");
}

TEST(VariousCodeReader, AppendsAStretch) {
  const VariousCodeReader code(std::string_view("abcd"));
  std::string sb = ">";
  code.AppendTo(sb, 2);
  // The end is exclusive, so 3 to 3 adds nothing.
  code.AppendTo(sb, 3, 3);
  EXPECT_EQ(sb, ">cd");
  std::u16string units;
  code.AppendTo(units, 1, 3);
  EXPECT_EQ(units, u"bc");
}
