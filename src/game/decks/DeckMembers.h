#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "records/enums/Cards.h"

class AssistCardInfo;
class BattleCardInfo;
class ICardInfo;
namespace cache {
struct RentalDeckCache;
}
namespace proto {
struct UserDeckInfo;
}

// The cards of one member of a deck. Null for an empty place.
struct DeckMemberCards {
  std::shared_ptr<BattleCardInfo> battle;
  std::array<std::shared_ptr<AssistCardInfo>, 2> assists;
  std::vector<int64_t> runes;

  bool IsMatch(const AssistCardInfo& assist) const; // of the battle card's element, which makes it stronger
  int32_t Power() const;
  // A status with what the assist cards add, but without the runes. All but the main ones are rates, per mille.
  int32_t Status(StatusType type, bool isMax = false) const; // also as if all of them were fully grown
  static std::string StatusText(StatusType type, int32_t value);
  int32_t HpAtStart() const; // in a battle of an event that keeps it
};

// All four: the player's own, or those that a lent deck brings along.
std::array<DeckMemberCards, 4> MembersOf(const proto::UserDeckInfo& deck_info, int32_t deck_idx = -1);
std::array<DeckMemberCards, 4> MembersOf(const cache::RentalDeckCache& rental_deck);
