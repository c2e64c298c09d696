#pragma once

#include <vector>

#include "ui/lists/FilledList.h"

class CharIconListItem;
class CharaIcon;
class CharacterBonusPopup;
enum class EventRewardBonusType : int32_t;

// What is earned more, and how much.
class CharacterBonusEffectInfo : public engine::Component {
 public:
  engine::Ref<Switcher> swt_Icon; // a picture for each type
  engine::Ref<engine::Text> txt_EffectName;
  std::vector<engine::Ref<engine::Text>> txt_Value; // at each limit break, or only one

  void Show(EventRewardBonusType type, const std::vector<int32_t>& params); // per mille

  COMPONENT_CLASS(CharacterBonusEffectInfo, Component)
};

// A card with its bonus at each limit break.
class CharacterBonusPopupDetailListItem : public FilledListItem {
 public:
  engine::Ref<CharaIcon> cmp_Icon;
  engine::Ref<CharacterBonusEffectInfo> cmp_Effect;

  void Show(const CharacterBonusPopup& page, int index);

  COMPONENT_CLASS(CharacterBonusPopupDetailListItem, FilledListItem)
};

// A card that the deck has, or could have.
class CharacterBonusPopupListItem : public FilledListItem {
 public:
  engine::Ref<CharIconListItem> cmp_CharIcon;
  engine::Ref<LongDownableButton> btn_Button;
  engine::Ref<engine::SceneObject> go_Frame;
  engine::Ref<engine::SceneObject> go_UseDeck;
  engine::Ref<engine::SceneObject> go_Overlay; // over those that the player hasn't got

  void Show(const CharacterBonusPopup& page, int index);

  COMPONENT_CLASS(CharacterBonusPopupListItem, FilledListItem)
};

// What the whole deck earns more, of one kind.
class CharacterBonusPopupTotalBonusListItem : public DynamicListItemBase {
 public:
  engine::Ref<CharacterBonusEffectInfo> cmp_Effect;
  engine::Ref<engine::Text> txt_Count; // so many cards give it

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(CharacterBonusPopupTotalBonusListItem, DynamicListItemBase)
};
