/*
 * Checks how the text of a skill is put together from a template and the values of a rank. The row
 * is chosen by skill and rank, each placeholder is filled from the columns with its number, and a
 * second table multiplies values by charge level. That table isn't passed to the functions, so it
 * just has to be alive while they run.
 */
#include "TableMaker.h"
#include "data/tables/SkillDescriptions.h"

namespace {

struct SkillDescriptionsTest : testing::Test {
  // The key within a group is the first rank that a row is for. Rate values are in thousandths, so
  // 125 shows as 12.5%.
  const TableMaker<SkillDescriptionGen2Container> descriptions{"skilldescriptiongen2", R"(
group,key,desc,funcDetailTextFormat0,funcDetailValueFormatType0,funcSimpleText0,baseValue0,rankupValue0,funcDetailTextFormat9,funcDetailValueFormatType9,funcSimpleText9,baseValue9,rankupValue9
1,1,{0} damage for {9} turns,,Rate,much,125,10,,ForceFixed,some,2,0
1,3,{0} from rank 3 on,[{0:#.##}],Fixed,more,10,5,,None,,0,0
2,1,{0} and {9},,Fixed,,10,0,,None,plain,7,7
3,1,{0} and {9},,Rate,,70,-10,,Fixed,,10,2
)"};
  // skill_rank starts at 0 here, while the ranks asked for start at 1.
  const TableMaker<SkillDescriptionChargeGenContainer> charges{"skilldescriptionchargegen", R"(
group,skill_rank,chargeLv,skillChargeValue0
2,0,2,3
2,1,2,4
2,0,3,0
)"};
};

} // namespace

TEST_F(SkillDescriptionsTest, ShowTheValuesOfARank) {
  using SkillDescriptionGen2ContainerEx::CreateSkillDescriptionString;
  struct Case {
    int32_t skillid, rank, charge, after;
    bool isDetail;
    const char* text;
  };
  // The value is base + rankup * (rank - 1), counted from rank 1 even in a row that starts later:
  // rank 4 of skill 1 gives 10 + 5 * 3 = 25. Without detail the simple text replaces it, except
  // for ForceFixed. Charge level 2 turns 10 into 10 * 3 at rank 1 and 10 * 4 at rank 2; a factor
  // of 0 leaves the value alone.
  const Case cases[] = {
      {1, 1, 1, 0, true, "12.5% damage for 2 turns"},
      {1, 2, 1, 0, true, "13.5% damage for 2 turns"},
      {1, 1, 1, 0, false, "much damage for 2 turns"},
      {1, 4, 1, 0, true, "[25] from rank 3 on"},
      {1, 4, 1, 0, false, "more from rank 3 on"},
      {1, 0, 1, 0, true, ""}, // nothing begins at rank 0
      {9, 1, 1, 0, true, ""},
      {2, 1, 1, 0, true, "10 and plain"},
      {2, 1, 2, 0, true, "30 and plain"},
      {2, 2, 2, 0, true, "40 and plain"},
      {2, 1, 3, 0, true, "10 and plain"},
      // a rank-up that is considered
      {1, 1, 1, 2, true, "<color=#5FD881>13.5</color>% damage for 2 turns"},
      {3, 2, 1, 3, true, "6% and <color=#5FD881>14</color>"},
      {3, 2, 1, 2, true, "6% and 12"},
  };
  // When a higher rank is considered, a value that grows is shown as it will be, in colour. Skill
  // 3 would fall from 6% to 5% at rank 3, so its first value stays as it is, while 12 becomes 14.
  for (const Case& wanted : cases) {
    EXPECT_EQ(CreateSkillDescriptionString(descriptions.Get(), wanted.isDetail, wanted.skillid, wanted.rank,
                                           wanted.charge, wanted.after),
              wanted.text)
        << "skill " << wanted.skillid << " at rank " << wanted.rank;
  }
  EXPECT_EQ(
      SkillDescriptionGen2ContainerEx::CreateFuncString(descriptions->Get(1)->container.Get(1), 1, true, 10, 1, 1), "");
}

TEST(SkillDescriptionsOfTension, ChooseByNameAndRank) {
  // The row for rank 3 comes first on purpose: the highest skillRank that is reached must win, not
  // the first row found.
  const TableMaker<SkillDescriptionTensionGen2Container> descriptions("skilldescriptiontensiongen2", R"(
group,tensionName,skillRank,desc,funcDetailValueFormatType0,baseValue0
1,vow,3,late {0},Fixed,5
1,vow,1,early {0},Fixed,5
1,oath,1,other {0},Fixed,5
)");
  const TableMaker<SkillDescriptionTensionChargeGenContainer> charges(
      "skilldescriptiontensionchargegen", "group,tensionName,skill_rank,chargeLv,skillChargeValue0\n1,vow,0,2,3\n");
  const auto text = [&](const char* name, int32_t rank, int32_t charge) {
    return SkillDescriptionTensionGen2ContainerEx::CreateSkillDescriptionTensionString(descriptions.Get(), true, 1,
                                                                                       name, rank, charge);
  };
  EXPECT_EQ(text("vow", 2, 1), "early 5");
  // The charge row of "vow" has skill_rank 0 and still serves rank 9: 5 * 3 = 15. "oath" has no
  // charge row and keeps its 5.
  EXPECT_EQ(text("vow", 9, 2), "late 15");
  EXPECT_EQ(text("oath", 9, 2), "other 5");
  EXPECT_EQ(text("none", 9, 1), "");
}
