#pragma once

#include <cstdint>
#include <vector>

#include "battle/screen/InGameStatusIcons.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

class CharaIcon;
class InGameActiveCharacterSkillButton;
class InGameCard;
class InGameManager;

// A condition, with the turns and uses that it has left.
class InGameBattleStatusItem : public FilledListItem {
 public:
  engine::Ref<SplitAlphaImage> img_Icon;
  engine::Ref<TextEx> txt_Name;
  engine::Ref<TextEx> txt_Desc;
  engine::Ref<engine::SceneObject> go_NumHead; // two places for numbers; a single one takes the second
  engine::Ref<TextEx> txt_NumPrefix;
  engine::Ref<TextEx> txt_NumValue;
  engine::Ref<engine::SceneObject> go_NumTail;
  engine::Ref<TextEx> txt_NumTailPrefix;
  engine::Ref<TextEx> txt_NumTailValue;

  void Setup(const InGameStateIconData& state, const ImageEx::SpriteData& icon);

  // A number of the texts "ingame_quorin_battle_status_item"; nothing is shown for 0.
  struct Number {
    int32_t prefix = 0;
    int32_t value = 0;
    int32_t count = 0;

    bool operator==(const Number&) const = default;
  };
  struct Numbers {
    Number head, tail;
  };
  static Numbers GetNumbers(int32_t turn, int32_t useCount);

  COMPONENT_CLASS(InGameBattleStatusItem, FilledListItem)
};

// What is going on with one card, opened by a long press on it. It keeps up with the battle; the arrows lead to the
// other cards.
class InGameBattleStatusInformation : public Page {
 public:
  engine::Ref<DynamicList> lst_List;
  engine::Ref<TextEx> txt_EmptyText;
  engine::Ref<CharaIcon> cmp_CharaIcon;
  engine::Ref<TextEx> txt_NameText;
  engine::Ref<TextEx> txt_NameText02;
  engine::Ref<TextEx> txt_SubNameText;
  engine::Ref<engine::SceneObject> go_Skill;
  std::vector<engine::Ref<InGameActiveCharacterSkillButton>> cmp_SkillIcons; // by command

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  void OnFrame() override;

  // The page that shows the card, if any, builds itself anew.
  static void OnUpdateCard(const InGameCard& card);

  COMPONENT_CLASS(InGameBattleStatusInformation, Page)

 private:
  void Setup(int32_t objid);
  void ShowStates(const InGameCard* card);
  void ShowCard(InGameCard& card);
  void Step(int32_t step);
  void UpdateListItem(InGameBattleStatusItem& row, int index) const;

  engine::Ref<InGameManager> manager_;
  int32_t objid_ = 0;
  std::vector<InGameStateIconData> states_; // copies: the battle goes on
  bool isDirty_ = false;
};
