#pragma once

#include <cstdint>

#include "engine/describe/Description.h"

enum class RaidType : int32_t { None, Event };
ENUM_NAMES(RaidType, None, Event)

// The id of a raid is its type, a group of four digits and a difficulty of two: 1234567. The group of an event's raid
// is the event's top.
namespace RaidId {

constexpr int32_t GetDifficulty(int32_t raidid) {
  return raidid % 100;
}
constexpr int32_t GetRaidGroupId(int32_t raidid) {
  return raidid / 100;
}
constexpr int32_t GetRaidType(int32_t raidid) {
  return raidid / 1'000'000;
}
constexpr int32_t GetMmmmId(int32_t raidid) {
  return GetRaidGroupId(raidid) % 10'000;
}
constexpr int32_t GetEventTopID(int32_t raidid) { // 0 for raids of no event
  return RaidType(GetRaidType(raidid)) == RaidType::Event ? GetMmmmId(raidid) : 0;
}

constexpr int32_t CreateRaidGroupId(int32_t raid_type, int32_t mmmm) {
  return raid_type * 10'000 + mmmm;
}
constexpr int32_t CreateRaidId(int32_t raid_groupid, int32_t difficulty) {
  return raid_groupid * 100 + difficulty;
}
constexpr int32_t CreateRaidId(int32_t raid_type, int32_t mmmm, int32_t difficulty) {
  return CreateRaidId(CreateRaidGroupId(raid_type, mmmm), difficulty);
}

} // namespace RaidId
