#pragma once

#include <cstdint>
#include <string>

// A card as a draw presents it.
struct GachaDirectionRewardDetail {
  int32_t cardId = 0;

  std::string GetSerif() const; // what it says; empty for one that is silent
};
