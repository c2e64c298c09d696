/*
 * Holds two pages that prepare taking runes apart. The first gathers rarities in a bit mask; the
 * second lists the runes selected in RuneInventoryManager, warns about those worth keeping and
 * shows the rewards that RuneDisassembly computes. Both answer in the same way, by renaming their
 * event to "[BACK]" and giving it their value before Page handles it.
 */
#include "pages/items/RuneDisassemblyPopup.h"

#include <algorithm>
#include <tuple>

#include "data/tables/TextTables.h"
#include "engine/math/StableSort.h"
#include "engine/ui/graphics/Text.h"
#include "pages/items/RuneView.h"
#include "records/player/Items.h"
#include "shared/icons/RewardIcons.h"
#include "shared/icons/RuneIcon.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(RuneDisassemblyGroupSelectPopup, go_Enables, btn_Ok, go_OkBtnDisable)
COMPONENT_FIELDS(RuneDisassemblyPopup, lst_Disassembly, lst_Reward, txt_CautionText, go_StackOverWarning, btn_OkButton)
COMPONENT_FIELDS(RuneDisassemblyListItem, cmp_RuneIcon, go_Caution)

// By rarity

engine::Task<> RuneDisassemblyGroupSelectPopup::OnInitialize(PageEvent&) {
  groups_ = {};
  ShowGroups();
  return {};
}

void RuneDisassemblyGroupSelectPopup::ShowGroups() {
  // Bit i belongs to go_Enables[i]: a mask of 0b0101 shows entries 0 and 2, which are N and SR.
  for (size_t i = 0; i < go_Enables.size(); i++) Show(go_Enables[i], (groups_.rarities >> i & 1) != 0);
  SetUsable(btn_Ok, go_OkBtnDisable, groups_.rarities != 0);
}

bool RuneDisassemblyGroupSelectPopup::OnEvent(PageEvent& ev) {
  // The position in this list is the bit number, so its order must match go_Enables. RARITY_SR is
  // at 2 and flips 1 << 2 = 4; a second tap flips it back.
  static const std::vector<std::string_view> groups{"RARITY_N", "RARITY_R", "RARITY_SR", "RARITY_SSR"};
  const auto group = std::ranges::find(groups, ev.name);
  if (group != groups.end()) {
    groups_.rarities ^= 1u << (group - groups.begin());
    ShowGroups();
    return true;
  }
  if (ev.name == "OK") {
    ev.name = "[BACK]";
    ev.Give(groups_);
  }
  return Page::OnEvent(ev);
}

// What is taken apart

engine::Task<> RuneDisassemblyPopup::OnInitialize(PageEvent&) {
  runes_ = RuneInventoryManager::instance()->GetSelectRuneList();
  // What one may want to keep stands first.
  engine::StableSort(runes_, [](const auto& a, const auto& b) {
    // Tuples compare from left to right, so a refined rune of low rarity stands before an
    // unrefined one of high rarity if neither is a commodity. Equal runes keep the order of the
    // selection.
    const auto worth = [](const RuneData& rune) {
      return std::tuple(rune.runeItem->isCommodity != 0, rune.isRefine(), rune.isReinforce(), rune.runeItem->rarity);
    };
    return worth(*a) > worth(*b);
  });
  disassembly_ = RuneDisassembly::Of(runes_);
  FillList<RuneDisassemblyListItem>(lst_Disassembly, runes_, this, [](RuneDisassemblyListItem& row, const auto& rune) {
    RuneView::ShowIcon(row.cmp_RuneIcon, *rune->userRune);
    Show(row.go_Caution, CautionsOf(*rune) != 0);
  });
  ShowCautions();
  ShowRewards();
  return {};
}

// The bits from the lowest: SR, above SR, reinforced, refined, commodity, equipped or in a preset.
// ShowCautions derives text numbers from these positions, so reordering the list changes the
// warnings. A reinforced rune above SR gives 2 + 4 = 6.
uint32_t RuneDisassemblyPopup::CautionsOf(const RuneData& rune) {
  const Rarity rarity = rune.runeItem->rarity;
  const int64_t id = rune.uniqid();
  const bool isEquip = RuneInventoryManager::instance()->IsEquip(id) || RuneInventoryManager::IsInPreset(id);
  uint32_t cautions = 0, bit = 1;
  for (const bool isSo : {rarity == Rarity::Sr, rarity > Rarity::Sr, rune.isReinforce(), rune.isRefine(),
                          rune.runeItem->isCommodity != 0, isEquip}) {
    if (isSo) cautions |= bit;
    bit <<= 1;
  }
  return cautions;
}

void RuneDisassemblyPopup::ShowCautions() {
  uint32_t cautions = 0;
  // Merging the bits of all runes names each reason once, however many runes share it.
  for (const auto& rune : runes_) cautions |= CautionsOf(*rune);
  std::string text;
  // Stops when no higher bit is left. For 0b100010 it joins texts 2 and 6, since the texts count
  // from 1.
  for (int32_t i = 0; cautions >> i != 0; i++) {
    if ((cautions >> i & 1) == 0) continue;
    if (!text.empty()) text += "、";
    text += Words("rune_disassembly_warning_type", i + 1);
  }
  SetText(txt_CautionText, text.empty() ? "" : text + Words("rune_disassembly_warning_base", 1));
}

void RuneDisassemblyPopup::ShowRewards() {
  ShowRewardIcons(lst_Reward, disassembly_ ? disassembly_->rewards : std::vector<cache::RewardSimple>());
  Show(go_StackOverWarning, disassembly_ && disassembly_->isOverflow);
  SetUsable(btn_OkButton, disassembly_ && !runes_.empty());
}

bool RuneDisassemblyPopup::OnEvent(PageEvent& ev) {
  if (ev.name == "DoDisassembly") {
    if (!disassembly_) return true;
    // Getting nothing back needs the player's consent first. AskForNothing posts this same event
    // again after a yes, and the flag then lets it through.
    if (disassembly_->rewards.empty() && !isNothingAgreed_) {
      AskForNothing();
      return true;
    }
    ev.name = "[BACK]";
    ev.Give(disassembly_);
  } else if (ev.name == "Cancel") {
    ev.name = "[BACK]";
  }
  return Page::OnEvent(ev);
}

void RuneDisassemblyPopup::AskForNothing() {
  PageManager::instance()->OpenSystemYesNo(
      {{Words("rune_disassembly_message", 4), Words("common", 1), Words("common", 4)}},
      {this,
       [this](bool isYes) {
         // Set before the event is posted, or the question would be asked again.
         isNothingAgreed_ = isYes;
         if (isYes) PostEvent("DoDisassembly");
       }},
      Words("rune_disassembly_title", 3));
}
