#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "cards/info/ICardInfo.h"
#include "records/enums/CardLists.h"

namespace proto {
struct UserDeckInfo;
}

// What a deck is to be filled with anew, and after which wishes.
struct DeckBuildWishes {
  // The places of a member: their battle card, two assist cards, five runes.
  static constexpr size_t placeCount = 8, assistPlaces = 1, runePlaces = 3;
  using Places = std::array<bool, placeCount>;

  std::array<Places, 4> targets{}; // all others stay as they are
  bool isBattle = true;            // these kinds, where they are targets
  bool isAssist = true;
  bool isRune = true;
  CardFilterTypeFlags elements = CardFilterTypeFlags::Element; // come first
  CardSortType priority = CardSortType::TotalPower;
  bool isPairBonus = true;     // assist cards of the battle card's own element come first
  bool isRuneSetEffect = true; // sets of runes come first
  int32_t costMax = 0;         // of the whole deck; 0 for no limit

  bool IsTarget(size_t member, size_t place) const { return targets[member][place]; }
};

// Chooses the player's best cards for a deck. The places that are filled get them in their order.
class DeckAutoBuildCard {
 public:
  explicit DeckAutoBuildCard(const DeckBuildWishes& wishes) : wishes_(wishes) {}

  void Fill(proto::UserDeckInfo& deck) const;

 private:
  using Members = std::vector<int32_t>;

  CardArray Candidates(bool isBattle, const std::vector<int64_t>& kept) const; // the best one first
  Members FillBattle(proto::UserDeckInfo& deck) const;                         // all but those who stay as they were
  void FillAssist(proto::UserDeckInfo& deck, const Members& members) const;
  void KeepToCost(proto::UserDeckInfo& deck, const Members& members) const;

  const DeckBuildWishes wishes_;
};
