/*
 * Turns the numbered fields of a legion's record into tables of member pointers, so that pairs and
 * places can be reached by index. Most questions go in two steps: a place gives a pair through the
 * order, and the pair gives its cards and health. Reads stop at the count for the legion's type,
 * while writes reach the whole table. Nothing is kept here between calls; all state is in the
 * record that the caller passes.
 */
#include "game/decks/UserLegionInfoEx.h"

#include <algorithm>
#include <array>
#include <utility>

#include "cards/CardManager.h"
#include "game/decks/DeckMembers.h"
#include "records/data/Story.h"

using proto::UserLegionInfo;
using namespace UserLegionInfoEx;

namespace {

// The record names each pair and each place apart.
#define NUMBERED(NAME)                                                                                            \
  &UserLegionInfo::NAME##1, &UserLegionInfo::NAME##2, &UserLegionInfo::NAME##3, &UserLegionInfo::NAME##4,         \
      &UserLegionInfo::NAME##5, &UserLegionInfo::NAME##6, &UserLegionInfo::NAME##7, &UserLegionInfo::NAME##8,     \
      &UserLegionInfo::NAME##9, &UserLegionInfo::NAME##10, &UserLegionInfo::NAME##11, &UserLegionInfo::NAME##12,  \
      &UserLegionInfo::NAME##13, &UserLegionInfo::NAME##14, &UserLegionInfo::NAME##15, &UserLegionInfo::NAME##16, \
      &UserLegionInfo::NAME##17, &UserLegionInfo::NAME##18, &UserLegionInfo::NAME##19, &UserLegionInfo::NAME##20, \
      &UserLegionInfo::NAME##21, &UserLegionInfo::NAME##22, &UserLegionInfo::NAME##23, &UserLegionInfo::NAME##24, \
      &UserLegionInfo::NAME##25
constexpr std::array battleCards{NUMBERED(legion_pair_battle_card_uniqid)};
constexpr std::array assistCards{NUMBERED(legion_pair_assist_card_uniqid)};
constexpr std::array healths{NUMBERED(legion_pair_hp)};
constexpr std::array order{NUMBERED(order_pair_idx),          &UserLegionInfo::order_pair_idx26,
                           &UserLegionInfo::order_pair_idx27, &UserLegionInfo::order_pair_idx28,
                           &UserLegionInfo::order_pair_idx29, &UserLegionInfo::order_pair_idx30};
#undef NUMBERED

// Both also serve as an index: place 3 is the substitute's, and place 4 is the first of those who
// wait.
constexpr int32_t mainMembers = 3, team = 4;

// Both ends are left out, so a legion of type None has the full 25 pairs and 30 places.
bool IsShort(const UserLegionInfo& legion) {
  return legion.legion_type > LegionType::None && legion.legion_type < LegionType::SizeofLegionType;
}

// A negative index becomes a huge size_t and fails the check, so the -1 of a free place can be
// passed straight on as a pair. The count must not be greater than the table.
template <class Fields>
auto Get(const UserLegionInfo& legion, const Fields& fields, int32_t index, size_t count, int32_t otherwise) {
  using Value = std::remove_cvref_t<decltype(legion.*fields[0])>;
  return size_t(index) < count ? legion.*fields[size_t(index)] : Value(otherwise);
}

// An index outside the table changes nothing. The limit is the whole table and not the legion's
// type: place 20 of a short legion can be written, but reads as -1.
template <class Fields>
void Set(UserLegionInfo& legion, const Fields& fields, int32_t index, auto value) {
  using Value = std::remove_cvref_t<decltype(legion.*fields[0])>;
  if (size_t(index) < fields.size()) legion.*fields[size_t(index)] = Value(value);
}

// Covers both kinds of free place: a pair of -1 reads as card 0, just like a pair without a battle
// card.
bool IsFilled(const UserLegionInfo& legion, int32_t place) {
  return GetBattleCardUniqID(legion, GetOrderIndex(legion, place)) > 0;
}

// The health of an empty pair may be 0 too, so the place must be filled before its 0 means a
// defeat.
bool IsDefeated(const UserLegionInfo& legion, int32_t place) {
  return IsFilled(legion, place) && GetHp(legion, GetOrderIndex(legion, place)) == 0;
}

// Whether all places from one up to another are filled.
bool AreFilled(const UserLegionInfo& legion, int32_t from, int32_t to) {
  while (from < to && IsFilled(legion, from)) from++;
  return from == to;
}

// Callers check the indices. Health stays behind, so whoever moves a pair for good must move that
// as well.
void ExchangePairs(UserLegionInfo& legion, int32_t a, int32_t b) {
  std::swap(legion.*battleCards[size_t(a)], legion.*battleCards[size_t(b)]);
  std::swap(legion.*assistCards[size_t(a)], legion.*assistCards[size_t(b)]);
}

} // namespace

size_t UserLegionInfoEx::PairCount(const UserLegionInfo& legion_info) {
  return IsShort(legion_info) ? 15 : allPairs;
}
size_t UserLegionInfoEx::PlaceCount(const UserLegionInfo& legion_info) {
  return IsShort(legion_info) ? 15 : allPlaces;
}

// Pairs

int64_t UserLegionInfoEx::GetBattleCardUniqID(const UserLegionInfo& legion_info, int32_t pair) {
  return Get(legion_info, battleCards, pair, PairCount(legion_info), 0);
}
int64_t UserLegionInfoEx::GetAssistCardUniqID(const UserLegionInfo& legion_info, int32_t pair) {
  return Get(legion_info, assistCards, pair, PairCount(legion_info), 0);
}
// A pair out of range gives -1 like a fresh one, so this alone doesn't tell whether anybody is
// there.
int32_t UserLegionInfoEx::GetHp(const UserLegionInfo& legion_info, int32_t pair) {
  return Get(legion_info, healths, pair, PairCount(legion_info), -1);
}

void UserLegionInfoEx::SetBattleCardUniqID(UserLegionInfo& legion_info, int32_t pair, int64_t uniqid) {
  Set(legion_info, battleCards, pair, uniqid);
  // An assist card can't stay without its battle card, so emptying the pair takes both.
  if (uniqid < 1) Set(legion_info, assistCards, pair, 0);
}
void UserLegionInfoEx::SetAssistCardUniqID(UserLegionInfo& legion_info, int32_t pair, int64_t uniqid) {
  // Looks through all 25 pairs, as Set does. The battle card has to be set first, or the assist
  // card is dropped and 0 is written.
  const bool hasBattleCard = Get(legion_info, battleCards, pair, allPairs, 0) > 0;
  Set(legion_info, assistCards, pair, hasBattleCard ? uniqid : 0);
}
void UserLegionInfoEx::SetHp(UserLegionInfo& legion_info, int32_t pair, int32_t hp) {
  Set(legion_info, healths, pair, hp);
}

int32_t UserLegionInfoEx::GetTotalPair(const UserLegionInfo& legion_info, int32_t pair) {
  DeckMemberCards cards;
  const CardManager& manager = *CardManager::instance();
  manager.GetCard(GetBattleCardUniqID(legion_info, pair), cards.battle);
  manager.GetCard(GetAssistCardUniqID(legion_info, pair), cards.assists[0]);
  // Without a battle card the pair is worth 0, even if its assist card was found.
  return cards.battle ? cards.Power() : 0;
}
// Goes by pairs 0 to 3 and not by places, so a changed order doesn't change the sum.
int32_t UserLegionInfoEx::GetTotalBattleMember(const UserLegionInfo& legion_info) {
  int32_t power = 0;
  for (int32_t pair = 0; pair < team; pair++) power += GetTotalPair(legion_info, pair);
  return power;
}
int32_t UserLegionInfoEx::GetTotal(const UserLegionInfo& legion_info) {
  int32_t power = 0;
  for (size_t pair = 0; pair < PairCount(legion_info); pair++) power += GetTotalPair(legion_info, int32_t(pair));
  return power;
}

// The order

int32_t UserLegionInfoEx::GetOrderIndex(const UserLegionInfo& legion_info, int32_t place) {
  return Get(legion_info, order, place, PlaceCount(legion_info), -1);
}
void UserLegionInfoEx::SetOrderIndex(UserLegionInfo& legion_info, int32_t place, int32_t pair) {
  Set(legion_info, order, place, pair);
}

// Goes through the order: a card whose pair stands at no place isn't found. Ids below 1 are turned
// away at once, since empty pairs read as 0 and the first free place would match.
int32_t UserLegionInfoEx::FindCard(const UserLegionInfo& legion_info, bool is_battle, int64_t uniq_id) {
  for (int32_t place = 0; uniq_id > 0 && place < int32_t(PlaceCount(legion_info)); place++) {
    const int32_t pair = GetOrderIndex(legion_info, place);
    if (uniq_id == (is_battle ? GetBattleCardUniqID(legion_info, pair) : GetAssistCardUniqID(legion_info, pair))) {
      return place;
    }
  }
  return -1;
}

bool UserLegionInfoEx::IsBlankTop(const UserLegionInfo& legion_info) {
  return !IsFilled(legion_info, 0);
}
bool UserLegionInfoEx::IsEmptyFullMember(const UserLegionInfo& legion_info) {
  int32_t place = 0;
  while (place < int32_t(PlaceCount(legion_info)) && !IsFilled(legion_info, place)) place++;
  return place == int32_t(PlaceCount(legion_info));
}
bool UserLegionInfoEx::IsFullMainMember(const UserLegionInfo& legion_info) {
  return AreFilled(legion_info, 0, mainMembers);
}
bool UserLegionInfoEx::IsFullTeamMember(const UserLegionInfo& legion_info) {
  return AreFilled(legion_info, 0, team);
}
bool UserLegionInfoEx::IsExistSubMember(const UserLegionInfo& legion_info) {
  return IsFilled(legion_info, mainMembers);
}
// Starts at place 4, right behind the substitute.
bool UserLegionInfoEx::IsExistAheadMember(const UserLegionInfo& legion_info) {
  for (int32_t place = team; place < int32_t(PlaceCount(legion_info)); place++) {
    if (IsFilled(legion_info, place)) return true;
  }
  return false;
}
// Goes by pairs, whatever the order. Cards that the manager doesn't find are passed over, so a
// legion without any counts as dead; a fresh pair, at -1, counts as alive.
bool UserLegionInfoEx::IsAllDead(const UserLegionInfo& legion_info) {
  for (int32_t pair = 0; pair < int32_t(PairCount(legion_info)); pair++) {
    std::shared_ptr<BattleCardInfo> card;
    const bool isOwned = CardManager::instance()->GetCard(GetBattleCardUniqID(legion_info, pair), card);
    if (isOwned && GetHp(legion_info, pair) != 0) return false;
  }
  return true;
}

// Changes

void UserLegionInfoEx::Clear(UserLegionInfo& legion_info) {
  legion_info = {};
  // The reset may leave 0 there, which would mean defeated.
  for (const auto& health : healths) legion_info.*health = -1;
  // Places 25 to 29 get pairs that don't exist; these read as having no card, so the places are
  // free.
  for (int32_t place = 0; place < int32_t(allPlaces); place++) SetOrderIndex(legion_info, place, place);
}

void UserLegionInfoEx::SwapPair(UserLegionInfo& legion_info, int32_t src, int32_t dest, bool is_challenge) {
  // Places are exchanged in a challenge and pairs before it, so the limit is 30 or 25. An index
  // outside it, also a negative one, leaves the legion as it is.
  const size_t count = is_challenge ? allPlaces : allPairs;
  if (size_t(src) >= count || size_t(dest) >= count) return;
  if (is_challenge) {
    std::swap(legion_info.*order[size_t(src)], legion_info.*order[size_t(dest)]);
  } else {
    ExchangePairs(legion_info, src, dest);
  }
}

// Free places stay where they are. Of the defeated, those come first who waited behind the others.
bool UserLegionInfoEx::Sort(UserLegionInfo& legion_info) {
  std::vector<int32_t> places, living, defeated, defeatedInTeam;
  for (int32_t place = 0; place < int32_t(PlaceCount(legion_info)); place++) {
    if (!IsFilled(legion_info, place)) continue;
    places.push_back(place);
    // Three groups, each in the order of the places. With pairs 0 to 5 at places 0 to 5, and 1 and
    // 4 defeated, they are 0 2 3 5, then 4, then 1, and the new order is 0 2 3 5 4 1.
    auto& pairs = !IsDefeated(legion_info, place) ? living : place < team ? defeatedInTeam : defeated;
    pairs.push_back(GetOrderIndex(legion_info, place));
  }
  const auto isDefeated = [&](int32_t place) { return IsDefeated(legion_info, place); };
  // Nothing has been written up to here, so a legion that is already in order stays untouched.
  if (std::ranges::is_partitioned(places, std::not_fn(isDefeated))) return false;
  std::vector<int32_t>& sorted = living;
  for (const auto& pairs : {defeated, defeatedInTeam}) sorted.insert(sorted.end(), pairs.begin(), pairs.end());
  // Each filled place gave one entry to places and one to a group, so both lists are equally long
  // and no pair is lost or doubled.
  for (size_t i = 0; i < places.size(); i++) SetOrderIndex(legion_info, places[i], sorted[i]);
  return true;
}

bool UserLegionInfoEx::StuffUpAhead(UserLegionInfo& legion_info) {
  const auto count = int32_t(PairCount(legion_info));
  bool isChanged = false;
  // The pairs from 4 up to free are filled, and those from free up to pair are empty. Cards at
  // pairs 4, 6 and 9 end at 4, 5 and 6.
  for (int32_t pair = team, free = team; pair < count; pair++) {
    if (GetBattleCardUniqID(legion_info, pair) < 1) continue;
    if (pair != free) {
      ExchangePairs(legion_info, pair, free);
      // The exchange leaves health behind, so it is moved by hand. The emptied pair gets 0, which
      // doesn't count as a defeat without a card.
      SetHp(legion_info, free, GetHp(legion_info, pair));
      SetHp(legion_info, pair, 0);
      isChanged = true;
    }
    free++;
  }
  // Each place gets the pair of its own number, or -1, so an order made by Sort or SwapPair is
  // lost, even when no gap was closed.
  for (int32_t pair = 0; pair < count; pair++) {
    SetOrderIndex(legion_info, pair, GetBattleCardUniqID(legion_info, pair) > 0 ? pair : -1);
  }
  return isChanged;
}
