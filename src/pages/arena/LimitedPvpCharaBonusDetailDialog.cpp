/*
 * Fills the dialog's list from the rules in the manager's cup info, one row for each rule. A row
 * leaves drawing the rule's target to LimitedPvpRules and adds the description itself.
 */
#include "pages/arena/LimitedPvpCharaBonusDetailDialog.h"

#include "engine/ui/graphics/Text.h"
#include "game/arena/LimitedPvpManager.h"
#include "records/data/PvpAndRaids.h"
#include "shared/icons/SkillTag.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"

COMPONENT_FIELDS(LimitedPvpCharaBonusDetailDialog, lst_CharaBonusList)
COMPONENT_FIELDS(LimitedPvpCharaBonusDetailListItem, go_ElementRoot, img_Element, txt_ElementName, go_SkillTagRoot,
                 cmp_SkillTag, txt_Desc)

engine::Task<> LimitedPvpCharaBonusDetailDialog::OnPretreat(PageEvent&) {
  const auto info = LimitedPvp().eventLimitedPvpInfo;
  // Without cup info the list is filled from an empty vector.
  FillList(lst_CharaBonusList, info ? info->limited_rule_info.prms : std::vector<LimitedPvpRules::Rule>(), this,
           &LimitedPvpCharaBonusDetailListItem::Show);
  return {};
}

void LimitedPvpCharaBonusDetailListItem::Show(const LimitedPvpRules::Rule& rule) {
  // The widgets are passed by position, so their order must stay that of Target.
  LimitedPvpRules::Target{go_ElementRoot, img_Element, txt_ElementName, go_SkillTagRoot, cmp_SkillTag}.Show(rule);
  SetText(txt_Desc, LimitedPvpRules::GetDescription(rule));
}
