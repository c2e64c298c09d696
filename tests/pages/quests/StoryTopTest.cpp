/*
 * Opens StoryTop, taps its places and checks which page comes to the front, for the usual player
 * and for a new one. The way there and back is followed through the page names that Front() gives.
 */
#include "pages/quests/QuestSelectTop.h"
#include "pages/quests/StoryTop.h"
#include "tests/pages/PageTest.h"

namespace {

struct StoryTopTest : PageTest {};

TEST_F(StoryTopTest, APlaceLeadsToItsQuests) {
  Open<StoryTop>();
  Picture("hub");
  Tap("cmp_GrowBtn/btn_Go");
  EXPECT_EQ(On<QuestSelectTop>().nowQuestCategory(), QuestCategory::Grow);
}

TEST_F(StoryTopTest, TheWayBackEndsAtHomeAfterALookAtTheGacha) {
  HaveBeenHome();
  Open<StoryTop>();
  Tap("cmp_GrowBtn/btn_Go");
  Tap("btn_SwitchMenu");
  TapFor("ToGacha");
  // Each round goes back one page, so the names stand in the reverse order of the visits.
  for (const char* page : {"QuestSelectTop", "StoryTop", "HomeTop"}) {
    GoBack();
    EXPECT_EQ(Front(), page);
  }
}

struct StoryTopOfANewPlayerTest : PageTest {
  StoryTopOfANewPlayerTest() : PageTest(Player::New) {}
};

TEST_F(StoryTopOfANewPlayerTest, WhatIsLockedStaysShut) {
  const auto& page = Open<StoryTop>();
  Picture("new");
  for (const auto& place : {page.cmp_GrowBtn, page.cmp_ChallengeBtn, page.cmp_EventBtn}) {
    EXPECT_TRUE(place->go_LockObj->IsActive()) << place->Object().Name();
  }
  for (const char* place : {"cmp_GrowBtn/btn_Go", "cmp_ChallengeBtn/btn_Go", "cmp_EventBtn/btn_Go"}) {
    Tap(place);
    EXPECT_EQ(Front(), "SystemMessageBelt") << "tells when it opens";
    // The belt has to be gone before the next tap, or the next check could pass on the belt of the
    // place before.
    WaitUntil([this] { return Front() == "StoryTop"; });
    Settle();
  }
}

} // namespace
