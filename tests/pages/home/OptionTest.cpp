/*
 * Checks that options take effect at once, survive a new start and reach the server where it needs
 * them. OptionTest works on a bare desk, sends events to the page and answers requests by hand, so
 * it can look between request and answer. OptionPageTest uses the real page and a finger on the
 * slider, and reads the stored file from the disk.
 */
#include <filesystem>

#include <gtest/gtest.h>

#include "app/start/Visitor.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "engine/device/Input.h"
#include "engine/files/Files.h"
#include "engine/objects/MakeTemplate.h"
#include "engine/ui/graphics/Text.h"
#include "pages/home/Option.h"
#include "pages/home/OptionListItems.h"
#include "settings/GlobalSettings.h"
#include "settings/OutGameSettings.h"
#include "tests/app/GameDesk.h"
#include "tests/pages/PageTest.h"
#include "ui/lists/DynamicList.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SliderEx.h"

namespace {

// Its tabs have no lists: what is chosen counts without them.
struct OptionTest : GameDesk {
  OptionTest() : GameDesk({"HomeTop", "Option"}) {
    container->scenes[0].pages[1].className = "Option";
    engine::SceneObject::Create("OutGameSettings").Add<OutGameSettings>();
    PlayerPrefsWrapper::DeleteAll();
    settings.LoadOption();
    Login();
    // 126 is 2+4+8+16+32+64, so the notices of bits 1 to 6 begin switched on.
    Receive(R"("user_device":[{"modify":[{"push_enable_flag":126}]}])");
    Open();
  }
  void Open() {
    // Home goes first, so that there is a page to return to when the options close.
    for (const char* page : {"HomeTop", "Option"}) {
      pages->mainContext->Change(page);
      Settle();
    }
  }
  void Send(const char* event, int id = 0) { pages->mainContext->SendEvent(event, id); }
  static int Tab(Option::Display display) { return int(display); }
};

TEST_F(OptionTest, AChoiceCountsAtOnceAndIsKept) {
  Send("Tab", Tab(Option::Display::Graphic));
  // The number holds the row in its hundreds and the choice in the rest: 102 is choice 2 of row 1.
  Send("Radio", 102);
  EXPECT_EQ(settings.option.graphicQuorinAdventureQuality, 2);
  Send("Tab", Tab(Option::Display::Volume));
  int32_t heard = -1;
  const auto hear = [&heard](const GlobalSettings::Option& option) { heard = option.volumeSE(); };
  const engine::Connection sounds = GlobalSettings::Option::onVolume.Connect({&settings, hear});
  Send("Min", 1);
  EXPECT_EQ(heard, 0);
  EXPECT_EQ(settings.option.volumeSE(), 0);
  // The other volume must stay as it was, since just slider 1 was set to its lowest.
  EXPECT_EQ(settings.option.volumeBGM(), 10);
  settings.LoadOption(); // the game starts anew with the page open
  EXPECT_EQ(settings.option.volumeSE(), 0);
  Send("[BACK]"); // by the header's button
  Settle();
  EXPECT_EQ(Main(), "HomeTop");
  EXPECT_TRUE(requests.empty()) << "no notice has changed";

  // The values in memory are wiped first, so what is found afterwards can come from the stored
  // ones alone.
  settings.option = {};
  settings.LoadOption();
  EXPECT_EQ(settings.option.graphicQuorinAdventureQuality, 2);
  EXPECT_EQ(settings.option.volumeSE(), 0);
}

TEST_F(OptionTest, TheServerHearsWhichNoticesAreWantedHoweverThePlayerLeaves) {
  const int row = 2; // of the stamina
  // Row 2 stands for bit 2, worth 4, so 122 is left when it is switched off.
  const std::string others = std::to_string(126 - 4);
  const std::function<void()> ways[] = {[this] { Send("[CLOSE]"); },
                                        [this] { pages->mainContext->Change("HomeTop"); }}; // home's key, the menu
  for (const auto& leave : ways) {
    Send("Tab", Tab(Option::Display::System));
    // Row 2 with choice 0 gives 200, which means off.
    Send("Radio", row * 100);
    leave();
    Settle();
    ASSERT_EQ(requests.size(), 1u) << "also after a refusal";
    EXPECT_EQ(requests[0].json, "{\"option\":{\"enable_flag\":" + others + "}}");
    EXPECT_EQ(Main(), "HomeTop Option") << "it waits for the answer";
    Answer(Warning(-1));
    Settle();
    EXPECT_EQ(System(), "SystemMessage");
    Close("[CLOSE]");
    EXPECT_EQ(Main(), "HomeTop");
    settings.option = {};
    settings.LoadOption();
    // Refused by the server, the choice still stands on the device, and the second round expects
    // it to be sent again.
    EXPECT_FALSE(settings.option.systemPushStamina);
    Open();
  }
}

struct OptionPageTest : PageTest {
  // What lies on the disk, in whichever folder the first test of this run has begun.
  static std::string Stored() {
    std::string all;
    for (const auto& file : std::filesystem::recursive_directory_iterator(testing::TempDir())) {
      // A file that cannot be read counts as empty, so the caller's wait simply looks again.
      if (file.path().filename() == "preferences.json") all += engine::ReadFile(file.path()).value_or("");
    }
    return all;
  }
};

TEST_F(OptionPageTest, AFingerMovesTheVolume) {
  Open<Option>();
  TapFor("Tab", int32_t(Option::Display::Volume));
  const engine::Vector2 middle = Visitor::PlacesOf("sld_Slider").at(0);
  const auto volume = [] { return GlobalSettings::instance()->option.volumeBGM(); };
  const auto touch = [&](engine::TouchPhase phase, float x) {
    engine::Input::Current().TellTouch(0, phase, middle + engine::Vector2(x, 0));
    PassSeconds(0.1);
  };
  touch(engine::TouchPhase::Began, 0);
  EXPECT_EQ(volume(), 5);
  // The middle of the slider is 5, and 84 to the left of it is 3.
  touch(engine::TouchPhase::Moved, -84);
  touch(engine::TouchPhase::Ended, -84);
  EXPECT_EQ(volume(), 3);
  WaitUntil([] { return Stored().find("\"Option_VolumeBGM\": 3") != std::string::npos; }); // a crash forgets nothing
}

} // namespace
