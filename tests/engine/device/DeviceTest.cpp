/*
 * Checks what touches the platform: opening addresses, showing notices on time, facts about the
 * machine, and SDL events turned into input and application state. The results are read from
 * openedAddress and shownNotices. Notices follow the ManualClock, so it is made before the Device.
 * Events take effect when PumpEvents runs, after they were pushed onto SDL's queue.
 */
#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/base/Hold.h"
#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/device/Events.h"
#include "engine/device/Input.h"
#include "engine/device/ManualClock.h"
#include "engine/device/Screen.h"
#include "tests/LogCapture.h"

using namespace engine;

TEST(Device, OpensOnlyWebAddresses) {
  Device device;
  LogCapture log;
  // Refused are other schemes, a single slash, what reads like a command-line option, and
  // addresses with a space or a line break. A refused address leaves openedAddress as it was.
  for (const char* refused :
       {"", "file:///etc/passwd", "javascript:alert(1)", "https:/x", "--help", "http://a b", "http://a\n--version"}) {
    EXPECT_FALSE(device.OpenAddress(refused)) << refused;
  }
  EXPECT_EQ(device.openedAddress, "");
  EXPECT_TRUE(device.OpenAddress("HTTPS://example.com/?a=b;c&d='$(e)'"));
  EXPECT_EQ(device.openedAddress, "HTTPS://example.com/?a=b;c&d='$(e)'");
}

TEST(Device, ShowsNoticesWhenTheyAreDue) {
  ManualClock clock;
  Device device;
  device.Notify(1, "", "stamina", 60);
  device.Notify(2, "", "work", 30);
  device.Notify(3, "", "tower", 30);
  // The same id replaces the earlier notice, so 2 is now due at 50 and not at 30.
  device.Notify(2, "", "other work", 50);
  device.CancelNotice(3);
  const auto shownAfter = [&](double seconds) {
    clock.Pass(seconds);
    device.ShowDueNotices();
    return device.shownNotices.size();
  };
  EXPECT_EQ(shownAfter(40), 0);
  EXPECT_EQ(shownAfter(10), 1);
  EXPECT_EQ(device.shownNotices[0].text, "other work");
  device.CancelNotices();
  // The first notice would have been due at 60.
  EXPECT_EQ(shownAfter(100), 1);

  // Set at 150, it is due at 160 and then every 60 seconds. The misses at 160, 220 and 280 become
  // one notice at 290, and the rhythm stays, so the next one comes at 340.
  device.Notify(4, "", "each minute", 10, 60);
  device.SetNoticesOn(false);
  EXPECT_EQ(shownAfter(140), 1);
  device.SetNoticesOn(true);
  EXPECT_EQ(shownAfter(0), 2) << "once for all that were missed";
  EXPECT_EQ(shownAfter(49), 2);
  EXPECT_EQ(shownAfter(1), 3);
}

TEST(Device, TellsMachineAndVersion) {
  Device device;
  EXPECT_GT(device.memorySize, 100);
  EXPECT_NE(device.model, "");
  EXPECT_NE(device.operatingSystem, "");

  Application application;
  EXPECT_THROW(application.SetVersion("0.0"), std::invalid_argument);
  EXPECT_THROW(application.SetVersion(""), std::invalid_argument);
  EXPECT_NE(application.Version(), "0.0");
}

TEST(Events, ReachInputAndApplication) {
  Input input;
  ScopedValue usedInput(Input::replacement, &input);
  Application application;
  ScopedValue usedApplication(Application::replacement, &application);
  Screen screen;
  screen.Resize(200, 100);
  ScopedValue usedScreen(Screen::replacement, &screen);
  ASSERT_EQ(SDL_Init(SDL_INIT_EVENTS), 0);

  auto push = [](uint32_t type, auto fill) {
    SDL_Event event = {};
    event.type = type;
    fill(event);
    SDL_PushEvent(&event);
  };
  auto finger = [](SDL_FingerID id, float x, float y) {
    return [=](SDL_Event& event) {
      event.tfinger.fingerId = id;
      event.tfinger.x = x;
      event.tfinger.y = y;
    };
  };
  // SDL's ids can be any number; the input counts its fingers from 0 in the order they come.
  push(SDL_FINGERDOWN, finger(987654321, 0.5f, 0));
  push(SDL_FINGERDOWN, finger(5, 0, 1));
  push(SDL_KEYDOWN, [](SDL_Event& event) { event.key.keysym.sym = SDLK_AC_BACK; });
  push(SDL_KEYDOWN, [](SDL_Event& event) { event.key.keysym.sym = SDLK_z; });
  push(SDL_MOUSEBUTTONDOWN, [](SDL_Event& event) {
    event.button.button = SDL_BUTTON_LEFT;
    event.button.x = 20;
    event.button.y = 30;
  });
  PumpEvents();
  ASSERT_EQ(input.Touches().size(), 3u);
  EXPECT_EQ(input.Touches()[0].finger, 0);
  // SDL measures from the top and the engine from the bottom. Fingers come as fractions: 0.5 of
  // 200 is 100, and y 0 becomes 100. The mouse comes in pixels, so its y of 30 becomes 70.
  EXPECT_EQ(input.Touches()[0].position, Vector2(100, 100));
  EXPECT_EQ(input.Touches()[1].finger, 1);
  EXPECT_EQ(input.Touches()[1].position, Vector2(0, 0));
  EXPECT_EQ(input.Touches()[2].finger, MouseFinger);
  EXPECT_EQ(input.Touches()[2].position, Vector2(20, 70));
  EXPECT_TRUE(input.WentDown(Key::Escape) && input.WentDown(Key::Z));

  push(SDL_TEXTEDITING, [](SDL_Event& event) { strcpy(event.edit.text, "か"); });
  PumpEvents();
  EXPECT_EQ(input.ComposedText(), "か");
  // These 11 characters take 33 bytes in UTF-8, more than the 32 of SDL's fixed event.edit.text,
  // so they need the extended event. Its text is allocated, and the receiver has to free it.
  const std::string sentence = "とても長いひらがなの文";
  push(SDL_TEXTEDITING_EXT, [&](SDL_Event& event) { event.editExt.text = SDL_strdup(sentence.c_str()); });
  PumpEvents();
  EXPECT_EQ(input.ComposedText(), sentence);

  const auto window = [](SDL_WindowEventID what) { return [what](SDL_Event& event) { event.window.event = what; }; };
  push(SDL_WINDOWEVENT, window(SDL_WINDOWEVENT_FOCUS_LOST)); // the player still sees it
  PumpEvents();
  EXPECT_EQ(input.Touches()[0].phase, TouchPhase::Cancelled);
  EXPECT_TRUE(application.IsFocused() && !application.IsPaused());
  push(SDL_WINDOWEVENT, window(SDL_WINDOWEVENT_MINIMIZED));
  PumpEvents();
  EXPECT_FALSE(application.IsFocused() || application.HasFrames());
  {
    // While the Hold lives, frames go on although the window is minimized; the end of its scope
    // stops them again.
    const Hold download = application.KeepGoing();
    EXPECT_TRUE(application.HasFrames());
  }
  EXPECT_FALSE(application.HasFrames());
  push(SDL_WINDOWEVENT, window(SDL_WINDOWEVENT_RESTORED));
  PumpEvents();
  EXPECT_TRUE(application.IsFocused() && application.HasFrames());

  push(SDL_APP_WILLENTERBACKGROUND, [](SDL_Event&) {});
  push(SDL_QUIT, [](SDL_Event&) {});
  PumpEvents();
  EXPECT_TRUE(application.IsPaused());
  EXPECT_TRUE(application.IsQuitting());
  SDL_Quit();
}
