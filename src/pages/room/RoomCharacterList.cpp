/*
 * Lists characters, marks those the player owns and redraws them when the order changes.
 * Initialize has to run before the other methods that use the cards, as they rely on the lists and
 * settings it stores. The rows, the filter tab and the sorting popup all work from the same
 * cardList_, and each update writes its order back to the shared settings.
 */
#include "pages/room/RoomCharacterList.h"

#include "cards/CharaUtility.h"
#include "cards/lists/CardListSettings.h"
#include "cards/lists/CardLists.h"
#include "cards/lists/CardSortFilterTab.h"
#include "data/tables/TextTables.h"
#include "pages/room/RoomCharacterListItemCharaIcon.h"
#include "ui/Widgets.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(RoomCharacterList, lst_CharaList, cmp_filterTab)
COMPONENT_FIELDS(RoomCharacterListItem, cmp_CharacterCardIcon, txt_CharaName, go_CPLabel, txt_CPLabel, txt_CPNum, btn)

namespace {

std::shared_ptr<CardList> MakeCardList(CardManager::CardListType type, const CardListSettings& settings) {
  using enum CardManager::CardListType;
  switch (type) {
    case HaveCharacter:
      return std::make_shared<HaveCharacterCardList>(settings);
    case AllCharacter:
      return std::make_shared<AllCharacterCardList>(settings);
    case AllHaveCharacter:
      return std::make_shared<AllHaveCharacterCardList>(settings);
    default:
      return std::make_shared<CharacterCardList>(settings);
  }
}

} // namespace

void RoomCharacterList::Initialize(const std::string& list_item_event, CardManager::CardListType card_list_type,
                                   std::shared_ptr<CardListSettings> settings,
                                   std::shared_ptr<CardList> have_card_list) {
  // The settings are read here, before the move below empties the pointer. CreateList comes last
  // because it needs all of these members.
  cardList_ = MakeCardList(card_list_type, *settings);
  listItemEvent_ = list_item_event;
  settings_ = std::move(settings);
  haveCardList_ = std::move(have_card_list);
  CreateList();
}

void RoomCharacterList::CreateList() {
  FillList<RoomCharacterListItem>(lst_CharaList, cardList_->cards(), this,
                                  [this](RoomCharacterListItem& row, const std::shared_ptr<ICardInfo>& card) {
                                    row.ShowCharacter(card, FindOwned(card->data()->charaid));
                                    // The event is the same for every row; ShowCharacter sets the
                                    // character's id that tells them apart.
                                    if (row.btn) row.btn->clickEventName = listItemEvent_;
                                  });
  cmp_filterTab->Set(*cardList_);
}

RoomCharacterListItem* RoomCharacterList::GetListItem(int32_t chara_id) const {
  // Only rows that the list holds at the moment are searched, so a character can be in cardList_
  // and still not be found.
  for (const auto& item : lst_CharaList->GetItemList()) {
    auto* row = item ? item->As<RoomCharacterListItem>() : nullptr;
    if (row && row->charaID == chara_id) return row;
  }
  return nullptr;
}

// Turning the order takes the same way as a change of sorting, so it is also drawn and stored.
void RoomCharacterList::FilterSwitch() {
  cardList_->SortSwitch();
  OnUpdateCardListSortFilter();
}

void RoomCharacterList::OnUpdateCardListSortFilter() {
  // The exchange clears the flag, so it spares just one rebuild. The update after that creates the
  // list anew unless the flag is set again.
  std::exchange(disableCreateList_, false) ? lst_CharaList->UpdateAllItem() : CreateList();
  settings_->SetSort(cardList_->sortType(), cardList_->reverse());
}

void RoomCharacterList::OpenSortFilter(PageEvent& ev) {
  // The popup gets the list itself, not a copy, and this object as the listener to call after a
  // change.
  ev.Give(CardSortFilter{.listener = this, .cards = {cardList_}, .tab = {}});
}

std::shared_ptr<ICardInfo> RoomCharacterList::FindOwned(int32_t chara_id) const {
  for (const auto& card : haveCardList_->cards()) {
    if (card->data()->charaid == chara_id) return card;
  }
  return nullptr;
}

// One of them

void RoomCharacterListItem::ShowCharacter(const std::shared_ptr<ICardInfo>& card,
                                          const std::shared_ptr<ICardInfo>& owned) {
  cardInfo_ = owned ? owned : card;
  isHave_ = owned != nullptr;
  charaID = card->data()->charaid;
  const auto chara = CharaContainer::Find(charaID);
  // The card's own name steps in when the character has no table row or an empty short name.
  SetText(txt_CharaName, chara && !chara->short_name.empty() ? chara->short_name : card->data()->name);
  SetText(txt_CPLabel, Words("room_archive", isHave_ ? 1 : 0));
  SetNumber(txt_CPNum, isHave_ ? card->GetCP() : 0);
  // This depends on the character alone, so one who isn't owned can show the label too, with the
  // number 0.
  Show(go_CPLabel, CharaUtility::IsSetCPUChara(charaID));
  if (chara) cmp_CharacterCardIcon->SetIcon(chara->imageid);
  if (btn) btn->clickEventID = charaID;
}
