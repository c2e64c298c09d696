/*
 * Checks that decks are edited in copies while the received decks stay as they were. The fixture
 * receives cards and two decks, picks the type and the deck in hand, and then has the edit copies
 * made, so each test starts from deck 201 with battle card 3 and assist card 8 in its first slot.
 * From there the tests change copies, ask DeckUtility about them, or drop them and see what comes
 * back.
 */
#include "game/decks/DeckInHand.h"
#include "game/decks/DeckManager.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/UserDeckCards.h"
#include "records/player/Cards.h"
#include "tests/cards/CardsTest.h"

namespace {

struct DeckManagerTest : CardsTest {
  DeckManagerTest() {
    ReceiveBattleCards(BattleCard(3, mira) + "," + BattleCard(4, crow));
    ReceiveAssistCards(AssistCard(8, helper));
    // Deck 202 has an empty first slot, so its card 4 must keep the second place instead of moving
    // up. The other decks of this type are missing on purpose.
    Receive(R"("user_deck":[{"modify":[
      {"deck_type":1,"deckid":201,"name":"A","decks":[{"slots":[{"battle_card_uniqid":3,"assist_card_uniqids":[8]}]}]},
      {"deck_type":1,"deckid":202,"decks":[{"slots":[{},{"battle_card_uniqid":4}]}]}]}])");
    decks.InitDeck(DeckType::Common);
    decks.SelectDeck(201);
    decks.InitEditDeck(DeckManager::DeckSaveIDType::None, true);
  }
  // The list has one id for each of the four slots, with 0 for an empty one.
  std::vector<int64_t> Edited(int32_t index) const {
    return UserDeckInfoEx::GetBattleCardUniqIDs(*decks.GetEditDeckInfo(index));
  }
};

TEST_F(DeckManagerTest, ChangesStayInCopiesUntilTheyAreDropped) {
  // Two decks were received, but seven copies are made. The missing ones are empty and numbered on
  // from 201, so index 6 is deck 207.
  ASSERT_EQ(decks.GetEditDeckLength(), 7);
  EXPECT_EQ(Edited(1), (std::vector<int64_t>{0, 4, 0, 0}));
  EXPECT_EQ(Edited(6), (std::vector<int64_t>(4))) << "one that the server has no record of";
  EXPECT_EQ(decks.GetEditDeckInfo(6)->deckid, 207);

  decks.SetEditCard(2, 4);
  EXPECT_EQ(Edited(0), (std::vector<int64_t>{3, 0, 4, 0}));
  // Card 4 already stands in slot 2 and card 3 in slot 0. Setting 4 into slot 0 therefore sends 3
  // to slot 2, and no card is lost or doubled.
  decks.SetEditCard(0, 4); // they change places
  EXPECT_EQ(Edited(0), (std::vector<int64_t>{4, 0, 3, 0}));
  EXPECT_TRUE(decks.IsEdit(0));
  EXPECT_FALSE(decks.IsEdit(1));
  EXPECT_EQ(UserDeckInfoEx::GetBattleCardUniqIDs(*DeckUtility::GetDeckInfo()), (std::vector<int64_t>{3, 0, 0, 0}));

  decks.UpdateGroupDeckInfos();
  EXPECT_EQ(Edited(0), (std::vector<int64_t>{3, 0, 0, 0}));
  EXPECT_FALSE(decks.IsEdit());
}

TEST_F(DeckManagerTest, TheDeckInHandTellsWhereACardIs) {
  decks.EditStart();
  // Card 4 takes the first slot from card 3, which is then found nowhere and gives -1. Assist card
  // 8 stays in that slot.
  UserDeckInfoEx::SetCard(*decks.tempEditDeck, 0, 4); // only tried out
  decks.editCardIndex = 0;
  EXPECT_TRUE(DeckUtility::IsEditMode());
  const std::tuple<bool, int64_t, int32_t, bool, bool> cases[] = {
      // kind, card, position, with the chosen place, leads
      {true, 4, 0, true, true},
      {true, 3, -1, false, false},
      {false, 8, 0, true, false},
      {false, 9, -1, false, false},
  };
  for (const auto& [isBattle, card, position, isChosen, leads] : cases) {
    EXPECT_EQ(DeckUtility::GetPositionEditUseDeck(isBattle, card), position) << card;
    EXPECT_EQ(DeckUtility::IsEditSelectCard(isBattle, card), isChosen) << card;
    EXPECT_EQ(DeckUtility::IsEditTopBattleCard(card), leads) << card;
  }
}

TEST_F(DeckManagerTest, ATypeOfFewerDecksBeginsWithItsFirst) {
  // Index 5 must not live on into the next type, which may have fewer decks than that.
  decks.SetEditDeckIndex(5);
  decks.InitDeck(DeckType::ArenaDefence); // which the player has never chosen
  EXPECT_EQ(decks.selectDeckID(), 1) << "none of the type before goes into battle";
  decks.InitEditDeck(DeckManager::DeckSaveIDType::None, true);
  EXPECT_EQ(decks.editDeckIndex(), 0);
}

TEST_F(DeckManagerTest, WhoComesBackFindsTheirChangesOrTheNewest) {
  const DeckManager::Place place = decks.place();
  decks.SetEditCard(2, 4);
  decks.ReturnTo(place);
  EXPECT_EQ(Edited(0), (std::vector<int64_t>{3, 0, 4, 0}));
  decks.InitDeck(DeckType::RecaptureBattle);
  decks.InitEditDeck(DeckManager::DeckSaveIDType::None, true);
  // InitEditDeck for the other type has replaced the copies, so the place leads back to deck 201
  // but no longer to the change made in it.
  decks.ReturnTo(place);
  EXPECT_EQ(Edited(0), (std::vector<int64_t>{3, 0, 0, 0})) << "they were dropped for others";

  Receive(R"("user_deck":[{"modify":[
    {"deck_type":1,"deckid":201,"name":"A","decks":[{"slots":[{"battle_card_uniqid":4}]}]}]}])");
  decks.ReturnTo(place);
  EXPECT_EQ(Edited(0), (std::vector<int64_t>{4, 0, 0, 0}));
}

} // namespace
