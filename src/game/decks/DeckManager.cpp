/*
 * Keeps two layers of decks: the stored ones, which are looked up but not edited here, and copies
 * in editDecks_, each with a flag in editFlag_ at the same index. InitDeck sets the type and the
 * selected deck, then InitEditDeck picks the place to edit and makes the copies. A further copy,
 * tempEditDeck, lives between EditStart and EditEnd and reaches editDecks_ through EditSave.
 * SendUpdateDeck sends what is flagged but leaves the flags alone, so its caller has to clear them
 * on success.
 */
#include "game/decks/DeckManager.h"

#include <algorithm>

#include "cards/CardManager.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerDataHooks.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/TextTables.h"
#include "game/arena/LimitedPvpManager.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/TeamsEdit.h"
#include "game/decks/UserDeckCards.h"
#include "game/quests/CoopManager.h"
#include "game/story/StoryManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/data/PvpAndRaids.h"
#include "records/methods/Cards.h"
#include "settings/GlobalSettings.h"
#include "ui/navigation/PageManager.h"

namespace {

// Without a StoryManager the kind is None, so IndexField and GroupField fall back to the ordinary
// fields.
WorkerType Battle() {
  return StoryManager::isValid() ? StoryManager::instance()->workerType() : WorkerType::None;
}

// Answers 0 when nothing is remembered, which InitEditDeck takes as "none".
int32_t RememberedDeck(DeckManager::DeckSaveIDType saveType) {
  using enum DeckManager::DeckSaveIDType;
  if (saveType == Coop) return PlayerPrefsWrapper::GetEditCoopDeckID(CoopManager::chosen().coopid);
  // The leading :: is needed, because using enum brings in an enumerator of the same name that
  // hides the function.
  const auto opponent = saveType == LimitedPvp ? ::LimitedPvp().selectOpponentData() : nullptr;
  return opponent ? ::LimitedPvp().GetEditLimitedPvpDeckID(opponent->b.battle_user.userid) : 0;
}

// Until the server has answered, nothing can be touched.
template <class Reply>
void Ask(const auto& request, const DeckManager::Done& success, const Refused& warning) {
  // Without a PageManager there is no page to hold, and an empty Hold is captured instead.
  PageContextBase* pages = PageManager::isValid() ? PageManager::instance()->mainContext : nullptr;
  const engine::Callback<void()> answered(
      pages, [busy = pages ? pages->HoldBusy() : engine::Hold()]() mutable { busy.GiveBack(); });
  // Both outcomes run `answered` first, so the busy hold is given back before the caller's
  // callback opens a page or shows a message. Each handler carries the owner of the callback it
  // wraps.
  SocialsvProtoGen::Send(request,
                         {success.Owner(),
                          [answered, success](std::shared_ptr<Reply>) {
                            answered();
                            success();
                          }},
                         {warning.Owner(), [answered, warning](int64_t code, const std::string& text) {
                            answered();
                            warning(code, text);
                          }});
}

} // namespace

// Registers this object with PlayerDataHooks, which then calls OnModifyUserDeck.
void DeckManager::OnCreated() {
  ComponentSingleton::OnCreated();
  PlayerDataHooks::Enter<DeckManager>(this);
}

void DeckManager::OnModifyUserDeck(proto::UserDeckInfo& deck) {
  UserDeckInfoEx::Complete(deck);
}

// What is on the screen

bool DeckManager::IsSaveCoopEditDeckIndex() {
  // The option is read on each call. When it is off, a coop battle uses the ordinary index and
  // group, so switching it changes which fields the getters and setters reach.
  return Battle() == WorkerType::Coop && CoopManager::currentCoopInfo() &&
         GlobalSettings::Current().option.ingameSaveCoopEditDeck;
}
bool DeckManager::IsSaveEventLimitedPvpEditDeckIndex() {
  return Battle() == WorkerType::EventLimitedPvp;
}

// Gives a pointer to the member, so that editDeckIndex and SetEditDeckIndex share one decision and
// reach the same field as long as the battle stays the same.
DeckManager::Field DeckManager::IndexField() {
  if (IsSaveCoopEditDeckIndex()) return &DeckManager::editCoopDeckIndex_;
  if (Battle() == WorkerType::RecaptureBattle) return &DeckManager::editRecaptureBattleIndex_;
  return IsSaveEventLimitedPvpEditDeckIndex() ? &DeckManager::editEventLimitedPvpDeckIndex_
                                              : &DeckManager::editDeckIndex_;
}
// RecaptureBattle has an index of its own but no group, so it shares editDeckGroupIndex_ with
// ordinary decks.
DeckManager::Field DeckManager::GroupField() {
  if (IsSaveCoopEditDeckIndex()) return &DeckManager::editCoopDeckGroupIndex_;
  return IsSaveEventLimitedPvpEditDeckIndex() ? &DeckManager::editEventLimitedPvpGroupIndex_
                                              : &DeckManager::editDeckGroupIndex_;
}

int32_t DeckManager::selectDeckIndex() const {
  return DeckUtility::ConvDeckID2DeckIndex(selectDeckID_);
}

bool DeckManager::isEditDefenceDeck() const {
  return deckType_ == DeckType::ArenaDefence || deckType_ == DeckType::EventLimitedPvpDefence;
}

// This is the bound of the loops over stored decks. With 0 they don't run at all, so types of
// three teams need their own branch, as in GetGroupDeckInfos.
int32_t DeckManager::GetDeckLength(DeckType type) {
  switch (type) {
    case DeckType::Common:
      return 7;
    case DeckType::EventRaid:
    case DeckType::EventRaidRescue:
      return 5;
    case DeckType::RecaptureBattle:
      return 3;
    case DeckType::ArenaDefence:
    case DeckType::EventLimitedPvpDefence:
      return 1;
    default:
      return 0; // those of three teams are no list
  }
}

// The type has to be set first, since EditDeckOf reads it. An id of 0 or less means that no choice
// is stored; then the first deck of the group being edited is selected and the edit index stays as
// it was. The copies aren't renewed here.
void DeckManager::InitDeck(DeckType type) {
  deckType_ = type;
  const int32_t chosen = DeckUtility::GetDeckTypeSelectDeckID(type);
  selectDeckID_ = chosen > 0 ? chosen : DeckUtility::ConvDeckIndex2DeckID(type, 0);
  if (chosen > 0) EditDeckOf(chosen);
}

void DeckManager::EditDeckOf(int32_t deck_id) {
  SetEditDeckIndex(DeckUtility::ConvDeckID2DeckIndex(deck_id));
  // Group ids count from 1 and indexes from 0: id 3 gives index 2, and the maximum keeps id 0 from
  // becoming -1. Other types leave the group index untouched.
  if (deckType_ == DeckType::Common) SetEditDeckGroupIndex(std::max(DeckUtility::GetGroupID(deck_id) - 1, 0));
}

void DeckManager::ReturnTo(const Place& place) {
  deckType_ = place.type;
  SetEditDeckGroupIndex(place.group);
  SetEditDeckIndex(place.deck);
  editCardIndex = place.card;
  // The conversion reads the group index, so it has to follow SetEditDeckGroupIndex. A Place holds
  // no selected id, therefore the edited deck becomes the selected one.
  selectDeckID_ = DeckUtility::ConvDeckIndex2DeckID(place.type, place.deck);
  // What was changed there stays, unless others have been shown since. All else may have become different meanwhile.
  const Deck first = GetEditDeckInfo(0);
  // Comparing the first copy is enough, as its type and id tell which group the whole list was
  // made for.
  const bool areThere = first && first->deck_type == place.type &&
                        first->deckid == DeckUtility::ConvDeckIndex2DeckID(place.type, 0, place.group);
  // Copies without changes are made again even if they are the right ones, to pick up what the
  // server has sent since.
  if (!areThere || !IsEdit()) UpdateGroupDeckInfos();
}

// The groups are returned by value, so changing the result leaves the stored records alone.
std::vector<proto::UserDeckGroupInfo> DeckManager::GetDeckGroupInfoList(DeckType type) {
  std::vector<proto::UserDeckGroupInfo> groups;
  for (const auto& group : DiffResultDataManagerGen::Current().user_deck_group()) {
    if (group->deck_type == type) groups.push_back(*group);
  }
  return groups;
}

std::string DeckManager::GetGroupName(int32_t group_index, DeckType type) {
  for (const auto& group : GetDeckGroupInfoList(type)) {
    // An empty name counts as no name. The default name then shows the index plus one, so group 0
    // is number 1.
    if (group.group_idx == group_index && !group.name.empty()) return group.name;
  }
  return Words("deck_group_name", 2, group_index + 1);
}

// Stored decks

int32_t DeckManager::IndexOfUseDeck(bool is_battle, int64_t unique_id, int32_t deck_index) const {
  const auto& player = DiffResultDataManagerGen::Current();
  // Ids below 1 mean an empty place and are never searched for.
  if (unique_id < 1) return -1;
  if (deck_index >= 0) {
    const auto deck = deck_index < player.user_deck().Count() ? DeckUtility::GetDeckInfoFromIndex(deck_index) : nullptr;
    return deck ? UserDeckInfoEx::FindCard(*deck, is_battle, unique_id) : -1;
  }
  for (const auto& deck : player.user_deck()) {
    // Decks of every group of the type are searched, and with None those of every type. The result
    // is the card's place within its deck and doesn't tell which deck that was.
    if (deckType_ != DeckType::None && deck->deck_type != deckType_) continue;
    if (const int32_t place = UserDeckInfoEx::FindCard(*deck, is_battle, unique_id); place >= 0) return place;
  }
  return -1;
}

// Two sources are asked. For types of three teams OtherTeamOf looks into the copies, and the loop
// does nothing because GetDeckLength is 0. For the others the stored decks of the group being
// edited count, so unsaved changes aren't seen.
bool DeckManager::IsUseOtherDeck(bool is_battle, int64_t unique_id) const {
  if (OtherTeamOf(is_battle, unique_id) >= 0) return true;
  for (int32_t i = 0; unique_id > 0 && i < GetDeckLength(deckType_); i++) {
    const auto deck = i != editDeckIndex() ? DeckUtility::GetDeckInfoFromIndex(i) : nullptr;
    if (deck && UserDeckInfoEx::FindCard(*deck, is_battle, unique_id) >= 0) return true;
  }
  return false;
}

std::vector<int64_t> DeckManager::GetAllEquipRuneUniqIds() {
  std::vector<int64_t> worn;
  const auto& player = DiffResultDataManagerGen::Current();
  const auto add = [&](const std::vector<int64_t>& runes) {
    // Empty rune slots are dropped, but nothing is merged: a rune worn in two decks is listed
    // twice.
    std::ranges::copy_if(runes, std::back_inserter(worn), [](int64_t rune) { return rune > 0; });
  };
  for (const auto& deck : player.user_deck()) add(UserDeckInfoEx::GetRuneUniqIDs(*deck));
  return worn;
}

// Copies to edit

void DeckManager::InitEditDeck(DeckSaveIDType saveType, bool isUpdateGroup) {
  // A remembered deck wins over isUpdateGroup. With neither, the index and group stay where they
  // were.
  if (const int32_t remembered = RememberedDeck(saveType)) {
    EditDeckOf(remembered);
  } else if (isUpdateGroup) {
    EditDeckOf(selectDeckID_);
  }
  // Has to follow EditDeckOf, which may move the group index that this reads.
  UpdateGroupDeckInfos();
  // Compares with the new copies, so it has to come after they are made. Index 6 from the seven
  // common decks is too high for the five of EventRaid and becomes 0.
  if (editDeckIndex() >= GetEditDeckLength()) SetEditDeckIndex(0); // the type before had more decks
}

// Drops all unsaved changes. Both lists are renewed together, which keeps them equally long.
// Pointers taken earlier from GetEditDeckInfo still hold the old copies, so pages have to fetch
// them again.
void DeckManager::UpdateGroupDeckInfos() {
  editDecks_ = GetGroupDeckInfos(editDeckGroupIndex(), deckType_);
  editFlag_.assign(editDecks_.size(), false);
}

std::vector<DeckManager::Deck> DeckManager::GetGroupDeckInfos(int32_t group_index, DeckType type) const {
  if (DeckUtility::IsTrinityDeck(type)) return TrinityDeckEdit::GetTeams(type);
  std::vector<Deck> decks;
  for (int32_t i = 0; i < GetDeckLength(type); i++) {
    const int16_t id = DeckUtility::ConvDeckIndex2DeckID(type, i, group_index);
    const auto stored = DeckUtility::GetDeckInfo(type, id);
    // A deck without a record is made on the spot, so the result has GetDeckLength entries and the
    // position in it is the deck index.
    decks.push_back(UserDeckInfoEx::Clone(stored ? *stored : UserDeckInfoEx::Make(type, id)));
    // Works on the clone and sets no flag, so a deck that lost runes here doesn't count as edited
    // for that alone.
    UserDeckInfoEx::RemoveDisassemblyRunes(*decks.back());
  }
  return decks;
}

std::string DeckManager::GetCopyDeckDefaultName(int32_t index) {
  return Words("deck_menu_copyandpaste", 2, index + 1);
}

DeckManager::Deck DeckManager::GetEditDeckInfo(int32_t deck_index) const {
  // The cast turns a negative index into a huge one, so the single comparison below covers both
  // ends: -1 gives null.
  const auto index = static_cast<size_t>(deck_index);
  return index < editDecks_.size() ? editDecks_[index] : nullptr;
}

void DeckManager::SetEditDeckName(int32_t deck_index, const std::string& name) {
  const Deck deck = GetEditDeckInfo(deck_index);
  if (!deck) return;
  deck->name = name;
  // The flag is set even if the name is the same as before.
  SetEditFlag(deck_index);
}

bool DeckManager::IsEdit() const {
  return std::ranges::count(editFlag_, true) > 0;
}
bool DeckManager::IsEdit(int32_t deck_index) const {
  const auto index = static_cast<size_t>(deck_index);
  return index < editFlag_.size() && editFlag_[index];
}
// An index outside the list is ignored, in keeping with IsEdit, which answers false for it.
void DeckManager::SetEditFlag(int32_t deck_index) {
  const auto index = static_cast<size_t>(deck_index);
  if (index < editFlag_.size()) editFlag_[index] = true;
}

DeckManager::Deck DeckManager::Edited(int32_t deck_index) const {
  // While a deck is tried out, it hides its copy from IsCanSelect and IndexOfEditUseDeck, so they
  // answer for what the player sees at that moment.
  return tempEditDeck && deck_index == tried_.deck ? tempEditDeck : GetEditDeckInfo(deck_index);
}

// Writes to the copy itself, not to tempEditDeck, and flags it only if SetCard reports a change.
void DeckManager::SetEditCard(int32_t place, int64_t unique_id) {
  const Deck deck = GetEditDeckInfo(editDeckIndex());
  if (deck && UserDeckInfoEx::SetCard(*deck, place, unique_id)) SetEditFlag(editDeckIndex());
}

bool DeckManager::IsCanSelect(int64_t unique_id) const {
  const Deck deck = Edited(editDeckIndex());
  std::shared_ptr<BattleCardInfo> card;
  // Without a deck or a known card there is nothing to clash with.
  if (!deck || !CardManager::instance()->GetCard(unique_id, card)) return true;
  // The very same card may be chosen again, since SetEditCard then only moves it within the deck.
  if (UserDeckInfoEx::FindCard(*deck, true, unique_id) >= 0) return true;
  const int32_t same = UserDeckInfoEx::FindCardFromCardID(*deck, card->cardId());
  // A different copy of the same card blocks the choice unless it is the one being replaced. If it
  // stands at place 2, the card can be selected while editCardIndex is 2, but not while it is 0.
  return same < 0 || same == editCardIndex;
}

int32_t DeckManager::IndexOfEditUseDeck(bool is_battle, int64_t unique_id, int32_t deck_index) const {
  // A negative index covers all copies, any other just one: -1 with three copies visits 0 to 2,
  // and 1 visits only 1. As in IndexOfUseDeck, the result is a place in the deck.
  const int32_t end = deck_index < 0 ? GetEditDeckLength() : deck_index + 1;
  for (int32_t i = std::max(deck_index, 0); unique_id > 0 && i < end; i++) {
    const Deck deck = Edited(i);
    const int32_t place = deck ? UserDeckInfoEx::FindCard(*deck, is_battle, unique_id) : -1;
    if (place >= 0) return place;
  }
  return -1;
}

int32_t DeckManager::OtherTeamOf(bool is_battle, int64_t unique_id) const {
  if (!DeckUtility::IsTrinityDeck(deckType_) || unique_id < 1) return -1;
  for (int32_t i = 0; i < GetEditDeckLength(); i++) {
    // The team being edited is left out, because a card found there is merely moved, not taken
    // from another team.
    if (i != editDeckIndex() && UserDeckInfoEx::FindCard(*editDecks_[size_t(i)], is_battle, unique_id) >= 0) return i;
  }
  return -1;
}

int64_t DeckManager::WearerInOtherTeam(int64_t rune) const {
  if (!DeckUtility::IsTrinityDeck(deckType_) || rune < 1) return 0;
  for (int32_t i = 0; i < GetEditDeckLength(); i++) {
    // The edited team counts as 0, the same answer as for a team in which nobody wears the rune.
    const int64_t wearer =
        i != editDeckIndex() ? UserDeckInfoEx::GetEquipRuneCardUniqId(*editDecks_[size_t(i)], rune) : 0;
    if (wearer > 0) return wearer;
  }
  return 0;
}

// Whoever wears them now has them alone.
void DeckManager::TakeRunesFromOtherTeams() {
  if (!DeckUtility::IsTrinityDeck(deckType_)) return;
  // Read from the copy, so EditSave has to call CopyCards first; otherwise the runes worn before
  // would be taken.
  const std::vector<int64_t> worn = UserDeckInfoEx::GetRuneUniqIDs(*GetEditDeckInfo(tried_.deck));
  for (int32_t i = 0; i < GetEditDeckLength(); i++) {
    if (i == tried_.deck) continue;
    for (cache::CardDeckSlot& slot : editDecks_[size_t(i)]->decks.at(0).slots) {
      for (int64_t& rune : slot.rune_uniqids) {
        // The other teams get no flag. They are sent all the same, because SendUpdateDeck joins
        // all teams of such a type once one of them is flagged.
        if (rune > 0 && std::ranges::count(worn, rune) > 0) rune = 0;
      }
    }
  }
}

void DeckManager::EquipDeckRune(int32_t deck_index, int32_t member, int32_t slot, int64_t runeUniqId) {
  const Deck deck = GetEditDeckInfo(deck_index);
  if (!deck) return;
  UserDeckInfoEx::EquipDeckRune(*deck, member, slot, runeUniqId);
  SetEditFlag(deck_index);
}

void DeckManager::EquipDeckRunes(int32_t deck_index, int32_t member, const std::vector<int64_t>& runeUniqIds) {
  // The position in the list is the slot. Slots beyond its end keep their runes, and a 0 in it is
  // passed on like any other id.
  for (size_t slot = 0; slot < runeUniqIds.size(); slot++) {
    EquipDeckRune(deck_index, member, int32_t(slot), runeUniqIds[slot]);
  }
}

// One deck tried out

void DeckManager::EditStart() {
  const Deck deck = GetEditDeckInfo(editDeckIndex());
  // Without a deck at this index tempEditDeck becomes null, so isEditDeck is false and EditSave
  // does nothing.
  tempEditDeck = deck ? UserDeckInfoEx::Clone(*deck) : nullptr;
  // Remembers type, group and index, so that EditSave finds the right copy even after the edit
  // index has moved.
  tried_ = place();
}

void DeckManager::EditSave() {
  // If another type or group is shown by now, the same index would mean a different deck, so
  // nothing is written.
  const bool isThere = tried_.type == deckType_ && tried_.group == editDeckGroupIndex();
  const Deck deck = isThere ? GetEditDeckInfo(tried_.deck) : nullptr;
  if (!tempEditDeck || !deck) return;
  const auto cardsOf = [](const proto::UserDeckInfo& of) {
    return std::tuple(UserDeckInfoEx::GetBattleCardUniqIDs(of), UserDeckInfoEx::GetAssistCardUniqIDs(of),
                      UserDeckInfoEx::GetRuneUniqIDs(of));
  };
  // Only cards and runes are compared. Unchanged ones leave the flag as it is, so looking without
  // changing causes no request.
  if (cardsOf(*deck) == cardsOf(*tempEditDeck)) return;
  // tempEditDeck stays in place afterwards; EditEnd is what lets go of it.
  UserDeckInfoEx::CopyCards(*deck, *tempEditDeck);
  TakeRunesFromOtherTeams();
  SetEditFlag(tried_.deck);
}

// Requests

void DeckManager::SendUpdateDeck(const Done& success, const Refused& warning) {
  // Here success runs before this method returns, so callers can't count on it coming later.
  if (!IsEdit()) return success();
  if (DeckUtility::IsTrinityDeck(deckType_)) {
    return SendUpdateDeckDirect(TrinityDeckEdit::Join(deckType_, editDecks_, editDeckIndex()), success, warning);
  }
  // The deck being edited is also sent as the selected one, whether it has changes or not.
  proto::UpdateDeckSendData request{.deck_type = deckType_,
                                    .select_deckid = DeckUtility::ConvDeckIndex2DeckID(deckType_, editDeckIndex())};
  for (int32_t i = 0; i < GetEditDeckLength(); i++) {
    if (!IsEdit(i)) continue;
    request.user_deck_info_list.push_back(*GetEditDeckInfo(i));
    // Set on the entry in the request, so the copy in editDecks_ keeps its own value.
    request.user_deck_info_list.back().select_deck_idx = {0};
  }
  Ask<proto::UpdateDeckReceiveData>(request, success, warning);
}

// Takes no notice of the copies and their flags; the given deck is sent as it is and also becomes
// the selected one.
void DeckManager::SendUpdateDeckDirect(const proto::UserDeckInfo& deck_info, const Done& success,
                                       const Refused& warning) {
  proto::UpdateDeckSendData request{
      .deck_type = deck_info.deck_type, .select_deckid = deck_info.deckid, .user_deck_info_list = {deck_info}};
  // Decks of several teams keep the choice they came with.
  if (UserDeckInfoEx::IsSingleDeck(deck_info.deck_type)) request.user_deck_info_list[0].select_deck_idx = {0};
  Ask<proto::UpdateDeckReceiveData>(request, success, warning);
}

void DeckManager::SendRemoveDeck(int32_t deck_index, const Done& success, const Refused& warning) {
  const Deck deck = GetEditDeckInfo(deck_index);
  // Reads through deck, so it may only be called after the null check below.
  const auto leader = [&] {
    for (const int64_t card : UserDeckInfoEx::GetBattleCardUniqIDs(*deck)) {
      if (card > 0) return card;
    }
    return int64_t{0};
  };
  if (!deck) return success();
  // Empties a copy for the request. The deck in editDecks_ stays filled until the copies are made
  // again.
  proto::UserDeckInfo emptied = *deck;
  UserDeckInfoEx::ClearCards(emptied);
  emptied.keeps.clear();
  emptied.rental_decks.clear();
  if (isEditDefenceDeck()) { // somebody stays to defend
    // The first battle card with an id goes back to its old place: with 0, 55, 60 it is 55, again
    // at place 1.
    const int32_t place = UserDeckInfoEx::FindCard(*deck, true, leader());
    UserDeckInfoEx::SetBattleCardUniqID(emptied, place, leader());
  }
  SendUpdateDeckDirect(emptied, success, warning);
}

// The index is narrowed to int8_t, so it has to be 127 or less.
void DeckManager::SendGroupName(int32_t group_index, const std::string& name, const Done& success,
                                const Refused& warning) const {
  Ask<proto::RenameDeckGroupReceiveData>(
      proto::RenameDeckGroupSendData{
          .deck_type = deckType_, .group_idx = static_cast<int8_t>(group_index), .name = name},
      success, warning);
}

// Like SendGroupName, applies to the type on the screen, so InitDeck has to have set it.
void DeckManager::SendRentalDeck(int16_t deckid, int32_t rental_deckid, const Done& success,
                                 const Refused& warning) const {
  Ask<proto::SetRentalDeckReceiveData>(
      proto::SetRentalDeckSendData{.deck_type = deckType_, .deckid = deckid, .rental_deckid = rental_deckid}, success,
      warning);
}
