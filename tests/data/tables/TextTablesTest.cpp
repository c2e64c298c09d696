/*
 * Looks up texts, opening conditions and colours in tables built from CSV, and pins down what
 * comes back when something is missing. A TableMaker makes its table the instance of the class for
 * the length of a test, so it has to outlive the calls that take no table, such as Words.
 */
#include "TableMaker.h"
#include "data/tables/OpenConditionText.h"
#include "data/tables/TextTables.h"
#include "records/data/Arena.h"
#include "records/player/Story.h"
#include "tests/LogCapture.h"

TEST(TextTables, GiveTextsByGroupAndNumber) {
  const TableMaker<StringContainer> strings("string", R"(group,key,text
system,17,Welcome back
remain,2,"{0} h, {1:D2} min"
system,0,zero
system,3,
)");
  using namespace StringContainerEx;
  const auto self = StringContainer::instance();
  EXPECT_EQ(Get(self, "system", 17), "Welcome back");
  // A missing number, a missing group and a null table each give an empty text.
  EXPECT_EQ(Get(self, "system", 18) + Get(self, "other", 17) + Get(nullptr, "system", 17), "");
  EXPECT_EQ(Format(self, "remain", 2, 5, 7), "5 h, 07 min");
  EXPECT_EQ(Format(self, "system", 3, 5), "");
  EXPECT_EQ(Words("system", 17) + Words("remain", 2, 5, 7), "Welcome back5 h, 07 min");

  EXPECT_EQ(PageString(self, "STR[system,17]"), "Welcome back");
  // 'abc' reads as the number 0, so this finds the text with key 0. A text that isn't wholly of
  // the form STR[group,number] comes back unchanged.
  EXPECT_EQ(PageString(self, "STR[system,abc]"), "zero");
  EXPECT_EQ(PageString(self, "STR[system,5]"), "");
  for (const char* other : {"", "STR[system", "STR[system]17,", "see STR[system,17]"}) {
    EXPECT_EQ(PageString(self, other), other);
  }
}

TEST(TextTables, TellOnceThatATextLacksArguments) {
  const TableMaker<StringContainer> strings("string", "group,key,text\na,1,{0} of {1}\na,2,{{{0}}}\n");
  const engine::LogCapture log;
  // Doubled braces stand for literal ones, so {{{0}}} is a brace, the argument and a brace.
  EXPECT_EQ(StringContainerEx::Format(strings.Get(), "a", 2, 5), "{5}");
  EXPECT_EQ(log.entries, "");
  EXPECT_EQ(StringContainerEx::Format(strings.Get(), "a", 1, 5), "5 of {1}");
  StringContainerEx::Format(strings.Get(), "a", 1, 5);
  // The same text was formatted twice with too few arguments, but the log has one entry.
  EXPECT_EQ(log.entries, "Warning tables: text 1 of 'a' has places for more than it is given\n");
}

TEST(TextTables, SayWhatOpensAContent) {
  const TableMaker<OpenConditionTextContainer> texts("openconditiontext", R"(
group,key,openConditionText1,openConditionText2,openConditionText3
3,10,a,,c
3,11,a,b,c
5,10,coop,,
)");
  using namespace OpenConditionTextContainerEx;
  const auto self = OpenConditionTextContainer::instance();
  // The empty second text leaves no blank line between the others.
  EXPECT_EQ(GetText(self, Type::Story, 10), "a\nc");
  // Indices start at 0, so 2 gives 'c', while 5 is beyond the three texts and falls back to the
  // first, 'a'.
  EXPECT_EQ(GetString(self, Type::Story, 11, 2) + GetString(self, Type::Story, 11, 5), "ca");
  EXPECT_EQ(Get(self, proto::UserStoryInfo{.storyid = 11})->openConditionText2, "b");
  EXPECT_EQ(Get(self, proto::CoopInfo{.coopid = 10})->openConditionText1, "coop");
  EXPECT_EQ(GetText(self, Type::Shop, 10) + GetText(nullptr, Type::Story, 10), "");
}

TEST(TextTables, NameColours) {
  const TableMaker<UiColorContainer> colors("uicolor", "key,color_code\nRED,#FF0000\nBAD,#12\n");
  // A malformed code and an unknown name both end up as white.
  const std::pair<const char*, engine::Color> cases[] = {
      {"RED", {1, 0, 0}}, {"BAD", engine::Color::White}, {"NONE", engine::Color::White}};
  for (const auto& [name, color] : cases) EXPECT_EQ(UiColorContainerEx::GetColor(colors.Get(), name), color) << name;
}
