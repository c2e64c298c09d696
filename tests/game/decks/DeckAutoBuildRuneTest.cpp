/*
 * Checks how DeckAutoBuildRune hands out the player's runes to two members of a deck. The fixture
 * sets up small tables of cards, runes and rune sets; each case then replaces the owned runes,
 * builds a deck with both members, lets Fill work on it and compares the runes of both. Shape,
 * level, sub effects and sets decide which rune lands where.
 */
#include "game/decks/DeckAutoBuildRune.h"
#include "game/decks/UserDeckCards.h"
#include "records/player/Cards.h"
#include "tests/cards/CardsTest.h"

namespace {

using Ids = std::vector<int64_t>;

// Rarity, effect and growth are the same for all runes, so that only shape, level, sub effects and
// set can make a difference.
struct DeckAutoBuildRuneTest : CardsTest {
  const TableMaker<BattleCardContainer> slots{"battlecard", R"(
key,charaid,element,runeSlotShape1,runeSlotShape2,runeSlotShape3,runeSlotShape4,runeSlotShape5
100100001,1,Red,Cross,Cross,Eye,Hexagon,Cross
100200001,2,Red,Hexagon,Eye,Eye,Eye,Eye
)"};
  const TableMaker<ItemRuneContainer> runeRows{"itemrune", R"(
key,name,rarity,runeShape,effectType,paramType,effectValueMin,effectGrow,setName
1,Ember,Sr,Cross,ParamValue,Atk,8,3,
2,Lamp,Sr,Cross,ParamValue,Atk,8,3,lights
3,Star,Sr,Eye,ParamValue,Atk,8,3,lights
4,Moon,Sr,Hexagon,ParamValue,Atk,8,3,lights
5,Stone,Sr,Cross,ParamValue,Atk,8,3,hills
6,Rock,Sr,Eye,ParamValue,Atk,8,3,hills
)"};
  // The set of lights has effects at two and at four runes, hills only at two. Their autoBuild
  // numbers differ, and the case with equal sets expects hills, with the lower number, to win.
  const TableMaker<ItemRuneSetContainer> sets{"itemruneset",
                                              "group,key,effectType,paramType,effectValue,autoBuild\n"
                                              "lights,2,ParamRate,Atk,50,2\nlights,4,ParamRate,Atk,100,2\n"
                                              "hills,2,ParamRate,Atk,50,1\n"};
};

// The first member has four slots: two crosses, an eye and a hexagon. The second has three: a hexagon and two eyes.
TEST_F(DeckAutoBuildRuneTest, TheBestRunesFillTheMarkedSlots) {
  // The first member gets one more open slot, which makes its four against the three of the
  // second.
  ReceiveBattleCards(BattleCard(1, mira, R"(,"card_grow_open_rune_slot_count":1)") + "," + BattleCard(2, crow));
  struct Case {
    const char* what;
    std::string owned; // runeid, level and what else there is to know
    Ids before, first, second;
    bool isSetFirst = true;
    std::vector<size_t> kept = {}; // slots of the first member
  };
  // In the case without an effect for three, runes 5 and 6 of level 9 form the better pair and
  // take the first cross and the eye. Runes 1 and 4 fill the other cross and the hexagon, and rune
  // 3 is left for the first eye of the second member: {5, 1, 6, 4} and {0, 3}.
  for (const Case& test : {
           Case{"the one with fewer sub effects",
                R"({"uniqid":1,"runeid":1,"lv":9,"subid1":1,"subid2":1},{"uniqid":2,"runeid":1,"lv":9,"subid1":1})",
                {},
                {2, 1, 0, 0},
                {},
                false},
           Case{"whoever stands in front has the only one", R"({"uniqid":1,"runeid":4,"lv":1})", {}, {0, 0, 0, 1}, {}},
           Case{"four of a set before any two",
                R"({"uniqid":1,"runeid":2,"lv":1},{"uniqid":2,"runeid":2,"lv":1},{"uniqid":3,"runeid":3,"lv":1},
                   {"uniqid":4,"runeid":4,"lv":1},{"uniqid":5,"runeid":5,"lv":9},{"uniqid":6,"runeid":6,"lv":9})",
                {},
                {1, 2, 3, 4},
                {0, 6}},
           Case{"no effect for three: the better two, and what is left",
                R"({"uniqid":1,"runeid":2,"lv":1},{"uniqid":3,"runeid":3,"lv":1},{"uniqid":4,"runeid":4,"lv":1},
                   {"uniqid":5,"runeid":5,"lv":9},{"uniqid":6,"runeid":6,"lv":9})",
                {},
                {5, 1, 6, 4},
                {0, 3}},
           Case{"of equal sets the one that shall come first",
                R"({"uniqid":1,"runeid":2,"lv":5},{"uniqid":3,"runeid":3,"lv":5},
                   {"uniqid":5,"runeid":5,"lv":5},{"uniqid":6,"runeid":6,"lv":5})",
                {},
                {5, 1, 6},
                {0, 3}},
           Case{"what is kept counts for no set",
                R"({"uniqid":1,"runeid":2,"lv":1},{"uniqid":3,"runeid":3,"lv":1},{"uniqid":7,"runeid":1,"lv":9})",
                {1},
                {1, 7, 3},
                {},
                true,
                {0}},
       }) {
    SCOPED_TRACE(test.what);
    // The cases use the same ids again, so the runes of the case before must go first.
    Receive(R"("user_rune":[{"del":[1,2,3,4,5,6,7],"modify":[]}])");
    Receive(R"("user_rune":[{"modify":[)" + test.owned + "]}]");
    DeckBuildWishes wishes{.isRuneSetEffect = test.isSetFirst};
    for (auto& places : wishes.targets) places.fill(true);
    // Rune places come after the card places of a member, hence the offset. An unmarked place
    // keeps what it holds.
    for (const size_t slot : test.kept) wishes.targets[0][DeckBuildWishes::runePlaces + slot] = false;
    proto::UserDeckInfo deck = UserDeckInfoEx::Make(DeckType::Common, 101);
    UserDeckInfoEx::SetCard(deck, 0, 1);
    UserDeckInfoEx::SetCard(deck, 1, 2);
    UserDeckInfoEx::EquipDeckRunes(deck, 0, test.before);
    DeckAutoBuildRune(wishes).Fill(deck);
    for (const int32_t member : {0, 1}) {
      Ids runes = member == 0 ? test.first : test.second;
      // The cases leave out empty slots at the end; zeros fill them up to the five that a member
      // has.
      runes.resize(5);
      EXPECT_EQ(UserDeckInfoEx::GetRuneUniqIdsInDeckSlot(deck, member), runes) << member;
    }
  }
}

} // namespace
