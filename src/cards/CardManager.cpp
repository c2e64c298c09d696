/*
 * Builds one object for each row of the battle and assist card tables and keeps these objects in
 * step with the player's records. A side is made once, by its first diff or by a list request
 * before that; later diffs change cards in place, move them between the owned and unowned
 * dictionaries, sort again and then tell the listeners. Lookups and lists read these dictionaries
 * and sorted arrays, so a change of ownership must reach both. Flags collect which kinds of player
 * data have arrived; once complete, new status, money or items refresh only the matching growth
 * condition of owned cards.
 */
#include "cards/CardManager.h"

#include <algorithm>
#include <tuple>

#include "cards/CardUtility.h"
#include "cards/growth/GrowLevelCardExpCondition.h"
#include "cards/growth/Growth.h"
#include "data/EnumExtensions.h"
#include "data/player/PlayerDataHooks.h"
#include "ui/navigation/PageGate.h"
#include "ui/navigation/PageManager.h"

namespace {

constexpr auto isValidCard = [](const std::shared_ptr<ICardInfo>& card) { return CardUtility::IsValidCardInfo(*card); };
constexpr auto isValidChara = [](const std::shared_ptr<ICardInfo>& card) {
  return CardUtility::IsValidCharaInfo(*card);
};

// Null and false where the dictionary has no card that is valid.
template <class Info>
bool Find(const auto& cards, auto key, std::shared_ptr<Info>& cardInfo) {
  cardInfo = cards.Item(key);
  if (cardInfo && !CardUtility::IsValidCardInfo(*cardInfo)) cardInfo = nullptr;
  return cardInfo != nullptr;
}

// All places are null at first, so nothing of the caller's old list remains, and &= lets the loop
// go on after a miss: ids 5, 9 and 7 with 9 unknown give card, null, card and false. An empty list
// of ids gives true.
template <class Info>
bool FindAll(const CardManager& manager, const std::vector<int64_t>& uniqueIds,
             std::vector<std::shared_ptr<Info>>& cardInfos) {
  cardInfos.assign(uniqueIds.size(), nullptr);
  bool areAllThere = true;
  for (size_t i = 0; i < uniqueIds.size(); i++) areAllThere &= manager.GetCard(uniqueIds[i], cardInfos[i]);
  return areAllThere;
}

// The result tells whether the character has an entry, not whether a card passed the filters, so
// true can come with an empty list. On false the caller's list is emptied too.
bool Choose(const Kavik::Collections::IntKeyDictionary<CardArray>& characters, int32_t chara_id, CardArray& cardInfos,
            bool battle_only, bool check_scheduleTag) {
  cardInfos.clear();
  if (!characters.ContainsKey(chara_id)) return false;
  std::ranges::copy_if(characters.Item(chara_id), std::back_inserter(cardInfos), [&](const auto& card) {
    return (!check_scheduleTag || isValidCard(card)) && (!battle_only || CardInfoEx::IsUserUseBattle(*card));
  });
  return true;
}

// Adding the empty list must leave one that is there already untouched, since the card is appended
// to whatever Find returns next.
void Add(Kavik::Collections::IntKeyDictionary<CardArray>& characters, const std::shared_ptr<ICardInfo>& card) {
  const int32_t charaid = card->data()->charaid;
  characters.Add(charaid, {});
  characters.Find(charaid)->push_back(card);
}

// A character's entry goes with its last card. AppendFirsts takes front() without a test, and
// SortCharacters reads a present key as at least one owned card, so no empty list may stay behind.
void Remove(Kavik::Collections::IntKeyDictionary<CardArray>& characters, const std::shared_ptr<ICardInfo>& card) {
  const int32_t charaid = card->data()->charaid;
  CardArray* cards = characters.Find(charaid);
  if (!cards) return;
  std::erase(*cards, card);
  if (cards->empty()) characters.Remove(charaid);
}

// The front is the card that was added first, which need not be the one with the lowest id.
void AppendFirsts(const Kavik::Collections::IntKeyDictionary<CardArray>& characters, CardArray& cards) {
  for (const auto& character : characters.list) cards.push_back(character.value.front());
}

// Cards that the player owns stand first, by their ids; then all others by their kinds and ids.
bool ComesBefore(const std::shared_ptr<ICardInfo>& a, const std::shared_ptr<ICardInfo>& b) {
  // False sorts before true, so owned cards lead. They all get the same kind here, which leaves
  // their order to the id alone. Unowned ones are grouped by kind, and CreateCardArray relies on
  // that to have the enemies at the end.
  const auto place = [](const ICardInfo& card) {
    return std::tuple(!card.isHave(), card.isHave() ? CardType::None : card.cardType(), card.cardId());
  };
  return place(*a) < place(*b);
}

// Characters with a card that the player owns stand first.
void SortCharacters(CardArray& cards, const Kavik::Collections::IntKeyDictionary<CardArray>& haveCards) {
  // The card in the list need not be owned itself: any owned card of the same character moves it
  // forward.
  engine::StableSort(cards, [&](const auto& a, const auto& b) {
    const auto place = [&](const ICardInfo& card) {
      return std::tuple(!haveCards.ContainsKey(card.data()->charaid), card.data()->charaid);
    };
    return place(*a) < place(*b);
  });
}

template <class Info>
constexpr bool IsBattleSide = std::is_same_v<Info, BattleCardInfo>;

int32_t CardIdOf(const proto::UserBattleCardInfo& record) {
  return record.battle_cardid;
}
int32_t CardIdOf(const proto::UserAssistCardInfo& record) {
  return record.assist_cardid;
}

} // namespace

void CardManager::OnCreated() {
  ComponentSingleton::OnCreated();
  PlayerDataHooks::Enter<CardManager>(this);
}

bool CardManager::GetCard(int32_t cardId, std::shared_ptr<ICardInfo>& cardInfo) const {
  return Find(cards_, cardId, cardInfo);
}
bool CardManager::GetCard(int32_t cardId, std::shared_ptr<BattleCardInfo>& cardInfo) const {
  return Find(battle_.cards, cardId, cardInfo);
}
bool CardManager::GetCard(int32_t cardId, std::shared_ptr<AssistCardInfo>& cardInfo) const {
  return Find(assist_.cards, cardId, cardInfo);
}
// The type of the argument decides what is looked up: an int64_t is a unique id among owned cards,
// an int32_t a card id among all cards of the side.
bool CardManager::GetCard(int64_t uniqueId, std::shared_ptr<BattleCardInfo>& cardInfo) const {
  return Find(battle_.haveCards, uniqueId, cardInfo);
}
bool CardManager::GetCard(int64_t uniqueId, std::shared_ptr<AssistCardInfo>& cardInfo) const {
  return Find(assist_.haveCards, uniqueId, cardInfo);
}
bool CardManager::GetCard(const std::vector<int64_t>& uniqueIds,
                          std::vector<std::shared_ptr<BattleCardInfo>>& cardInfos) const {
  return FindAll(*this, uniqueIds, cardInfos);
}
bool CardManager::GetCard(const std::vector<int64_t>& uniqueIds,
                          std::vector<std::shared_ptr<AssistCardInfo>>& cardInfos) const {
  return FindAll(*this, uniqueIds, cardInfos);
}

bool CardManager::GetHaveCharacterCardArray(int32_t chara_id, CardArray& cardInfos, bool battle_only,
                                            bool check_scheduleTag) const {
  return Choose(haveCharacterCards_, chara_id, cardInfos, battle_only, check_scheduleTag);
}
bool CardManager::GetUnownedCharacterCardArray(int32_t chara_id, CardArray& cardInfos, bool battle_only,
                                               bool check_scheduleTag) const {
  return Choose(unownedCharacterCards_, chara_id, cardInfos, battle_only, check_scheduleTag);
}
bool CardManager::GetHaveAllCharacterCardArray(int32_t chara_id, CardArray& cardInfos, bool battle_only,
                                               bool check_scheduleTag) const {
  return Choose(haveAllCharacterCards_, chara_id, cardInfos, battle_only, check_scheduleTag);
}
bool CardManager::GetUnownedAllCharacterCardArray(int32_t chara_id, CardArray& cardInfos, bool battle_only,
                                                  bool check_scheduleTag) const {
  return Choose(unownedAllCharacterCards_, chara_id, cardInfos, battle_only, check_scheduleTag);
}

// This dictionary has no enemies, and cards that fail the validity test don't count, so the number
// can be lower than battleCardCount().
int32_t CardManager::GetBattleCardsNum() const {
  return static_cast<int32_t>(
      std::ranges::count_if(battle_.cards.list, [](const auto& card) { return isValidCard(card.value); }));
}
int32_t CardManager::GetAssistCardsNum() const {
  return static_cast<int32_t>(
      std::ranges::count_if(assist_.cards.list, [](const auto& card) { return isValidCard(card.value); }));
}

// The slices rest on the order that SortAll leaves in infos. With 10 infos, 3 of them owned and 2
// of enemies, owned takes 0 to 2, unowned 3 to 7 and players 0 to 7. Each slice makes its side
// first, as a list may be wanted before any diff. The lists by character don't, and hold only what
// has been made so far.
CardArray CardManager::CreateCardArray(CardListType type) {
  CardArray found;
  const auto append = [&](const CardArray& cards, size_t from, size_t to) {
    found.insert(found.end(), cards.begin() + from, cards.begin() + to);
  };
  const auto all = [&](auto& side) {
    MakeCards(side);
    append(side.infos, 0, side.infos.size());
  };
  const auto players = [&](auto& side) {
    MakeCards(side);
    append(side.infos, 0, side.infos.size() - side.enemyNum);
  };
  const auto owned = [&](auto& side) {
    MakeCards(side);
    append(side.infos, 0, side.haveCards.list.Count());
  };
  const auto unowned = [&](auto& side) {
    MakeCards(side);
    append(side.infos, side.haveCards.list.Count(), side.infos.size() - side.enemyNum);
  };
  const auto both = [&](auto take) {
    take(battle_);
    take(assist_);
  };
  switch (type) {
    case CardListType::All:
      both(all);
      break;
    case CardListType::AllPlayer:
      both(players);
      break;
    case CardListType::AllPlayerBattle:
      players(battle_);
      break;
    case CardListType::AllPlayerAssist:
      players(assist_);
      break;
    case CardListType::Have:
      both(owned);
      break;
    case CardListType::HaveBattle:
      owned(battle_);
      break;
    case CardListType::HaveAssist:
      owned(assist_);
      break;
    case CardListType::Unowned:
      both(unowned);
      break;
    case CardListType::UnownedBattle:
      unowned(battle_);
      break;
    case CardListType::UnownedAssist:
      unowned(assist_);
      break;
    case CardListType::Character:
      found = characterCardInfos_;
      break;
    case CardListType::HaveCharacter:
      AppendFirsts(haveCharacterCards_, found);
      break;
    case CardListType::UnownedCharacter:
      AppendFirsts(unownedCharacterCards_, found);
      break;
    case CardListType::AllCharacter:
      found = characterAllCardInfos_;
      break;
    case CardListType::AllHaveCharacter:
      AppendFirsts(haveAllCharacterCards_, found);
      break;
    case CardListType::AllUnownedCharacter:
      AppendFirsts(unownedAllCharacterCards_, found);
      break;
  }
  // This relies on the order of the enum: from Character on, lists hold one card per character and
  // go through the character test. Filtering has to follow the slicing, whose offsets also count
  // cards that aren't valid.
  if (type >= CardListType::Character) {
    std::erase_if(found, std::not_fn(isValidChara));
  } else {
    std::erase_if(found, std::not_fn(isValidCard));
  }
  return found;
}

void CardManager::MakeCards(auto& side) {
  using Info = typename std::remove_reference_t<decltype(side)>::Info;
  using Table = typename std::remove_reference_t<decltype(side)>::Table;
  const auto table = Table::instance();
  // The table is tested before isMade is set, so a call without a table leaves the side unmade and
  // a later one can still make it.
  if (!table || std::exchange(side.isMade, true)) return;
  side.infos.resize(table->items.size()); // cards that the player doesn't own take their number
  for (size_t i = 0; i < table->items.size(); i++) {
    const auto& row = table->items[i];
    const bool isPlayers = IsBattleSide<Info> ? CardInfoEx::IsUserUseBattleCardType(row.key)
                                              : CardInfoEx::IsUserUseAssistCardType(row.key);
    if (isPlayers) {
      const auto card = std::make_shared<Info>(row, isDiffReceive());
      side.infos[i] = card;
      side.cards.Add(row.key, card);
      if (card->isHave()) {
        side.haveCards.Add(card->uniqueId(), card);
        AddHaveCharacterCards(card);
      } else {
        AddUnownedCharacterCards(card);
      }
      if (IsBattleSide<Info>) TakeCharacter(characterCardInfos_, card);
      TakeCharacter(characterAllCardInfos_, card);
    } else {
      // Enemies go only into infos and cards_, so of the GetCard overloads only the one for
      // ICardInfo can find them.
      side.infos[i] = std::make_shared<EnemyCardInfo>(row);
      side.enemyNum++;
    }
    cards_.Add(row.key, side.infos[i]);
  }
  SortAll();
}

// Keeps the lowest id whatever the order of calls: cards 7, 3 and 5 of one character leave 3. So
// it doesn't matter which side is made first.
void CardManager::TakeCharacter(CardArray& characters, const std::shared_ptr<ICardInfo>& card) {
  const auto known =
      std::ranges::find(characters, card->data()->charaid, [](const auto& other) { return other->data()->charaid; });
  if (known == characters.end()) {
    characters.push_back(card);
  } else if (card->cardId() < (*known)->cardId()) {
    *known = card;
  }
}

// Has to run after cards become owned or are lost, because CreateCardArray cuts infos by the
// number of owned cards. A side that isn't made yet is empty and does no harm here.
void CardManager::SortAll() {
  engine::StableSort(battle_.infos, ComesBefore);
  engine::StableSort(assist_.infos, ComesBefore);
  SortCharacters(characterCardInfos_, haveCharacterCards_);
  SortCharacters(characterAllCardInfos_, haveAllCharacterCards_);
}

// The removing counterpart uses the same battle test, so a card leaves just those dictionaries
// that it entered.
void CardManager::AddHaveCharacterCards(const std::shared_ptr<ICardInfo>& card) {
  if (CardInfoEx::IsUserUseBattle(*card)) Add(haveCharacterCards_, card);
  Add(haveAllCharacterCards_, card);
}
void CardManager::AddUnownedCharacterCards(const std::shared_ptr<ICardInfo>& card) {
  if (CardInfoEx::IsUserUseBattle(*card)) Add(unownedCharacterCards_, card);
  Add(unownedAllCharacterCards_, card);
}
void CardManager::RemoveHaveCharacterCards(const std::shared_ptr<ICardInfo>& card) {
  if (CardInfoEx::IsUserUseBattle(*card)) Remove(haveCharacterCards_, card);
  Remove(haveAllCharacterCards_, card);
}
void CardManager::RemoveUnownedCharacterCards(const std::shared_ptr<ICardInfo>& card) {
  if (CardInfoEx::IsUserUseBattle(*card)) Remove(unownedCharacterCards_, card);
  Remove(unownedAllCharacterCards_, card);
}

void CardManager::OnDiffUserCardReceive(const proto::DiffUserBattleCard& diff) {
  Receive(battle_, diff, UserBattelCard);
}
void CardManager::OnDiffUserCardReceive(const proto::DiffUserAssistCard& diff) {
  Receive(assist_, diff, UserAssistCard);
}

// Listeners hear nothing of the diff that makes the side. Later ones reach them last, when
// dictionaries, order and flags are up to date.
void CardManager::Receive(auto& side, const auto& diff, DiffReceiveFlags flag) {
  if (!side.isMade) {
    MakeCards(side); // out of the player's records, where this diff has arrived already
    __SetDiffReceiveFlags(flag);
    return;
  }
  DiffUserCard changes;
  // Modify goes first: a card that comes back under a new unique id has left its old key by the
  // time del names that key, so Delete finds nothing and doesn't report the card as lost.
  for (const auto& record : diff.modify) Modify(side, record, changes);
  for (const int64_t uniqueId : diff.del) Delete(side, uniqueId, changes);
  if (!changes.diffHaveCardList.empty() || !diff.del.empty()) { // also for a card that comes under another id
    for (const auto& card : side.haveCards.list) card.value->OnUpdateEntryNumber();
    SortAll();
  }
  __SetDiffReceiveFlags(flag); // the cards may have been made before the first diff
  DoDiffUserCard(changes);
}

void CardManager::Modify(auto& side, const auto& record, DiffUserCard& changes) {
  const auto card = side.cards.Item(CardIdOf(record));
  // A record whose card isn't among those of this side is ignored.
  if (!card) return;
  // Ownership and id must be read before the card takes the new record, which can change both.
  const bool wasHave = card->isHave();
  const int64_t oldId = card->uniqueId();
  card->OnDiffUserCardReceive(std::make_shared<std::remove_cvref_t<decltype(record)>>(record), isDiffReceive());
  if (wasHave && card->uniqueId() != oldId) side.haveCards.Remove(oldId);
  side.haveCards.Add(card->uniqueId(), card);
  if (wasHave) {
    changes.diffCardList.push_back(card);
    return;
  }
  // Only a card that wasn't owned gets here. For an owned one, adding it again would put it into
  // its character's list twice.
  changes.diffHaveCardList.push_back(card);
  AddHaveCharacterCards(card);
  RemoveUnownedCharacterCards(card);
}

// The object stays in cards, cards_ and infos and only gives up its record, so pointers to it
// remain valid. The removal uses the id that was passed in, since the card has lost its record by
// then. Receive sorts afterwards.
void CardManager::Delete(auto& side, int64_t uniqueId, DiffUserCard& changes) {
  const auto card = side.haveCards.Item(uniqueId);
  if (!card) return;
  card->OnDiffUserCardReceive(nullptr, false);
  side.haveCards.Remove(uniqueId);
  changes.delCardList.push_back(card);
  RemoveHaveCharacterCards(card);
  AddUnownedCharacterCards(card);
}

// Null, or a component that isn't an IDiffUserCard, is ignored. A component should be entered
// once, as each entry is told separately.
void CardManager::AddNotificationRequet(engine::Component* master) {
  if (auto* listener = master ? master->As<IDiffUserCard>() : nullptr) listeners_.emplace_back(listener);
}

// Takes out all entries of this listener, and those of listeners that have ended.
void CardManager::RemoveNotificationRequet(engine::Component* master) {
  const engine::Ref<IDiffUserCard> listener = master ? master->As<IDiffUserCard>() : nullptr;
  std::erase_if(listeners_, [&](const auto& other) { return !other || other == listener; });
}

void CardManager::DoDiffUserCard(const DiffUserCard& changes) {
  if (changes.diffCardList.empty() && changes.diffHaveCardList.empty() && changes.delCardList.empty()) return;
  std::erase_if(listeners_, [](const auto& listener) { return !listener; });
  const auto told = listeners_; // they may come and go meanwhile
  for (size_t i = told.size(); i-- > 0;) {
    // One that an earlier listener in this round has taken out is skipped, and one that was added
    // meanwhile waits for the next change.
    if (!told[i] || std::ranges::count(listeners_, told[i]) == 0) continue;
    // A listener that throws is reported, and the others still hear of the change.
    try {
      told[i]->OnDiffUserCard(changes);
    } catch (...) {
      engine::ReportFailure("change of cards");
    }
  }
}

void CardManager::ForEachOwned(auto action) const {
  for (const auto& card : battle_.haveCards.list) action(*card.value);
  for (const auto& card : assist_.haveCards.list) action(*card.value);
}

// True if something was still missing on entry, even when this call completes the set: 31 with 32
// added gives 63, owned cards get OnDiffReceiveAll, and the result is true. After that it is false
// and nothing happens. A kind that comes twice before then just sets its bit again.
bool CardManager::__SetDiffReceiveFlags(DiffReceiveFlags flag) {
  if (isDiffReceive()) return false;
  diffReceiveFlags_ |= flag;
  if (isDiffReceive()) {
    ForEachOwned([](ICardInfo& card) { card.OnDiffReceiveAll(); });
  }
  return true;
}

void CardManager::ReceiveFirstOrRefresh(DiffReceiveFlags flag, GrowCardConditionFlags changed) {
  // True needs no refresh: either data is still missing, or OnDiffReceiveAll has just run on the
  // same cards.
  if (__SetDiffReceiveFlags(flag)) return;
  ForEachOwned([changed](ICardInfo& card) { card.OnDiffReceive(changed); });
}

void CardManager::OnDiffUserStatusReceive() {
  ReceiveFirstOrRefresh(UserStatus, GrowCardConditionFlags::Exp);
}
void CardManager::OnDiffUserMoneyReceive() {
  ReceiveFirstOrRefresh(UserMoney, GrowCardConditionFlags::Money);
}
void CardManager::OnDiffUserItemReceive(const proto::DiffUserItem& /*diff*/) {
  ReceiveFirstOrRefresh(UserItem, GrowCardConditionFlags::Reward);
}
void CardManager::OnUserRankMaxInfoReceive() {
  __SetDiffReceiveFlags(UserRankMaxInfo);
}

// Owned cards are handed the record they already have, to take it in again now that their
// character has changed; unowned ones get null. Nobody changes hands, so the dictionaries stay as
// they are while they are walked.
void CardManager::OnDiffUserCharaReceive(const std::shared_ptr<proto::UserCharaInfo>& chara_info) {
  const auto renew = [&](auto& card) {
    const bool isHave = card.isHave();
    card.OnDiffUserCardReceive(isHave ? card.userCardInfo : nullptr, isHave && isDiffReceive());
  };
  // These two also hold every card of the narrower battle dictionaries, so walking all four would
  // renew battle cards twice.
  for (const Characters* characters : {&haveAllCharacterCards_, &unownedAllCharacterCards_}) {
    for (const auto& card : characters->Item(chara_info->charaid)) {
      if (CardInfoEx::IsBattle(*card)) {
        renew(static_cast<BattleCardInfo&>(*card));
      } else {
        // Enemies never enter these dictionaries, so what isn't a battle card is an assist card
        // and the cast fits.
        renew(static_cast<AssistCardInfo&>(*card));
      }
    }
  }
}

// The setter stores any index, so it is brought into range here: with nine entries, 12 gives Cost
// and -1 gives Level.
CardSortType CardManager::editCardListParamType() const {
  const int32_t last = static_cast<int32_t>(drawCardListParamType.size()) - 1;
  return drawCardListParamType[std::clamp(drawCardListParamTypeIndex_, 0, last)];
}

// The last index is 8 in competitions and 7 elsewhere, so Agi is followed by Cost in the one case
// and by Level in the other. An 8 left over from a competition isn't below 7 and goes back to 0.
void CardManager::NextCardParam(WorkerType workerType) {
  const int32_t last =
      static_cast<int32_t>(drawCardListParamType.size()) - (EnumExtensions::IsCompetition(workerType) ? 1 : 2);
  drawCardListParamTypeIndex_ = drawCardListParamTypeIndex_ < last ? drawCardListParamTypeIndex_ + 1 : 0;
}

// Another page, no card, or a card that isn't at its limit lets the change go on. Otherwise the
// player sees the warning and the main context cancels the change.
void CardManager::OnBeforeChangeCancel(const std::string& now_page, const ICardInfo* card_info) const {
  if (now_page != "CharacterDetailTop_Quorin" || !card_info) return;
  if (!GrowLevelCardEx::IsLimitMaxLevel(*card_info->status())) return;
  ShowBelt("card_grow_warning", 1);
  PageManager::instance()->mainContext->Cancel();
}

namespace {

// The gate lasts as long as the program, which the manager need not do, hence the test for it. The
// shared pointer is held in card during the call, because only a bare pointer is passed on.
const PageGate levelUp("CharacterDetailLevelup_Quorin", [](const PageStep& step) {
  if (!CardManager::isValid()) return;
  const PageEvent::Var& ev = step.context.changingEvent;
  const auto card = ev ? ev->Take<Growth>().card : nullptr;
  CardManager::instance()->OnBeforeChangeCancel(step.from ? step.from->name : "", card.get());
});

} // namespace
