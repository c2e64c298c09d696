#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "data/player/UserDeckInfoEx.h"
#include "records/enums/Cards.h"

class ICardInfo;
namespace cache {
struct UserDeckRecentlyUsed;
}
namespace proto {
struct UserDeckInfo;
struct UserDeckTypeInfo;
} // namespace proto

// What screens ask about the player's decks without knowing who holds them. A deck is told by its type and its id, or
// by its place among those of its type and group.
namespace DeckUtility {

using UserDeckInfoEx::IsSingleDeck;
using UserDeckInfoEx::IsTrinityDeck;

// Common decks lie in groups, 101 to 107, 201 to 207 and so on; all others count from 1.
constexpr int32_t ConvDeckID2DeckIndex(int32_t deck_id) {
  return deck_id < 1 ? 0 : (deck_id - 1) % 100;
}
constexpr int32_t GetGroupID(int32_t deck_id) { // from 1, and 0 for a deck without a group
  return deck_id / 100 % 10;
}
constexpr int16_t ConvDeckIndex2DeckID(DeckType deck_type, int32_t deck_index, int32_t deck_group_index) {
  const int32_t place = deck_index < 0 || IsTrinityDeck(deck_type) ? 1 : deck_index + 1; // three teams are one deck
  return static_cast<int16_t>(deck_type == DeckType::Common ? (deck_group_index + 1) * 100 + place : place);
}
int16_t ConvDeckIndex2DeckID(DeckType deck_type, int32_t deck_index); // in the group that is edited

// The deck that the player last chose of a type: its id, -1 for none, and its place.
int32_t GetDeckTypeSelectDeckID(DeckType deck_type);
int32_t GetDeckTypeSelectDeckID();
int32_t GetDeckTypeSelectDeckIndex(DeckType deck_type);

// Null when the player has no such deck. Without arguments the one that is selected on the screen.
std::shared_ptr<proto::UserDeckInfo> GetDeckInfo(DeckType deck_type, int32_t deck_id);
std::shared_ptr<proto::UserDeckInfo> GetDeckInfo();
std::shared_ptr<proto::UserDeckInfo> GetDeckInfoFromIndex(int32_t deck_index);
std::shared_ptr<proto::UserDeckInfo> GetEditDeckInfo(); // as the player has changed it
std::shared_ptr<proto::UserDeckInfo> GetEditDeckInfo(int32_t deck_index);
int32_t GetDeckLength(); // those of the type on the screen
int32_t GetEditDeckLength();

// Of the deck that is edited.
std::string GetEditDeckName();
void SetEditDeckName(const std::string& name);
bool IsEdit(); // any deck has changes that the server doesn't know yet

// Where cards are in use.
bool IsUseDeck(bool is_battle, int64_t uniq_id, int32_t deck_index = -1);
bool IsEditUseDeck(bool is_battle, int64_t uniq_id, bool is_all = false);
int32_t IndexOfEditUseDeck(bool is_battle, int64_t uniq_id, bool is_all = false);
bool IsCanSelect(int64_t uniq_id);

// In recapture battles, and in the three teams of one deck, a card serves in one place only.
bool IsCanSelectRecaptureBattle(bool is_battle, int64_t uniq_id);
int32_t GetUseDeckIndex(DeckType deck_type, bool is_battle, int64_t uniq_id); // -1 when it is free
// The deck that has the card already, besides the excluded one; -1 for none.
int32_t GetUsedTeamIndexRecaptureBattle(const ICardInfo* cardInfo, int32_t excludeDeckIndex);
bool CanDeckCallRecaptureBattle(const proto::UserDeckInfo& srcDeckInfo, const proto::UserDeckInfo& dstDeckInfo);
void CopyDeckRecaptureBattle(const proto::UserDeckInfo& srcDeckInfo, proto::UserDeckInfo& dstDeckInfo);

// Decks that an event lends.
int32_t GetRentalCount(DeckType deck_type);
int32_t GetUsedRentalCount(DeckType deck_type);
bool IsRentalOther(DeckType deck_type, int32_t rentalid); // one of them is that one

// Whether two decks have the same cards: 0, or -1 when only assist cards differ. A tutorial wants every deck saved:
// then it is never 0.
int32_t IsCompareCards(const proto::UserDeckInfo& x, const proto::UserDeckInfo& y);
int32_t IsCompareCards(const cache::UserDeckRecentlyUsed& x, const proto::UserDeckInfo& y);

// 0 when a deck can fight. Otherwise 1: nobody leads it, 2: the fourth member is there, but not all others, 11: one of
// its cards has fought in this raid, 12: this team can't fight any more.
int32_t IsValidDeck(const proto::UserDeckInfo& deck_info);
int32_t IsValidDeckTrinity(const proto::UserDeckInfo& decktrinity_info, int32_t deck_index = -1);
int32_t IsValidEditDecks(); // all that were changed

} // namespace DeckUtility
