/*
 * Follows the rank of a card's office work skill as its limits are broken. The steps come from the
 * server's constants, and the same constants decide whether the skill's detail view shows a
 * condition for unlocking.
 */
#include "data/tables/TextTables.h"
#include "engine/objects/MakeTemplate.h"
#include "game/room/CardGrowCommonEx.h"
#include "shared/icons/SkillDetail.h"
#include "tests/data/player/PlayerDataTest.h"
#include "tests/data/tables/TableMaker.h"
#include "ui/text/TextEx.h"

namespace {

struct CardGrowCommonExTest : PlayerDataTest {
  CardGrowCommonExTest() { Login(); }
};

TEST_F(CardGrowCommonExTest, TheSkillForOfficeWorkGrowsWithBrokenLimits) {
  EXPECT_EQ(CardGrowCommonEx::GetOfficeWorkSkillUnlockLimitBreakCount(), -1) << "before the server has told";
  // The number at the end of each key is the count of broken limits, and the value is the rank
  // held with it: rank 1 from two, 2 from four and 3 from six. Below two there is no skill.
  Receive(R"("server_const":[{"modify":[{"card_office_work_skill_rank_limit_break_2":1,
      "card_office_work_skill_rank_limit_break_3":1,"card_office_work_skill_rank_limit_break_4":2,
      "card_office_work_skill_rank_limit_break_5":2,"card_office_work_skill_rank_limit_break_6":3}]}])");
  EXPECT_EQ(CardGrowCommonEx::GetOfficeWorkSkillUnlockLimitBreakCount(), 2);
  EXPECT_EQ(CardGrowCommonEx::GetOfficeWorkSkillMaxRank(), 3);
  // Indexed by the present count: at 2 the next rank comes with 4, and from 6 on there is none,
  // hence -1.
  const int32_t next[] = {2, 2, 4, 4, 6, 6, -1, -1};
  for (int32_t count = 0; count < 8; count++) {
    EXPECT_EQ(CardGrowCommonEx::GetOfficeWorkSkillRankUpNextLimitBreakCount(count), next[count]) << count;
  }

  // A new record replaces the old one whole. Key 2 is gone with it, so the skill now begins at
  // three.
  Receive(R"("server_const":[{"modify":[{"card_office_work_skill_rank_limit_break_3":2}]}])");
  EXPECT_EQ(CardGrowCommonEx::GetOfficeWorkSkillUnlockLimitBreakCount(), 3) << "it may begin with a higher rank";
  Receive(R"("server_const":[{"modify":[{"card_office_work_skill_rank_limit_break_2":1}]}])");

  const TableMaker<StringContainer> texts("string",
                                          "group,key,text\nskill_unlock_description,1,{0}回\n"
                                          "skill_unlock_description,2,限界突破\n");
  const auto made = engine::MakeTemplate<SkillDetailCondition>();
  auto& condition = *engine::SceneObject::Clone(*made).Get<SkillDetailCondition>();
  const SkillDetailConditionGroup group{{&condition}};
  // One broken limit is short of the two needed, so the condition shows and {0} becomes 2.
  group.Set(1, false);
  EXPECT_TRUE(condition.Object().IsActive());
  EXPECT_EQ(condition.txt_ConditionText->GetText(), "2回");
  group.Set(2, false);
  EXPECT_FALSE(condition.Object().IsActive()) << "the card has it";
}

} // namespace
