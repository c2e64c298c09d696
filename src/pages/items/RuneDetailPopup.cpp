/*
 * Fills a panel from one rune, held as a shared pointer, or blanks it when there is none. SetRune
 * stores the rune and draws it through UpdateRuneInfo, which also serves alone to redraw the same
 * rune. The filled and the empty panel both write their sub effects through SetSubParameter, one
 * row at a time.
 */
#include "pages/items/RuneDetailPopup.h"

#include <array>
#include <tuple>

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "pages/items/RuneSetEffect.h"
#include "pages/items/RuneView.h"
#include "records/player/Items.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"

COMPONENT_FIELDS(RuneDetailPopup, go_DetailTop, go_NoneMessage, txt_RuneName, txt_ParamLabel, txt_ParamNum,
                 go_SubParam_01, img_SubParamIcon_01, txt_SubParamLabel_01, txt_SubParamNum_01, go_SubParam_02,
                 img_SubParamIcon_02, txt_SubParamLabel_02, txt_SubParamNum_02, go_SubParam_03, img_SubParamIcon_03,
                 txt_SubParamLabel_03, txt_SubParamNum_03, cmp_RuneSetEffect, go_EquipBtn, battleCardUniqId,
                 selectIndex, isEquipInfo)

void RuneDetailPopup::SetRune(std::shared_ptr<const RuneData> rune) {
  rune_ = std::move(rune);
  UpdateRuneInfo();
}

void RuneDetailPopup::UpdateRuneInfo() {
  if (!rune_) return SetEmpty();
  Show(go_DetailTop);
  Hide(go_NoneMessage);
  SetText(txt_RuneName, rune_->runeItem->name);
  SetText(txt_ParamLabel, RuneView::MainEffectName(*rune_->runeItem));
  SetText(txt_ParamNum, RuneManager::GetMainEffectPower(rune_->runeId(), rune_->userRune->lv));
  // The row number starts at 1 and grows with each id; a fourth id would be dropped by the range
  // check in SetSubParameter.
  for (int32_t row = 1; const int32_t subId : RuneView::SubEffectsOf(*rune_->userRune)) SetSubParameter(row++, subId);
  Show(cmp_RuneSetEffect);
  cmp_RuneSetEffect->SetRuneSetEffect(rune_->runeId());
}

// Clears only what is displayed: rune_ stays, so a later UpdateRuneInfo would bring a stored rune
// back.
void RuneDetailPopup::SetEmpty() {
  Hide(go_DetailTop);
  Show(go_NoneMessage);
  for (const auto& text : {txt_RuneName, txt_ParamLabel, txt_ParamNum}) SetText(text, "");
  for (int32_t row = 1; row <= 3; row++) SetSubParameter(row, 0);
  Hide(cmp_RuneSetEffect);
}

void RuneDetailPopup::SetSubParameter(int32_t row, int32_t subId) {
  const std::array rows{std::tuple(go_SubParam_01, img_SubParamIcon_01, txt_SubParamLabel_01, txt_SubParamNum_01),
                        std::tuple(go_SubParam_02, img_SubParamIcon_02, txt_SubParamLabel_02, txt_SubParamNum_02),
                        std::tuple(go_SubParam_03, img_SubParamIcon_03, txt_SubParamLabel_03, txt_SubParamNum_03)};
  // Rows 1 to 3 map to rows[0] to rows[2]; other numbers, such as 0 or 4, are ignored.
  if (row < 1 || size_t(row) > rows.size()) return;
  const auto& [line, icon, label, number] = rows[row - 1];
  // An id of 0 or less, or one that the table lacks, leaves effect null, which hides the line and
  // empties both texts.
  const auto effect = subId > 0 ? ItemRuneSubEffectContainer::Find(subId) : nullptr;
  Show(line, effect);
  RuneView::ShowSpeck(icon, effect);
  SetText(label, effect ? Words("status_type", effect->paramType) : "");
  SetText(number, effect ? "+" + RuneManager::GetEffectText(effect->effectType, effect->effectValue) : "");
}

void RuneDetailPopup::SetEquipBattleCard(int64_t cardUniqId, int32_t slot) {
  battleCardUniqId = cardUniqId;
  selectIndex = slot;
}
