#pragma once

#include <cstdint>
#include <map>
#include <optional>

// The story of a tutorial may say who stands in the room when the player comes home, once for each place.
struct RoomCharaSetCmd {
  static inline std::map<int32_t, int32_t> models; // by the place

  static std::optional<int32_t> TryGetModelIDFromTutorial(int32_t index);
};
