/*
 * Checks which battle and assist cards DeckAutoBuildCard puts into a deck, and where. The fixture
 * gives the player four battle and two assist cards. The first test runs a table of cases, each
 * with a starting deck, places to be kept and wishes about elements, pairs and cost; the second
 * looks at a player with only two battle cards.
 */
#include "cards/info/CardInfos.h"
#include "game/decks/DeckAutoBuildCard.h"
#include "game/decks/UserDeckCards.h"
#include "records/player/Cards.h"
#include "tests/cards/CardsTest.h"

namespace {

using Ids = std::vector<int64_t>;

// Battle cards by their power: 4 (red, 2000 health), 3 (red), 5 (blue), 6 (green, the only cheap one). Assist cards: 8
// (red), 9 (blue).
struct DeckAutoBuildTest : CardsTest {
  DeckAutoBuildTest() {
    ReceiveBattleCards(BattleCard(3, mira) + "," + BattleCard(4, crow) + "," + BattleCard(5, miraNew) + "," +
                       BattleCard(6, festival));
    ReceiveAssistCards(AssistCard(8, helper) + "," + AssistCard(9, friendOfCrow));
  }
};

TEST_F(DeckAutoBuildTest, TheBestCardsFillTheMarkedPlacesInTheirOrder) {
  // Bits, so that Both sets isBattle as well as isAssist.
  enum Kinds { Battle = 1, Assist = 2, Both = 3 };
  using Places = std::vector<std::pair<size_t, size_t>>; // of a member: card, first and second assist card
  // In the assist lists, the first four entries are the first assist cards of the members and the
  // next four the second ones. So {8, 0, 0, 0, 9} gives both cards to the first member, while {8,
  // 0, 9, 0} gives 9 to the third. A costMax of 0 sets no limit.
  struct Case {
    const char* what;
    Kinds kinds;
    Ids before, assistsBefore;
    Places kept;
    Ids after, assistsAfter;
    CardFilterTypeFlags elements = CardFilterTypeFlags::Element;
    bool isPairBonus = true;
    int32_t costMax = 0;
  };
  const auto blue = CardFilterTypeFlags::Element_Blue, any = CardFilterTypeFlags::Element;
  // With the pair bonus, assist cards follow the elements: when blue 5 is kept in front, it gets
  // blue 9, and red 8 goes to red 4 behind it. Without the bonus, both go to the first member.
  for (const Case& test : {
           Case{"an empty deck", Both, {}, {}, {}, {4, 3, 5, 6}, {8, 0, 9, 0}},
           Case{"any assist card", Both, {}, {}, {}, {4, 3, 5, 6}, {8, 0, 0, 0, 9}, any, false},
           Case{"blue ones first", Battle, {}, {}, {}, {5, 4, 3, 6}, {}, blue},
           Case{"a battle card is kept", Battle, {6}, {}, {{0, 0}}, {6, 4, 3, 5}, {}},
           Case{"and gets assist cards of its element", Both, {5}, {}, {{0, 0}}, {5, 4, 3, 6}, {9, 8}},
           Case{"who stands in the middle is kept", Both, {4, 5, 3, 6}, {}, {{1, 0}}, {4, 5, 3, 6}, {8, 9}},
           Case{"an assist card is kept", Assist, {4, 3}, {9}, {{0, 1}}, {4, 3}, {9, 0, 0, 0, 8}, any, false},
           Case{"and the other one goes to its element", Assist, {4, 5}, {8}, {{0, 1}}, {4, 5}, {8, 9}},
           Case{"the third one costs too much", Battle, {}, {}, {}, {4, 3}, {}, any, true, 12},
           Case{"who is kept stays for all that", Battle, {0, 0, 0, 5}, {}, {{3, 0}}, {4, 0, 0, 5}, {}, any, true, 12},
           Case{"battle cards that are kept do, too", Assist, {4, 3}, {}, {}, {4, 3}, {}, any, true, 9},
       }) {
    SCOPED_TRACE(test.what);
    DeckBuildWishes wishes{.isBattle = (test.kinds & Battle) != 0,
                           .isAssist = (test.kinds & Assist) != 0,
                           .elements = test.elements,
                           .isPairBonus = test.isPairBonus,
                           .costMax = test.costMax};
    for (auto& places : wishes.targets) places.fill(true);
    // Everything is marked for filling at first; what a case keeps is taken out again.
    for (const auto& [member, place] : test.kept) wishes.targets[member][place] = false;
    proto::UserDeckInfo deck = UserDeckInfoEx::Make(DeckType::Common, 101);
    for (size_t i = 0; i < test.before.size(); i++) UserDeckInfoEx::SetCard(deck, int32_t(i), test.before[i]);
    for (size_t i = 0; i < test.assistsBefore.size(); i++) {
      // Assist places are numbered on from the battle places.
      UserDeckInfoEx::SetCard(deck, int32_t(i) + UserDeckInfoEx::memberCount, test.assistsBefore[i]);
    }
    DeckAutoBuildCard(wishes).Fill(deck);
    Ids after = test.after, assistsAfter = test.assistsAfter;
    // Zeros stand for empty places, which the cases may leave out at the end.
    after.resize(4);
    assistsAfter.resize(8);
    EXPECT_EQ(UserDeckInfoEx::GetBattleCardUniqIDs(deck), after);
    EXPECT_EQ(UserDeckInfoEx::GetAssistCardUniqIDs(deck), assistsAfter);
  }
}

TEST_F(DeckAutoBuildTest, WhoOwnsTwoCardsHasThemInFront) {
  // Takes cards 5 and 6 away, which leaves 3 and 4.
  ReceiveBattleCards("", "5,6");
  DeckBuildWishes wishes;
  for (auto& places : wishes.targets) places.fill(true);
  proto::UserDeckInfo deck = UserDeckInfoEx::Make(DeckType::Common, 101);
  // Both start at the back, in marked places, so they may move: 4, the stronger one, is expected
  // first and 3 second.
  UserDeckInfoEx::SetCard(deck, 2, 3);
  UserDeckInfoEx::SetCard(deck, 3, 4);
  DeckAutoBuildCard(wishes).Fill(deck);
  EXPECT_EQ(UserDeckInfoEx::GetBattleCardUniqIDs(deck), (Ids{4, 3, 0, 0}));
  EXPECT_EQ(UserDeckInfoEx::GetAssistCardUniqIDs(deck), (Ids{8, 0, 0, 0, 9, 0, 0, 0}));
}

} // namespace
