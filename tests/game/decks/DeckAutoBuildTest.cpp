#include "cards/info/CardInfos.h"
#include "game/decks/DeckAutoBuildCard.h"
#include "game/decks/UserDeckCards.h"
#include "records/player/Cards.h"
#include "tests/cards/CardsTest.h"

namespace {

using Ids = std::vector<int64_t>;

// Battle cards by their power: 4 (red, 2000 health), 3 (red), 5 (blue), 6 (green). Assist cards: 8
// (red), 9 (blue).
struct DeckAutoBuildTest : CardsTest {
  DeckAutoBuildTest() {
    ReceiveBattleCards(BattleCard(3, mira) + "," + BattleCard(4, crow) + "," + BattleCard(5, miraNew) + "," +
                       BattleCard(6, festival));
    ReceiveAssistCards(AssistCard(8, helper) + "," + AssistCard(9, friendOfCrow));
    for (auto& places : wishes.targets) places.fill(true);
  }
  static proto::UserDeckInfo Deck(const Ids& battle) {
    proto::UserDeckInfo deck = UserDeckInfoEx::Make(DeckType::Common, 101);
    for (size_t i = 0; i < battle.size(); i++) UserDeckInfoEx::SetBattleCardUniqID(deck, int32_t(i), battle[i]);
    return deck;
  }
  proto::UserDeckInfo Fill(proto::UserDeckInfo deck) const {
    DeckAutoBuildCard(wishes).Fill(deck);
    return deck;
  }

  DeckBuildWishes wishes;
};

TEST_F(DeckAutoBuildTest, TheBestCardsFillTheMarkedPlacesInTheirOrder) {
  struct Case {
    const char* what;
    Ids before;
    std::vector<size_t> kept;
    CardFilterTypeFlags elements;
    int32_t costMax;
    Ids after;
  };
  const auto any = CardFilterTypeFlags::Element;
  for (const Case& test : {
           Case{"an empty deck", {}, {}, any, 0, {4, 3, 5, 6}},
           Case{"blue ones first", {}, {}, CardFilterTypeFlags::Element_Blue, 0, {5, 4, 3, 6}},
           Case{"the first place is kept", {6}, {0}, any, 0, {6, 4, 3, 5}},
           Case{"no more than the costs allow", {}, {}, any, 12, {4, 3, 0, 0}},
       }) {
    SCOPED_TRACE(test.what);
    for (size_t i = 0; i < 4; i++) wishes.targets[i].fill(std::ranges::count(test.kept, i) == 0);
    wishes.elements = test.elements;
    wishes.costMax = test.costMax;
    EXPECT_EQ(UserDeckInfoEx::GetBattleCardUniqIDs(Fill(Deck(test.before))), test.after);
  }
}

TEST_F(DeckAutoBuildTest, AssistCardsGoToTheirElementUnlessThatDoesntCount) {
  wishes.isBattle = false;
  const proto::UserDeckInfo deck = Deck({5, 4}); // blue, red
  wishes.isPairBonus = true;
  EXPECT_EQ(UserDeckInfoEx::GetAssistCardUniqIDs(Fill(deck)), (Ids{9, 8, 0, 0, 0, 0, 0, 0}));
  wishes.isPairBonus = false;
  EXPECT_EQ(UserDeckInfoEx::GetAssistCardUniqIDs(Fill(deck)), (Ids{8, 0, 0, 0, 9, 0, 0, 0}));
}

} // namespace
