/*
 * Checks the parameter rows of a skill on a page that has room for only two: their names, their
 * values, and what happens to a parameter without a row.
 */
#include <gtest/gtest.h>

#include "data/tables/TextTables.h"
#include "engine/objects/World.h"
#include "engine/ui/graphics/Text.h"
#include "shared/cards/CharacterSkillParams.h"
#include "tests/data/tables/TableMaker.h"

namespace {

TEST(CharacterSkillParams, ShowTheNumbersThatAPageHas) {
  using enum CharacterSkillParams::PARAM;
  const TableMaker<StringContainer> strings("string", R"(group,key,text
skill_battle_param_name,1,Rank
skill_battle_param_name,2,SP
skill_assist_param_name,2,Cost
skill_param_none,1,-
)");
  const engine::World world;
  auto& params = engine::SceneObject::Create("Skill").Add<CharacterSkillParams>();
  // Two rows give RANK and COST_SP a place each, but COOL_TIME none.
  for (int i = 0; i < 2; i++) {
    engine::SceneObject& pair = engine::SceneObject::Create("Pair", &params.Object());
    params.txt_Labels.push_back(&engine::SceneObject::Create("Label", &pair).Add<engine::Text>());
    params.txt_Values.push_back(&engine::SceneObject::Create("Value", &pair).Add<engine::Text>());
  }

  // The flag picks the group of names: true takes those for battle, with SP, and false those for
  // assist, with Cost.
  params.InitValues(true);
  params.SetValue(RANK, 12, true);
  EXPECT_EQ(params.GetLabelObj(COST_SP)->GetText() + params.GetValueObj(COST_SP)->GetText(), "SP0");
  EXPECT_EQ(params.GetValue(RANK), 12);
  // A zero set this way shows the text of skill_param_none, whereas the SP0 above is what
  // InitValues leaves.
  params.SetValue(RANK, 0, true);
  EXPECT_EQ(params.GetValueObj(RANK)->GetText(), "-");
  params.InitValues(false);
  EXPECT_EQ(params.GetLabelObj(COST_SP)->GetText(), "Cost");

  params.SetVisible(COST_SP, false);
  EXPECT_FALSE(params.GetLabelObj(COST_SP)->Object().IsActive());
  EXPECT_TRUE(params.GetLabelObj(RANK)->Object().IsActive());
  // Setting a parameter without a row is ignored, and reading it gives 0.
  params.SetValue(COOL_TIME, 3, true);
  EXPECT_EQ(params.GetValue(COOL_TIME), 0) << "it has no place";
}

} // namespace
