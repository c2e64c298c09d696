/*
 * Receives presents singly and by the page, and follows the number left in the player's records,
 * the requests sent and the place in the list. Presents come in pages of a hundred, and the next
 * page is fetched as the list nears its end. Letters may lie in front of freshly loaded presents,
 * so CloseLetters has to run before the page is touched.
 */
#include <gmock/gmock.h>

#include "data/player/DiffResultDataManagerGen.h"
#include "engine/ui/graphics/Text.h"
#include "pages/missions/PresentItemGet.h"
#include "pages/missions/PresentTop.h"
#include "records/SvErr.h"
#include "records/player/User.h"
#include "tests/pages/PageTest.h"
#include "ui/lists/DynamicList.h"

namespace {

struct PresentTopTest : PageTest {
  static int32_t Waiting() { return DiffResultDataManagerGen::Current().user_present_box_count_cache()->count; }
  // What comes with a letter shows that first.
  void CloseLetters() {
    // Closing one letter may bring up the next, so this goes on until another page is in front.
    // Without letters it does nothing.
    while (Front() == "PresentInformationPopup_Quorin") {
      Picture("letter");
      Tap("btn_Button1");
    }
  }
};

TEST_F(PresentTopTest, PresentsAreReceivedOneByOneAndTogether) {
  Open<PresentTop>();
  CloseLetters();
  Picture("presents");
  const int32_t waiting = Waiting();
  ASSERT_GT(waiting, 100) << "more than one page";
  Refuse("GetPresent");
  Tap("btn_GetButton");
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");

  // Each call returns the requests made since the last one. This one only empties the record, so
  // that the check below sees what the touch alone has sent.
  Requests();
  Tap("btn_GetButton");
  EXPECT_EQ(Front(), "PresentItemGet");
  EXPECT_EQ(Requests(), "GetPresent GetPresentList");
  Picture("one");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "PresentTop") << "letters are shown only once";
  EXPECT_EQ(Requests(), "") << "all has been fetched behind the dialog";
  EXPECT_EQ(Waiting(), waiting - 1);

  const auto& presents = PresentManager::instance()->box.presents;
  const auto card =
      std::ranges::find(presents, RewardType::BattleCard, [](const auto& present) { return present->reward.type; });
  // The button is found by the present's index in the box, which is its distance from the
  // beginning.
  TapFor("Receive", int(card - presents.begin()));
  EXPECT_THAT(On<PresentItemGet>().txt_Name->GetText(), testing::Not(testing::HasSubstr("絆の鍵")))
      << "as it lay there";
  Picture("card");
  Tap("btn_Button1");

  TapFor("ReceiveAll");
  EXPECT_EQ(Front(), "PresentItemsGet");
  EXPECT_TRUE(PresentManager::instance()->isIgnoreStamina);
  Picture("all");
  Tap("btn_Button1");
  // Two have been received singly, so falling below waiting - 2 proves that the last touch took at
  // least one more.
  EXPECT_LT(Waiting(), waiting - 2);

  Refuse("GetPresentHistory");
  TapFor("ToHistory");
  WaitUntil([this] { return Front() == "SystemMessage"; });
  Tap("btn_Button1");
  CloseLetters();
  EXPECT_EQ(Front(), "PresentTop");
  TapFor("ToHistory");
  EXPECT_EQ(Front(), "PresentHistory");
  EXPECT_EQ(PresentManager::instance()->history.presents.size(), 100u) << "the next page comes at its end";
  Picture("history");
}

TEST_F(PresentTopTest, WhoReceivesOneFarDownStaysThere) {
  DynamicList& list = *Open<PresentTop>().lst_Items;
  CloseLetters();
  constexpr int endOfFirstPage = 99, chosen = 150;
  // Row 150 isn't there at first. Going to row 99, the last of the first page, brings the second
  // page, and only then can the list go further down.
  for (const int place : {endOfFirstPage, chosen}) {
    list.FocusIndex(place, true);
    Settle();
    CloseLetters();
  }
  const int seen = list.GetShowCenterIndex();
  ASSERT_NEAR(seen, chosen, 5);
  TapFor("Receive", chosen);
  Tap("btn_Button1");
  // The same index although one present is gone: the rows below move up, and the list itself
  // doesn't jump.
  EXPECT_EQ(list.GetShowCenterIndex(), seen);
}

// What doesn't fit stays where it is, and the player goes on below it.
TEST_F(PresentTopTest, AFullStorageKeepsNoOtherPresentBack) {
  Open<PresentTop>();
  const int32_t waiting = Waiting();
  int32_t received = 0;
  size_t kept = 0;
  for (int i = 0; i < 12; i++) {
    CloseLetters();
    // Refuses rounds 1, 5 and 9 of the twelve, as if there were no room for the rune.
    if (i % 4 == 1) Refuse("GetPresent", int32_t(SvErr::RuneInventoryOverWarn));
    // Presents that were refused stay in front, so their number is also the index of the next one
    // to try: after one refusal it is the second button.
    Tap("btn_GetButton", kept);
    Front() == "PresentItemGet" ? void(received++) : void(kept++);
    Tap("btn_Button1");
    ASSERT_EQ(Waiting(), waiting - received);
  }
  EXPECT_GT(kept, 0u);
  EXPECT_GT(received, int32_t(kept));
}

TEST_F(PresentTopTest, EachTouchReceivesTheFirstPage) {
  Open<PresentTop>();
  CloseLetters();
  const int32_t waiting = Waiting();
  Refuse("GetPresent");
  TapFor("ReceiveAll");
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  EXPECT_EQ(Waiting(), waiting);
  const auto receiveAll = [&] {
    TapFor("ReceiveAll");
    Picture("all_" + std::to_string(Waiting()));
    Tap("btn_Button1");
    CloseLetters();
    return Waiting();
  };
  Requests();
  const int32_t left = receiveAll();
  EXPECT_EQ(Requests(), "GetPresent GetPresentList");
  EXPECT_LT(left, waiting - 50);
  // One touch takes at most the hundred of the first page. It may take fewer, as some don't fit,
  // but more than half of them must go.
  EXPECT_GE(left, waiting - 100);
  EXPECT_LT(receiveAll(), left) << "what didn't fit stays in front, and the rest moves up behind it";
}

} // namespace
