/*
 * Reads and changes the line-up of a deck record that the caller owns. Readers take the deck as it
 * is: TeamsAt picks the teams, then Columns or GetRuneUniqIDs flattens them into a list of ids,
 * which most lookups and checks work on. Changes to single places go through SlotAt, which
 * completes the deck and hands out a pointer into it. A card id below 1 counts as an empty place.
 */
#include "data/player/UserDeckInfoEx.h"

#include <algorithm>
#include <span>
#include <utility>

#include "core/collections/ItemAt.h"
#include "records/player/Cards.h"

using namespace UserDeckInfoEx;

namespace {

constexpr size_t trinityTeams = 3;

// The teams that an index means.
std::span<const cache::CardDeckCache> TeamsAt(const proto::UserDeckInfo& deck, int32_t deck_idx) {
  const std::span teams(deck.decks);
  const bool isSingle = IsSingleDeck(deck.deck_type);
  const auto team = isSingle ? 0 : static_cast<size_t>(deck_idx);
  // An index of -1 becomes a huge unsigned number, fails this comparison and so comes to mean all
  // teams. An index past the end does the same: 3 in a deck of three teams gives all three, not
  // none.
  if (team < teams.size()) return teams.subspan(team, 1);
  return isSingle ? teams.first(0) : teams;
}

// A single one; null when the index means none, or several.
const cache::CardDeckCache* TeamAt(const proto::UserDeckInfo& deck, int32_t deck_idx) {
  const auto teams = TeamsAt(deck, deck_idx);
  return teams.size() == 1 ? &teams.front() : nullptr;
}

// To be changed; null when there is no such member.
cache::CardDeckSlot* SlotAt(proto::UserDeckInfo& deck, int32_t member, int32_t deck_idx) {
  // Without this, a team with missing slots could be indexed past its end below. A deck that is
  // already complete isn't resized, so a pointer from an earlier call stays valid; SetCard and
  // SwapPair hold two at once.
  Complete(deck);
  // A change needs one place, so a negative index means the first team here, unlike in TeamsAt.
  const size_t team = IsSingleDeck(deck.deck_type) ? 0 : size_t(std::max(deck_idx, 0));
  const bool isThere = team < deck.decks.size() && member >= 0 && member < memberCount;
  return isThere ? &deck.decks[team].slots[size_t(member)] : nullptr;
}

// So many ids of each member, those of the first column before those of the next.
std::vector<int64_t> Columns(std::span<const cache::CardDeckCache> teams, int32_t columns, auto idOf) {
  std::vector<int64_t> ids;
  ids.reserve(teams.size() * size_t(columns * memberCount));
  for (const cache::CardDeckCache& team : teams) {
    for (int32_t column = 0; column < columns; column++) {
      for (size_t member = 0; member < memberCount; member++) {
        // Missing slots count as 0, so that an index keeps its meaning in incomplete teams. With
        // two columns, index 6 is column 1, member 2 of the first team, and 8 begins the second
        // team.
        ids.push_back(member < team.slots.size() ? idOf(team.slots[member], column) : 0);
      }
    }
  }
  return ids;
}

// The first match wins, so looking for 0 finds the first empty place unless the caller rules it
// out.
int32_t PlaceOf(const std::vector<int64_t>& ids, int64_t id) {
  const auto place = std::ranges::find(ids, id);
  return place != ids.end() ? int32_t(place - ids.begin()) : -1;
}

} // namespace

// Resizing also cuts off whatever exceeds the fixed counts. Only one team is guaranteed: a trinity
// deck that has fewer than three isn't filled up.
void UserDeckInfoEx::Complete(proto::UserDeckInfo& deck_info) {
  if (deck_info.decks.empty()) deck_info.decks.emplace_back();
  for (cache::CardDeckCache& team : deck_info.decks) {
    team.slots.resize(memberCount);
    for (cache::CardDeckSlot& slot : team.slots) {
      slot.assist_card_uniqids.resize(assistCount);
      slot.rune_uniqids.resize(runeCount);
    }
  }
}

proto::UserDeckInfo UserDeckInfoEx::Make(DeckType deck_type, int32_t deckid) {
  proto::UserDeckInfo deck{.deck_type = deck_type, .deckid = static_cast<int16_t>(deckid)};
  // The three teams must exist before Complete, which adds just one to an empty deck.
  if (IsTrinityDeck(deck_type)) deck.decks.resize(trinityTeams);
  Complete(deck);
  return deck;
}

std::shared_ptr<proto::UserDeckInfo> UserDeckInfoEx::Clone(const proto::UserDeckInfo& deck_info) {
  auto clone = std::make_shared<proto::UserDeckInfo>(deck_info);
  clone->select_deck_idx.clear();
  Complete(*clone);
  return clone;
}

std::vector<int64_t> UserDeckInfoEx::GetBattleCardUniqIDs(const proto::UserDeckInfo& deck_info, int32_t deck_idx) {
  return Columns(TeamsAt(deck_info, deck_idx), 1, [](const auto& slot, int32_t) { return slot.battle_card_uniqid; });
}

std::vector<int64_t> UserDeckInfoEx::GetAssistCardUniqIDs(const proto::UserDeckInfo& deck_info, int32_t deck_idx) {
  return Columns(TeamsAt(deck_info, deck_idx), assistCount,
                 [](const auto& slot, int32_t column) { return ItemAt(slot.assist_card_uniqids, column); });
}

std::vector<int64_t> UserDeckInfoEx::GetRuneUniqIDs(const proto::UserDeckInfo& deck_info, int32_t deck_idx) {
  std::vector<int64_t> ids;
  for (const cache::CardDeckCache& team : TeamsAt(deck_info, deck_idx)) {
    for (const cache::CardDeckSlot& slot : team.slots) {
      // Runes go member by member, five in a row, not by columns as the cards do; the two
      // GetEquipRune functions split a place by this order.
      for (int32_t i = 0; i < runeCount; i++) ids.push_back(ItemAt(slot.rune_uniqids, i));
    }
  }
  return ids;
}

int64_t UserDeckInfoEx::GetBattleCardUniqID(const proto::UserDeckInfo& deck_info, int32_t index, int32_t deck_idx) {
  return ItemAt(GetBattleCardUniqIDs(deck_info, deck_idx), index);
}

int64_t UserDeckInfoEx::GetAssistCardUniqID(const proto::UserDeckInfo& deck_info, int32_t index, int32_t deck_idx) {
  return ItemAt(GetAssistCardUniqIDs(deck_info, deck_idx), index);
}

int64_t UserDeckInfoEx::GetCardUniqID(const proto::UserDeckInfo& deck_info, int32_t place) {
  return place < memberCount ? GetBattleCardUniqID(deck_info, place)
                             : GetAssistCardUniqID(deck_info, place - memberCount);
}

std::vector<int64_t> UserDeckInfoEx::GetRuneUniqIdsInCard(const proto::UserDeckInfo& deck_info, int64_t cardUniqId) {
  for (const cache::CardDeckCache& team : deck_info.decks) {
    const auto slot = std::ranges::find(team.slots, cardUniqId, &cache::CardDeckSlot::battle_card_uniqid);
    // Empty places hold 0, so without the test for a positive id, 0 would match an empty member.
    if (cardUniqId > 0 && slot != team.slots.end()) return slot->rune_uniqids;
  }
  return {};
}

std::vector<int64_t> UserDeckInfoEx::GetRuneUniqIdsInDeckSlot(const proto::UserDeckInfo& deck_info, int32_t member) {
  const auto index = static_cast<size_t>(member);
  if (deck_info.decks.empty() || index >= deck_info.decks[0].slots.size()) return {};
  return deck_info.decks[0].slots[index].rune_uniqids;
}

const std::string& UserDeckInfoEx::GetName(const proto::UserDeckInfo& deck_info) {
  return IsRental(deck_info) ? deck_info.rental_decks[0].name : deck_info.name;
}

int32_t UserDeckInfoEx::FindCard(const proto::UserDeckInfo& deck_info, bool is_battle, int64_t uniq_id,
                                 int32_t deck_idx) {
  return PlaceOf(is_battle ? GetBattleCardUniqIDs(deck_info, deck_idx) : GetAssistCardUniqIDs(deck_info, deck_idx),
                 uniq_id);
}

int32_t UserDeckInfoEx::GetEquipRuneSlotIndex(const proto::UserDeckInfo& deck_info, int64_t runeUniqId) {
  const int32_t place = runeUniqId > 0 ? PlaceOf(GetRuneUniqIDs(deck_info, 0), runeUniqId) : -1;
  // Place 13 gives 13 % 5 = 3, the fourth rune of its wearer; GetEquipRuneCardUniqId takes 13 / 5
  // = 2, the third member.
  return place >= 0 ? place % runeCount : -1;
}

int64_t UserDeckInfoEx::GetEquipRuneCardUniqId(const proto::UserDeckInfo& deck_info, int64_t runeUniqId) {
  const int32_t place = runeUniqId > 0 ? PlaceOf(GetRuneUniqIDs(deck_info, 0), runeUniqId) : -1;
  return place >= 0 ? GetBattleCardUniqID(deck_info, place / runeCount, 0) : 0;
}

bool UserDeckInfoEx::IsEquipRune(const proto::UserDeckInfo& deck_info, int64_t runeUniqId) {
  return GetEquipRuneSlotIndex(deck_info, runeUniqId) >= 0;
}

bool UserDeckInfoEx::IsRental(const proto::UserDeckInfo& deck_info) {
  return !deck_info.rental_decks.empty();
}

bool UserDeckInfoEx::IsEmptyTeamMember(const proto::UserDeckInfo& deck_info) {
  const std::vector<int64_t> cards = GetBattleCardUniqIDs(deck_info, 0);
  return std::ranges::none_of(cards, [](int64_t card) { return card > 0; });
}

bool UserDeckInfoEx::IsBlankTop(const proto::UserDeckInfo& deck_info, int32_t deck_idx) {
  return !TeamAt(deck_info, deck_idx) || GetBattleCardUniqID(deck_info, 0, deck_idx) < 1;
}

bool UserDeckInfoEx::IsFullMainMember(const proto::UserDeckInfo& deck_info, int32_t deck_idx) {
  const std::vector<int64_t> cards = GetBattleCardUniqIDs(deck_info, deck_idx);
  // all_of is true for an empty list, so TeamAt keeps a deck without teams from counting as full.
  // Several teams at once give false too.
  return TeamAt(deck_info, deck_idx) && std::ranges::all_of(cards, [](int64_t card) { return card > 0; });
}

bool UserDeckInfoEx::IsFullTeamMember(const proto::UserDeckInfo& deck_info, int32_t deck_idx) {
  const std::vector<int64_t> cards = GetAssistCardUniqIDs(deck_info, deck_idx);
  return IsFullMainMember(deck_info, deck_idx) && std::ranges::all_of(cards, [](int64_t card) { return card > 0; });
}

bool UserDeckInfoEx::IsExistSubMember(const proto::UserDeckInfo& deck_info, int32_t deck_idx) {
  return TeamAt(deck_info, deck_idx) && GetBattleCardUniqID(deck_info, memberCount - 1, deck_idx) > 0;
}

bool UserDeckInfoEx::IsExistEveryTeam(const proto::UserDeckInfo& deck_info) {
  if (IsRental(deck_info)) return true; // lent teams are whole
  const auto isThere = [](const cache::CardDeckSlot& slot) { return slot.battle_card_uniqid > 0; };
  // One battle card is enough for a team to count. A trinity deck with cards in two teams gives 2,
  // less than 3, and fails.
  const auto teams = std::ranges::count_if(
      deck_info.decks, [&](const cache::CardDeckCache& team) { return std::ranges::any_of(team.slots, isThere); });
  return size_t(teams) >= (IsTrinityDeck(deck_info.deck_type) ? trinityTeams : 1);
}

void UserDeckInfoEx::SetBattleCardUniqID(proto::UserDeckInfo& deck_info, int32_t index, int64_t uniqid,
                                         int32_t deck_idx) {
  cache::CardDeckSlot* slot = SlotAt(deck_info, index, deck_idx);
  if (!slot) return;
  // Has to come before the new id is stored. Setting the same card again keeps its runes.
  if (slot->battle_card_uniqid != uniqid) slot->rune_uniqids.assign(runeCount, 0);
  slot->battle_card_uniqid = uniqid;
  if (uniqid < 1) slot->assist_card_uniqids.assign(assistCount, 0);
}

void UserDeckInfoEx::SetAssistCardUniqID(proto::UserDeckInfo& deck_info, int32_t index, int64_t uniqid,
                                         int32_t deck_idx) {
  // Index 6 means member 6 % 4 = 2 and assist place 6 / 4 = 1. Negative ones are refused
  // beforehand, because -4 % 4 is 0 and would pass as the first member.
  cache::CardDeckSlot* slot = index >= 0 ? SlotAt(deck_info, index % memberCount, deck_idx) : nullptr;
  if (!slot || index >= memberCount * assistCount) return;
  slot->assist_card_uniqids[size_t(index / memberCount)] = slot->battle_card_uniqid < 1 ? 0 : uniqid;
}

void UserDeckInfoEx::CopyCards(proto::UserDeckInfo& deck_info, const proto::UserDeckInfo& source) {
  deck_info.decks = source.decks;
  Complete(deck_info);
}

void UserDeckInfoEx::ClearCards(proto::UserDeckInfo& deck_info) {
  // Complete leaves cards in existing slots alone, so the slots must go first. The number of teams
  // stays.
  for (cache::CardDeckCache& team : deck_info.decks) team.slots.clear();
  Complete(deck_info);
}

bool UserDeckInfoEx::SetCard(proto::UserDeckInfo& deck_info, int32_t place, int64_t uniqid) {
  const bool isBattle = place < memberCount;
  const int32_t to = isBattle ? place : place - memberCount;
  const int32_t from = uniqid > 0 ? FindCard(deck_info, isBattle, uniqid) : -1;
  if (from == to) return false;
  if (!isBattle) {
    // The card at the target moves to the former place first; once the target is overwritten, its
    // id would be lost.
    if (from >= 0) SetAssistCardUniqID(deck_info, from, GetAssistCardUniqID(deck_info, to));
    SetAssistCardUniqID(deck_info, to, uniqid);
    return true;
  }
  cache::CardDeckSlot* slot = SlotAt(deck_info, to, 0);
  cache::CardDeckSlot* former = SlotAt(deck_info, from, 0);
  // There is no former slot when the card is new to the team or the place is being emptied,
  // because SlotAt refuses member -1.
  if (!slot || !former) {
    SetBattleCardUniqID(deck_info, to, uniqid);
    return true;
  }
  std::swap(slot->battle_card_uniqid, former->battle_card_uniqid);
  // Runes travel with their card, while assist cards stay with the place. SetBattleCardUniqID
  // would have wiped the runes.
  std::swap(slot->rune_uniqids, former->rune_uniqids);
  // A card that moves from place 2 into an empty place 0 leaves 2 without a battle card, so the
  // assist cards there go.
  if (former->battle_card_uniqid < 1) former->assist_card_uniqids.assign(assistCount, 0);
  return true;
}

void UserDeckInfoEx::SwapPair(proto::UserDeckInfo& deck_info, int32_t src, int32_t dest, int32_t deck_idx) {
  cache::CardDeckSlot* first = SlotAt(deck_info, src, deck_idx);
  cache::CardDeckSlot* second = SlotAt(deck_info, dest, deck_idx);
  if (!first || !second) return;
  std::swap(*first, *second);
  const auto team = static_cast<size_t>(std::max(deck_idx, 0));
  if (team >= deck_info.keeps.size() || deck_info.keeps[team].keep.empty()) return;
  auto& kept = deck_info.keeps[team].keep[0].bprms; // what is left of them goes along
  // SlotAt has already refused negative places, so checking the larger one covers both.
  if (size_t(std::max(src, dest)) < kept.size()) std::swap(kept[size_t(src)], kept[size_t(dest)]);
}
