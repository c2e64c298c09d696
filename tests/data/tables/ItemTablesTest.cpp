/*
 * Checks the helpers that sort items into kinds and read their values, then the search for a
 * player's limit break items. The first test needs just the item table. The second goes through
 * the player's state step by step: no login, then received records without an item table, then
 * both.
 */
#include "TableMaker.h"
#include "data/tables/ItemTables.h"
#include "records/player/Items.h"
#include "tests/data/player/PlayerDataTest.h"

using namespace ItemContainerEx;

TEST(ItemTables, KnowTheKindsOfItems) {
  const TableMaker<ItemContainer> items("item", R"(key,type,value1,element
1,CardLimitBreak,0,
2,CharaStatusAtk,30,Gray
3,GachaSubTicket,5,Blue
)");
  const ItemRow *limitBreak = items->Get(1), *atk = items->Get(2), *ticket = items->Get(3);
  const int32_t battleCard = 300100101, assistCard = 200100101;
  // The same row serves both kinds of cards; the id of the card decides which of the two checks
  // accepts it.
  EXPECT_TRUE(IsBattleCardLimitBreak(limitBreak, battleCard));
  EXPECT_FALSE(IsAssistCardLimitBreak(limitBreak, battleCard));
  EXPECT_TRUE(IsAssistCardLimitBreak(limitBreak, assistCard));
  EXPECT_FALSE(IsBattleCardLimitBreak(ticket, battleCard) || IsBattleCardLimitBreak(nullptr, battleCard));

  EXPECT_TRUE(IsCharaStatusUp(atk));
  EXPECT_FALSE(IsCharaStatusUp(ticket) || IsCharaStatusUp(nullptr));
  EXPECT_EQ(GetStatus(*atk, StatusType::Atk), 30);
  // A status that the item's type doesn't raise gives 0, whatever value1 holds.
  EXPECT_EQ(GetStatus(*atk, StatusType::Hp) + GetStatus(*ticket, StatusType::TimebackDef), 0);

  EXPECT_TRUE(IsGachaTicketOrSubTicket(ticket));
  EXPECT_FALSE(IsGachaTicketOrSubTicket(atk) || IsGachaTicketOrSubTicket(nullptr));

  EXPECT_EQ(GetGradeStatusUpItemElementType(*atk), GradeStatusUpItemElementType::Gray);
  EXPECT_EQ(GetGradeStatusUpItemElementType(*ticket), GradeStatusUpItemElementType::Blue);
  // The element cell of this row is empty, which reads as Colorless.
  EXPECT_EQ(GetGradeStatusUpItemElementType(*limitBreak), GradeStatusUpItemElementType::Colorless);
}

struct LimitBreakItems : PlayerDataTest {};

TEST_F(LimitBreakItems, AreCountedForEachCard) {
  EXPECT_EQ(GetLimitBreakItemNum(100100101), 0); // no player yet
  Login();
  Receive(R"("server_const":[{"modify":[{"item_card_limit_break_itemid":1}]}],
"user_item":[{"modify":[{"uniqid":1,"itemid":2,"param":100100101,"num":9},
{"uniqid":2,"itemid":1,"param":100200101,"num":8},{"uniqid":3,"itemid":1,"param":100100101,"num":7},
{"uniqid":4,"itemid":1,"param":100100101,"num":6}]}])");
  EXPECT_EQ(GetLimitBreakItemNum(100100101), 0); // no such item in the tables

  const TableMaker<ItemContainer> items("item", "key\n1\n");
  std::shared_ptr<proto::UserItemInfo> record;
  // Item 2 is the wrong item and uniqid 2 belongs to another card. Uniqids 3 and 4 both fit, but
  // the first one is taken: 7, not 7 + 6.
  EXPECT_EQ(GetLimitBreakItemNum(100100101, record), 7);
  EXPECT_EQ(record->uniqid, 3);
  // A miss also resets the record left over from the call before.
  EXPECT_EQ(GetLimitBreakItemNum(100300101, record), 0);
  EXPECT_EQ(record, nullptr);
}
