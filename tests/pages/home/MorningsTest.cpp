/*
 * Plays a new player who logs in on several days and records which dialogs stand between the login
 * and a free home. Arrive touches what waits and returns the names in order; the test lets a day
 * pass and restarts the game before each further visit.
 */
#include <array>

#include <gmock/gmock.h>

#include "app/start/Visitor.h"
#include "engine/device/Clock.h"
#include "game/home/UserManager.h"
#include "tests/pages/PageTest.h"
#include "ui/navigation/PageManager.h"

namespace {

// Somebody who comes each day.
struct MorningsTest : PageTest {
  MorningsTest() : PageTest(Player::New) {}

  // Logs in and touches only what waits for it, until home is free. Answers in front of what that was.
  std::vector<std::string> Arrive() {
    constexpr std::array buttons{"btn_Button1", "btn_OkButton", "btn_Button"};
    UserManager::instance()->is_logined_first_home = true;
    PageManager::instance()->mainContext->Change("HomeTop");
    std::vector<std::string> touched;
    // Thirty touches at most, so dialogs that never end cannot trap the test.
    while (!HasFailure() && touched.size() < 30) {
      std::string page;
      double since = engine::Clock::Current().GameTime();
      WaitUntil([&] { // nothing else comes by itself
        const double now = engine::Clock::Current().GameTime();
        // A changed page or anything still moving starts the count again, so seven quiet seconds
        // of game time must pass before a page counts as waiting.
        if (std::exchange(page, Front()) != Front() || !Visitor::IsResting()) since = now;
        return now - since > 7;
      });
      if (page == "HomeTop") break;
      Picture("morning_" + std::to_string(picture_++));
      touched.push_back(page);
      const auto button =
          std::ranges::find_if(buttons, [](const char* name) { return !Visitor::PlacesOf(name).empty(); });
      button == buttons.end() ? GoBack() : Tap(*button);
    }
    return touched;
  }
  int picture_ = 0;
};

TEST_F(MorningsTest, HomeIsSoonFree) {
  // The first day is played but not compared.
  Arrive();
  for (int day = 2; day <= 3; day++) {
    PassDays(1);
    Restart();
    EXPECT_THAT(Arrive(), testing::ElementsAre("LoginBonus", "SystemItemGet", "LoginBonus", "HomeLoginBonus",
                                               "SystemItemGet", "HomeLoginBonus", "SystemRichMessage"))
        << "a stamp, its present and a look at tomorrow's, twice; and a letter";
  }
}

} // namespace
