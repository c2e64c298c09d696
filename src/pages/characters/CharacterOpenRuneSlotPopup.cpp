/*
 * Shows what opening a card's next rune place changes and costs, and opens it. Opened() counts the
 * places beyond those that are always open; the number also serves as the index of the next place
 * in the lock and effect lists, and picks the row of costs. ShowCost decides whether the button
 * works, and OnEvent relies on that. Once the request is answered, Celebrate plays the animations
 * and closes the dialog.
 */
#include "pages/characters/CharacterOpenRuneSlotPopup.h"

#include <algorithm>

#include "cards/growth/GrowOpenRuneSlotCardStatus.h"
#include "cards/info/CardInfos.h"
#include "data/tables/CardGrowTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/characters/RuneSlotOpening.h"
#include "game/items/ItemManager.h"
#include "game/items/RuneManager.h"
#include "shared/dialogs/FrontEffect.h"
#include "shared/icons/CharacterCardIcon.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconDetails.h"
#include "shared/icons/IconPartsNum.h"
#include "shared/icons/RuneIcon.h"
#include "ui/Widgets.h"
#include "ui/tweens/PlayToEnd.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(CharacterOpenRuneSlotPopup, txt_CardName, txt_CardSubName, icon_Card, icon_BeforeRunSlots,
                 icon_AfterRunSlots, icon_RuneSlotStatuses, go_AfterRunSlotsEffect, go_RuneSlotStatusesEffect,
                 twn_RuneSlotLockIcons, icon_CostItem, txt_CostItemName, txt_UseCostItemNum, txt_BeforeCostItemNum,
                 txt_AfterCostItemNum, costItemNumColor, txt_CautionMessage, btn_Open, go_OpenBtnDisable)

namespace {

constexpr int32_t alwaysOpen = 3;

} // namespace

engine::Task<> CharacterOpenRuneSlotPopup::OnInitialize(PageEvent& ev) {
  targetCardInfo_ = ev.Take<RuneSlotOpening>().card;
  if (targetCardInfo_) {
    ShowCard();
    ShowCost();
  }
  return {};
}

size_t CharacterOpenRuneSlotPopup::Opened() const {
  // With 4 places in total the result is 1. The max comes before the cast, since a negative number
  // would become a huge size_t.
  return size_t(std::max(targetCardInfo_->GetTotalRuneSlotNum() - alwaysOpen, 0));
}

void CharacterOpenRuneSlotPopup::ShowCard() {
  SetText(txt_CardName, targetCardInfo_->data()->name);
  SetText(txt_CardSubName, Words("ingame_name", 2, targetCardInfo_->cardData().second_name));
  icon_Card->SetCard(targetCardInfo_, true);
  icon_Card->SetViewStatus(CardSortType::Level);
  const int32_t open = targetCardInfo_->GetTotalRuneSlotNum();
  ShowSlots(icon_BeforeRunSlots, open);
  // One place more than before, at most OPEN_RUNE_SLOT_MAX.
  ShowSlots(icon_AfterRunSlots, std::min(open + 1, OPEN_RUNE_SLOT_MAX));

  const auto shapes = BattleCardContainerEx::GetRuneShapeTypes(targetCardInfo_->cardData());
  for (size_t i = 0; i < std::min(icon_RuneSlotStatuses.size(), shapes.size()); i++) {
    if (icon_RuneSlotStatuses[i])
      icon_RuneSlotStatuses[i]->SetShapeType(shapes[i], RuneIcon::ShapeTypeViewCase::Default);
  }
  // With 4 places open, Opened() is 1: lock 0 is hidden, lock 1 still shown, and the effects at
  // index 1 mark the place about to open.
  for (size_t i = 0; i < twn_RuneSlotLockIcons.size(); i++) Show(twn_RuneSlotLockIcons[i], i >= Opened());
  for (size_t i = 0; i < go_AfterRunSlotsEffect.size(); i++) Show(go_AfterRunSlotsEffect[i], i == Opened());
  for (size_t i = 0; i < go_RuneSlotStatusesEffect.size(); i++) Show(go_RuneSlotStatusesEffect[i], i == Opened());
}

void CharacterOpenRuneSlotPopup::ShowSlots(const std::vector<engine::Ref<RuneIcon>>& icons, int32_t open) const {
  using enum RuneIcon::ShapeTypeViewCase;
  const auto shapes = BattleCardContainerEx::GetRuneShapeTypes(targetCardInfo_->cardData());
  for (int32_t i = 0; i < int32_t(std::min(icons.size(), shapes.size())); i++) {
    // With 4 open, icons 0 to 2 are Default, 3 is Open and 4 is NotOpen; with 5 open, 4 is Open
    // too.
    if (icons[i]) icons[i]->SetShapeType(shapes[i], i < alwaysOpen ? Default : i < open ? Open : NotOpen);
  }
}

void CharacterOpenRuneSlotPopup::ShowCost() {
  // Rows count from 1: with one place opened, row 2 is looked up. Without a row the numbers are 0,
  // the icon is hidden and the button stays off.
  const auto cost = CardOpenRuneSlotContainer::Find(int32_t(Opened()) + 1);
  const auto item = cost ? ItemContainer::Find(cost->itemid) : nullptr;
  const int32_t num = cost ? cost->num : 0;
  const int32_t held = cost ? ItemManager::GetHaveNum(item, 0) : 0;
  SetText(txt_CostItemName, item ? item->name : "");
  SetNumber(txt_UseCostItemNum, num);
  SetNumber(txt_BeforeCostItemNum, held);
  SetNumber(txt_AfterCostItemNum, held - num);
  // Index 1 is for too few items, 0 for enough; a list without that entry leaves the color alone.
  const size_t color = held < num ? 1 : 0;
  if (color < costItemNumColor.size()) txt_AfterCostItemNum->SetColor(costItemNumColor[color]);
  Show(icon_CostItem, cost);
  if (cost) {
    icon_CostItem->SetRewardIcon(cache::RewardSimple{.type = RewardType::Item, .id = cost->itemid});
    if (icon_CostItem->num) icon_CostItem->num->SetVisble(false);
    IconDetails::SetTouch(*icon_CostItem, "", 0);
  }

  const bool isGrown = cost && targetCardInfo_->status()->limitBreak() >= cost->needLimitBreakCount;
  const bool isThere = held >= num;
  // A missing limit break is told first, even when items are lacking as well: with 2 breaks of 3
  // needed and 5 items of 10, the first message is shown.
  SetText(txt_CautionMessage, !cost      ? ""
                              : !isGrown ? Words("open_rune_slot", 2, cost->needLimitBreakCount)
                              : !isThere ? Words("open_rune_slot", 3)
                                         : "");
  SetUsable(btn_Open, go_OpenBtnDisable, isGrown && isThere);
}

bool CharacterOpenRuneSlotPopup::OnEvent(PageEvent& ev) {
  if (ev.name != "OpenRuneSlot") return Page::OnEvent(ev);
  // The object that ShowCost puts over the button is the sign that opening is refused; the event
  // ends here either way.
  if (targetCardInfo_ && !go_OpenBtnDisable->IsActive()) OpenSlot();
  return true;
}

void CharacterOpenRuneSlotPopup::OpenSlot() {
  const auto growth = targetCardInfo_->grow().openRuneSlot.CreateEditStatus();
  if (!growth || growth->IsMax()) return;
  // Taken before sending: once the card counts the new place, Opened() would point to the next
  // one.
  const size_t slot = Opened();
  growth->Send({this, [this, slot] { StartTask(Celebrate(slot)); }}, {});
}

engine::Task<> CharacterOpenRuneSlotPopup::Celebrate(size_t slot) {
  // Held until the coroutine ends, across both animations.
  const engine::Hold busy = HoldBusy();
  if (slot < twn_RuneSlotLockIcons.size() && twn_RuneSlotLockIcons[slot]) {
    const engine::Ref<engine::SceneObject> lock = twn_RuneSlotLockIcons[slot];
    co_await PlayToEnd(TweenGroup::Find(lock.Get(), "Open"));
    Hide(lock);
  }
  co_await PlayFrontEffect("ef_ui_00000_001_001_17", &Object());
  PostEvent("[BACK]");
}
