#include "game/decks/DeckManager.h"
#include "tests/cards/CardsTest.h"

TEST_F(CardsTest, EachDeckOfAGroupTellsItsCards) {
  ReceiveBattleCards(BattleCard(3, mira) + "," + BattleCard(4, crow));
  ReceiveAssistCards(AssistCard(5, helper));
  Receive(R"("user_deck":[{"modify":[
    {"deck_type":1,"deckid":201,"decks":[{"slots":[{"battle_card_uniqid":3}]}]},
    {"deck_type":1,"deckid":202,"decks":[{"slots":[{},{"battle_card_uniqid":4,"assist_card_uniqids":[0,5]}]}]}]}])");
  DeckManager& manager = *DeckManager::instance();
  manager.selectDeckID = 201;
  EXPECT_EQ(manager.GetCardId(0, true, 0), mira);
  EXPECT_EQ(manager.GetCardId(1, true, 0), 0);
  EXPECT_EQ(manager.GetCardId(1, true, 1), crow);
  EXPECT_EQ(manager.GetCardId(1, false, 5), helper);
  EXPECT_EQ(manager.GetCardId(2, true, 0), 0) << "there is no such deck";
}
