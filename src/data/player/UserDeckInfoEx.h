#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "records/enums/Cards.h"

namespace proto {
struct UserDeckInfo;
}

// The record of one deck: what is in it, and changes of it. A deck has four members: a battle card each, with two
// assist cards and five runes. Decks of some types hold three teams of four; then deck_idx says which, and -1 means all
// of them. All other decks answer for their only team, whatever deck_idx is.
//
// Assist cards are counted from 0 to 7: the first ones of the members, then the second ones. The places of a team go
// from 0 to 11: its battle cards, then its assist cards.
namespace UserDeckInfoEx {

inline constexpr int32_t memberCount = 4, assistCount = 2, runeCount = 5;

constexpr bool IsTrinityDeck(DeckType deck_type) { // three teams in one
  return deck_type == DeckType::EventGuildBattleRaid || deck_type == DeckType::ArenaTrinityDefence ||
         deck_type == DeckType::ArenaTrinityAttack;
}
constexpr bool IsSingleDeck(DeckType deck_type) {
  return deck_type != DeckType::None && deck_type <= DeckType::EventLimitedPvpDefence && !IsTrinityDeck(deck_type);
}

// Gives it all its places, as everything here wants it: whoever takes a deck from outside calls this first.
void Complete(proto::UserDeckInfo& deck_info);
// Nothing is in it yet.
proto::UserDeckInfo Make(DeckType deck_type, int32_t deckid);
// To be edited or sent.
std::shared_ptr<proto::UserDeckInfo> Clone(const proto::UserDeckInfo& deck_info);

// What is where; 0 for an empty place, and for one that there isn't.

std::vector<int64_t> GetBattleCardUniqIDs(const proto::UserDeckInfo& deck_info, int32_t deck_idx = -1);
std::vector<int64_t> GetAssistCardUniqIDs(const proto::UserDeckInfo& deck_info, int32_t deck_idx = -1);
std::vector<int64_t> GetRuneUniqIDs(const proto::UserDeckInfo& deck_info, int32_t deck_idx = -1);
int64_t GetBattleCardUniqID(const proto::UserDeckInfo& deck_info, int32_t index, int32_t deck_idx = -1);
int64_t GetAssistCardUniqID(const proto::UserDeckInfo& deck_info, int32_t index, int32_t deck_idx = -1);
int64_t GetCardUniqID(const proto::UserDeckInfo& deck_info, int32_t place);
// The runes of a member; none where there is no such member.
std::vector<int64_t> GetRuneUniqIdsInCard(const proto::UserDeckInfo& deck_info, int64_t cardUniqId);
std::vector<int64_t> GetRuneUniqIdsInDeckSlot(const proto::UserDeckInfo& deck_info, int32_t member);
// That of a lent deck is its own.
const std::string& GetName(const proto::UserDeckInfo& deck_info);

// Where something is, or -1.
int32_t FindCard(const proto::UserDeckInfo& deck_info, bool is_battle, int64_t uniq_id, int32_t deck_idx = -1);
int32_t GetEquipRuneSlotIndex(const proto::UserDeckInfo& deck_info, int64_t runeUniqId);
int64_t GetEquipRuneCardUniqId(const proto::UserDeckInfo& deck_info, int64_t runeUniqId); // who wears it; 0 for nobody
bool IsEquipRune(const proto::UserDeckInfo& deck_info, int64_t runeUniqId);

// How it is filled

bool IsRental(const proto::UserDeckInfo& deck_info);          // lent by an event, with cards that aren't the player's
bool IsEmptyTeamMember(const proto::UserDeckInfo& deck_info); // no battle card
bool IsBlankTop(const proto::UserDeckInfo& deck_info, int32_t deck_idx = -1); // nobody leads it
bool IsFullMainMember(const proto::UserDeckInfo& deck_info, int32_t deck_idx = -1);
bool IsFullTeamMember(const proto::UserDeckInfo& deck_info, int32_t deck_idx = -1); // with all assist cards
bool IsExistSubMember(const proto::UserDeckInfo& deck_info, int32_t deck_idx = -1); // the fourth one
bool IsExistEveryTeam(const proto::UserDeckInfo& deck_info); // somebody stands in each of its teams

// Changes. An assist card needs a battle card, and a battle card new in its place wears no runes yet.

void SetBattleCardUniqID(proto::UserDeckInfo& deck_info, int32_t index, int64_t uniqid, int32_t deck_idx = -1);
void SetAssistCardUniqID(proto::UserDeckInfo& deck_info, int32_t index, int64_t uniqid, int32_t deck_idx = -1);
// The whole line-up of another deck, runes included.
void CopyCards(proto::UserDeckInfo& deck_info, const proto::UserDeckInfo& source);
void ClearCards(proto::UserDeckInfo& deck_info);
// Puts a card into a place of the team; 0 empties it. A card that is elsewhere in the team changes places with the one
// that was there, and both keep their runes. False when it is there already.
bool SetCard(proto::UserDeckInfo& deck_info, int32_t place, int64_t uniqid);
void SwapPair(proto::UserDeckInfo& deck_info, int32_t src, int32_t dest, int32_t deck_idx = -1);

} // namespace UserDeckInfoEx
