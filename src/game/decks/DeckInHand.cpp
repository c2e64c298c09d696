/*
 * Answers questions about the edited deck and the battle to be played, from the present state of
 * the managers, and keeps nothing itself. Places are counted as in the deck: those of assist cards
 * run through all members once for the first card and again for the second.
 */
#include "game/decks/DeckInHand.h"

#include "game/decks/DeckManager.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/UserDeckCards.h"
#include "game/quests/BattleToPlay.h"

bool DeckUtility::IsEditMode() {
  return DeckManager::instance()->isEditDeck();
}
int64_t DeckUtility::GetEditTopBattleCardUniqID() {
  // While cards are tried out, the temporary deck counts.
  const auto deck = IsEditMode() ? DeckManager::instance()->tempEditDeck : GetEditDeckInfo();
  return deck ? UserDeckInfoEx::GetBattleCardUniqID(*deck, 0) : 0;
}
bool DeckUtility::IsEditTopBattleCard(int64_t uniq_id) {
  // An empty place has the id 0, which without the first check would match an empty top place.
  return uniq_id > 0 && uniq_id == GetEditTopBattleCardUniqID();
}
bool DeckUtility::IsEditSelectCard(bool is_battle, int64_t uniq_id) {
  constexpr int32_t members = UserDeckInfoEx::memberCount;
  const int32_t place = IndexOfEditUseDeck(is_battle, uniq_id), chosen = DeckManager::instance()->editCardIndex;
  // The remainder gives the member an assist place belongs to: with four members, place 6 belongs
  // to member 6 % 4 = 2.
  return place >= 0 && (is_battle ? place == chosen : place % members == chosen % members);
}
int32_t DeckUtility::GetPositionEditUseDeck(bool is_battle, int64_t uniq_id) {
  const int32_t place = IndexOfEditUseDeck(is_battle, uniq_id);
  // The comparison becomes 0 or 1: with four members, assist place 5 gives 1 and place 3 gives 0.
  return place < 0 ? -1 : place >= UserDeckInfoEx::memberCount;
}

// The battle

Found<BattleRegulationRow> DeckUtility::GetBattleRegulation() {
  const auto battle = BattleContentContainerEx::GetToPlay(BattleContentContainer::instance());
  return BattleRegulationContainer::Find(battle ? battle->regulationid : 0);
}

bool DeckUtility::IsOverNeedPower(int32_t power) {
  const auto battle = BattleContentContainerEx::GetToPlay(BattleContentContainer::instance());
  // Without a battle any power is enough.
  return !battle || power >= battle->needPower;
}
bool DeckUtility::IsOverNeedPowerForEditDeck(int32_t deck_index) {
  const auto deck = GetEditDeckInfo(deck_index);
  // A deck that isn't there never meets the need, even when no battle sets one.
  return deck && IsOverNeedPower(UserDeckInfoEx::GetTotal(*deck));
}
bool DeckUtility::IsOverNeedPowerForEditDeck() {
  return IsOverNeedPowerForEditDeck(DeckManager::instance()->editDeckIndex());
}
