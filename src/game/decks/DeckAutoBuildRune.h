#pragma once

#include <memory>
#include <string>
#include <vector>

#include "data/tables/RuneTables.h"
#include "game/decks/DeckAutoBuildCard.h"

struct RuneData;

// Chooses the player's best runes for a deck: each slot gets one of its shape that nobody in the deck wears. When sets
// come first, those of most runes are put together before all others.
class DeckAutoBuildRune {
 public:
  explicit DeckAutoBuildRune(const DeckBuildWishes& wishes);
  ~DeckAutoBuildRune();

  void Fill(proto::UserDeckInfo& deck);

 private:
  using Rune = std::shared_ptr<const RuneData>;
  struct Slot {
    int32_t member;
    int32_t index;
    ItemRuneShapeType shape;
    Rune rune;
  };
  // A set in some slots of a member.
  struct SetInSlots {
    std::vector<std::pair<Slot*, Rune>> runes;
    int32_t levels = 0;
    int32_t rarities = 0;
    int32_t subEffects = 0;
    int32_t order = 0;

    bool IsBetterThan(const SetInSlots& other) const;
  };

  void FillSets(std::vector<Slot>& slots);
  SetInSlots BestSet(std::vector<Slot*>& open, size_t size) const;
  SetInSlots Place(const std::string& setName, const std::vector<Slot*>& slots) const;
  void Take(Slot& slot, const Rune& rune);

  const DeckBuildWishes& wishes_;
  std::vector<Rune> free_; // the best one first
};
