#include "shared/cards/SkillTagListItem.h"

#include "cards/info/SkillTagData.h"
#include "shared/icons/SkillTag.h"
#include "ui/Widgets.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(SkillTagListItem, cmp_SkillTag, btn_SkillTag, go_EquipIcon, go_SelectIcon)

void SkillTagListItem::UpdateItem(int index, int, int) {
  if (!listener) return;
  const SkillTagData* tag = listener->GetSkillTagData(index, type);
  Show(cmp_SkillTag, tag != nullptr);
  if (tag && cmp_SkillTag) cmp_SkillTag->LoadTag(*tag);
  Show(go_EquipIcon, type == SkillTagItemType::HaveList && listener->IsEquipSkillTag(index));
  Hide(go_SelectIcon);
  if (!btn_SkillTag || clickEvent.empty()) return;
  btn_SkillTag->clickEventName = clickEvent;
  btn_SkillTag->clickEventID = index;
}
