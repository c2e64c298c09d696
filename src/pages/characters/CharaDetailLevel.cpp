#include "pages/characters/CharaDetailLevel.h"

#include <algorithm>

#include "cards/growth/GrowLevelCardStatus.h"
#include "cards/info/ICardInfo.h"
#include "engine/text/Numbers.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/widgets/InputField.h"
#include "pages/characters/CharacterDetailTop.h"
#include "pages/characters/GrowthWidgets.h"
#include "shared/icons/IconDetails.h"
#include "shared/icons/ItemIcon.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(CharaDetailLevelItem, cmp_LevelupItem, txt_HaveLevelupItemNum, cmp_UseNumInput, btn_Minus, btn_Plus,
                 btn_Max, go_MinusDisable, go_PlusDisable, go_MaxButtonDisable)
COMPONENT_FIELDS(CharaDetailLevel, txt_BeforeLevel, txt_AfterLevel, txt_LevelExp, img_LevelParameterBar,
                 img_AddLevelParameterBar, img_OverLevelParameterBar, items, gains, go_LvUpButtonDisable,
                 go_LevelupDisable, go_MaxLvUpButtonBadge)

void CharaDetailLevelItem::Begin(int32_t row, int32_t id) {
  itemId = id;
  have = HeldItemNum(id);
  use = 0;
  cmp_LevelupItem->LoadImage(id);
  IconDetails::SetTouch(cmp_LevelupItem->icon(), "OpenItemDetail", 0);
  for (const auto& button : {btn_Minus, btn_Plus, btn_Max}) button->clickEventID = row;
}

void CharaDetailLevelItem::Show(bool canBeMore) {
  SetNumber(txt_HaveLevelupItemNum, have);
  cmp_UseNumInput->SetText(std::to_string(use));
  SetUsable(btn_Minus, go_MinusDisable, use > 0);
  SetUsable(btn_Plus, go_PlusDisable, canBeMore && use < have);
  SetUsable(btn_Max, go_MaxButtonDisable, canBeMore && use < have);
}

bool CharaDetailLevel::HasNews() const {
  return card()->grow().level.GetNextLevelInfo()->IsComplete();
}

void CharaDetailLevel::Show() {
  growStatus_ = card()->grow().level.CreateEditStatus();
  typed_.clear();
  for (size_t i = 0; i < std::min(items.size(), GrowLevelCardExpCondition::expItemIds.size()); i++) {
    items[i]->Begin(static_cast<int32_t>(i), GrowLevelCardExpCondition::expItemIds[i]);
    if (!items[i]->cmp_UseNumInput) continue;
    typed_.push_back(items[i]->cmp_UseNumInput->onEndEdit.Connect(
        {this, [this, i](const std::string& text) { SetUse(i, engine::ParseInt(text).value_or(0)); }}));
  }
  ::Show(go_MaxLvUpButtonBadge, card()->isHave() && HasNews());
  ::Show(go_LevelupDisable, card()->isHave() && GrowLevelCardEx::IsLimitMaxLevel(*card()->status()));
  ShowProposal();
}

bool CharaDetailLevel::IsAtLimit() const {
  return growStatus_->level() >= GrowLevelCardEx::GetLimitMaxLevel();
}

// The first item that reaches the highest level is the last.
void CharaDetailLevel::SetUse(size_t row, int32_t count) {
  CharaDetailLevelItem& item = *items[row];
  const int32_t exp = GrowLevelCardExpCondition::GetItemExp(static_cast<int32_t>(row));
  count = std::clamp(count, 0, item.have);
  for (; item.use > count; item.use--) growStatus_->DecrementExp(exp);
  for (; item.use < count && !IsAtLimit(); item.use++) growStatus_->IncrementExp(exp);
  growStatus_->useItemNums[row] = item.use;
  ShowProposal();
}

void CharaDetailLevel::ShowProposal() {
  const bool isAtLimit = IsAtLimit();
  for (const auto& item : items) item->Show(!isAtLimit && card()->isHave());
  const bool isUsed = std::ranges::any_of(items, [](const auto& item) { return item->use > 0; });
  ::Show(go_LvUpButtonDisable, !isUsed || IsGrowthClosed());
  const auto status = isMaxStatus() ? card()->GetMaxStatus() : card()->status();
  gains.Show(*status, isMaxStatus() ? *status : *growStatus_);
  ShowGauge();
}

void CharaDetailLevel::ShowGauge() {
  const ICardStatus& now = *card()->status();
  const GrowLevelCardExpCondition &exp = *growStatus_->expCondition(), own = *card()->grow().level.GetNextLevelInfo();
  const bool isSameLevel = growStatus_->level() == now.level();
  const auto fill = [](const engine::Ref<engine::Image>& bar, bool isShown, float share) {
    ::Show(bar, isShown);
    if (bar) bar->SetFillAmount(share);
  };
  fill(img_LevelParameterBar, isSameLevel, own.nextExpRate);
  fill(img_AddLevelParameterBar, isSameLevel && growStatus_->exp() > now.exp(), exp.nextExpRate);
  fill(img_OverLevelParameterBar, !isSameLevel, exp.nextExpRate);
  SetText(txt_LevelExp, WayToNextLevel(*growStatus_));
  SetNumber(txt_BeforeLevel, now.level());
  SetNumber(txt_AfterLevel, growStatus_->level());
}

bool CharaDetailLevel::OnEvent(PageEvent& ev) {
  if (ev.name == "ToSendLvUp") {
    Levelup();
    return true;
  }
  if (static_cast<size_t>(ev.id) >= items.size()) return false;
  const CharaDetailLevelItem& item = *items[ev.id];
  if (ev.name == "Plus") {
    SetUse(ev.id, item.use + 1);
  } else if (ev.name == "Minus") {
    SetUse(ev.id, item.use - 1);
  } else if (ev.name == "Max") {
    SetUse(ev.id, item.have);
  } else if (ev.name == "Reset") {
    SetUse(ev.id, 0);
  }
  return false;
}

void CharaDetailLevel::Levelup() {
  if (IsGrowthClosed()) {
    PageManager::instance()->OpenSystemTopMaintenanceContent({}, true);
  } else if (growStatus_->IsMax() || growStatus_->exp() <= card()->status()->exp()) {
    ShowBelt("card_grow_warning", growStatus_->IsMax() ? 1 : 5);
  } else {
    page->Send(*growStatus_, CharacterDetailTop::Grown::Bulk);
  }
}
