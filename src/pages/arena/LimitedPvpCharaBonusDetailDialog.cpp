#include "pages/arena/LimitedPvpCharaBonusDetailDialog.h"

#include "engine/ui/graphics/Text.h"
#include "game/arena/LimitedPvpManager.h"
#include "pages/arena/LimitedPvpRules.h"
#include "records/data/PvpAndRaids.h"
#include "shared/icons/SkillTag.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/lists/DynamicListEx.h"

COMPONENT_FIELDS(LimitedPvpCharaBonusDetailDialog, lst_CharaBonusList)
COMPONENT_FIELDS(LimitedPvpCharaBonusDetailListItem, go_ElementRoot, img_Element, txt_ElementName, go_SkillTagRoot,
                 cmp_SkillTag, txt_Desc)

engine::Task<> LimitedPvpCharaBonusDetailDialog::OnPretreat(PageEvent&) {
  const auto info = LimitedPvp().eventLimitedPvpInfo;
  if (lst_CharaBonusList) {
    DynamicListEx::Initialize(*lst_CharaBonusList, info ? int(info->limited_rule_info.prms.size()) : 0);
  }
  return {};
}

void LimitedPvpCharaBonusDetailListItem::UpdateItem(int index, int, int) {
  const auto info = LimitedPvp().eventLimitedPvpInfo;
  if (info && index >= 0 && size_t(index) < info->limited_rule_info.prms.size()) {
    const LimitedPvpRules::Rule& rule = info->limited_rule_info.prms[size_t(index)];
    LimitedPvpRules::Target{go_ElementRoot, img_Element, txt_ElementName, go_SkillTagRoot, cmp_SkillTag}.Show(rule);
    SetText(txt_Desc, LimitedPvpRules::GetDescription(rule));
  }
}
