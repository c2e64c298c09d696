/*
 * Lets the player choose a target level and counts the items for it. The stepper, the item rows
 * and the automatic choice all move the same edit status, and the panel is then drawn from it. The
 * edit status is created once and kept, so a repeated proposal only sets up the rows again.
 * Nothing reaches the server before Send.
 */
#include "pages/characters/CharacterDetailLevelup.h"

#include "cards/growth/GrowLevelCardStatus.h"
#include "cards/info/ICardInfo.h"
#include "engine/ui/graphics/Image.h"
#include "shared/cards/ExpMaterialIcon.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"

COMPONENT_FIELDS(CharacterDetailLevelup, img_Bar, txt_PresentValue, txt_NextValue, txt_NextExpValue, cmp_Level, items,
                 go_LevelUpButtonDisable, go_Annotation, gains)

// It begins with the next level, and keeps what was chosen when the player comes back.
void CharacterDetailLevelup::Propose() {
  if (!growStatus_) {
    growStatus_ = card()->grow().level.CreateEditStatus();
    growStatus_->ResetLevel();
  }
  const auto& conditions = growStatus_->conditionInfo()->rewardConditions;
  // Runs only as far as both the rows and the known items go. A row whose item has no condition is
  // given null.
  for (size_t i = 0; i < std::min(items.size(), GrowLevelCardExpCondition::expItemIds.size()); i++) {
    items[i]->SetItemId(GrowLevelCardExpCondition::expItemIds[i], i < conditions.size() ? conditions[i] : nullptr,
                        true);
  }
}

// Compares experience and not levels, so a gain that stays within the present level counts too.
bool CharacterDetailLevelup::HasExp() const {
  return growStatus_->exp() > card()->status()->exp();
}

void CharacterDetailLevelup::ShowProposal() {
  const int32_t level = growStatus_->level();
  const int32_t reachable = growStatus_->GetLimitLevel();
  const bool isAtRank = GrowLevelCardEx::IsLimitMaxLevel(*growStatus_);
  const bool canGrow = !growStatus_->IsMax();
  // The two flags open the way down and the way up. With a lowest choice of 11 and 20 in reach, 11
  // can only go up, 20 only down and 15 both ways. At the card's maximum both are shut.
  cmp_Level->Set(level, canGrow && level != growStatus_->GetResetLevel(), canGrow && !isAtRank && level != reachable);
  ShowItems();
  gains.Show(*card()->status(), *growStatus_);
  // Shown when the items end the climb before the rank does.
  Show(go_Annotation, level == reachable && !isAtRank);
}

void CharacterDetailLevelup::ShowItems() {
  const GrowLevelCardExpCondition& exp = *growStatus_->expCondition();
  img_Bar->SetFillAmount(exp.nextExpRate);
  SetNumber(txt_PresentValue, card()->status()->level());
  SetNumber(txt_NextValue, growStatus_->level());
  SetText(txt_NextExpValue, WayToNextLevel(*growStatus_));
  for (size_t i = 0; i < std::min(items.size(), growStatus_->useItemNums.size()); i++) {
    items[i]->UpdateNeedNum(growStatus_->useItemNums[i]);
  }
  // The same test as in Refuses, so the button is covered exactly when a tap would be refused.
  Show(go_LevelUpButtonDisable, growStatus_->IsMax() || !HasExp());
}

bool CharacterDetailLevelup::Change(Step step) {
  const bool isUp = step == Step::More || step == Step::Most;
  // Each direction has its own end: at the highest level in reach More and Most change nothing, at
  // the lowest choice Less and Least change nothing. False tells that nothing moved.
  if (growStatus_->level() == (isUp ? growStatus_->GetLimitLevel() : growStatus_->GetResetLevel())) return false;
  switch (step) {
    case Step::Less:
      return growStatus_->Decrement();
    case Step::More:
      return growStatus_->Increment();
    case Step::Least:
      return growStatus_->ResetLevel();
    // Only Most is left for this case.
    default:
      return growStatus_->LimitMax();
  }
}

// The stepper and the values still tell what the player has chosen.
bool CharacterDetailLevelup::OnEvent(PageEvent& ev) {
  if (ev.name != "Auto") return GrowthPage::OnEvent(ev);
  // The rows, the bar and the button are drawn again, but not the gains. The event counts as
  // handled even if nothing changed or there is no proposal yet.
  if (growStatus_ && growStatus_->LimitMax()) ShowItems();
  return true;
}

// The answer is the same for every row: it depends on the level that the rank allows and not on
// the row's item.
bool CharacterDetailLevelup::IsAddExpItem(const ExpItemListItem&) const {
  return growStatus_ && !GrowLevelCardEx::IsLimitMaxLevel(*growStatus_);
}

// Whichever row is tapped, the whole proposal goes one step up, and the items of all rows are
// counted anew.
void CharacterDetailLevelup::OnAddExpItem(ExpItemListItem&) {
  if (growStatus_ && growStatus_->Increment()) ShowProposal();
}

void CharacterDetailLevelup::OnRemoveExpItem(ExpItemListItem&) {
  if (growStatus_ && growStatus_->Decrement()) ShowProposal();
}

bool CharacterDetailLevelup::Refuses() const {
  // A card at its maximum gets message 1 even if no experience was added either; message 2 is for
  // a card that could still grow.
  if (!growStatus_->IsMax() && HasExp()) return false;
  ShowBelt("card_grow_warning", growStatus_->IsMax() ? 1 : 2);
  return true;
}

void CharacterDetailLevelup::Send(const Done& onComplete, const Done& onFailed) const {
  growStatus_->Send(onComplete, onFailed);
}
