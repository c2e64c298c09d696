#pragma once

#include <cstdint>
#include <memory>
#include <string>

class IGrowCardRewardCondition;

// What the page opens with that tells all of an item, and where it comes from.
struct ItemDetail {
  int32_t itemId = 0;                                                      // 0 for the one that was shown last
  int32_t param = 0;                                                       // the card whose limit it breaks
  int32_t useNum = 0;                                                      // how many are needed, where that matters
  std::shared_ptr<const IGrowCardRewardCondition> growCardRewardCondition; // which a quest shows, too
  // The way that the player followed from here, to be followed again.
  std::string sendEventName;
  int32_t sendEventID = 0;

  // The one from which the player has gone to where the item is found, for the way back; without an item for none.
  static ItemDetail LeftForLookup();
};
void Open(const ItemDetail& with);
