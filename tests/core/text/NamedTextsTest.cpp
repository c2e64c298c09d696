/*
 * Checks texts with places in braces, which are filled from a bank of named strings or from a
 * converter of the caller's. Values are stored first, then a format call looks up each name,
 * applies the option after the colon and puts the result in. The bank is a singleton shared by
 * all, so the fixture makes a new one for each test.
 */
#include <gtest/gtest.h>

#include "core/text/NamedFormatter.h"
#include "core/text/NamedStringBank.h"
#include "core/text/StringNamedFormat.h"

std::string Filled(std::string text, StringNamedFormat::IConverter* converter = nullptr) {
  return StringNamedFormat::NamedFormat(text, converter);
}

struct NamedTexts : testing::Test {
  NamedTexts() { NamedStringBank::Create(); }
  ~NamedTexts() override { NamedStringBank::Delete(); }
};

// A doubled brace stands for one, so three are a brace and a place. Unknown names show themselves
// without their option, an unclosed place stays as written, and a filled-in value isn't searched
// again.
TEST_F(NamedTexts, FillPlaces) {
  NamedStringBank::Set("gold", 12);
  NamedStringBank::Set("nested", "{gold}");
  const std::pair<const char*, const char*> texts[] = {
      {"Gold: {gold}!", "Gold: 12!"},
      {"{{gold} {{{gold}", "{gold} {12"},
      {"{other} {other:N}", "other other"},
      {"{gold} {gold", "12 {gold"},
      {"{nested}{gold}", "{gold}12"},
      {"} {", "} {"},
      {"", ""},
  };
  for (const auto& [text, filled] : texts) EXPECT_EQ(Filled(text), filled);
}

TEST_F(NamedTexts, OptionsChangeTheStoredText) {
  NamedStringBank::Set("gold", 1234567);
  EXPECT_EQ(Filled("{gold:N}"), "1,234,567");
  // The option has changed the value in the bank, so the plain place now shows the commas too.
  EXPECT_EQ(Filled("{gold}"), "1,234,567");

  // P takes a fill character and a width; a negative width fills on the right. Options work from
  // left to right: "NP 8" fills "1,234" up to 8, while "P*6N" fills "1234" to 6 and then adds the
  // comma, which makes 7. Width counts characters, not bytes.
  const struct {
    const char *stored, *option, *text;
  } cases[] = {
      {"12", "P08", "00000012"},
      {"12", "P*-6", "12****"},
      {"12", "P02", "12"},
      {"1234", "NP 8", "   1,234"},
      {"1234.5678", "N", "1,234.5,678"},
      {"12", "P", "12"},
      {"12", "?P04", "0012"},
      {"\u3042", "P\u30003", "\u3000\u3000\u3042"},
      {"1234", "P*6N", "**1,234"},
  };
  for (const auto& [stored, option, text] : cases) {
    // Set anew for each case, since the option before has altered it.
    NamedStringBank::Set("value", stored);
    EXPECT_EQ(Filled("{value:" + std::string(option) + "}"), text) << option;
  }
}

TEST_F(NamedTexts, TakeNumbersAndForgetNames) {
  NamedStringBank::Set("a", 7, 3);
  NamedStringBank::Set("b", int64_t{9000000000});
  NamedStringBank::Set("c", 2.5);
  EXPECT_EQ(Filled("{a} {b} {c}"), "007 9000000000 2.5");
  NamedStringBank::Remove("a");
  EXPECT_EQ(Filled("{a}"), "a");
}

TEST_F(NamedTexts, AskTheOwnConverterFirst) {
  struct Own : StringNamedFormat::IConverter {
    std::optional<std::string> FormatNameToString(std::string_view name, std::string_view option) override {
      if (name != "own") return std::nullopt;
      return "<" + std::string(option) + ">";
    }
  } own;
  NamedStringBank::Set("gold", 1);
  EXPECT_EQ(Filled("{own:a:b}{gold}", &own), "<a:b>1");
  // With neither bank nor converter the text comes back untouched, doubled braces included. A
  // converter alone is enough to start filling, and names it declines show themselves.
  NamedStringBank::Delete();
  NamedStringBank::Set("gold", 1);
  EXPECT_EQ(Filled("{gold} {{"), "{gold} {{");
  EXPECT_EQ(Filled("{gold}{own}", &own), "gold<>");
}

// The bracketed label is dropped and the rest of the format kept: 5 in width 3 gives two spaces
// more. Escaped braces keep theirs.
TEST(NamedFormatter, IgnoresLabels) {
  EXPECT_EQ(NamedFormatter::Format("{0:N0[price]} {1,3:[x]}|{{0:[y]}} {0}", 1234, 5), "1,234   5|{0:[y]} 1234");
}
