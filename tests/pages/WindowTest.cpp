// Pages in a window whose size changes while they are open.
#include "engine/device/Screen.h"
#include "engine/ui/RectTransform.h"
#include "pages/home/HomeTop.h"
#include "pages/home/UserProfileFavCardList.h"
#include "pages/quests/QuestSelectTop.h"
#include "pages/room/RoomFav3DCharaList.h"
#include "pages/room/RoomFavCharaList.h"
#include "shared/quests/QuestChapterScrollList.h"
#include "tests/pages/PageTest.h"
#include "ui/lists/DynamicElements.h"
#include "ui/navigation/PageManager.h"

namespace {

struct WindowTest : PageTest {
  WindowTest() { HaveBeenHome(); }

  void Resize(int width) {
    // The height stays at 640, so what changes in the lists comes from the width alone.
    engine::Screen::Current().Resize(width, 640);
    Settle();
  }
  // As many cards stand side by side as there is room for.
  void FollowsTheWindow(const DynamicElements& list) {
    // The right edge of the element that lies furthest right. An empty list gives 0 and fails the
    // first comparison, as 0 is not less than 0.
    const auto reach = [&list] {
      float right = 0;
      for (const DynamicElement& element : list.elements) right = std::max(right, element.rect.Max().x);
      return right;
    };
    // The window must be 1600 wide on entry, for this value is compared again after the return to
    // 1600. That also leaves the right width for the next list.
    const float wide = reach();
    Resize(1136);
    EXPECT_LT(reach(), wide);
    EXPECT_LE(reach(), list.viewportSize().x);
    Resize(1600);
    EXPECT_FLOAT_EQ(reach(), wide);
  }
};

TEST_F(WindowTest, ListsOfCardsUseItsWidth) {
  Resize(1600);
  FollowsTheWindow(*Open<UserProfileFavCardList>().lst_DynamicElements);
  Open<RoomFavCharaList>();
  Tap("tabCharaSelect");
  FollowsTheWindow(*On<RoomFav3DCharaList>().lst_DynamicElements);
}

TEST_F(WindowTest, TheMarkStaysBelowItsTab) {
  const auto& page = Open<HomeTop>();
  // The page is already open here, so the mark has to follow its tab through the change rather
  // than be placed right at the start.
  Resize(1600);
  const engine::RectTransform &mark = *page.twn_TabCursorPos->Get<engine::RectTransform>(), &tab = *page.t_Tabs[2];
  EXPECT_NEAR(mark.Size().x, tab.Size().x, 1);
  EXPECT_NEAR(mark.Object().Position().x, tab.Object().Position().x, 0.01f);
}

TEST_F(WindowTest, TowersCanBeScrolledWhereSomeAreOutOfSight) {
  const auto& page = Open<QuestSelectTop>([] {
    const PageEvent::Var ev = PageEvent::Make();
    ev->name = "ToTower";
    PageManager::instance()->mainContext->Change("QuestSelectTop", ev.obj());
  });
  const QuestChapterScrollList& towers = *page.lst_QuestChapterScrollList;
  const auto& room = *page.go_SelectChapterTop->Get<engine::RectTransform>();
  constexpr int widerThanAll = 6000;
  // Takes both cases on one open page: with room for all towers scrolling must be off, and after
  // shrinking to 1136 it must be on if the content is wider than its room.
  for (const int width : {widerThanAll, 1136}) {
    Resize(width);
    EXPECT_EQ(towers.horizontal, towers.content->Size().x > room.Size().x) << width;
  }
}

// They lie above all that the game draws.
TEST_F(WindowTest, WebPagesStayInTheirDialogs) {
  PageManager::instance()->OpenSystemBrowser("", "", {}, {}, "<p>灯</p>");
  Settle();
  // Goes past the helper because the height shrinks too. The button must still be within reach for
  // the tap to close the dialog.
  engine::Screen::Current().Resize(568, 320);
  Settle();
  Tap("btn_Button1");
  EXPECT_NE(Front(), "SystemBrowser");
}

} // namespace
