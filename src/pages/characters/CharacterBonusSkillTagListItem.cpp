/*
 * Fills one list row with a skill tag and its description. The tag is loaded before its width is
 * fitted to its name.
 */
#include "pages/characters/CharacterBonusSkillTagListItem.h"

#include "engine/ui/graphics/Text.h"
#include "shared/cards/CardSkillTags.h"
#include "shared/icons/SkillTag.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(CharacterBonusSkillTagListItem, cmp_SkillTag, txt_SkillTagStatus, baseElementSizeX, elementFontSize)

void CharacterBonusSkillTagListItem::Refresh(DynamicElements&, int, DynamicElement& element) {
  const auto tag = element.obj.GetShared<SkillTagData>();
  // An element without a tag leaves the row as it was.
  if (!tag) return;
  cmp_SkillTag->LoadTag(*tag);
  SkillTagWidth{baseElementSizeX, elementFontSize, elementFontSize}.Fit(*cmp_SkillTag, tag->name);
  SetText(txt_SkillTagStatus, CardSkillTags::Describe(*tag));
}
