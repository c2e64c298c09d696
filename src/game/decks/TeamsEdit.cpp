/*
 * Lets a player rearrange three-team decks and legions on an object of their own, apart from what
 * the server has. The base class holds the rules for placing, swapping and picking, and reaches
 * the cards through virtual methods that the two kinds of team implement. An edit goes through
 * SetCard or SelectPair, which mark it as changed; then Check tells whether the teams can fight.
 * Trinity decks can be sent, split into single teams and joined again, while a legion is only held
 * and checked here.
 */
#include "game/decks/TeamsEdit.h"

#include <utility>

#include "cards/CardManager.h"
#include "data/tables/TextTables.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/UserDeckCards.h"
#include "game/decks/UserLegionInfoEx.h"
#include "records/player/Cards.h"

// An id below 1 is never looked for, so it goes straight to the last Set and empties the place.
void TeamsEdit::SetCard(bool is_battle, int32_t place, int64_t unique_id) {
  const int32_t from = unique_id > 0 ? Find(is_battle, unique_id) : -1;
  if (from == place) return;
  isEdit_ = true;
  if (is_battle && from >= 0) return Swap(from, place, false);
  // An assist card that is worn already trades places. With A at 0 and B at 2, putting A at 2
  // first writes B to 0, then A to 2. The other order would overwrite B before it is read.
  if (from >= 0) Set(false, from, UniqueIdAt(false, place));
  Set(is_battle, place, unique_id);
}

// Cards that can't be found, and those in the team already, may go anywhere. For others the first
// member with the same cardId decides: they may only replace that one.
bool TeamsEdit::IsCanSelect(int64_t unique_id, int32_t place) const {
  std::shared_ptr<BattleCardInfo> card, other;
  if (!CardManager::instance()->GetCard(unique_id, card) || Find(true, unique_id) >= 0) return true;
  for (int32_t i = 0; i < comparedPlaces(); i++) {
    const bool isOwned = CardManager::instance()->GetCard(UniqueIdAt(true, i), other);
    if (isOwned && other->cardId() == card->cardId()) return i == place;
  }
  return true;
}

bool TeamsEdit::SelectPair(int32_t place) {
  // The pick is cleared before anything can fail, so only a first pick leaves one behind. Picking
  // the same place twice just drops it and still returns true.
  const int32_t first = std::exchange(selectPair_, -1);
  if (UniqueIdAt(true, place) < 1 || HpAt(place) == 0) return false;
  if (first < 0) {
    selectPair_ = place;
  } else if (first != place) {
    Swap(first, place, true);
    isEdit_ = true;
  }
  return true;
}

// Decks of three teams

TrinityDeckEdit::TrinityDeckEdit(DeckType type) {
  // A trinity deck has the id 1 in its type. The player's changes go to a clone, and the resize
  // makes sure that all three teams can be indexed, which GetTeams and Join rely on.
  const auto stored = DeckUtility::GetDeckInfo(type, 1);
  deck_ = UserDeckInfoEx::Clone(stored ? *stored : UserDeckInfoEx::Make(type, 1));
  if (!stored) deck_->name = GetName(0);
  deck_->decks.resize(teamCount);
  UserDeckInfoEx::Complete(*deck_);
  UserDeckInfoEx::RemoveDisassemblyRunes(*deck_);
}

std::vector<DeckManager::Deck> TrinityDeckEdit::GetTeams(DeckType type) {
  const TrinityDeckEdit all(type);
  std::vector<DeckManager::Deck> teams;
  for (size_t i = 0; i < teamCount; i++) {
    const auto& team = teams.emplace_back(std::make_shared<proto::UserDeckInfo>(*all.deck_));
    team->name = GetName(int32_t(i));
    team->decks = {all.deck_->decks[i]};
    // The copy brought the keeps of all teams along. Each single deck gets just its own, at index
    // 0, where code for one team looks for it.
    team->keeps.clear();
    if (i < all.deck_->keeps.size()) team->keeps = {all.deck_->keeps[i]};
  }
  return teams;
}

proto::UserDeckInfo TrinityDeckEdit::Join(DeckType type, const std::vector<DeckManager::Deck>& teams, int32_t chosen) {
  proto::UserDeckInfo deck = *TrinityDeckEdit(type).deck_;
  // The rest of the deck stays as stored, and so do teams beyond the end of the list. A team
  // without any cards entry makes at() throw.
  for (size_t i = 0; i < std::min(teamCount, teams.size()); i++) deck.decks[i] = teams[i]->decks.at(0);
  if (type == DeckType::EventGuildBattleRaid) deck.select_deck_idx = {static_cast<int8_t>(chosen)};
  return deck;
}

std::string TrinityDeckEdit::GetName(int32_t team) {
  // A negative team turns into a huge size_t and gives an empty name too. The texts count from 1,
  // so team 0 reads number 1.
  return size_t(team) < teamCount ? Words("arena_trinity", team + 1) : "";
}

int64_t TrinityDeckEdit::UniqueIdAt(bool is_battle, int32_t place) const {
  return is_battle ? UserDeckInfoEx::GetBattleCardUniqID(*deck_, place, team)
                   : UserDeckInfoEx::GetAssistCardUniqID(*deck_, place, team);
}
int32_t TrinityDeckEdit::Find(bool is_battle, int64_t unique_id) const {
  return UserDeckInfoEx::FindCard(*deck_, is_battle, unique_id, team);
}
void TrinityDeckEdit::Set(bool is_battle, int32_t place, int64_t unique_id) {
  if (is_battle) return UserDeckInfoEx::SetBattleCardUniqID(*deck_, place, unique_id, team);
  UserDeckInfoEx::SetAssistCardUniqID(*deck_, place, unique_id, team);
}
int32_t TrinityDeckEdit::HpAt(int32_t place) const {
  return UserDeckInfoEx::GetHp(*deck_, place, team);
}
void TrinityDeckEdit::Swap(int32_t a, int32_t b, bool /*isPicked*/) {
  UserDeckInfoEx::SwapPair(*deck_, a, b, team);
}

int32_t TrinityDeckEdit::Check() const {
  return DeckUtility::IsValidDeckTrinity(*deck_);
}

void TrinityDeckEdit::Send(const DeckManager::Done& success, const Refused& warning) const {
  if (!isEdit()) return success();
  // The chosen team is written to a copy, so that the edited deck doesn't change by being sent.
  // Without edits success is called at once, and nothing is sent.
  proto::UserDeckInfo deck = *deck_;
  if (deck.deck_type == DeckType::EventGuildBattleRaid) deck.select_deck_idx = {static_cast<int8_t>(team)};
  DeckManager::SendUpdateDeckDirect(deck, success, warning);
}

// Legions

LegionEdit::LegionEdit(LegionType type) {
  UserLegionInfoEx::Clear(legion);
  legion.legion_type = type;
}

int64_t LegionEdit::UniqueIdAt(bool is_battle, int32_t place) const {
  // A place is a position in the fighting order, and the cards are stored by pair. GetOrderIndex
  // leads from one to the other, here as in Set and HpAt.
  const int32_t pair = UserLegionInfoEx::GetOrderIndex(legion, place);
  return is_battle ? UserLegionInfoEx::GetBattleCardUniqID(legion, pair)
                   : UserLegionInfoEx::GetAssistCardUniqID(legion, pair);
}
int32_t LegionEdit::Find(bool is_battle, int64_t unique_id) const {
  return UserLegionInfoEx::FindCard(legion, is_battle, unique_id);
}
void LegionEdit::Set(bool is_battle, int32_t place, int64_t unique_id) {
  const int32_t pair = UserLegionInfoEx::GetOrderIndex(legion, place);
  if (is_battle) return UserLegionInfoEx::SetBattleCardUniqID(legion, pair, unique_id);
  UserLegionInfoEx::SetAssistCardUniqID(legion, pair, unique_id);
}
int32_t LegionEdit::HpAt(int32_t place) const {
  return UserLegionInfoEx::GetHp(legion, UserLegionInfoEx::GetOrderIndex(legion, place));
}
void LegionEdit::Swap(int32_t a, int32_t b, bool isPicked) {
  // In a challenge, picked places go in as they are, since the order changes and not the pairs.
  // Otherwise both are turned into pairs first, also when SetCard swaps.
  if (isPicked && isChallenge) return UserLegionInfoEx::SwapPair(legion, a, b, true);
  UserLegionInfoEx::SwapPair(legion, UserLegionInfoEx::GetOrderIndex(legion, a),
                             UserLegionInfoEx::GetOrderIndex(legion, b), false);
}

int32_t LegionEdit::Check() const {
  using namespace UserLegionInfoEx;
  if (IsBlankTop(legion)) return 1;
  // Later members may only be there when those before them are complete: the main ones before the
  // sub members, and the whole team before those ahead.
  const bool hasGap = (IsExistSubMember(legion) && !IsFullMainMember(legion)) ||
                      (IsExistAheadMember(legion) && !IsFullTeamMember(legion));
  return hasGap ? 2 : 0;
}
