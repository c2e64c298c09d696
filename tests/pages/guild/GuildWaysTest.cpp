/*
 * Follows the ways out of the guild's hall and back, and the way by which a newcomer gets into a
 * first guild. After each step back the tests look at the page in front or at the hall's
 * background, so they check what the navigation keeps and what it drops.
 */
#include "game/guild/GuildManager.h"
#include "pages/guild/GuildJoinSelect.h"
#include "pages/guild/GuildTop.h"
#include "pages/shops/ShopTop.h"
#include "settings/OutGameSettings.h"
#include "shared/backgrounds/BackGroundScreen.h"
#include "tests/pages/guild/GuildHallTest.h"
#include "ui/navigation/PageManager.h"

namespace {

struct GuildWaysTest : GuildHallTest {
  // Posts to whichever page is on top, so the hall has to be there for its own events.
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
  // The shop was dropped when it was left, so this step leads home.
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

TEST_F(GuildWaysTest, TheHallKeepsItsHourWhileSomebodyLooksAround) {
  GuildSettings& settings = OutGameSettings::instance()->guildSettings;
  // One background with one change time of 24 covers the whole day, so the hour of the run doesn't
  // matter. Both settings are restored at the end of the test.
  const engine::ScopedValue evening(settings.BGs, std::vector{300000201}),
      always(settings.BGChangeTimes, std::vector{24});
  const auto picture = [this] {
    // Leaves time for a change of background to show.
    PassSeconds(1);
    return engine::World::Current().GetAll<BackGroundScreen>().at(0)->img_BGImage->GetTexture();
  };
  Enter();
  const engine::Texture* hall = picture();
  ASSERT_TRUE(hall);
  for (const char* page : {"ToMember", "ToRecruit"}) {
    Go(page);
    GoBack();
    EXPECT_EQ(picture(), hall) << page;
  }
}

struct NewcomersGuildTest : PageTest {
  NewcomersGuildTest() : PageTest(Player::New) {}
};

TEST_F(NewcomersGuildTest, AnEventFoundsNoneBeforeGuildsAreOpen) {
  Open<GuildJoinSelect>();
  Tap("button"); // found one
  EXPECT_EQ(Front(), "SystemMessageBelt") << "it tells when they are";
  Tap("button", 1); // join one for the event
  EXPECT_EQ(Front(), "SystemYesNo");
  Tap("btn_Button1");
  BackTo("GuildTop");
  EXPECT_TRUE(Guilds().isJoinInstantGuild());
  EXPECT_TRUE(On<GuildTop>().go_Main->IsActive());
}

} // namespace
