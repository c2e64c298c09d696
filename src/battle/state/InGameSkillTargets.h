#pragma once

#include <vector>

#include "core/collections/List.h"

class InGameCard;
class InGamePlayer;

// Whom a skill is aimed at: cards, or players with their whole parties, in the order in which they were chosen. What is
// chosen is told of it, so that the screen can mark it.
class InGameSkillTargets {
 public:
  Kavik::Collections::List<InGameCard*> objects;
  Kavik::Collections::List<InGamePlayer*> players;

  bool hasObjects() const { return objects.Count() > 0; }
  bool hasPlayers() const { return players.Count() > 0; }
  int Count() const { return objects.Count() + players.Count(); }
  bool isValid() const { return !hasObjects() || !hasPlayers(); } // never both

  // False when it was chosen before.
  bool Add(InGameCard& card);
  bool Add(InGamePlayer& player);
  // False when it was not.
  bool Remove(InGameCard& card);
  bool Remove(InGamePlayer& player);
  void ClearObjects();
  void ClearPlayers();
  void Clear();

  // The card itself, or its whole party.
  bool Contains(const InGameCard& card) const;
  // The cards, then those of the parties.
  std::vector<InGameCard*> EnumerateCards() const;
  InGameCard* FrontCard() const; // null when there is none

  // The other one's targets are told that they are none any more, but the copied ones nothing.
  void CopyTo(InGameSkillTargets& other) const;
  // The same in the same order.
  bool operator==(const InGameSkillTargets& other) const;
};
