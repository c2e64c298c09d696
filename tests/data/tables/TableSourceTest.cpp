/*
 * Converts small CSV sources and checks what each leaves in its Conversion: complaints, needs and
 * definitions. Convert drops the bytes that TableSource makes and returns only this record, so a
 * wrong source shows up as text in complaints. The first test reads the complaints, the second the
 * needs and definitions.
 */
#include <gmock/gmock.h>

#include "tools/packer/tables/TableSource.h"

using testing::ElementsAre;

namespace {

Conversion Convert(std::string_view className, const std::string& source) {
  Conversion conversion("t.csv");
  TableSource(className, source, conversion).Convert();
  return conversion;
}

} // namespace

TEST(TableSource, NamesTheLineAndFieldOfWhatIsWrong) {
  const std::tuple<const char*, std::string, std::string> cases[] = {
      {"nothing", "key\n1\n", "t.csv:1: there is no class for tables named 'nothing'"},
      {"userrank", "key,level\n1,2\n", "t.csv:1: a row has no field 'level'"},
      {"userrank", "# ranks\n\nkey,totalExp\n1,0\n2,many\n", "t.csv:5: totalExp: 'many' is none of its values"},
      {"userrank", "key\n3000000000\n", "t.csv:2: key: '3000000000' is none of its values"},
      {"shop", "key,shopType\n1,Bakery\n", "t.csv:2: shopType: 'Bakery' is none of its values"},
      {"userrank", "key\n1\n1\n", "t.csv:3: userrank/1 stands here twice"},
      {"string", "group,key\na,1\nb,1\na,1\n", "t.csv:4: string/a/1 stands here twice"},
      {"userrank", "key\n1,2\n", "t.csv:2: there are more fields than names in the header"},
      {"userrank", "@needs chara/{chara}\nkey\n1\n2\n", "t.csv:3: a row has no field 'chara' for @needs"},
      {"userrank", "@use x\nkey\n", "t.csv:1: the orders are @table and @needs, not @use"},
  };
  for (const auto& [className, source, problem] : cases) {
    // A single element also means that nothing else is reported: of two rows without 'chara' only
    // the first is named.
    EXPECT_THAT(Convert(className, source).complaints, ElementsAre(problem));
  }
}

TEST(TableSource, AsksForWhatItsRowsReferTo) {
  const Conversion titles = Convert("usertitle", R"(@needs scheduletaglist/{scheduleTag}
@needs xor/one/title/title_{iconid:D3}
key,iconid,scheduleTag
1,5,spring
2,0,
)");
  // Two rows with two orders give only two needs, as the empty scheduleTag and the iconid 0 of the
  // second row ask for nothing.
  ASSERT_EQ(titles.needs.size(), 2u);
  EXPECT_EQ(titles.needs[0].name + " " + titles.needs[0].field, "scheduletaglist/spring scheduleTag");
  EXPECT_EQ(titles.needs[0].kind, Need::Kind::Defined);
  EXPECT_EQ(titles.needs[1].name, "xor/one/title/title_005");
  EXPECT_EQ(titles.needs[1].kind, Need::Kind::AtHand);
  EXPECT_EQ(titles.needs[1].line, 4);

  const Conversion ranks = Convert("userrank", "@needs title/{key/100:D3}_{totalExp}\nkey,totalExp\n1234,5\n");
  // 1234/100 is 12 in whole numbers, and D3 fills it up to 012.
  ASSERT_EQ(ranks.needs.size(), 1u);
  EXPECT_EQ(ranks.needs[0].name, "title/012_5");

  const Conversion shops = Convert("shop", R"(@needs item/{needRewardTypeParam} if needRewardType=Item
key,needRewardType,needRewardTypeParam
1,Item,7
2,Money,8
)");
  ASSERT_EQ(shops.needs.size(), 1u);
  EXPECT_EQ(shops.needs[0].name, "item/7");

  // @table wins over the class name passed in. The group is defined once, before its rows.
  EXPECT_THAT(Convert("tutorialflow", "@table string\ngroup,key\nremain,1\nremain,2\n").definitions,
              ElementsAre("string/remain", "string/remain/1", "string/remain/2"));
}
