/*
 * Fills one row of a rune list from the inventory entry at the row's index. UpdateItem sets up the
 * button, then either turns the row into the remove entry or hands the rune to the icon together
 * with its lock, equip mark, place number and power. What differs between pages comes through
 * callbacks that are asked again on each update, so a reused row follows the page's present state.
 */
#include "shared/icons/RuneIconListItem.h"

#include <algorithm>

#include "game/items/RuneInventoryManager.h"
#include "records/player/Items.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconPartsNum.h"
#include "shared/icons/IconPartsRarity.h"
#include "shared/icons/SmallIconParts.h"
#include "ui/Widgets.h"
#include "ui/widgets/ButtonSE.h"
#include "ui/widgets/LongDownableButton.h"

COMPONENT_FIELDS(RuneIconListItem, cmp_RuneIcon, cmp_Icon, go_EquipNumTop, txt_EquipNum)

void RuneIconListItem::UpdateItem(int index, int, int) {
  // Comes before the lookup, so the button gets this index even if the inventory has no entry for
  // it; the pictures then stay as they were.
  SetButtonEvents(index);
  const auto* inventory = RuneInventoryManager::instance();
  const auto* rune = inventory ? inventory->GetInventoryData(index) : nullptr;
  if (!rune) return;
  SetRemove(rune->isRemove);
  if (!rune->isRemove) SetRuneData(*rune);
  cmp_RuneIcon->SetRuneSelect(rune->isSelect, true);
  if (cmp_Icon->selectFrame) cmp_Icon->selectFrame->SetSelectFrameActive(false);
}

// Click and long press both carry the row's index as their id. Without a click callback the button
// keeps its earlier ids and event name, and only the sound is set.
void RuneIconListItem::SetButtonEvents(int32_t index) {
  const auto* part = cmp_Icon->longDownButton.Get();
  if (!part) return;
  LongDownableButton* button = part->button();
  if (!button) return;
  if (auto* sound = button->Get<ButtonSE>()) sound->type = ButtonSE::ButtonSEType::Normal;
  if (!getButtonClickEventFunc) return;
  button->clickEventID = index;
  button->clickEventName = getButtonClickEventFunc();
  button->longDownEventID = index;
}

void RuneIconListItem::SetRemove(bool isRemove) {
  if (isRemove) {
    cmp_RuneIcon->SetEmpty();
    // Hidden here because SetRuneData, which otherwise decides this, isn't called for a remove
    // entry.
    Hide(go_EquipNumTop);
  }
  const auto show = [](const auto& part, bool isShown) {
    if (part) part->SetVisble(isShown);
  };
  if (isRemove) show(cmp_Icon->runeType, false); // the word stands alone
  show(cmp_Icon->remove, isRemove);
  show(cmp_Icon->status, !isRemove);
  show(cmp_Icon->rarity, !isRemove);
  show(cmp_Icon->num, !isRemove);
}

void RuneIconListItem::SetRuneData(const RuneInventoryData& rune) {
  cmp_RuneIcon->SetRuneData(rune.uniqid());
  cmp_RuneIcon->SetVisibleRuneLock(isDisassembly());
  // Counts from 0: a rune at the second place gives 1 and shows 2. One that isn't worn gives -1,
  // which hides the number.
  const int32_t place = FindEquipRuneIndex(rune.uniqid());
  cmp_RuneIcon->SetEquipIcon(place >= 0 || IsOtherEquipDeckSlot(rune.uniqid()));
  Show(go_EquipNumTop, place >= 0);
  SetNumber(txt_EquipNum, place + 1);
  ShowPower(rune);
}

// The status appears only if the page asks for the sort label and the inventory is sorted by
// status; otherwise the level does.
void RuneIconListItem::ShowPower(const RuneInventoryData& rune) {
  const auto& inventory = *RuneInventoryManager::instance();
  const bool isStatus = getRunePowerLabelTypeFunc() == RuneIcon::RunePowerLabelType::Sort &&
                        inventory.GetSortType() == RuneInventoryManager::SortType::Status;
  cmp_RuneIcon->SetRuneLevelLabel(!isStatus);
  if (!isStatus) return cmp_RuneIcon->SetRunePower(rune.userRune->lv);
  const int32_t power = inventory.GetSortPower(*rune.userRune);
  cmp_RuneIcon->SetRunePower(power, RuneManager::GetEffectText(inventory.GetSortEffectType(), power));
}

int32_t RuneIconListItem::FindEquipRuneIndex(int64_t uniqId) const {
  const std::vector<int64_t> worn = getEquipRuneUniqIds();
  const auto found = std::ranges::find(worn, uniqId);
  return found == worn.end() ? -1 : int32_t(found - worn.begin());
}

bool RuneIconListItem::IsOtherEquipDeckSlot(int64_t uniqId) const {
  return std::ranges::any_of(getOtherEquipRuneUniqIds(),
                             [&](const auto& slot) { return std::ranges::count(slot.second, uniqId) > 0; });
}
