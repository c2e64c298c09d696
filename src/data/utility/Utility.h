#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Vectors.h"
#include "engine/text/DateTime.h"

// Small things that many screens need. Websites.h has those that open web pages.
namespace Utility {

inline constexpr int32_t TIME_SEC = 1;
inline constexpr int32_t TIME_MIN = 60;
inline constexpr int32_t TIME_HOUR = 3600;
inline constexpr int32_t TIME_DAY = 86400;

// The length of a frame as the game wants it.
float GetDeltaTime();
// By the device's clock.
int64_t GetUnixTimeNow();
// Saves what is to be saved, and ends the program.
void QuitApplication();

// The first "x,y" or "x,y,z" in a text; zero and false when there is none.
bool TryParseVector(std::string_view s, engine::Vector2& vector);
bool TryParseVector(std::string_view s, engine::Vector3& vector);
engine::Vector3 GetLossyScale(const engine::Vector3& scale, const engine::Vector3& parent_scale);
// From one range to another; goes on beyond both ends.
float Remap(float v, float in_min, float in_max, float out_min, float out_max);

// From 0 up to, but without, the maximum; for 0 any number.
int32_t Random(int32_t max);
bool RandomBranch(int32_t per, int32_t max);

// A finger came down in this frame.
bool IsTouchBegan();

// flags1 with those of flags2 set or cleared.
constexpr int32_t GetFlags(int32_t flags1, int32_t flags2, bool is_on) {
  return is_on ? flags1 | flags2 : flags1 & ~flags2;
}
constexpr uint32_t GetFlags(uint32_t flags1, uint32_t flags2, bool is_on) {
  return is_on ? flags1 | flags2 : flags1 & ~flags2;
}

// "1.2.3"; what is missing or no number is 0.
void ConvAppVersionStr2Num(std::string_view ver, int32_t& x, int32_t& y, int32_t& z);
// 1 when the first version is the older one, -1 when it is the newer one.
int32_t CompAppVersion(int32_t x1, int32_t y1, int32_t z1, int32_t x2, int32_t y2, int32_t z2);

// Numbers kept on the device, in one text with commas.
std::vector<int32_t> GetIntArrayPrefs(std::string_view key);
void SetIntArrayPrefs(std::string_view key, const std::vector<int32_t>& values);

std::string GetRemainTimeHMSText(int32_t h, int32_t m, int32_t s);
std::string GetAgoDText(int32_t d);
std::string GetAgoHText(int32_t h);
std::string GetAgoMText(int32_t m);

// How often the game day changes after the first time, up to and with the second one.
int32_t GetProgressDay(engine::DateTime s_time, engine::DateTime e_time);
int32_t GetProgressDay(int64_t s_time, int64_t e_time);

enum class AspectRatioType : int32_t { Ratio21_9, Ratio16_9, Ratio4_3, Other };
// What the screen is nearest to.
AspectRatioType GetAspectRatioType();

} // namespace Utility
