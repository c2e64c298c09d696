#include <gtest/gtest.h>

#include "data/tables/ItemTables.h"
#include "engine/objects/MakeTemplate.h"
#include "engine/objects/World.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "pages/characters/ExpItemListItem.h"
#include "pages/characters/GrowthNumbers.h"
#include "pages/characters/MaterialRows.h"
#include "tests/data/tables/TableMaker.h"

namespace {

struct GrowthPartsTest : testing::Test {
  template <class T>
  T& Make() {
    return *engine::SceneObject::Clone(*engine::MakeTemplate<T>()).template Get<T>();
  }
  engine::World world;
};

TEST_F(GrowthPartsTest, ANumberThatDoesNotRiseLooksSo) {
  const engine::Color rising(0, 1, 0), staying(1, 1, 1);
  auto& number = Make<LevelupChangeColorNum>();
  number.targets = {number.txt_Num.Get()};
  number.targetColors = {rising};
  number.targetChangeColors = {staying};
  number.txt_Num->SetColor(rising);
  const struct {
    int32_t then, now;
    engine::Color color;
  } cases[] = {{5, 4, rising}, {4, 4, staying}, {6, 4, rising}};
  for (const auto& each : cases) {
    number.Set(each.then, each.now);
    EXPECT_EQ(number.txt_Num->GetText(), std::to_string(each.then));
    EXPECT_EQ(number.txt_Num->GetColor(), each.color) << each.then;
  }
}

TEST_F(GrowthPartsTest, AMaterialThatIsShortIsMarked) {
  auto& row = Make<MaterialListItem>();
  row.cmp_ItemIcon = nullptr;
  row.Show(std::make_shared<GrowCardItemCondition>(7, 0));
  EXPECT_EQ(row.txt_MaterialNum->GetText(), "0/0");
  row.Show(std::make_shared<GrowCardItemCondition>(7, 3));
  EXPECT_EQ(row.txt_MaterialNum->GetText(), "<color=#FF0000>0</color>/3");
}

// Three may be added although there are five.
struct Counter : ExpItemListItem::IListener {
  int32_t count = 0;
  bool IsAddExpItem(const ExpItemListItem&) const override { return count < 3; }
  void OnAddExpItem(ExpItemListItem&) override { count++; }
  void OnRemoveExpItem(ExpItemListItem&) override { count--; }
};

TEST_F(GrowthPartsTest, ExperienceIsAddedAsFarAsItCounts) {
  const TableMaker<ItemContainer> items("item", "key,name,value1\n7,Drop,100\n");
  Counter counter;
  auto& row = Make<ExpItemListItem>();
  row.cmp_ItemIcon = nullptr;
  row.Set(7, counter);
  EXPECT_EQ(row.addExpValue(), 100);
  EXPECT_TRUE(row.img_Disable->IsActiveSelf()) << "the player has none";
  EXPECT_FALSE(row.AddExp());
  EXPECT_FALSE(row.RemoveExp());
  EXPECT_EQ(counter.count, 0);
  row.UseItemNum(2);
  EXPECT_TRUE(row.img_SelectFlame->IsActiveSelf());
  EXPECT_TRUE(row.RemoveExp());
  EXPECT_EQ(row.RemoveAllItem(), 1);
  EXPECT_FALSE(row.img_SelectFlame->IsActiveSelf());
}

} // namespace
