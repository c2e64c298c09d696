#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "cards/info/ICardInfo.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

class CardList;
class CharaIcon;
class RoomCharacterListItemCharaIcon;

// The places in the room, with a frame around the one that is being changed.
class RoomCharaSelectGroup : public engine::Component {
 public:
  struct SelectCharacter {
    engine::Ref<CharaIcon> cmp_CharaIconImage;
    engine::Ref<engine::SceneObject> go_SelectFrame;
    engine::Ref<ButtonEx> btn;

    DESCRIBED_IN_SOURCE(SelectCharacter)
  };

  std::vector<SelectCharacter> cmp_SelectCharacters;

  size_t groupNum() const { return cmp_SelectCharacters.size(); }
  int32_t setNum() const; // how many places somebody has
  int32_t selectIndex() const { return selectIndex_; }
  const CardArray& cardInfos() const { return cardInfos_; } // null for an empty place

  void Initialize(CardArray cards); // one for each place
  void ChangeChara(std::shared_ptr<ICardInfo> card);
  void RemoveEditCharaSelect() { ChangeChara(nullptr); }
  void ChangeEditCharaSelect(int32_t slot);
  void FocusSlot(); // on to the next empty place

  bool IsStanding(int32_t charaId) const;
  bool CheckSetCharacter(const std::string& name) const; // at another place
  bool CheckUpdateSetCharacter() const;
  std::vector<int32_t> GetSelectCharacterCaraIDList() const; // the cards; 0 for an empty place

  COMPONENT_CLASS(RoomCharaSelectGroup, Component)

 private:
  void ShowSlot(size_t slot);

  CardArray cardInfos_, initialCardInfos_;
  int32_t selectIndex_ = 0;
};

// Chooses who stands at home, one at each tab. Whoever comes is asked what to wear.
class RoomCharacterSelect : public Page {
 public:
  engine::Ref<DynamicList> lst_CharaList;
  engine::Ref<RoomCharaSelectGroup> cmp_RoomCharaSelectGroup;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  void OnPageStart() override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(RoomCharacterSelect, Page)

 private:
  bool ChooseSlot(PageEvent& ev);
  void ChooseChara(PageEvent& ev);
  bool RemoveChara(PageEvent& ev);
  void Agree();

  std::shared_ptr<CardList> cardList_;
};

// One who can come; the first row empties the place.
class RoomCharacterSelectListItem : public FilledListItem {
 public:
  engine::Ref<RoomCharacterListItemCharaIcon> cmp_CharacterCardIcon;
  engine::Ref<engine::Text> txt_CharaName;
  engine::Ref<engine::Text> txt_CPNum;
  engine::Ref<engine::SceneObject> go_Selected;
  engine::Ref<ButtonEx> btn;
  engine::Ref<engine::SceneObject> go_CharaFrame;
  engine::Ref<engine::SceneObject> go_Remove;

  void ShowCharacter(const ICardInfo* card, bool isStanding);

  COMPONENT_CLASS(RoomCharacterSelectListItem, FilledListItem)
};
