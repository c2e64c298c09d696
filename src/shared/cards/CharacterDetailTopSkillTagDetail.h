#pragma once

#include "cards/info/SkillTagData.h"
#include "ui/WidgetClasses.h"
#include "ui/lists/DynamicElementBase.h"

class ICardInfo;
class SkillTag;

// The skill tags of a card, one beside the other as the words of a text, and the button that leads to where others are
// put on.
class CharacterDetailTopSkillTagDetail : public engine::Component {
 public:
  struct SkillTagElementData { // the object of an element
    int32_t id = 0;
    SkillTagData skillTagData;
    bool isSkillTagLock = false;
  };

  engine::Ref<ButtonEx> btn_EquipButton;
  engine::Ref<engine::SceneObject> go_LockEquipButton;
  engine::Ref<DynamicElements> lst_SkillTags;
  engine::Ref<engine::RectTransform> rt_List;
  float baseElementSizeX = 30;
  float elementFontSize = 13;
  float alphanumericElementFontSize = 7;
  float baseElementSpaceX = 5;
  float baseElementSpaceY = 5;
  float widthSpace = 0;

  bool isActive() const { return isActive_; }
  void SetActive(bool active);
  void Toggle(const ICardInfo& cardData, bool isMaxStatus); // shown anew, or hidden
  void SetupSkillTag(const ICardInfo& cardData, bool isMaxStatus);
  void SetupEquipButton(const ICardInfo& cardData);

  COMPONENT_CLASS(CharacterDetailTopSkillTagDetail, Component)

 private:
  bool isActive_ = true;
};

class CharacterDetailStatusSkillTagListItem : public DynamicElementBase {
 public:
  engine::Ref<SkillTag> cmp_SkillTag;

  void Refresh(DynamicElements& view, int elementIndex, DynamicElement& element) override;

  COMPONENT_CLASS(CharacterDetailStatusSkillTagListItem, DynamicElementBase)
};
