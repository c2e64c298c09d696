#include "data/player/UserAccount.h"
#include "game/home/UserManager.h"
#include "pages/home/HomeTop.h"
#include "shared/room/RoomCharaManager.h"
#include "tests/pages/PageTest.h"
#include "ui/navigation/PageManager.h"

namespace {

struct HomeTopTest : PageTest {
  explicit HomeTopTest(Player player = Player::Grown) : PageTest(player) {}
};

TEST_F(HomeTopTest, TheServerTellsOfHomeAndSomebodyStandsAtEachPlace) {
  PageManager::instance()->mainContext->Change("HomeTop");
  Settle();
  EXPECT_EQ(Requests(), "GetHome GetHome2");
  EXPECT_EQ(Front(), "LoginBonus") << "the first one of a day comes before home";
  UserManager& user = *UserManager::instance();
  while (user.GetOtherLoginBonuses() || user.GetHomeLoginBonuses()) continue;
  const PageEvent::Var ev = PageEvent::Make();
  ev->page = "LoginBonus";
  Open<HomeTop>(ev.obj());
  EXPECT_EQ(Requests(), "") << "the server has told already";
  Picture("home");
  for (int i = 0; i < 5; i++) {
    ASSERT_TRUE(RoomCharaManager::instance()->Find(i)) << i;
  }
  Tap("t_Tabs", 3);
  EXPECT_EQ(HomeManager::instance()->selectTab(), HomeManager::Tab::Quest);
  Picture("quests");
  Tap("t_Tabs", 0);
  Picture("stories");
  Tap("t_Tabs", 1);
  Picture("people");
}

} // namespace
