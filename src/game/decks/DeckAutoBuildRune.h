#pragma once

#include <map>
#include <string>
#include <vector>

#include "game/decks/DeckAutoBuildCard.h"
#include "game/items/RuneManager.h"

// Chooses the player's best runes for a deck: each slot gets one of its shape that nobody in the deck wears. When sets
// come first, those of most runes are put together before all others.
class DeckAutoBuildRune {
 public:
  explicit DeckAutoBuildRune(const DeckBuildWishes& wishes) : wishes_(wishes) {}

  void Fill(proto::UserDeckInfo& deck);

 private:
  struct Slot {
    int32_t member;
    int32_t index;
    ItemRuneShapeType shape;
    const RuneData* rune;
  };
  using RunesByShape = std::map<ItemRuneShapeType, std::vector<const RuneData*>>; // the best one first
  // A set in some slots of a member.
  struct SetInSlots {
    std::vector<std::pair<Slot*, const RuneData*>> runes;
    int32_t levels = 0;
    int32_t rarities = 0;
    int32_t subEffects = 0;
    int32_t order = 0;

    bool IsBetterThan(const SetInSlots& other) const;
  };

  void FindFree(const proto::UserDeckInfo& deck);
  void FillSets(std::vector<Slot>& slots);
  SetInSlots BestSet(const std::vector<Slot*>& open, size_t size) const;
  void Take(Slot& slot, const RuneData* rune);

  const DeckBuildWishes wishes_;
  std::vector<RuneData> runes_;
  RunesByShape free_;
  std::map<std::string, RunesByShape> freeOfSets_;
};
