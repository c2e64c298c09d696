#pragma once

#include <cstdint>
#include <memory>

#include "ui/lists/DynamicElementBase.h"
#include "ui/lists/FilledList.h"

class CardList;
class CharacterCardIcon;
class LimitedPvpStageInfoDialog;
class SkillTag;

namespace proto {
struct BattleRegulationLimitedRuleInfo;
}

// An element or a skill tag that the round makes stronger, with its tick.
class LimitedPvpStageInfoFilterListItem : public FilledListItem {
 public:
  engine::Ref<ButtonEx> btn_Toggle;
  engine::Ref<Switcher> swt_Toggle;
  engine::Ref<engine::SceneObject> go_ElementRoot;
  engine::Ref<ImageEx> img_Element;
  engine::Ref<engine::Text> txt_ElementName;
  engine::Ref<engine::SceneObject> go_SkillTagRoot;
  engine::Ref<SkillTag> cmp_SkillTag;

  void Show(const proto::BattleRegulationLimitedRuleInfo& rule, bool isTicked);

  COMPONENT_CLASS(LimitedPvpStageInfoFilterListItem, FilledListItem)
};

// Above the cards of one kind; its element's id is the number of the text.
class LimitedPvpStageInfoCharacterListLabelItem : public DynamicElementBase {
 public:
  engine::Ref<engine::Text> txt_Label;

  void Refresh(DynamicElements& view, int elementIndex, DynamicElement& element) override;

  COMPONENT_CLASS(LimitedPvpStageInfoCharacterListLabelItem, DynamicElementBase)
};

// One of these cards: that at the element's id in the list.
class LimitedPvpStageInfoCharacterListItem : public DynamicElementBase {
 public:
  struct Data {
    std::shared_ptr<CardList> cards;
    engine::Ref<LimitedPvpStageInfoDialog> page;
  };

  engine::Ref<CharacterCardIcon> cmp_CharIcon;
  engine::Ref<engine::SceneObject> go_Disable; // the player doesn't have it
  engine::Ref<LongDownableButton> btn;

  void Refresh(DynamicElements& view, int elementIndex, DynamicElement& element) override;

  COMPONENT_CLASS(LimitedPvpStageInfoCharacterListItem, DynamicElementBase)
};
