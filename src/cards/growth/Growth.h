#pragma once

#include <memory>

class ICardInfo;

// What a panel is opened with in which a card grows. The event that closes it has the CloneCardStatus of before, where
// the card grew.
struct Growth {
  std::shared_ptr<ICardInfo> card;
  bool isItemOpen = false; // the player comes back from where an item is found: its details open again
};
