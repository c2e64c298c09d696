/*
 * Gives a player five runes and small tables for them, then checks how the inventory lists the
 * runes and what they add to a status. Lists are rebuilt from the current sort and filter settings
 * each time, so a test changes a setting first and lists afterwards. The effect of a level is the
 * minimum plus the growth for each level above the first.
 */
#include "data/time/SvTime.h"
#include "game/items/RuneInventoryManager.h"
#include "records/player/Items.h"
#include "tests/data/player/PlayerDataTest.h"
#include "tests/data/tables/TableMaker.h"

namespace {

using Inventory = RuneInventoryManager;
using enum Inventory::SortType;

struct RunesTest : PlayerDataTest {
  // The tables and managers below are members, so they exist before this body runs and the runes
  // arrive with their rows in place. Rune 5 has no row for its runeid 99 and is missing from every
  // list that follows.
  RunesTest() {
    Login();
    Receive(R"("user_rune":[{"modify":[
      {"uniqid":1,"runeid":10,"lv":3},
      {"uniqid":2,"runeid":20,"lv":5,"subid1":2,"subid2":1},
      {"uniqid":3,"runeid":10,"lv":5},
      {"uniqid":4,"runeid":30,"lv":1,"subid1":1},
      {"uniqid":5,"runeid":99,"lv":9}]}])");
  }

  // Rune 4 is passed along as the worn one, which the Equip sort puts first. The entry for taking
  // a rune off shows up as 0, a number that no rune here has.
  std::vector<int64_t> Listed(Inventory::InventoryType type = Inventory::InventoryType::LIST) {
    inventory.CreateInventory(type, 0, {4});
    std::vector<int64_t> ids;
    for (const auto& rune : inventory.GetInventoryList()) ids.push_back(rune->isRemove ? 0 : rune->uniqid());
    return ids;
  }

  const TableMaker<ItemRuneContainer> runeRows{"itemrune", R"(
key,name,rarity,runeShape,effectType,paramType,effectValueMin,effectGrow,setName
10,Ember,Sr,Cross,ParamValue,Atk,8,3,lights
20,Star,R,Eye,ParamRate,Atk,20,5,lights
30,Moon,Sr,Eye,ParamRate,Hp,10,5,
)"};
  const TableMaker<ItemRuneSubEffectContainer> subEffects{
      "itemrunesubeffect", "key,rarity,effectType,paramType,effectValue\n1,R,ParamRate,Atk,45\n2,N,ParamValue,Hp,40\n"};
  const TableMaker<ItemRuneSetContainer> sets{
      "itemruneset",
      "group,key,effectType,paramType,effectValue\nlights,2,ParamRate,Atk,50\nlights,4,ParamRate,Atk,100\n"};
  RuneManager& runes = engine::SceneObject::Create("Runes").Add<RuneManager>();
  Inventory& inventory = runes.inventoryManager();
};

TEST_F(RunesTest, AreSortedAsThePlayerChooses) {
  EXPECT_EQ(Listed(), (std::vector<int64_t>{3, 2, 1, 4})) << "the highest level first, then by shape";
  const auto by = [&](Inventory::SortElement element, bool isAsc) {
    inventory.SetSortElement(element, isAsc);
    return Listed();
  };
  // Runes 3 and 2 share level 5 and keep their order by shape although the direction is now the
  // other one.
  EXPECT_EQ(by(Inventory::SortElement::Level, true), (std::vector<int64_t>{4, 1, 3, 2}));
  // Counts flat Atk: rune 3 has 8 + 4 * 3 = 20 and rune 1 has 8 + 2 * 3 = 14. The other two add
  // none, as the Atk of rune 2 is a rate.
  EXPECT_EQ(by(Inventory::SortElement::Atk, false), (std::vector<int64_t>{3, 1, 4, 2}));
  // Rune 2 has 20 + 4 * 5 = 40 of its own and 45 from a sub effect, so 85. Rune 4 has the 45
  // alone, and runes 1 and 3 have no rate.
  EXPECT_EQ(by(Inventory::SortElement::Atk_rate, false), (std::vector<int64_t>{2, 4, 1, 3})) << "with sub effects";
  EXPECT_EQ(by(Inventory::SortElement::Equip, false).front(), 4);
}

TEST_F(RunesTest, EverySortElementIsFoundAgain) {
  // Goes through the enum by its numbers, so a sort element added after ElementResist_Black would
  // not be tried.
  for (int i = 0; i <= int(Inventory::SortElement::ElementResist_Black); i++) {
    inventory.SetSortElement(Inventory::SortElement(i), false);
    EXPECT_EQ(int(inventory.GetSortElement()), i);
  }
}

TEST_F(RunesTest, FiltersOfOneGroupAreAlternatives) {
  using enum Inventory::RuneFilterBit;
  struct Case {
    uint32_t flags;
    std::string setName;
    int32_t count;
    std::vector<int64_t> listed;
  };
  Listed(); // the settings are those of this list
  // The count is one for each flag and one more for a set name. Cross and Eye widen the choice,
  // while Sr narrows it and drops rune 2. Refined finds the runes with sub effects. The set name
  // must match in full, so "light" finds nothing.
  for (const Case& filter : {Case{Cross | Eye | Sr, "", 3, {3, 1, 4}},
                             {Refined, "", 1, {2, 4}},
                             {Eye | R | Sr, "lights", 4, {2}},
                             {0, "light", 1, {}}}) {
    inventory.SetFilter(filter.flags, filter.setName);
    EXPECT_EQ(inventory.GetFilterCount(), filter.count);
    EXPECT_EQ(Listed(), filter.listed);
  }
}

TEST_F(RunesTest, AListForEachShapeBeginsWithTheEntryThatTakesTheRuneOff) {
  inventory.targetShapeType = ItemRuneShapeType::Eye;
  EXPECT_EQ(Listed(Inventory::InventoryType::EQUIP), (std::vector<int64_t>{0, 2, 4}));
  inventory.SetSelectRune(2);
  inventory.UpdateInventory();
  EXPECT_EQ(inventory.GetSelectIndexPrev(), 2);
  // The list has three entries, so index 3 is just past its end and gives null.
  EXPECT_EQ(inventory.GetInventoryData(3), nullptr);
}

TEST_F(RunesTest, WorkTogetherAsASet) {
  // 0 and 77 belong to no rune of the player and are passed over. Runes 1 and 2 are of the set and
  // rune 4 is not, which makes two: enough for the effect with key 2, too few for the one with key
  // 4.
  const std::vector<int64_t> worn{1, 2, 0, 77, 4};
  const auto active = runes.GetActiveSetRunes(worn);
  ASSERT_EQ(active.size(), 1u);
  EXPECT_EQ(active[0].effect->key, 2);
  EXPECT_EQ(runes.CountSetEffect("lights", worn), 2);
  // Flat 14; rates 40 and 45 of its own, 45 of the last one, 50 of the set.
  EXPECT_EQ(runes.GetRuneStatus(1000, worn, StatusType::Atk), 14 + 180 * 1014 / 1000);
  // Works on a clone, so the player's own rune keeps level 3. An entry in editUserRuneList takes
  // the place of the stored rune with that uniqid: level 4 gives 8 + 3 * 3 = 17, and the total
  // grows from 196 to 200.
  runes.editUserRuneList[1] = RuneManager::CloneUserRuneInfo(*runes.GetUserRuneInfo(1));
  runes.editUserRuneList[1]->lv = 4;
  EXPECT_EQ(runes.GetRuneStatus(1000, worn, StatusType::Atk), 17 + 180 * 1017 / 1000) << "as it would be";
  runes.UndoEditRune();
  EXPECT_EQ(runes.GetRuneStatus(1000, worn, StatusType::Atk), 14 + 180 * 1014 / 1000);
  // Rates are in thousandths: 20 + 2 * 5 = 30 is shown as 3.0%. A flat effect is shown as the bare
  // number.
  EXPECT_EQ(RuneManager::GetMainEffectPower(20, 3), "3.0%");
  EXPECT_EQ(RuneManager::GetMainEffectPower(10, 3), "14");
}

} // namespace
