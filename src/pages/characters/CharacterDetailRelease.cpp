/*
 * Lets the player choose a higher rank for a card and sends the choice. growStatus_ is the
 * proposal: Propose creates it, Change moves it and Send hands it over, while card()->status()
 * remains the rank it is compared with. The other methods use growStatus_ without a check, so
 * Propose has to run first.
 */
#include "pages/characters/CharacterDetailRelease.h"

#include "cards/growth/GrowPowerCardStatus.h"
#include "cards/info/ICardInfo.h"
#include "data/tables/TextTables.h"
#include "shared/cards/ExpMaterialIcon.h"
#include "ui/Widgets.h"
#include "ui/lists/DynamicElements.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(CharacterDetailRelease, cmp_Level, txt_BeforeLevel, txt_AfterLevel, txt_NeedLevelTitle, txt_NeedLevel,
                 needLevelColor, txt_BeforeMoneyNum, txt_AfterMoneyNum, afterRankMoneyColor, lst_ItemList, btn_Powerup,
                 gains)

// What was chosen before stays, as long as it lies above the card.
void CharacterDetailRelease::Propose() {
  // The exchange puts the fresh proposal in place and keeps the old one just long enough to read
  // its rank. The first time there is no old one and the fresh proposal stands as it is.
  const auto before = std::exchange(growStatus_, card()->grow().power.CreateEditStatus());
  if (before) growStatus_->SetGrowValue(before->powerLv());
}

void CharacterDetailRelease::ShowProposal() {
  ShowLevel();
  ShowMaterial();
  const bool isMissing = growStatus_->conditionInfo()->IsFailure();
  // At the highest rank the proposal may still count as failed, but no reason is given, as there
  // is nothing left to provide.
  ShowMissing(isMissing, isMissing && !growStatus_->IsMax() ? Missing() : "");
  gains.Show(*card()->status(), *growStatus_);
}

void CharacterDetailRelease::ShowLevel() {
  const int32_t now = card()->status()->powerLv(), then = growStatus_->powerLv();
  const IGrowCardValueCondition& level = growStatus_->levelCondition();
  SetNumber(txt_BeforeLevel, now);
  SetNumber(txt_AfterLevel, then);
  SetNumber(txt_NeedLevel, level.NeedValue());
  SetColor(txt_NeedLevelTitle, needLevelColor, !level.IsComplete());
  SetColor(txt_NeedLevel, needLevelColor, !level.IsComplete());
  // The lowest proposal is one above the card: with a card of rank 3 the step down is closed at 4
  // and open from 5 on.
  cmp_Level->Set(then, !growStatus_->IsMax() && then != now + 1, growStatus_->IsCanPowerupSelectLevel());
}

void CharacterDetailRelease::ShowMaterial() {
  if (growStatus_->IsMax()) {
    SetText(txt_BeforeMoneyNum, "");
    SetText(txt_AfterMoneyNum, "");
    return;
  }
  ShowMoney(txt_BeforeMoneyNum, txt_AfterMoneyNum, afterRankMoneyColor, growStatus_->moneyCondition().NeedValue());
  constexpr ExpMaterialIconEx::Lines lines{.initPosX = 0, .baseElementSpaceX = 2};
  // The list scrolls only when the icons take more than one line.
  lst_ItemList->vertical = lines.Show(*lst_ItemList, growStatus_->conditionInfo()->rewardConditions) > 1;
}

std::string CharacterDetailRelease::Missing() const {
  constexpr std::string_view group = "limit_break_item_caution";
  // The order here is the order in the sentence. If level and money fail, it is made of texts 1
  // and 2, then the closing text 0.
  constexpr std::pair<GrowCardConditionFlags, int32_t> reasons[] = {
      {GrowCardConditionFlags::Level, 1}, {GrowCardConditionFlags::Money, 2}, {GrowCardConditionFlags::Reward, 3}};
  std::vector<std::string> parts;
  for (const auto& [flag, id] : reasons) {
    if (Has(growStatus_->conditionInfo()->failureFlags, flag)) parts.push_back(Words(group, id));
  }
  return Joined(parts) + Words(group, 0);
}

bool CharacterDetailRelease::Change(Step step) {
  switch (step) {
    case Step::Less:
      return growStatus_->Decrement();
    case Step::More:
      return growStatus_->IsCanPowerupSelectLevel() && growStatus_->Increment();
    case Step::Least:
      return growStatus_->Reset();
    default:
      // The first call goes as far as the player can pay. If that doesn't move the proposal,
      // LimitMax takes over: from 4 with enough for 6, one call gives 6 and the next one goes on
      // to the limit.
      return !growStatus_->IsMax() && (IsLevelupSuccessMax() || growStatus_->LimitMax());
  }
}

// As far as the player can pay. Answers whether that is further than now.
bool CharacterDetailRelease::IsLevelupSuccessMax() {
  const int32_t before = growStatus_->powerLv();
  // The conditions are known only for the rank proposed, so each step is tried and taken back if
  // it can't be paid. If 5 can be paid and 6 can't, a start at 4 ends at 5. A proposal that is
  // already too dear is left where it is.
  while (growStatus_->conditionInfo()->IsSuccess() && growStatus_->IsCanPowerupSelectLevel()) {
    if (!growStatus_->Increment()) break;
    if (growStatus_->conditionInfo()->IsFailure()) {
      growStatus_->Decrement();
      break;
    }
  }
  return growStatus_->powerLv() != before;
}

bool CharacterDetailRelease::OnEvent(PageEvent& ev) {
  if (ev.name == "ToLevelup") ev.Give(Growth{.card = card()});
  return GrowthPage::OnEvent(ev);
}

bool CharacterDetailRelease::Refuses() const {
  // Both must hold: the card's own condition for ranking up and that of the rank proposed.
  if (card()->grow().power.condition().IsSuccess() && growStatus_->conditionInfo()->IsSuccess()) return false;
  ShowBelt("card_rankup_warning", growStatus_->IsMax() ? 2 : 1);
  return true;
}

void CharacterDetailRelease::Send(const Done& onComplete, const Done& onFailed) const {
  // Switched off before sending, so that a second tap can't send the same proposal again.
  btn_Powerup->SetInteractable(false);
  growStatus_->Send(onComplete, onFailed);
}
