/*
 * Plays the page where event points buy draws from a box, at ten points a draw. One test compares
 * texts and balance around a refused draw, a paid one and one that the points no longer cover. The
 * others follow the way back after a detour to the shop and the way out when the page can't open
 * for an event.
 */
#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/UserAccount.h"
#include "engine/ui/graphics/Text.h"
#include "game/session/GameManager.h"
#include "pages/events/EventPointGachaPopups.h"
#include "pages/events/EventPointGachaTop.h"
#include "records/player/Events.h"
#include "tests/pages/PageTest.h"
#include "ui/lists/DynamicList.h"
#include "ui/navigation/PageManager.h"

namespace {

constexpr int32_t fair = 8, price = 10;

struct EventPointGachaTest : PageTest {
  EventPointGachaTest() { HaveBeenHome(); }

  static void OpenBox(int32_t event_topid) {
    const PageEvent::Var ev = PageEvent::Make();
    ev->id = event_topid;
    PageManager::instance()->mainContext->Change("EventPointGachaTop", ev.obj());
  }
  static int64_t Points() { return UserAccount::instance()->GetMoney(RewardType::MoneyEventCarnival, fair); }
};

} // namespace

TEST_F(EventPointGachaTest, PointsDrawFromTheBox) {
  auto& page = Open<EventPointGachaTop>([] { OpenBox(fair); });
  Picture("box");
  // Whole draws only: 57 points would pay for 5 and leave 7 with the player.
  const int64_t before = Points(), draws = before / price;
  EXPECT_EQ(page.txt_PlayNumBtn->GetText(), std::to_string(draws)) << "as many as the points pay for";
  Tap("btn_Lineup");
  EXPECT_EQ(On<EventPointGachaLineupPopup>().lst_LineupList->settings.itemCount, 10);
  Picture("lineup");
  GoBack();

  // The refusal has to be set up before the tap that sends the request. The balance must stay
  // untouched, so that the second tap can still draw the full number.
  Refuse("ExecuteEventCarnivalGacha");
  Tap("btn_ExecScout");
  ASSERT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  EXPECT_EQ(Points(), before);

  Tap("btn_ExecScout");
  EXPECT_EQ(On<EventPointGachaResultPopup>().lst_ResultRewardList->settings.itemCount, draws);
  EXPECT_EQ(Points(), before - draws * price);
  Picture("drawn");
  GoBack();
  EXPECT_EQ(Front(), "EventPointGachaTop");

  // Reading the log of requests also empties it, so the check below sees just what these two taps
  // send.
  Requests();
  Tap("btn_PlusPlayBtn");
  Tap("btn_ExecScout");
  EXPECT_EQ(Front(), "SystemMessageBelt") << "nothing is left";
  EXPECT_EQ(Requests(), "");
  Picture("short");
}

TEST_F(EventPointGachaTest, ADetourLeadsBackToTheSameBox) {
  const auto& events = DiffResultDataManagerGen::Current().event_top_cache();
  const auto other = *events.begin(); // it comes first in the list
  ASSERT_NE(other->event_topid, fair);
  // Two events now share the same carnivals. A page that looked for its event by carnival on the
  // way back would find this one first and show the wrong points.
  other->event_carnivals = events.Find(fair)->event_carnivals;
  Open<EventPointGachaTop>([] { OpenBox(fair); });
  PageManager::instance()->mainContext->Change("ShopTop");
  Settle();
  GoBack();
  ASSERT_EQ(Front(), "EventPointGachaTop");
  EXPECT_EQ(On<EventPointGachaTop>().txt_PointBefore->GetText(), std::to_string(Points()));
}

TEST_F(EventPointGachaTest, WithoutItsEventItClosesAgain) {
  PageManager::instance()->mainContext->Change("ProfileTop");
  Settle();
  // This id has no box to show: a message comes up, and closing it must uncover the page from
  // before.
  OpenBox(3);
  Settle();
  ASSERT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "ProfileTop");
}
