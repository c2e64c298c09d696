/*
 * Edits which character stands at each tab of home. The home manager stores battle cards, while
 * this list works with characters, so selectCharaIDs_ holds the character behind each card of the
 * Edit copy. SetupSelectCardList must rebuild it after each change, before FocusSlot searches it
 * for an empty tab and ShowSelected refreshes the cells. "[OK]" copies all tabs to Local.
 */
#include "pages/room/RoomFav3DCharaList.h"

#include <algorithm>

#include "cards/CardManager.h"
#include "cards/lists/CardLists.h"
#include "data/tables/CardTables.h"
#include "pages/room/UserSelectFavCards.h"
#include "ui/lists/DynamicElements.h"
#include "ui/navigation/PageActions.h"

COMPONENT_FIELDS(RoomFav3DCharaList, cmp_UserSelectFavCards)

namespace {

// 0 when there is none.
int32_t FirstBattleCardOf(int32_t charaId, bool isOwned) {
  // Goes in table order. With isOwned the first card that the player has wins; without it, the
  // first one that the card manager knows.
  for (const BattleCardRow& row : BattleCardContainer::instance()->items) {
    std::shared_ptr<BattleCardInfo> card;
    if (row.charaid != charaId || !CardManager::instance()->GetCard(row.key, card)) continue;
    if (card->isHave() || !isOwned) return row.key;
  }
  return 0;
}

// 0 for what is no battle card.
int32_t CharaOfBattleCard(int32_t cardId) {
  std::shared_ptr<BattleCardInfo> card;
  return CardManager::instance()->GetCard(cardId, card) ? card->data()->charaid : 0;
}

} // namespace

// Its life

std::shared_ptr<CardList> RoomFav3DCharaList::MakeCards(const CardListSettings& settings) const {
  return std::make_shared<HaveCharacterCardList>(settings);
}

engine::Task<> RoomFav3DCharaList::OnPretreat(PageEvent& ev) {
  co_await RoomFavListBase::OnPretreat(ev);
  FocusSlot();
  ShowSelected();
}

void RoomFav3DCharaList::Setup(int32_t index) {
  SetupSelectCardList();
  RoomFavListBase::Setup(size_t(index) < selectCharaIDs_.size() ? index : 0);
  ShowSelected();
}

// Who stands where

void RoomFav3DCharaList::SetupSelectCardList() {
  // The array has as many entries as there are tabs, so each character lands at the index of its
  // tab.
  std::ranges::transform(Home().GetSelectHomeTabIds(Data::Edit), selectCharaIDs_.begin(), CharaOfBattleCard);
  std::vector<int32_t> cards;
  // The small pictures show the first card of the character in the table, which need not be the
  // one chosen for the tab.
  for (const int32_t chara : selectCharaIDs_) cards.push_back(chara == 0 ? 0 : FirstBattleCardOf(chara, false));
  cmp_UserSelectFavCards->Setup(cards);
}

// The next empty tab, if there is one.
void RoomFav3DCharaList::FocusSlot() {
  const auto count = int32_t(selectCharaIDs_.size());
  for (int32_t i = 0; i < count; i++) {
    // Starts at the selected tab and wraps around. With characters {7, 0, 5, 6} and tab 2 selected
    // it tries 2, 3, 0 and then 1, which is empty. If all are taken, the selection stays.
    const int32_t tab = (selectCardIndex + i) % count;
    if (selectCharaIDs_[size_t(tab)] != 0) continue;
    selectCardIndex = tab;
    return;
  }
}

void RoomFav3DCharaList::ShowSelected() {
  cmp_UserSelectFavCards->SelectIndex(selectCardIndex);
  lst_DynamicElements->RefreshAllInstance();
}

bool RoomFav3DCharaList::IsSelectCardIds(int64_t charaId) const {
  return selectCharaIDs_[size_t(selectCardIndex)] == charaId;
}

bool RoomFav3DCharaList::IsSameSelectCardIds(int64_t charaId) const {
  return std::ranges::count(selectCharaIDs_, charaId) > 0;
}

int32_t RoomFav3DCharaList::GetSelectPageIndex(int64_t charaId) const {
  const auto tab = std::ranges::find(selectCharaIDs_, charaId);
  return tab == selectCharaIDs_.end() ? 0 : int32_t(tab - selectCharaIDs_.begin());
}

// What the player does

bool RoomFav3DCharaList::OnEvent(PageEvent& ev) {
  using List = RoomFav3DCharaList;
  static const PageActions<List> actions{
      {"SelectSlot", &List::SelectSlot}, {"CharIcon", &List::ChooseCard}, {"[OK]", &List::Keep}};
  return actions.Run(*this, ev) || RoomFavListBase::OnEvent(ev);
}

bool RoomFav3DCharaList::SelectSlot(PageEvent& ev) {
  if (size_t(ev.id) >= selectCharaIDs_.size()) return true;
  selectCardIndex = ev.id;
  ShowSelected();
  return false;
}

bool RoomFav3DCharaList::ChooseCard(PageEvent& ev) {
  std::shared_ptr<BattleCardInfo> card;
  if (!CardManager::instance()->GetCard(ev.id, card)) return false;
  // The pressed card itself if owned, else the first owned card of the same character, else 0. In
  // that last case the pressed card is used after all when the character is new to the tabs.
  const int32_t chara = card->data()->charaid, owned = card->isHave() ? ev.id : FirstBattleCardOf(chara, true);
  // A copy, because the exchange below writes twice: read from the live data, the second write
  // would find the card that the first had just put there.
  const HomeManager::TabCards cards = Home().GetSelectHomeTabIds(Data::Edit);
  const auto put = [](int32_t tab, int32_t cardId) { Home().UpdateEditSelectHomeTabIds(Data::Edit, tab, cardId); };
  const auto same = std::ranges::find(selectCharaIDs_, chara);
  if (same == selectCharaIDs_.end()) {
    put(selectCardIndex, owned != 0 ? owned : ev.id);
  } else { // the two change places, as they are dressed
    const auto tab = int32_t(same - selectCharaIDs_.begin());
    // With card 101 at tab 0 and 305 at the selected tab 2, tab 0 gets 305 and tab 2 gets 101. If
    // the selected tab was empty, the character simply moves and leaves its old tab empty.
    put(tab, cards[size_t(selectCardIndex)]);
    put(selectCardIndex, cards[size_t(tab)]);
  }
  SetupSelectCardList();
  FocusSlot();
  ShowSelected();
  return false;
}

bool RoomFav3DCharaList::Keep(PageEvent&) {
  const HomeManager::TabCards& edited = Home().GetSelectHomeTabIds(Data::Edit);
  // Every tab is copied, since an exchange changes two of them.
  for (size_t i = 0; i < edited.size(); i++) Home().UpdateEditSelectHomeTabIds(Data::Local, int32_t(i), edited[i]);
  return false;
}
