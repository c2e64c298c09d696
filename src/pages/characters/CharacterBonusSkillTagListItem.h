#pragma once

#include "ui/lists/DynamicElementBase.h"

class SkillTag;

namespace engine {
class Text;
}

// A skill tag that a card gains, with what it does. The object of its element is the tag, a SkillTagData.
class CharacterBonusSkillTagListItem : public DynamicElementBase {
 public:
  engine::Ref<SkillTag> cmp_SkillTag;
  engine::Ref<engine::Text> txt_SkillTagStatus;
  float baseElementSizeX = 30;
  float elementFontSize = 18;

  void Refresh(DynamicElements& view, int elementIndex, DynamicElement& element) override;

  COMPONENT_CLASS(CharacterBonusSkillTagListItem, DynamicElementBase)
};
