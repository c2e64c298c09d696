/*
 * Checks Format against tables of patterns and the exact text expected from them. The first test
 * sends one number through each pattern, the second covers the places themselves with one shared
 * list of arguments, and the third hands dates and spans to their own patterns. A place that
 * cannot be filled does not fail: it stays in the text as it was written.
 */
#include <limits>

#include <gtest/gtest.h>

#include "engine/text/Format.h"

namespace engine {
namespace {

TEST(Format, Numbers) {
  struct Case {
    const char* pattern;
    Value argument;
    const char* expected;
  };
  // Halves are rounded away from zero, by the number as it is written: 1.005 lies slightly under
  // that value in binary and still gives 1.01. What rounds to nothing loses its minus, as -0.04
  // does. The width after D counts digits without the sign, so -5 becomes -005. The two extreme
  // integers do not survive a detour through a signed 64-bit magnitude, and -1 in hexadecimal
  // shows the 32 bits of an int. A percent sign inside the place multiplies by 100; one after it
  // is plain text.
  const Case cases[] = {
      {"{0}", -12, "-12"},
      {"{0:N0}", 1234567, "1,234,567"},
      {"{0:N0}", -999, "-999"},
      {"{0:N}", 1234.5, "1,234.50"},
      {"{0:#,0}", 1234567890123, "1,234,567,890,123"},
      {"{0:#,0}", 0, "0"},
      {"{0:0時間前;;さっき}", 5, "5時間前"},
      {"{0:0時間前;;さっき}", 0, "さっき"},
      {"{0:D}", 7, "7"},
      {"{0:D9}", 1234, "000001234"},
      {"{0:d13}", 1234, "0000000001234"},
      {"{0:D03}", -5, "-005"},
      {"{0:D2}", std::numeric_limits<uint64_t>::max(), "18446744073709551615"},
      {"{0:D2}", std::numeric_limits<int64_t>::min(), "-9223372036854775808"},
      {"{0:F1}", 0.25, "0.3"},
      {"{0:F1}", -0.04, "0.0"},
      {"{0:F1}", 0.15f, "0.2"},
      {"{0:F0}", 99.5, "100"},
      {"{0:F0}", 0.5, "1"},
      {"{0:F2}", 3, "3.00"},
      {"{0:P1}", 0.125, "12.5%"},
      {"{0:P1}", 0.0, "0.0%"},
      {"{0:P1}", 125 * 0.001, "12.5%"},
      {"{0:P0}", 12.345f, "1,235%"},
      {"{0:X2}", 10, "0A"},
      {"{0:x2}", 255, "ff"},
      {"{0:X2}", -1, "FFFFFFFF"},
      {"{0:00}", 7, "07"},
      {"{0:00}", 123, "123"},
      {"{0:0.00}", 1.005, "1.01"},
      {"{0:0.00000}", -0.5, "-0.50000"},
      {"{0:0.#}", 2, "2"},
      {"{0:0.#}", 2.25f, "2.3"},
      {"{0:#.##}%", 0.5, ".5%"},
      {"{0:#.##}%", 12.345, "12.35%"},
      {"{0:0.######%}", 0.0123456789, "1.234568%"},
      {"{0:0.######%}", 0.5f, "50%"},
      {"{0:0000-00-00}", 20240309, "2024-03-09"},
      {"{0:0.0'秒'}", 1.25, "1.3秒"},
      {"{0}", 0.1 + 0.2, "0.3"},
      {"{0}", 0.1f, "0.1"},
      {"{0}", 16777216.0f, "16777216"},
      {"{0}", 1e20, "1E+20"},
      {"{0:F1}", std::numeric_limits<double>::quiet_NaN(), "NaN"},
  };
  for (const Case& c : cases) EXPECT_EQ(Format(c.pattern, c.argument), c.expected) << c.pattern;
}

// Text put in is not searched for places again, so the {0} inside argument 1 stays. Widths count
// characters, not bytes: 花{0} has four and gets one space to fill five. A negative width aligns to
// the left, and nothing still takes up its width. Number patterns have no effect on text.
TEST(Format, PlacesAndBraces) {
  struct Case {
    const char* pattern;
    const char* expected;
  };
  // Arguments: 0 is 42, 1 is a text, 2 is nothing, 3 is a truth value, 4 a float.
  const Case cases[] = {
      {"{1} has {0} of {0}", "花{0} has 42 of 42"},
      {"[{0,5}][{0,-5}][{0, 1}]", "[   42][42   ][42]"},
      {"[{1,5}]", "[ 花{0}]"},
      {"[{2}{2,2}] {3}", "[  ] True"},
      {"{1:N0}", "花{0}"},
      {"{{0}} {{{0}}}", "{0} {42}"},
      // Whatever is wrong stays.
      {"{9} {x} {} {-1} {0,x} {0,99999}", "{9} {x} {} {-1} {0,x} {0,99999}"},
      {"{0:Q} {4:D} {0:円}", "{0:Q} {4:D} {0:円}"},
      {"a } b { c {0}", "a } b { c 42"},
      {"{0", "{0"},
      {"100%", "100%"},
      {"", ""},
  };
  // All cases share these five arguments, so {9} has none, and D does not suit the float in place
  // 4.
  for (const Case& c : cases) EXPECT_EQ(Format(c.pattern, 42, "花{0}", nullptr, true, 1.5f), c.expected) << c.pattern;
}

TEST(Format, Dates) {
  const DateTime time(2024, 3, 9, 4, 5, 6);
  EXPECT_EQ(Format("{0:yyyy/MM/dd HH:mm}から{1:M月d日(ddd)}", time, time + std::chrono::days(1)),
            "2024/03/09 04:05から3月10日(日)");
  EXPECT_EQ(Format("{0}", time), "2024/03/09 4:05:06");

  // 27 hours are one day and 3 hours: hh shows only the 03 within the day, and the day appears
  // only where the pattern or the default form asks for it.
  const TimeSpan span = std::chrono::hours(27) + std::chrono::minutes(4) + std::chrono::seconds(5);
  EXPECT_EQ(Format(R"(あと {0:hh\:mm\:ss})", span), "あと 03:04:05");
  EXPECT_EQ(Format("{0} {1} {1:%d日h}", TimeSpan(std::chrono::seconds(9)), -span), "00:00:09 1.03:04:05 1日3");
}

} // namespace
} // namespace engine
