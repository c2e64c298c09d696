#include "pages/guild/GuildTop.h"
#include "pages/shops/ShopTop.h"
#include "tests/pages/guild/GuildHallTest.h"
#include "ui/navigation/PageManager.h"

namespace {

struct GuildWaysTest : GuildHallTest {
  void Go(const char* event) {
    PageManager::instance()->mainContext->TopPage()->PostEvent(event);
    Settle();
  }
};

TEST_F(GuildWaysTest, TheShopIsLeftForGood) {
  Enter();
  Go("ToShop");
  ASSERT_EQ(Front(), "ShopTop");
  GoBack();
  ASSERT_EQ(Front(), "GuildTop");
  GoBack();
  EXPECT_EQ(Front(), "HomeTop");

  // Who is sent to the guild by the shop gets back there.
  Open<ShopTop>();
  PageManager::instance()->mainContext->Change("GuildTop");
  Settle();
  for (const char* next : {"ShopTop", "HomeTop"}) {
    GoBack();
    EXPECT_EQ(Front(), next);
  }
}

} // namespace
