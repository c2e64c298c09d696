/*
 * Keeps the lists of chosen cards and players and tells a target when it is put in or taken out.
 * The public methods that change a list go through three templates that treat both kinds alike, so
 * that list and notices stay in step. The reading methods look at the cards first and then at the
 * parties of the players.
 */
#include "battle/state/InGameSkillTargets.h"

#include "battle/state/InGameCard.h"
#include "battle/state/InGamePlayer.h"

namespace {

template <class T>
bool AddTo(Kavik::Collections::List<T*>& list, T& target) {
  // A target stands in its list once, so choosing it again sends no second notice.
  if (list.IndexOf(&target) >= 0) return false;
  list.Add(&target);
  target.OnAddSkillTarget();
  return true;
}

template <class T>
bool RemoveFrom(Kavik::Collections::List<T*>& list, T& target) {
  if (!list.Remove(&target)) return false;
  target.OnRemoveSkillTarget();
  return true;
}

template <class T>
void ClearAll(Kavik::Collections::List<T*>& list) {
  // The notices go out while the list is still full; OnRemoveSkillTarget must not change this
  // list, or the loop would break.
  for (T* target : list) target->OnRemoveSkillTarget();
  list.Clear();
}

} // namespace

bool InGameSkillTargets::Add(InGameCard& card) {
  return AddTo(objects, card);
}

bool InGameSkillTargets::Add(InGamePlayer& player) {
  return AddTo(players, player);
}

bool InGameSkillTargets::Remove(InGameCard& card) {
  return RemoveFrom(objects, card);
}

bool InGameSkillTargets::Remove(InGamePlayer& player) {
  return RemoveFrom(players, player);
}

void InGameSkillTargets::ClearObjects() {
  ClearAll(objects);
}

void InGameSkillTargets::ClearPlayers() {
  ClearAll(players);
}

void InGameSkillTargets::Clear() {
  ClearObjects();
  ClearPlayers();
}

bool InGameSkillTargets::Contains(const InGameCard& card) const {
  return objects.IndexOf(const_cast<InGameCard*>(&card)) >= 0 || players.IndexOf(&card.player) >= 0;
}

std::vector<InGameCard*> InGameSkillTargets::EnumerateCards() const {
  std::vector<InGameCard*> cards = objects.datas;
  for (InGamePlayer* player : players) {
    const auto& party = player->party().datas;
    cards.insert(cards.end(), party.begin(), party.end());
  }
  return cards;
}

InGameCard* InGameSkillTargets::FrontCard() const {
  if (hasObjects()) return objects.Front();
  for (InGamePlayer* player : players) {
    // A player whose party has no front card is passed over for the next one.
    if (InGameCard* card = player->party().Front()) return card;
  }
  return nullptr;
}

void InGameSkillTargets::CopyTo(InGameSkillTargets& other) const {
  // Without this, Clear would empty the source before it is copied.
  if (&other == this) return;
  other.Clear();
  other.objects = objects;
  other.players = players;
}

bool InGameSkillTargets::operator==(const InGameSkillTargets& other) const {
  return objects.datas == other.objects.datas && players.datas == other.players.datas;
}
