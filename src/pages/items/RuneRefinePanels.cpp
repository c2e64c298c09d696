/*
 * Fills the panels between which RuneRefinePopup switches. The Init methods take the rune afresh
 * and reset what the panel remembers, such as the count or the selected result. Waiting results
 * are read through RefineLots::Of from the player data, both for choosing and for comparing, and
 * are known by their index in that list.
 */
#include "pages/items/RuneRefinePanels.h"

#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/ServerConstants.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/items/ItemManager.h"
#include "pages/items/RuneMaterialIcon.h"
#include "records/player/Items.h"
#include "records/player/ServerConst.h"
#include "shared/icons/RuneIcon.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(RuneRefineBase, cmp_RuneIcon, txt_RuneName, txt_RuneLevel, txt_EffectParamType, txt_RunePower,
                 txt_SubEffectName, img_SubEffectIcon)
COMPONENT_FIELDS(RuneRefineExecute, txt_RefineNum, cmp_Material, btn_Reset, btn_Minus, go_MinusDisable, btn_Plus,
                 go_PlusDisable, btn_Max, go_MaxDisable)
COMPONENT_FIELDS(RuneRefineChoose, lst_SubLotList)
COMPONENT_FIELDS(RuneSubLotListItem, btn_Button, go_Select, txt_RefineLotNumber, txt_ResultSubEffectText,
                 img_ResultSubEffectIcon)
DESCRIPTION_OF(RuneRefineResult::SetEffectObject, cmp_RuneIcon, txt_RuneName, txt_SubEffectName, img_SubEffectIcon)
COMPONENT_FIELDS(RuneRefineResult, setEffects, txt_announce)

RefineLots::Lots RefineLots::Of(int64_t runeUniqId) {
  const auto waiting = DiffResultDataManagerGen::Current().user_rune_sub_lot().Find(runeUniqId);
  Lots lots;
  if (!waiting) return lots;
  // The order must be kept, because the index in this list is what RuneRefinePopup later sends as
  // lot_idx.
  for (const auto& result : waiting->detail.results) lots.push_back(result.subids);
  return lots;
}

void RuneRefineBase::InitRuneData(const RuneData& rune) {
  RuneView::ShowIcon(cmp_RuneIcon, *rune.userRune);
  SetText(txt_RuneName, rune.runeItem->name);
  SetText(txt_RuneLevel, RuneView::LevelText(*rune.runeItem, rune.userRune->lv));
  SetText(txt_EffectParamType, RuneView::MainEffectName(*rune.runeItem));
  SetText(txt_RunePower, RuneManager::GetMainEffectPower(rune.runeId(), rune.userRune->lv));
  RuneView::ShowSubEffects(RuneView::SubEffectsOf(*rune.userRune), txt_SubEffectName, img_SubEffectIcon);
}

// How often

void RuneRefineExecute::InitRefineData(const RuneData& rune) {
  InitRuneData(rune);
  const auto* constants = ServerConstants();
  itemId_ = constants ? constants->rune_refine_cost_item : 0;
  need_ = RuneManager::GetRefineNeedNumByRarity(rune.runeItem->rarity);
  // Whole refinings only: 17 held at 5 each pay for 3, while 40 would pay for 8 and are cut to
  // MostAtOnce below. A need of 0 must not reach the division and allows the full number.
  const int32_t payable = need_ > 0 ? ItemManager::GetHaveNum(itemId_, 0) / need_ : MostAtOnce;
  // itemId_ and need_ are set before this, since UpdateUI, the callback given here, reads both.
  count.Start(std::min(payable, MostAtOnce), {this, &RuneRefineExecute::UpdateUI});
}

void RuneRefineExecute::UpdateUI() {
  SetNumber(txt_RefineNum, count.possible());
  // The cost is that of all repetitions: a need of 5 with a count of 3 shows 15.
  cmp_Material->Show(itemId_, need_ * count.count());
  SetUsable(btn_Reset, count.CanLower());
  SetUsable(btn_Minus, go_MinusDisable, count.CanLower());
  SetUsable(btn_Plus, go_PlusDisable, count.CanRaise());
  SetUsable(btn_Max, go_MaxDisable, count.CanRaise());
}

// Which one

void RuneRefineChoose::InitSubLotData(const RuneData& rune) {
  InitRuneData(rune);
  lots_ = RefineLots::Of(rune.uniqid());
  // Coming back from the result panel runs this too, so the selection then starts at the first
  // result again.
  selected_ = 0;
  FillList<RuneSubLotListItem>(lst_SubLotList, int(lots_.size()), this, [this](RuneSubLotListItem& row, int index) {
    if (row.btn_Button) row.btn_Button->clickEventID = index;
    Show(row.go_Select, index == selected_);
    // Indexes count from 0, the displayed numbers from 1.
    SetText(row.txt_RefineLotNumber, Words("rune_refine_lot_result", 1, index + 1));
    RuneView::ShowSubEffects(lots_[size_t(index)], row.txt_ResultSubEffectText, row.img_ResultSubEffectIcon);
  });
}

void RuneRefineChoose::SelectSubLot(int32_t index) {
  selected_ = index;
  // Redraws the rows so that their callback compares each index with the new selection.
  lst_SubLotList->UpdateAllItem();
}

// What comes of it

void RuneRefineResult::SetEffectObject::Show(const RuneData& rune, const std::vector<int32_t>& subids) const {
  RuneView::ShowIcon(cmp_RuneIcon, *rune.userRune);
  SetText(txt_RuneName, rune.runeItem->name);
  RuneView::ShowSubEffects(subids, txt_SubEffectName, img_SubEffectIcon);
}

void RuneRefineResult::InitSubLotData(const RuneData& rune, int32_t lot) {
  const RefineLots::Lots lots = RefineLots::Of(rune.uniqid());
  // Both -1 and an index past the end mean no choice. The sign is tested first, because -1 cast to
  // size_t would become a huge number.
  const bool isChosen = lot >= 0 && size_t(lot) < lots.size();
  const std::vector<int32_t> now = RuneView::SubEffectsOf(*rune.userRune);
  // Entry 0 shows the present sub effects and entry 1 the chosen ones; without a choice both show
  // the present ones.
  for (size_t i = 0; i < setEffects.size(); i++) setEffects[i].Show(rune, i == 1 && isChosen ? lots[lot] : now);
  SetText(txt_announce, Words("rune_refine_announce", isChosen ? 1 : 2));
}
