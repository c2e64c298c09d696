/*
 * Fills the page from the first object of its event; without a SkillTagData there, the icon and
 * the text are left as they were.
 */
#include "shared/cards/CommonSkillTagDetail.h"

#include "engine/ui/graphics/Text.h"
#include "shared/cards/CardSkillTags.h"
#include "shared/icons/SkillTag.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(CommonSkillTagDetail, cmp_SkillTag, txt_SkillTagDetail)

engine::Task<> CommonSkillTagDetail::OnInitialize(PageEvent& ev) {
  if (const auto tag = ev.GetObject(0).GetShared<SkillTagData>()) {
    cmp_SkillTag->LoadTag(*tag);
    SetText(txt_SkillTagDetail, CardSkillTags::Describe(*tag));
  }
  return {};
}
