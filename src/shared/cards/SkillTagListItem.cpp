/*
 * Prepares one entry of a tag list. A null tag hides only the tag itself; the marks and the click
 * event, with nowIndex as its id, are set regardless.
 */
#include "shared/cards/SkillTagListItem.h"

#include "cards/info/SkillTagData.h"
#include "shared/icons/SkillTag.h"
#include "ui/Widgets.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(SkillTagListItem, cmp_SkillTag, btn_SkillTag, go_EquipIcon, go_SelectIcon)

void SkillTagListItem::ShowTag(const SkillTagData* tag, bool isEquipped, const std::string& clickEvent) {
  Show(cmp_SkillTag, tag != nullptr);
  if (tag) cmp_SkillTag->LoadTag(*tag);
  Show(go_EquipIcon, isEquipped);
  Hide(go_SelectIcon);
  btn_SkillTag->clickEventName = clickEvent;
  btn_SkillTag->clickEventID = nowIndex;
}
