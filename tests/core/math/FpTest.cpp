#include <gtest/gtest.h>

#include "core/math/Fp.h"
#include "core/math/FpUtility.h"
namespace {

constexpr Fp Raw(std::int64_t raw) {
  return Fp::FromRaw(raw);
}
constexpr Fp Int(std::int64_t n) {
  return Fp::FromInt(n);
}

TEST(Fp, ArithmeticRoundsAndWrapsAsItsStepsDo) {
  const struct {
    Fp result;
    std::int64_t raw;
  } cases[] = {
      {Int(3) * Int(2), 98304},
      {Raw(1) * Raw(-1), -1},
      {Int(1) / Int(3), 5461},
      {Int(-1) / Int(3), -5461},
      {Int(1) / Fp::Zero, 0},
      {Raw(INT64_MIN) / Raw(-1), 0}, // the shifted numerator is 0
      {Raw(INT64_MIN >> 14) / Raw(-1), INT64_MIN},
      {Int(-7) % Int(3), -16384},
      {Int(7) % Fp::Zero, 7 * 16384},
      {Fp::MinValue % Raw(-1), 0},
      {Fp::MaxValue + Raw(1), INT64_MIN},
      {-Fp::MinValue, INT64_MIN},
      {Raw(1) << 65, 2},
      {Raw(-4) >> 1, -2},
      {Fp::Lerp(Int(2), Int(4), Fp::Half), 3 * 16384},
      {Fp::Clamp01(Int(2)), 16384},
      {Fp::Clamp01(Int(-2)), 0},
      {Fp::IntegerMaxValue, 9223372036854759424},
  };
  for (const auto& [result, raw] : cases) EXPECT_EQ(result.GetRaw(), raw) << &result - &cases[0].result;
}

TEST(Fp, RoundsInEveryDirection) {
  const struct {
    std::int64_t raw;
    int floor, ceil, round, down, up;
  } cases[] = {
      {-5461, -1, 0, 0, 0, -1}, {8192, 0, 1, 1, 0, 1},        {-8192, -1, 0, -1, 0, -1},
      {16384, 1, 1, 1, 1, 1},   {-40960, -3, -2, -3, -2, -3},
  };
  for (const auto& [raw, floor, ceil, round, down, up] : cases) {
    EXPECT_EQ(Fp::Floor(Raw(raw)), Int(floor)) << raw;
    EXPECT_EQ(Fp::Ceil(Raw(raw)), Int(ceil)) << raw;
    EXPECT_EQ(Fp::Round(Raw(raw)), Int(round)) << raw;
    EXPECT_EQ(Fp::RoundDown(Raw(raw)), Int(down)) << raw;
    EXPECT_EQ(Fp::RoundUp(Raw(raw)), Int(up)) << raw;
  }
}

TEST(Fp, ConvertsToAndFromOtherNumbers) {
  EXPECT_EQ(Raw(-1).ToInt(), -1);
  EXPECT_EQ(Raw(16383).ToInt(), 0);
  EXPECT_EQ(Fp::ToFloat(Raw(24576)), 1.5f);
  EXPECT_EQ(Fp::FromFloat(-0.99999f).GetRaw(), -16383);
  EXPECT_EQ(Fp::FromDouble(1e300), Fp::MaxValue);
  EXPECT_EQ(Fp::FromDouble(-INFINITY), Fp::MinValue);
  EXPECT_EQ(Fp::FromDouble(NAN), Fp::Zero);
}

TEST(Fp, ReadsDecimalText) {
  const struct {
    std::string text;
    std::int64_t raw;
  } cases[] = {
      {"1.5", 24576},
      {"-0.25", -4096},
      {"0.1", 1638},
      {"12abc", 196608},
      {"", 0},
      {"abc", 0},
      {"-", 0},
      {"1.", 16384},
      {".5", 8192},
      {"+1", 0},
      {"1.5.5", 24576},
      {"0.00006103515625", 1},
      {"0.000061035156249999", 0},
      {"3." + std::string(100, '9'), 65535}, // more digits than any 64-bit divisor holds
  };
  for (const auto& [text, raw] : cases) EXPECT_EQ(FpUtility::ToFp(text).GetRaw(), raw) << text;

  EXPECT_EQ(FpUtility::ToFp("x12.5", 1, 2), Int(12));
  EXPECT_EQ(FpUtility::ToFp("12", 5), Fp::Zero);
  EXPECT_EQ(FpUtility::ToFp("\x30\x33", 0, -1, 1), Int(12));
}

TEST(Fp, WritesTheExactValue) {
  const std::pair<std::int64_t, const char*> cases[] = {
      {8192, "0.5"},  {1, "0.00006103515625"},         {-24576, "-1.5"},   {-1, "-0.00006103515625"},
      {16384, "1"},   {16385, "1.00006103515625"},     {10 * 16384, "10"}, {0, "0"},
      {-16384, "-1"}, {INT64_MIN, "-562949953421312"},
  };
  for (const auto& [raw, text] : cases) EXPECT_EQ(Raw(raw).ToString(), text);
}

} // namespace
