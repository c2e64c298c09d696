/*
 * Checks three kinds of line-up without any request to a server. Legions are put in order by
 * health and closed up where a pair is missing. The edits of trinity decks, single decks and
 * legions go through the shared TeamsEdit interface, so one loop holds them to the same rules.
 * Copied decks and legions are written to PlayerPrefsWrapper and read back, also when a stored
 * value can't be read as a number.
 */
#include "data/player/PlayerPrefsWrapper.h"
#include "game/decks/CopyDecks.h"
#include "game/decks/TeamsEdit.h"
#include "game/decks/UserDeckCards.h"
#include "game/decks/UserLegionInfoEx.h"
#include "tests/cards/CardsTest.h"

// Line-ups beside the decks that are seen everywhere: trinity decks, legions, and what lies on this device.

namespace {

using Ids = std::vector<int64_t>;
using Order = std::vector<int32_t>;

struct LineUpsTest : CardsTest {
  LineUpsTest() {
    ReceiveBattleCards(BattleCard(3, mira) + "," + BattleCard(4, crow) + "," + BattleCard(5, miraNew));
    ReceiveAssistCards(AssistCard(8, helper) + "," + AssistCard(9, friendOfCrow));
  }
};

// Of seven pairs those with the given health, -1 for a fresh one.
proto::UserLegionInfo Legion(const std::vector<int32_t>& health) {
  proto::UserLegionInfo legion;
  UserLegionInfoEx::Clear(legion);
  legion.legion_type = LegionType::Dungeon;
  for (int32_t pair = 0; pair < int32_t(health.size()); pair++) {
    // The card id is 10 plus the first place, so a pair can still be recognised after it has
    // moved: 15 is the one that began at 5.
    UserLegionInfoEx::SetBattleCardUniqID(legion, pair, 10 + pair);
    UserLegionInfoEx::SetHp(legion, pair, health[size_t(pair)]);
  }
  return legion;
}

TEST_F(LineUpsTest, WhoCanFightStandsBeforeTheDefeated) {
  struct Case {
    std::vector<int32_t> health;
    bool isChanged;
    Order order;
  };
  // Health 0 means defeated, while -1 counts as able to fight. Those who can fight keep their
  // order. In the last case 1, 2, 3 and 5 come first, then the defeated 4 and 0. Sort returns
  // false when the defeated already stand at the end.
  for (const Case& test : {Case{{-1, 5, -1}, false, {0, 1, 2}}, Case{{-1, 5, 0}, false, {0, 1, 2}},
                           Case{{0, -1, 5}, true, {1, 2, 0}}, Case{{0, -1, 5, 7, 0, 9}, true, {1, 2, 3, 5, 4, 0}}}) {
    proto::UserLegionInfo legion = Legion(test.health);
    EXPECT_EQ(UserLegionInfoEx::Sort(legion), test.isChanged);
    for (size_t i = 0; i < test.order.size(); i++) {
      EXPECT_EQ(UserLegionInfoEx::GetOrderIndex(legion, int32_t(i)), test.order[i]) << i;
    }
  }
}

TEST_F(LineUpsTest, WhoWaitsClosesTheGaps) {
  proto::UserLegionInfo legion = Legion({-1, -1, -1, -1, -1, -1, 7});
  // With place 4 empty, the pairs 15 and 16 each move up by one and take their health along, so
  // the 7 is found at place 5. The last place is left without an order index, and a second call
  // has nothing to do.
  UserLegionInfoEx::SetBattleCardUniqID(legion, 4, 0);
  EXPECT_TRUE(UserLegionInfoEx::StuffUpAhead(legion));
  EXPECT_EQ(UserLegionInfoEx::GetBattleCardUniqID(legion, 4), 15);
  EXPECT_EQ(UserLegionInfoEx::GetBattleCardUniqID(legion, 5), 16);
  EXPECT_EQ(UserLegionInfoEx::GetHp(legion, 5), 7);
  EXPECT_EQ(UserLegionInfoEx::GetOrderIndex(legion, 6), -1);
  EXPECT_FALSE(UserLegionInfoEx::StuffUpAhead(legion));
}

// The rules are the same for both.
TEST_F(LineUpsTest, CardsChangePlacesWithTheirAssistCards) {
  TrinityDeckEdit deck(DeckType::ArenaTrinityAttack);
  deck.team = 1;
  TrinityDeckEdit single(UserDeckInfoEx::Clone(UserDeckInfoEx::Make(DeckType::Common, 101)));
  LegionEdit legion(LegionType::EventGuildBattle);
  for (TeamsEdit* edit : std::initializer_list<TeamsEdit*>{&deck, &single, &legion}) {
    // An assist card needs a battle card in its slot, so this call has no effect and has to be
    // made again after card 3 is set.
    edit->SetCard(false, 0, 8);
    EXPECT_EQ(edit->Find(false, 8), -1) << "nobody is there whom it could assist";
    edit->SetCard(true, 0, 3);
    edit->SetCard(true, 2, 4);
    edit->SetCard(false, 0, 8);
    // Slot 2 holds card 4, so 3 and 4 change places, and assist card 8 goes with 3 from slot 0 to
    // slot 2.
    edit->SetCard(true, 2, 3);
    EXPECT_EQ(std::tuple(edit->Find(true, 3), edit->Find(true, 4), edit->Find(false, 8)), std::tuple(2, 0, 2));
    EXPECT_TRUE(edit->SelectPair(0));
    EXPECT_FALSE(edit->SelectPair(1)) << "nobody is there";
    // Choosing the empty pair 1 has ended the choice of pair 0. This call is thus a first choice
    // again and moves nothing; the next one, for pair 0, completes the exchange.
    EXPECT_TRUE(edit->SelectPair(2));
    EXPECT_EQ(edit->Find(true, 3), 2) << "the first choice was given up";
    EXPECT_TRUE(edit->SelectPair(0));
    EXPECT_EQ(edit->Find(true, 3), 0);
  }
  EXPECT_EQ(legion.Check(), 0);
  // The cards were set while team was 1, so team 0 is still empty.
  EXPECT_EQ(deck.Check(), 1) << "nobody leads the first team";
}

TEST_F(LineUpsTest, LineUpsStayOnThisDevice) {
  CopyDecks copies = CopyDecks::Load();
  copies.decks[0].name = "Lamps";
  UserDeckInfoEx::SetBattleCardUniqID(copies.decks[0], 1, 4);
  UserDeckInfoEx::SetAssistCardUniqID(copies.decks[0], 5, 7);
  UserLegionInfoEx::SetBattleCardUniqID(copies.legions[2], 14, 9);
  copies.Save();
  // Keys count from 1, indices from 0. Assist place 5 is 1 * 4 + 1, the second card of the second
  // slot, hence 22; place 14 of legions[2] is battlecard15 of copylegion3.
  EXPECT_EQ(PlayerPrefsWrapper::GetString("copydeck1_assistcard22"), "7");
  EXPECT_EQ(PlayerPrefsWrapper::GetString("copylegion3_battlecard15"), "9");

  // A stored text that is no number is read as an empty slot and doesn't spoil the rest of the
  // deck.
  PlayerPrefsWrapper::SetString("copydeck1_battlecard3", "none");
  const CopyDecks again = CopyDecks::Load();
  EXPECT_EQ(again.decks[0].name, "Lamps");
  EXPECT_EQ(UserDeckInfoEx::GetBattleCardUniqIDs(again.decks[0]), (Ids{0, 4, 0, 0}));
  EXPECT_EQ(UserDeckInfoEx::GetAssistCardUniqID(again.decks[0], 5), 7);
  EXPECT_EQ(UserLegionInfoEx::GetBattleCardUniqID(again.legions[2], 14), 9);
  EXPECT_TRUE(again.isNameAndPaste);
}

} // namespace
