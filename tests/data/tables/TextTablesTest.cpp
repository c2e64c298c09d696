#include "TableMaker.h"
#include "data/tables/OpenConditionText.h"
#include "data/tables/TextTables.h"
#include "engine/base/LogCapture.h"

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
  EXPECT_EQ(Get(self, "system", 18) + Get(self, "other", 17) + Get(nullptr, "system", 17), "");
  EXPECT_EQ(Format(self, "remain", 2, 5, 7), "5 h, 07 min");
  EXPECT_EQ(Format(self, "system", 3, 5), "");

  EXPECT_EQ(PageString(self, "STR[system,17]"), "Welcome back");
  EXPECT_EQ(PageString(self, "STR[system,abc]"), "zero");
  EXPECT_EQ(PageString(self, "STR[system,5]"), "");
  for (const char* other : {"", "STR[system", "STR[system]17,", "see STR[system,17]"}) {
    EXPECT_EQ(PageString(self, other), other);
  }
}
