/*
 * Gathers independent helpers for reading vectors and versions, keeping lists of numbers, drawing
 * at random, wording times and judging the screen's shape. They hold no state of their own: each
 * call asks the engine's current clock, input, screen or preferences. Text that is no number is
 * read as 0 instead of failing. Game days are counted through SvTime, so they follow its
 * date-change hour.
 */
#include "data/utility/Utility.h"

#include <algorithm>
#include <cmath>
#include <compare>
#include <limits>
#include <tuple>

#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"
#include "engine/device/Application.h"
#include "engine/device/Clock.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/files/Preferences.h"
#include "engine/math/Random.h"
#include "engine/text/Numbers.h"

namespace {

// Loose on purpose of finding the end only: "1-2" passes as one run, and the parser decides
// whether it is a number. A plus sign or an exponent ends the run.
constexpr bool IsPartOfNumber(char c) {
  return c == '-' || c == '.' || engine::IsDigit(c);
}

// The characters of a number, or of what may be one, at the start of a text.
std::string_view NumberAt(std::string_view text) {
  return {text.begin(), std::ranges::find_if_not(text, IsPartOfNumber)};
}

int32_t ToInt(std::string_view text) {
  return engine::ParseInt(text).value_or(0);
}

} // namespace

namespace Utility {

float GetDeltaTime() {
  // From the target rate, not measured: 60 frames a second give 1/60 even when a frame takes
  // longer.
  return 1.0f / static_cast<float>(engine::Clock::Current().TargetFrameRate());
}

int64_t GetUnixTimeNow() {
  return static_cast<int64_t>(engine::Clock::Current().UnixTime());
}

void QuitApplication() {
  engine::Application::Current().Quit();
}

bool TryParseVector(std::string_view s, engine::Vector2& vector) {
  // Reads all three parts and drops the last, so "1,2,3" gives 1 and 2.
  engine::Vector3 all;
  const bool isFound = TryParseVector(s, all);
  vector = {all.x, all.y};
  return isFound;
}

bool TryParseVector(std::string_view s, engine::Vector3& vector) {
  vector = engine::Vector3(0);
  // Each turn takes at least one character off, so the search ends. In "a1,2" the first turn drops
  // the "a" and the second one matches.
  while (!s.empty()) {
    const std::string_view x = NumberAt(s);
    s.remove_prefix(x.size());
    const bool hasComma = s.starts_with(',');
    if (!s.empty()) s.remove_prefix(1);
    // Only looked at, not yet taken off: if this turn fails, the same number can be the x of the
    // next one. A space after the comma breaks the match.
    const std::string_view y = NumberAt(s);
    if (x.empty() || !hasComma || y.empty()) continue;

    s.remove_prefix(y.size());
    const std::string_view z = s.starts_with(',') ? NumberAt(s.substr(1)) : "";
    const auto read = [](std::string_view number) { return engine::ParseFloat(number).value_or(0); };
    vector = {read(x), read(y), read(z)};
    return true;
  }
  return false;
}

engine::Vector3 GetLossyScale(const engine::Vector3& scale, const engine::Vector3& parent_scale) {
  return scale / parent_scale;
}

float Remap(float v, float in_min, float in_max, float out_min, float out_max) {
  // The input range must not be empty, as its width is the divisor. 5 from 0..10 to 100..200 gives
  // 5 * 10 + 100 = 150.
  return (v - in_min) * ((out_max - out_min) / (in_max - in_min)) + out_min;
}

int32_t Random(int32_t max) {
  const int32_t number = engine::Random::instance().Int(0, std::numeric_limits<int32_t>::max());
  // 0 is sorted out first, because a remainder by 0 is undefined.
  return max == 0 ? number : number % max;
}

bool RandomBranch(int32_t per, int32_t max) {
  // 30 of 100 is true for the draws 0 to 29.
  return Random(max) < per;
}

bool IsTouchBegan() {
  return std::ranges::any_of(engine::Input::Current().Touches(),
                             [](const engine::Touch& touch) { return touch.phase == engine::TouchPhase::Began; });
}

void ConvAppVersionStr2Num(std::string_view ver, int32_t& x, int32_t& y, int32_t& z) {
  auto parts = engine::Split(ver, '.');
  parts.resize(3);
  x = ToInt(parts[0]);
  y = ToInt(parts[1]);
  z = ToInt(parts[2]);
}

int32_t CompAppVersion(int32_t x1, int32_t y1, int32_t z1, int32_t x2, int32_t y2, int32_t z2) {
  // Compared as numbers, the first part first, so 1.10.0 is newer than 1.9.9. The sign is the
  // reverse of a usual comparison.
  const auto order = std::tuple(x1, y1, z1) <=> std::tuple(x2, y2, z2);
  return order < 0 ? 1 : order > 0 ? -1 : 0;
}

std::vector<int32_t> GetIntArrayPrefs(std::string_view key) {
  const std::string text = engine::Preferences::Current().GetText(key);
  std::vector<int32_t> values;
  // An unreadable part becomes 0 and isn't skipped, so the others keep their places.
  for (std::string_view part : engine::Split(text, ',')) values.push_back(ToInt(part));
  return values;
}

void SetIntArrayPrefs(std::string_view key, const std::vector<int32_t>& values) {
  std::string text;
  for (int32_t value : values) text += (text.empty() ? "" : ",") + std::to_string(value);
  engine::Preferences::Current().SetText(key, text);
}

std::string GetRemainTimeHMSText(int32_t h, int32_t m, int32_t s) {
  return Words("remain", 11, h, m, s);
}
std::string GetAgoDText(int32_t d) {
  return Words("ago_time", 3, d);
}
std::string GetAgoHText(int32_t h) {
  return Words("ago_time", 2, h);
}
std::string GetAgoMText(int32_t m) {
  return Words("ago_time", 1, m);
}

int32_t GetProgressDay(engine::DateTime s_time, engine::DateTime e_time) {
  // A second time that isn't later counts no days, so the result is never negative.
  if (s_time >= e_time) return 0;
  // Counts changes, not lengths: with a change at 4:00, from 3:00 to 5:00 is 1, while from 5:00 to
  // 3:00 of the next day is 0.
  const engine::TimeSpan between = SvTime::GetDateStartTime(e_time) - SvTime::GetDateStartTime(s_time);
  return static_cast<int32_t>(std::lround(between.TotalDays())); // summer time may take an hour from it
}

int32_t GetProgressDay(int64_t s_time, int64_t e_time) {
  return GetProgressDay(UnixTime::FromUnixTime(s_time), UnixTime::FromUnixTime(e_time));
}

AspectRatioType GetAspectRatioType() {
  const engine::Screen& screen = engine::Screen::Current();
  const float ratio = static_cast<float>(screen.width) / static_cast<float>(screen.height);
  const auto distance = [&](float other) { return std::abs(ratio - other); };
  // A ratio of 2.0 is about 0.33 from 21:9 and 0.22 from 16:9, so it counts as 16:9. On a tie the
  // wider one wins.
  const float wide = distance(21.0f / 9), usual = distance(16.0f / 9), narrow = distance(4.0f / 3);
  if (wide <= usual && wide <= narrow) return AspectRatioType::Ratio21_9;
  if (usual <= wide && usual <= narrow) return AspectRatioType::Ratio16_9;
  // One of three numbers is always the smallest, so Other needs a ratio that is no number, as from
  // a screen of 0 by 0.
  return narrow <= wide && narrow <= usual ? AspectRatioType::Ratio4_3 : AspectRatioType::Other;
}

} // namespace Utility
