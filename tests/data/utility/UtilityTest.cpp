/*
 * Checks small helpers that read vectors and versions from texts, classify the screen, draw random
 * numbers, count game days and store lists of numbers. The first four tests need no player. Those
 * on UtilityWithPlayer use the settings and storage that PlayerDataTest prepares.
 */
#include "data/utility/Utility.h"
#include "engine/device/Screen.h"
#include "engine/files/Preferences.h"
#include "tests/data/player/PlayerDataTest.h"

using namespace Utility;

TEST(Utility, ReadsVectorsOutOfTexts) {
  struct Case {
    const char* text;
    bool isFound;
    engine::Vector3 vector;
  };
  // The first run of numbers joined by commas alone counts, and it needs at least two: 'a, 1,,2,3'
  // gives 2 and 3. A malformed later part such as 1.2.3 becomes 0, and a missing third one too.
  const Case cases[] = {
      {"1.5,-2", true, {1.5, -2, 0}},
      {"pos(1,2,3)", true, {1, 2, 3}},
      {"a, 1,,2,3", true, {2, 3, 0}},
      {"1,1.2.3,.5", true, {1, 0, 0.5}},
      {"1,2,x", true, {1, 2, 0}},
      {"1, 2", false, {}},
      {"12", false, {}},
      {"", false, {}},
      {",,", false, {}},
  };
  for (const Case& wanted : cases) {
    // Starting from 9 shows that a failed parse also overwrites the vector, with zeros.
    engine::Vector3 vector(9);
    EXPECT_EQ(TryParseVector(wanted.text, vector), wanted.isFound) << wanted.text;
    EXPECT_EQ(vector, wanted.vector) << wanted.text;
  }
}

TEST(Utility, ComparesVersions) {
  // The result is 1 when the second version is newer and -1 when the first is. Parts compare as
  // numbers, so 10 is above 9, and missing or unreadable parts are 0.
  const std::tuple<const char*, const char*, int32_t> cases[] = {
      {"1.2.3", "1.2.3", 0}, {"1.10.0", "1.9.9", -1}, {"0.9.9", "1", 1}, {"2.10", "2.10.x", 0}, {"", "0.0.1", 1}};
  for (const auto& [first, second, order] : cases) {
    int32_t x1, y1, z1, x2, y2, z2;
    ConvAppVersionStr2Num(first, x1, y1, z1);
    ConvAppVersionStr2Num(second, x2, y2, z2);
    EXPECT_EQ(CompAppVersion(x1, y1, z1, x2, y2, z2), order) << first << " and " << second;
  }
}

TEST(Utility, KnowsTheScreensShape) {
  engine::Screen screen;
  engine::ScopedValue used(engine::Screen::replacement, &screen);
  // 2400 to 1080 is about 2.22 and still counts as 21:9, which is 2.33. Turning the screen upright
  // changes nothing, and a size of zero must not break the division.
  const std::tuple<int, int, AspectRatioType> cases[] = {{2400, 1080, AspectRatioType::Ratio21_9},
                                                         {1920, 1080, AspectRatioType::Ratio16_9},
                                                         {1024, 768, AspectRatioType::Ratio4_3},
                                                         {768, 1024, AspectRatioType::Ratio4_3},
                                                         {0, 0, AspectRatioType::Other}};
  for (const auto& [width, height, type] : cases) {
    screen.Resize(width, height);
    EXPECT_EQ(GetAspectRatioType(), type) << width << " x " << height;
  }
}

TEST(Utility, DrawsNumbersBelowTheMaximum) {
  for (int i = 0; i < 100; i++) {
    const int32_t number = Random(5);
    EXPECT_TRUE(number >= 0 && number < 5) << number;
    EXPECT_EQ(Random(-1), 0);
    EXPECT_GE(Random(0), 0);
  }
}

struct UtilityWithPlayer : PlayerDataTest {};

TEST_F(UtilityWithPlayer, CountsChangesOfTheGameDay) {
  // The day changes at 05:00 in the game's zone, which is 20:00 universal.
  const int64_t change = 1'704'052'800;
  // A change exactly at the end counts, one exactly at the beginning doesn't. From -1 to 3 * 86400
  // there are changes at 0, 1, 2 and 3 days, so 4. Going backwards gives 0.
  const std::tuple<int64_t, int64_t, int32_t> cases[] = {
      {-3600, 3600, 1}, {0, 86399, 0}, {0, 86400, 1}, {-1, 0, 1}, {-1, 3 * 86400, 4}, {3600, -3600, 0}, {0, 0, 0}};
  for (const auto& [from, to, days] : cases) {
    EXPECT_EQ(GetProgressDay(change + from, change + to), days) << from << " to " << to;
  }
}

TEST_F(UtilityWithPlayer, KeepsNumbersOnTheDevice) {
  SetIntArrayPrefs("numbers", {3, -1, 5});
  EXPECT_EQ(GetIntArrayPrefs("numbers"), (std::vector{3, -1, 5}));
  engine::Preferences::Current().SetText("numbers", "3,,5");
  EXPECT_EQ(GetIntArrayPrefs("numbers"), (std::vector{3, 0, 5}));
  // An unknown name gives a list with a single 0, not an empty one.
  EXPECT_EQ(GetIntArrayPrefs("others"), std::vector{0});
}
