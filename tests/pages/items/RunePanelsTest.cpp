/*
 * Puts a handful of table rows in place and checks what the rune panels make of them: which texts
 * appear, in which colour, and which objects stay hidden. The tables are members of the fixture,
 * so they stand before a test makes its panel. The panels are cloned from templates and asked
 * directly, without any page around them.
 */
#include "engine/objects/MakeTemplate.h"
#include "engine/ui/graphics/Text.h"
#include "pages/items/RuneDetailPopup.h"
#include "pages/items/RuneSetEffect.h"
#include "records/player/Items.h"
#include "tests/data/player/PlayerDataTest.h"
#include "tests/data/tables/TableMaker.h"

namespace {

struct RunePanelsTest : PlayerDataTest {
  template <class Panel>
  static Panel& Make() {
    return *engine::SceneObject::Clone(*engine::MakeTemplate<Panel>()).template Get<Panel>();
  }

  const TableMaker<ItemRuneContainer> runes{"itemrune", R"(
key,name,rarity,effectType,paramType,effectValueMin,effectGrow,setName
10,Ember,Sr,ParamValue,Atk,8,3,lights
20,Stone,R,ParamValue,Hp,5,1,
)"};
  const TableMaker<ItemRuneSubEffectContainer> subEffects{
      "itemrunesubeffect", "key,rarity,effectType,paramType,effectValue\n1,R,ParamRate,Atk,125\n"};
  const TableMaker<ItemRuneSetContainer> sets{"itemruneset", "group,key,description\nlights,2,two\nlights,4,four\n"};
};

TEST_F(RunePanelsTest, ASetIsGreyWhereThereAreTooFewRunes) {
  auto& panel = Make<RuneSetEffect>();
  const engine::Color usual = panel.txt_SetEffect[0]->GetColor();
  // Three runes reach the step of two but not that of four: the first text keeps its colour and
  // the second takes disableColor. The set has no third step, so that object is hidden.
  panel.SetRuneSetEffect(10, 3);
  EXPECT_EQ(panel.txt_SetEffect[0]->GetColor(), usual);
  EXPECT_EQ(panel.txt_SetEffect[1]->GetColor(), panel.disableColor);
  EXPECT_FALSE(panel.go_SetEffect[2]->IsActiveSelf());
  panel.SetRuneSetEffect(20);
  EXPECT_FALSE(panel.go_SetLable->IsActiveSelf()) << "it belongs to none";
}

TEST_F(RunePanelsTest, OnlyWhatWorksIsTold) {
  auto& panel = Make<RuneSetEffectDetail>();
  struct Case {
    std::string set;
    int32_t count;
    bool first, second;
  };
  // The counts lie around the steps at 2 and 4: one rune reaches none, three reach the first, five
  // reach both.
  for (const Case& worn : {Case{"lights", 1, false, false}, {"lights", 3, true, false}, {"lights", 5, true, true}}) {
    EXPECT_EQ(panel.SetSetEffect(worn.set, worn.count), worn.first) << worn.count;
    EXPECT_EQ(panel.go_Effect_01->IsActiveSelf(), worn.first) << worn.count;
    EXPECT_EQ(panel.go_Effect_02->IsActiveSelf(), worn.second) << worn.count;
  }
  EXPECT_FALSE(panel.SetSetEffect("darkness", 5));
}

TEST_F(RunePanelsTest, ARuneIsToldWithItsSubEffectsUntilThereIsNone) {
  auto& panel = Make<RuneDetailPopup>();
  const auto record = std::make_shared<proto::UserRuneInfo>(proto::UserRuneInfo{.runeid = 10, .lv = 3, .subid1 = 1});
  panel.SetRune(std::make_shared<RuneData>(record, ItemRuneContainer::Find(10)));
  // The first level adds no growth, so level 3 gives 8 + 3 * (3 - 1) = 14. The rate of 125 below
  // counts tenths of a percent and is told as 12.5.
  EXPECT_EQ(panel.txt_ParamNum->GetText(), "14");
  EXPECT_EQ(panel.txt_SubParamNum_01->GetText(), "+12.5%");
  EXPECT_FALSE(panel.go_SubParam_02->IsActiveSelf());
  panel.SetRune(nullptr);
  EXPECT_TRUE(panel.go_NoneMessage->IsActiveSelf());
  EXPECT_FALSE(panel.go_DetailTop->IsActiveSelf());
}

} // namespace
