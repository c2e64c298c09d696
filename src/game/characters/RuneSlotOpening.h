#pragma once

#include <memory>

class BattleCardInfo;

// The card of which "CharacterOpenRuneSlotPopup" opens one more slot for runes.
struct RuneSlotOpening {
  std::shared_ptr<BattleCardInfo> card;
};
