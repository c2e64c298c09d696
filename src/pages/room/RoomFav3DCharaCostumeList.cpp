/*
 * Lists the battle cards of the character at one tab of home and lets the player pick which of
 * them stands there. MakeCards finds the character through the card now in the Edit copy and
 * filters the list by it. Dress writes a choice to the Edit copy, and Keep carries it over to
 * Local.
 */
#include "pages/room/RoomFav3DCharaCostumeList.h"

#include <algorithm>

#include "cards/CardManager.h"
#include "ui/lists/DynamicElements.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"

RoomFavCharaModelListCardData::RoomFavCharaModelListCardData(const CardListSettings& settings, int32_t charaId)
    : CardList(settings), charaId_(charaId) {
  // charaId_ is already set at this point, as the filter in DoCreateOriginalCards needs it. maxNum
  // is taken afterwards, from the filled list.
  RoomFavCharaModelListCardData::ReCraete();
  maxNum = num();
}

CardArray RoomFavCharaModelListCardData::DoCreateOriginalCards() const {
  CardArray cards = CardManager::instance()->CreateCardArray(CardManager::CardListType::AllPlayerBattle);
  std::erase_if(cards, [this](const auto& card) { return card->data()->charaid != charaId_; });
  return cards;
}

std::shared_ptr<CardList> RoomFav3DCharaCostumeList::MakeCards(const CardListSettings& settings) const {
  const auto card = FindCard(Home().GetSelectHomeTabIds(Data::Edit)[size_t(selectCardIndex)]);
  // An empty tab, or a card that is no battle card, leads to -1, so that the filter looks for a
  // character who does not exist.
  const int32_t nobody = -1;
  return std::make_shared<RoomFavCharaModelListCardData>(
      settings, card && CardInfoEx::IsBattle(*card) ? card->data()->charaid : nobody);
}

void RoomFav3DCharaCostumeList::Setup(int32_t index) {
  RoomFavListBase::Setup(size_t(index) < std::tuple_size_v<HomeManager::TabCards> ? index : 0);
}

bool RoomFav3DCharaCostumeList::IsSelectCardIds(int64_t cardId) const {
  // Looks at all tabs of the Edit copy; IsSameSelectCardIds asks the same of Local, which holds
  // the choice last kept.
  return std::ranges::count(Home().GetSelectHomeTabIds(Data::Edit), cardId) > 0;
}

bool RoomFav3DCharaCostumeList::IsSameSelectCardIds(int64_t cardId) const {
  return std::ranges::count(Home().GetSelectHomeTabIds(Data::Local), cardId) > 0;
}

bool RoomFav3DCharaCostumeList::IsNotSelectCard(int64_t uniqueId) const {
  std::shared_ptr<BattleCardInfo> card;
  return !CardManager::instance()->GetCard(uniqueId, card) || !card->isHave();
}

bool RoomFav3DCharaCostumeList::OnEvent(PageEvent& ev) {
  using List = RoomFav3DCharaCostumeList;
  static const PageActions<List> actions{{"CharIcon", &List::Dress}, {"[OK]", &List::Keep}};
  return actions.Run(*this, ev) || RoomFavListBase::OnEvent(ev);
}

bool RoomFav3DCharaCostumeList::Dress(PageEvent& ev) {
  std::shared_ptr<BattleCardInfo> card;
  if (!CardManager::instance()->GetCard(ev.id, card)) return false;
  // Cards the player does not own can be in the list, but pressing one brings up a message with
  // its names and changes nothing.
  if (card->isHave()) {
    Home().UpdateEditSelectHomeTabIds(Data::Edit, selectCardIndex, ev.id);
    lst_DynamicElements->RefreshAllInstance();
  } else {
    ShowBelt("room_chara_3d_favorite_select", 1, card->data()->secondName, card->data()->name);
  }
  return false;
}

bool RoomFav3DCharaCostumeList::Keep(PageEvent&) {
  // Only the tab being dressed is copied; the others in Local stay untouched.
  Home().UpdateEditSelectHomeTabIds(Data::Local, selectCardIndex,
                                    Home().GetSelectHomeTabIds(Data::Edit)[size_t(selectCardIndex)]);
  return false;
}
