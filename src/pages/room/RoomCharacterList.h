#pragma once

#include <memory>
#include <string>

#include "cards/CardManager.h"
#include "game/characters/CardSortFilter.h"
#include "ui/lists/FilledList.h"

class CardList;
class CardSortFilterTab;
class RoomCharacterListItem;
class RoomCharacterListItemCharaIcon;
struct CardListSettings;

// The characters as the pages of the room list them, one card for each. A tap on one sends the event that the page has
// given, with the character's id.
class RoomCharacterList : public engine::Component, public CardSortFilter::IListener {
 public:
  engine::Ref<DynamicList> lst_CharaList;
  engine::Ref<CardSortFilterTab> cmp_filterTab;

  // Those who aren't in have_card_list look as if the player didn't know them.
  void Initialize(const std::string& list_item_event, CardManager::CardListType card_list_type,
                  std::shared_ptr<CardListSettings> settings, std::shared_ptr<CardList> have_card_list);
  void CreateList();
  RoomCharacterListItem* GetListItem(int32_t chara_id) const; // null while it isn't seen

  void FilterSwitch(); // the other way round
  void OnUpdateCardListSortFilter() override;
  void OpenSortFilter(PageEvent& ev);
  // The next update leaves the list where it is, and only renews what its rows tell.
  void SetDisableCreateList(bool is_disabled) { disableCreateList_ = is_disabled; }

  COMPONENT_CLASS(RoomCharacterList, Component)

 private:
  std::shared_ptr<ICardInfo> FindOwned(int32_t chara_id) const;

  std::shared_ptr<CardList> cardList_, haveCardList_;
  std::shared_ptr<CardListSettings> settings_;
  std::string listItemEvent_;
  bool disableCreateList_ = false;
};

// One of them.
class RoomCharacterListItem : public FilledListItem {
 public:
  engine::Ref<RoomCharacterListItemCharaIcon> cmp_CharacterCardIcon;
  engine::Ref<engine::Text> txt_CharaName;
  engine::Ref<engine::SceneObject> go_CPLabel;
  engine::Ref<engine::Text> txt_CPLabel;
  engine::Ref<engine::Text> txt_CPNum;
  engine::Ref<ButtonEx> btn;

  int32_t charaID = 0;

  // owned is the player's own card of the character, null for one whom they don't know.
  void ShowCharacter(const std::shared_ptr<ICardInfo>& card, const std::shared_ptr<ICardInfo>& owned);

  const std::shared_ptr<ICardInfo>& GetCardInfo() const { return cardInfo_; }
  bool GetIsHave() const { return isHave_; }

  COMPONENT_CLASS(RoomCharacterListItem, FilledListItem)

 private:
  std::shared_ptr<ICardInfo> cardInfo_;
  bool isHave_ = false;
};
