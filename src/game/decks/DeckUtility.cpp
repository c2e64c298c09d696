/*
 * Answers questions about decks for code that doesn't hold the DeckManager itself. Lookups by type
 * and id go to the stored records, while those with Edit in their name go to the manager's copies.
 * Where no group is given, the one being edited is meant, so results depend on the manager's
 * state. The rest compares decks, checks whether they can be used, and keeps a card from serving
 * in two RecaptureBattle decks.
 */
#include "game/decks/DeckUtility.h"

#include <algorithm>

#include "cards/CardManager.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "engine/describe/Json.h"
#include "game/decks/DeckManager.h"
#include "game/decks/UserDeckCards.h"
#include "game/tutorials/TutorialManager.h"
#include "records/player/Cards.h"

namespace {

// The instance is used unchecked, so the manager has to exist. GetDeckInfo without arguments tests
// that beforehand.
const DeckManager& Decks() {
  return *DeckManager::instance();
}

// Before a page has chosen a type, the usual decks are meant.
DeckType TypeOnScreen() {
  return Decks().deckType() == DeckType::None ? DeckType::Common : Decks().deckType();
}

int32_t CountDecks(DeckType deck_type, auto fits) {
  int32_t count = 0;
  for (int32_t i = 0; i < DeckManager::GetDeckLength(deck_type); i++) {
    const auto deck = DeckUtility::GetDeckInfo(deck_type, DeckUtility::ConvDeckIndex2DeckID(deck_type, i));
    // Adds 1 or 0. Decks without a record are skipped before `fits` would read them.
    count += deck && fits(*deck);
  }
  return count;
}

// 1 for another battle card, -1 for another assist card. Of lists of different lengths the missing ones count as empty.
int32_t Compare(const proto::UserDeckInfo& x, const proto::UserDeckInfo& y) {
  // Takes copies, since both are padded with 0 to the same length: 5 and 5, 0 count as equal.
  const auto differ = [](std::vector<int64_t> left, std::vector<int64_t> right) {
    const size_t length = std::max(left.size(), right.size());
    left.resize(length);
    right.resize(length);
    return left != right;
  };
  if (differ(UserDeckInfoEx::GetBattleCardUniqIDs(x), UserDeckInfoEx::GetBattleCardUniqIDs(y))) return 1;
  if (differ(UserDeckInfoEx::GetAssistCardUniqIDs(x), UserDeckInfoEx::GetAssistCardUniqIDs(y))) return -1;
  // During the tutorial even equal decks give 1, as if a battle card differed.
  return TutorialManager::isValid() && TutorialManager::instance()->isPlayTutorial() ? 1 : 0;
}

int32_t CheckTeam(const proto::UserDeckInfo& deck, int32_t deck_idx) {
  // A blank top is reported first, as 1, even if there is a gap as well.
  if (UserDeckInfoEx::IsBlankTop(deck, deck_idx)) return 1;
  // A gap means that there are sub members while the main ones aren't complete.
  const bool hasGap =
      UserDeckInfoEx::IsExistSubMember(deck, deck_idx) && !UserDeckInfoEx::IsFullMainMember(deck, deck_idx);
  return hasGap ? 2 : 0;
}

} // namespace

// Fills in the group that is being edited at the time of the call, so the same index gives another
// id after the group has changed.
int16_t DeckUtility::ConvDeckIndex2DeckID(DeckType deck_type, int32_t deck_index) {
  return ConvDeckIndex2DeckID(deck_type, deck_index, Decks().editDeckGroupIndex());
}

int32_t DeckUtility::GetDeckTypeSelectDeckID(DeckType deck_type) {
  const auto type = DiffResultDataManagerGen::Current().user_deck_type().Find(deck_type);
  // -1 means that nothing is stored for the type; DeckManager::InitDeck tests for that with chosen
  // > 0.
  return type ? type->select_deckid : -1;
}
int32_t DeckUtility::GetDeckTypeSelectDeckID() {
  return GetDeckTypeSelectDeckID(Decks().deckType());
}
int32_t DeckUtility::GetDeckTypeSelectDeckIndex(DeckType deck_type) {
  return ConvDeckID2DeckIndex(GetDeckTypeSelectDeckID(deck_type));
}

// Records

std::shared_ptr<proto::UserDeckInfo> DeckUtility::GetDeckInfo(DeckType deck_type, int32_t deck_id) {
  return DiffResultDataManagerGen::Current().user_deck().Find(deck_type, deck_id);
}
std::shared_ptr<proto::UserDeckInfo> DeckUtility::GetDeckInfo() {
  return DeckManager::isValid() ? GetDeckInfo(TypeOnScreen(), Decks().selectDeckID()) : nullptr;
}
std::shared_ptr<proto::UserDeckInfo> DeckUtility::GetDeckInfoFromIndex(int32_t deck_index) {
  // Uses the manager's type as it is. Unlike GetDeckInfo without arguments, it doesn't take None
  // for Common.
  return GetDeckInfo(Decks().deckType(), ConvDeckIndex2DeckID(Decks().deckType(), deck_index));
}
std::shared_ptr<proto::UserDeckInfo> DeckUtility::GetEditDeckInfo() {
  return GetEditDeckInfo(Decks().editDeckIndex());
}
// Hands out the copy itself, not what is being tried out. Whoever changes it directly also has to
// call SetEditFlag, or the change isn't sent.
std::shared_ptr<proto::UserDeckInfo> DeckUtility::GetEditDeckInfo(int32_t deck_index) {
  return Decks().GetEditDeckInfo(deck_index);
}
int32_t DeckUtility::GetDeckLength() {
  return DeckManager::GetDeckLength(Decks().deckType());
}
int32_t DeckUtility::GetEditDeckLength() {
  return Decks().GetEditDeckLength();
}

std::string DeckUtility::GetEditDeckName() {
  const auto deck = GetEditDeckInfo();
  return deck ? UserDeckInfoEx::GetName(*deck) : "";
}
void DeckUtility::SetEditDeckName(const std::string& name) {
  DeckManager::instance()->SetEditDeckName(Decks().editDeckIndex(), name);
}
bool DeckUtility::IsEdit() {
  return Decks().IsEdit();
}

// Cards in use

bool DeckUtility::IsUseDeck(bool is_battle, int64_t uniq_id, int32_t deck_index) {
  return Decks().IsUseDeck(is_battle, uniq_id, deck_index);
}
bool DeckUtility::IsEditUseDeck(bool is_battle, int64_t uniq_id, bool is_all) {
  return IndexOfEditUseDeck(is_battle, uniq_id, is_all) >= 0;
}
int32_t DeckUtility::IndexOfEditUseDeck(bool is_battle, int64_t uniq_id, bool is_all) {
  // -1 makes the manager search all copies instead of the edited one.
  return Decks().IndexOfEditUseDeck(is_battle, uniq_id, is_all ? -1 : Decks().editDeckIndex());
}
bool DeckUtility::IsCanSelect(int64_t uniq_id) {
  return Decks().IsCanSelect(uniq_id);
}

bool DeckUtility::IsCanSelectRecaptureBattle(bool is_battle, int64_t uniq_id) {
  // In these types a card serves in one deck or team only; for all others the answer is true
  // without a search.
  const bool servesOnce = Decks().deckType() == DeckType::RecaptureBattle || IsTrinityDeck(Decks().deckType());
  return !servesOnce || !Decks().IsUseOtherDeck(is_battle, uniq_id);
}

int32_t DeckUtility::GetUseDeckIndex(DeckType deck_type, bool is_battle, int64_t uniq_id) {
  // Searches stored decks, so unsaved changes don't count. The result is the index of the deck,
  // unlike IndexOfEditUseDeck, which gives the card's place.
  for (int32_t i = 0; uniq_id > 0 && i < DeckManager::GetDeckLength(deck_type); i++) {
    const auto deck = GetDeckInfo(deck_type, ConvDeckIndex2DeckID(deck_type, i));
    if (deck && UserDeckInfoEx::FindCard(*deck, is_battle, uniq_id) >= 0) return i;
  }
  return -1;
}

int32_t DeckUtility::GetUsedTeamIndexRecaptureBattle(const ICardInfo* cardInfo, int32_t excludeDeckIndex) {
  if (!cardInfo) return -1;
  const int32_t index =
      GetUseDeckIndex(DeckType::RecaptureBattle, CardInfoEx::IsBattle(*cardInfo), cardInfo->uniqueId());
  // A card in the excluded deck counts as free: found in deck 2, it gives -1 if 2 is excluded and
  // 2 if 0 is.
  return index == excludeDeckIndex ? -1 : index;
}

bool DeckUtility::CanDeckCallRecaptureBattle(const proto::UserDeckInfo& srcDeckInfo,
                                             const proto::UserDeckInfo& dstDeckInfo) {
  const int32_t own = ConvDeckID2DeckIndex(dstDeckInfo.deckid);
  // One free battle card is enough to make the copy worthwhile; assist cards aren't asked.
  return std::ranges::any_of(UserDeckInfoEx::GetBattleCards(srcDeckInfo), [own](const auto& card) {
    return card && GetUsedTeamIndexRecaptureBattle(card.get(), own) < 0;
  });
}

// Who serves in another deck stays behind, with assist cards and runes.
void DeckUtility::CopyDeckRecaptureBattle(const proto::UserDeckInfo& srcDeckInfo, proto::UserDeckInfo& dstDeckInfo) {
  const int32_t own = ConvDeckID2DeckIndex(dstDeckInfo.deckid);
  const auto battleCards = UserDeckInfoEx::GetBattleCards(srcDeckInfo);
  const auto assistCards = UserDeckInfoEx::GetAssistCards(srcDeckInfo);
  // Everything is copied first, then taken cards are set to 0 at the same index. Empty places give
  // -1 in the lookup and are passed over.
  UserDeckInfoEx::CopyCards(dstDeckInfo, srcDeckInfo);
  for (size_t i = 0; i < assistCards.size(); i++) {
    if (GetUsedTeamIndexRecaptureBattle(assistCards[i].get(), own) >= 0) {
      UserDeckInfoEx::SetAssistCardUniqID(dstDeckInfo, int32_t(i), 0);
    }
  }
  for (size_t i = 0; i < battleCards.size(); i++) {
    if (GetUsedTeamIndexRecaptureBattle(battleCards[i].get(), own) >= 0) {
      UserDeckInfoEx::SetBattleCardUniqID(dstDeckInfo, int32_t(i), 0);
    }
  }
}

// Lent decks

int32_t DeckUtility::GetRentalCount(DeckType deck_type) {
  return CountDecks(deck_type, UserDeckInfoEx::IsRental);
}
int32_t DeckUtility::GetUsedRentalCount(DeckType deck_type) {
  return CountDecks(deck_type, [](const proto::UserDeckInfo& deck) {
    // A lent deck counts as used once it has a keep.
    return UserDeckInfoEx::IsRental(deck) && UserDeckInfoEx::IsExistKeep(deck);
  });
}
bool DeckUtility::IsRentalOther(DeckType deck_type, int32_t rentalid) {
  return CountDecks(deck_type, [rentalid](const proto::UserDeckInfo& deck) {
           // IsRental has to come first, because the first entry is read without a further check.
           return UserDeckInfoEx::IsRental(deck) && deck.rental_decks[0].rental_deckid == rentalid;
         }) > 0;
}

// Comparisons and checks

int32_t DeckUtility::IsCompareCards(const proto::UserDeckInfo& x, const proto::UserDeckInfo& y) {
  return Compare(x, y);
}
int32_t DeckUtility::IsCompareCards(const cache::UserDeckRecentlyUsed& x, const proto::UserDeckInfo& y) {
  // One empty entry is put into decks, so that there is a decks[0] for the JSON to fill.
  proto::UserDeckInfo deck{.deck_type = x.deck_type, .decks = {{}}};
  engine::FromJson(x.decks, deck.decks[0]);
  // Brings the parsed deck into the form that OnModifyUserDeck gives stored ones, before both are
  // compared.
  UserDeckInfoEx::Complete(deck);
  return Compare(deck, y);
}

int32_t DeckUtility::IsValidDeck(const proto::UserDeckInfo& deck_info) {
  // Problems of the team come before 11, which is given only for EventRaid and not for
  // EventRaidRescue.
  if (const int32_t problem = CheckTeam(deck_info, -1)) return problem;
  return deck_info.deck_type == DeckType::EventRaid && UserDeckInfoEx::IsExistChallenged(deck_info) ? 11 : 0;
}

int32_t DeckUtility::IsValidDeckTrinity(const proto::UserDeckInfo& decktrinity_info, int32_t deck_index) {
  const auto teams = static_cast<int32_t>(decktrinity_info.decks.size());
  // A negative index checks all teams, any other just that one: with three teams, -1 runs over 0
  // to 2 and 1 only over 1. The first problem found ends the search.
  for (int32_t i = deck_index < 0 ? 0 : deck_index; i < (deck_index < 0 ? teams : deck_index + 1); i++) {
    if (const int32_t problem = CheckTeam(decktrinity_info, i)) return problem;
  }
  const bool isRaid = decktrinity_info.deck_type == DeckType::EventGuildBattleRaid;
  // 12 needs a particular team, so a check of all teams never gives it.
  return deck_index >= 0 && isRaid && UserDeckInfoEx::IsUsed(decktrinity_info, deck_index) ? 12 : 0;
}

int32_t DeckUtility::IsValidEditDecks() {
  int32_t problem = 0;
  for (int32_t i = 0; i < Decks().GetEditDeckLength(); i++) {
    if (!Decks().IsEdit(i)) continue;
    // Each copy is checked at team 0, also those of three-team types, which are edited as separate
    // decks.
    const int32_t found = CheckTeam(*Decks().GetEditDeckInfo(i), 0);
    // A blank top ends the search at once, while a gap is only kept in case a later deck is worse:
    // 2, 0, 1 gives 1. Without edited decks the answer is 0.
    if (found == 1) return found;
    problem = std::max(problem, found);
  }
  return problem;
}
