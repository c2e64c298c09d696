/*
 * Checks which cards and decks a battle regulation admits and how a refusal is worded. A deck
 * names cards by the uniqids of the player's records, those lead to card ids, the card tables lead
 * to characters, and the string table gives the sentences. The fixture therefore holds all of
 * these together, and the regulations are built in the tests without a table.
 */
#include "TableMaker.h"
#include "data/tables/CardTables.h"
#include "data/tables/CharaTables.h"
#include "data/tables/RegulationTables.h"
#include "data/tables/TextTables.h"
#include "records/player/Cards.h"
#include "tests/data/player/PlayerDataTest.h"

using namespace BattleRegulationContainerEx;

// A deck of Mira (Red) with Theo (Blue), and Yuzu (Green) alone.
struct RegulationTables : PlayerDataTest {
  // The body runs after the members below are built, so the tables and the deck exist by the time
  // the cards arrive.
  RegulationTables() {
    Login();
    Receive(R"("user_battle_card":[{"modify":[{"battle_card_uniqid":11,"battle_cardid":100100101},
{"battle_card_uniqid":13,"battle_cardid":100300101}]}],
"user_assist_card":[{"modify":[{"assist_card_uniqid":22,"assist_cardid":200200101}]}])");
    // Uniqid 0 and the empty middle place stand for no card; neither shows up as a problem in the
    // messages below.
    deck.decks = {{{{.battle_card_uniqid = 11, .assist_card_uniqids = {0, 22}}, {}, {.battle_card_uniqid = 13}}},
                  {{{.battle_card_uniqid = 13}}}};
  }

  const TableMaker<CharaContainer> charas{"chara",
                                          "key,name,sex,faction\n1,Mira,Female,Other\n2,Theo,Male,Other\n"
                                          "3,Yuzu,Female,None\n"};
  const TableMaker<BattleCardContainer> battleCards{"battlecard",
                                                    "key,charaid,element\n100100101,1,Red\n100300101,3,Green\n"};
  const TableMaker<AssistCardContainer> assistCards{"assistcard", "key,charaid,element\n200200101,2,Blue\n"};
  const TableMaker<StringContainer> strings{"string", R"(group,key,text
regulation,1,{0} forbids {1}
regulation,2,needs {0}
regulation,3," + "
)"};
  proto::UserDeckInfo deck;
};

TEST_F(RegulationTables, AllowCardsByElementSexAndFaction) {
  const int32_t mira = 100100101, theo = 200200101, yuzu = 100300101, stranger = 100400101;
  // A limit left at its default allows everyone. In the element flag, bit 0 is Red and bit 2 is
  // Green, so 0b101 lets Mira and Yuzu in but not Theo, who is Blue. Several limits must hold at
  // once.
  const std::tuple<BattleRegulationRow, bool, bool, bool> cases[] = {
      {{}, true, true, true},
      {{.limited_element_flag = 0b101}, true, false, true},
      {{.limited_sex = Sex::Male}, false, true, false},
      {{.limited_faction = Faction::Other}, true, true, false},
      {{.limited_sex = Sex::Female, .limited_element_flag = 0b001}, true, false, false},
  };
  for (const auto& [regulation, allowsMira, allowsTheo, allowsYuzu] : cases) {
    EXPECT_EQ(std::tuple(IsValidCard(regulation, mira), IsValidCard(regulation, theo), IsValidCard(regulation, yuzu)),
              std::tuple(allowsMira, allowsTheo, allowsYuzu));
    // This id is in neither card table, so even the regulation without limits refuses it.
    EXPECT_FALSE(IsValidCard(regulation, stranger));
  }
}

TEST_F(RegulationTables, SayWhatIsWrongWithADeck) {
  // Forbidden battle cards are listed before assist cards, hence Yuzu ahead of Theo. Character 9
  // has no row and is left out of the names. A required character may also be there as an assist,
  // like Theo.
  const std::tuple<BattleRegulationRow, std::string, std::string> cases[] = {
      {{}, "", ""},
      {{.name = "Fire", .limited_element_flag = 0b001}, "Fire forbids Yuzu + Theo", "Fire forbids Yuzu"},
      {{.limited_chara1 = 9, .limited_chara2 = 1, .limited_chara3 = 2}, "", "needs Mira / Theo"},
      {{.limited_chara3 = 2}, "", "needs Theo"},
  };
  for (const auto& [regulation, problem, secondProblem] : cases) {
    std::string told, secondTold;
    EXPECT_EQ(IsValidDeck(&regulation, &deck, &told), problem.empty());
    // The index 1 picks the second deck, which has Yuzu alone.
    EXPECT_EQ(IsValidDeckTrinity(&regulation, &deck, 1, &secondTold), secondProblem.empty());
    EXPECT_EQ(told, problem);
    EXPECT_EQ(secondTold, secondProblem);
    // The message is optional; the verdict must be the same without it.
    EXPECT_EQ(IsValidDeck(&regulation, &deck), problem.empty());
  }
  // Without a regulation a deck is fine, but a missing deck is refused first.
  EXPECT_TRUE(IsValidDeck(nullptr, &deck));
  EXPECT_FALSE(IsValidDeck(nullptr, nullptr));
}
