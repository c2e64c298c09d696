/*
 * Checks the names of enum members, which come from a text table where it has an entry, and the
 * mapping of one kind of enum to another.
 */
#include <gtest/gtest.h>

#include "data/EnumExtensions.h"
#include "data/tables/TextTables.h"
#include "tests/data/tables/TableMaker.h"

using namespace EnumExtensions;

TEST(EnumExtensions, NamesMembers) {
  EXPECT_EQ(ToNameString(StatusType::Hp), "");
  const TableMaker<StringContainer> strings("string", "group,key,text\nstatus_type,1,HP\ncard_sort_type,1,Power\n");
  EXPECT_EQ(ToNameString(StatusType::Hp) + ToNameString(CardSortType::PowerLv), "HPPower");
  // Without a row the member's own name is used, and a value without a name shows its number.
  EXPECT_EQ(ToNameString(SkillTrigger::BattleStart) + ToNameString(SkillTrigger(7)), "BattleStart7");
}

TEST(EnumExtensions, TellsKindsApart) {
  EXPECT_TRUE(IsPvP(WorkerType::EventLimitedPvp));
  EXPECT_FALSE(IsPvP(WorkerType::ArenaTrinity));
  EXPECT_FALSE(IsDefence(DeckType::ArenaTrinityDefence));
  EXPECT_EQ(ToContentType(WorkerType::TrainingCompetition), ContentType(30));
  // Kinds without a counterpart give -1 or None.
  EXPECT_EQ(ToContentType(WorkerType::Story), ContentType(-1));
  EXPECT_EQ(ToBattleType(CoopType::EventFloodInfinity), BattleType(9));
  EXPECT_EQ(ToBattleType(CoopType(4)), BattleType::None);
}
