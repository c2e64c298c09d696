/*
 * Parses marked text and compares it with one line that lists the remaining text and its ruby,
 * tips and sub runs. A run goes from its start up to, but not including, its end, counted in the
 * text without the game's tags.
 */
#include <gtest/gtest.h>

#include "engine/text/Utf.h"
#include "ui/text/TextParser.h"

using TextParser::Run;

namespace {

// "灯台です; ruby 0-2 とうだい"
std::string Describe(std::string_view source) {
  const TextParser::MarkedText marked = TextParser::ParseRichText(engine::ToUtf16(source));
  std::string text = engine::ToUtf8(marked.text);
  const auto add = [&](std::string_view name, const std::vector<Run>& runs) {
    for (const Run& run : runs) {
      text += "; " + std::string(name) + " " + std::to_string(run.start) + "-" + std::to_string(run.end) + " " +
              engine::ToUtf8(run.argument);
    }
  };
  add("ruby", marked.rubies);
  add("tips", marked.tips);
  add("sub", marked.subs);
  return text;
}

TEST(TextParser, TakesOutTheGamesOwnTags) {
  // A tag ends at its first '>', so "c>" in the second case is text and the run is 1-4. A new ruby
  // closes the open one, an empty run is dropped and an unclosed tips lasts to the end. A sub
  // without a number leaves no run.
  const std::pair<std::string_view, std::string_view> cases[] = {
      {"<ruby=とうだい>灯台</ruby>です", "灯台です; ruby 0-2 とうだい"},
      {"a<ruby=b>c>d</ruby>", "ac>d; ruby 1-4 b"},
      {"<ruby=a>x</ruby><ruby=a>y</ruby>", "xy; ruby 0-1 a; ruby 1-2 a"},
      {"<ruby>x</ruby><ruby>y</ruby>", "xy; ruby 0-2 "}, // one word of the table
      {"<ruby=a>x<ruby=b>y</ruby>z", "xyz; ruby 0-1 a; ruby 1-2 b"},
      {"<ruby=a></ruby>x<tips>霧", "x霧; tips 1-2 "},
      {"<tips=k><ruby=a>x</ruby><sub=-5>y</tips></sub>", "xy; ruby 0-1 a; tips 0-2 k; sub 1-2 -5"},
      {"<sub=abc>x</sub>", "x"},
      {"<size=30>大</size><b>c</b><br>d<BR>", "<size=30>大</size><b>c</b>\nd\n"},
      {"1 < 2 <player> <Ruby=a>b <ruby=a\n>c <", "1 < 2 <player> <Ruby=a>b <ruby=a\n>c <"},
      {"", ""},
  };
  for (const auto& [source, expected] : cases) EXPECT_EQ(Describe(source), expected) << source;
  EXPECT_EQ(TextParser::ParsedText("<ruby=a>x</ruby><i>y</i>"), "x<i>y</i>");
}

} // namespace
