#include <gtest/gtest.h>

#include "cards/info/ICardInfo.h"
#include "data/tables/SkillTables.h"
#include "engine/device/ManualClock.h"
#include "engine/objects/MakeTemplate.h"
#include "engine/objects/World.h"
#include "shared/icons/SkillDetail.h"
#include "stage/settings/InGameSettings.h"
#include "tests/data/tables/TableMaker.h"
#include "ui/text/TextEx.h"

namespace {

class CardForTests : public ICardInfo {
 public:
  explicit CardForTests(const BattleCardRow& card) : ICardInfo(card.key, std::make_shared<ICardData>(card)) {}
};

TEST(SkillDetail, ShowsTheSkillAtItsLevelAndWhatChanges) {
  const TableMaker<SkillContainer> skills("skill", "key,name,turn_count\n1,ひと打ち,0\n2,ともしび,3\n");
  const TableMaker<BattleCardContainer> cards("battlecard", "key,attackSkillid,skillid1\n100100101,1,2\n");
  engine::ManualClock clock;
  engine::World world;
  engine::SceneObject::Create("Main").Add<InGameSettings>();
  const auto made = engine::MakeTemplate<SkillDetail>();
  auto& panel = *engine::SceneObject::Clone(*made).Get<SkillDetail>();
  panel.EnableFlags = SkillDetail::SkillName | SkillDetail::CooltimeChargeturn;
  panel.cmp_SkillName->EnableLevel = true;
  const auto shown = [&] {
    const auto& name = *panel.cmp_SkillName;
    return name.txt_Name->GetText() + (name.go_Level->IsActiveSelf() ? name.txt_SkillLv->GetText() : "");
  };
  const auto card = std::make_shared<CardForTests>(*cards->Get(100100101));

  panel.Set(card, BattleCardSkillCategory::Normal, false, false, 4);
  EXPECT_EQ(shown(), "ひと打ち") << "normal skills have no level";
  EXPECT_FALSE(panel.cmp_CooltimeChargeturn->go_ChargeTurn->IsActiveSelf());
  panel.Set(card, BattleCardSkillCategory::Special, false, false, 3);
  EXPECT_EQ(shown(), "ともしび3");
  EXPECT_EQ(panel.cmp_CooltimeChargeturn->txt_ChargeTurnNum->GetText(), "3");
  panel.SetDiff(5);
  EXPECT_EQ(shown(), "ともしび5");
  panel.SetDiff(2);
  EXPECT_EQ(shown(), "ともしび3");
  panel.Set(card, 2, 3, GameCardSelectSkill::Unknown);
  EXPECT_EQ(shown(), "") << "no command uses it";
  EXPECT_FALSE(panel.cmp_CooltimeChargeturn->Object().IsActiveSelf());
}

} // namespace
