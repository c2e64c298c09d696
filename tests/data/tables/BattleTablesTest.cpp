/*
 * Checks that a battle's type and number lead to its row of content, from which power and place
 * are read.
 */
#include "TableMaker.h"
#include "data/tables/BattleTables.h"

TEST(BattleTables, GiveTheContentOfABattle) {
  const TableMaker<BattleContentContainer> contents("battlecontent", R"(group,needPower,place
100000000001,10,Central
40000000012,20,Plant
20001000101,30,OldTown
90002000101,40,Downtown
70000000005,50,Central
)");
  using namespace BattleContentContainerEx;
  EXPECT_EQ(Get(contents.Get(), BattleType::LimitedPvp, 1)->needPower, 10); // its key takes more than 32 bits
  EXPECT_EQ(Get(contents.Get(), BattleType::Arena, 12)->needPower, 20);
  EXPECT_EQ(Get(contents.Get(), BattleType::Arena, 13), nullptr);
  // The 5 becomes 70000000005.
  EXPECT_EQ(GetRecaptureBattleBattleContent(contents.Get(), 5)->needPower, 50);

  const TableMaker<CoopContainer> coops("coop", "key\n1000101\n2000101\n1000102\n");
  EXPECT_EQ(Get(contents.Get(), BattleType::Coop, coops->Get(1000101))->needPower, 30);
  EXPECT_EQ(Get(contents.Get(), BattleType::Coop, coops->Get(7)), nullptr);
  using namespace CoopContainerItemEx;
  // Row 1000101 of the co-op table leads to 20001000101, and 2000101 to 90002000101.
  EXPECT_EQ(GetNeedPower(coops->Get(1000101), 0), 30);
  EXPECT_EQ(GetPlace(coops->Get(2000101), FavoritePlace::None), FavoritePlace::Downtown);
  // A row without content and no row at all both give the fallback, so -1 and -1 make -2.
  EXPECT_EQ(GetNeedPower(coops->Get(1000102), -1) + GetNeedPower(nullptr, -1), -2);
}
