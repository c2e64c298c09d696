#pragma once

#include <cstdint>
#include <memory>

class ICardInfo;

// What the page of a character in the album is opened with.
struct CharaProfile {
  std::shared_ptr<ICardInfo> card;
  int32_t charaId = 0;
  bool isHave = false; // the player knows the character
};
