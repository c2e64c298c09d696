/*
 * Goes from the list of quests to a team, through the pages that change it, and on into the
 * battle. One test looks at each page and turns back, the other changes the team and lets the
 * server refuse each step once. OpenTeam has to come first, since the helpers read the deck that
 * is current in DeckUtility.
 */
#include "game/decks/DeckUtility.h"
#include "game/decks/UserDeckCards.h"
#include "pages/quests/QuestSelectTop.h"
#include "records/player/Cards.h"
#include "shared/quests/QuestChapterScrollList.h"
#include "tests/battle/screen/BattlePageTest.h"
#include "ui/navigation/PageManager.h"

namespace {

// From the quests over everything that can be done with a team into the battle, as a player goes.
struct TeamToBattleTest : BattlePageTest {
  TeamToBattleTest() { HaveBeenHome(); }

  void OpenTeam() {
    const auto& quests = Open<QuestSelectTop>([] {
      const PageEvent::Var ev = PageEvent::Make();
      ev->name = "ToMainStory";
      PageManager::instance()->mainContext->Change("QuestSelectTop", ev.obj());
    });
    // Taps the chapter that the list has in focus, so no chapter number is fixed here.
    Tap("btn_Group", size_t(quests.lst_QuestChapterScrollList->focusIndex));
    Tap("lst_QuestList/btn_Button", 1);
    Tap("btn_StaminaUseButton");
    ASSERT_EQ(Front(), "DeckQuestTop");
  }
  // The server refuses it once. That is told, and leaves the player where they are.
  void SaveTwice(std::string_view button) {
    const std::string page = Front();
    Refuse("UpdateDeck");
    Tap(button);
    ASSERT_EQ(Front(), "SystemMessage");
    Tap("btn_Button1");
    ASSERT_EQ(Front(), page);
    // Only the button is tapped again, not the change made anew: it must have outlived the
    // refusal.
    Tap(button);
    ASSERT_EQ(Front(), "DeckQuestTop");
  }
  // A zero in the list is an empty place.
  static std::vector<int64_t> Members() { return UserDeckInfoEx::GetBattleCardUniqIDs(*DeckUtility::GetDeckInfo()); }
  static int64_t FirstRune() { return UserDeckInfoEx::GetRuneUniqIdsInDeckSlot(*DeckUtility::GetDeckInfo(), 0)[0]; }
};

TEST_F(TeamToBattleTest, EachStepLeadsBackAndChangesNothing) {
  OpenTeam();
  const auto members = Members();
  const int64_t rune = FirstRune();
  for (const auto& [button, page] : {std::pair{"btn_Battle", "DeckCardSelect"},
                                     {"btn_Auto", "DeckAutoBuild"},
                                     {"cmp_RuneIcons/btn_LongDownableButton", "DeckRuneEquip"},
                                     {"btn_Menu", "DeckMenu"}}) {
    Tap(button);
    EXPECT_EQ(Front(), page);
    GoBack();
    EXPECT_EQ(Front(), "DeckQuestTop");
  }
  EXPECT_EQ(Members(), members);
  EXPECT_EQ(FirstRune(), rune);
  for (const char* page : {"StoryDetail", "QuestSelectTop"}) {
    GoBack();
    EXPECT_EQ(Front(), page);
  }
}

TEST_F(TeamToBattleTest, WhatIsRefusedOnceWorksTheNextTime) {
  OpenTeam();
  Tap("btn_Battle", 1);
  Tap("btn", 0); // takes the second one out
  SaveTwice("btn_OK");
  EXPECT_EQ(Members()[1], 0);

  Tap("btn_Auto");
  SaveTwice("btn_Ok");
  // The automatic choice has filled the place that was emptied above.
  EXPECT_NE(Members()[1], 0);

  Tap("cmp_RuneIcons/btn_LongDownableButton");
  Tap("btn_Remove");
  SaveTwice("btn_Ok");
  EXPECT_EQ(FirstRune(), 0);

  Refuse("StartStory");
  Tap("btn_Start");
  ASSERT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  // Unlike a refused save, a refused start leads home, so the whole way is gone again.
  EXPECT_EQ(Front(), "HomeTop");
  OpenTeam();
  EXPECT_EQ(FirstRune(), 0) << "the team is as they left it";
  Tap("btn_Start");
  SkipStory();
  // An actor exists only once the battle is running.
  WaitUntil([] { return Actor() != nullptr; });
}

} // namespace
