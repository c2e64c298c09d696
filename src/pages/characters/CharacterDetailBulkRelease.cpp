/*
 * Raises level, rank and skill in one go, according to four switches. Propose turns the state of
 * the switches into an edit status, and ShowProposal draws the costs and the buttons from it. The
 * edit status does not follow the switches by itself, so every change of a switch has to call both
 * again, in that order.
 */
#include "pages/characters/CharacterDetailBulkRelease.h"

#include <algorithm>
#include <map>

#include "cards/growth/GrowBulkCardStatus.h"
#include "cards/info/ICardInfo.h"
#include "data/player/ServerConstants.h"
#include "data/tables/TextTables.h"
#include "records/player/ServerConst.h"
#include "shared/cards/ExpMaterialIcon.h"
#include "ui/Widgets.h"
#include "ui/lists/DynamicElements.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(CharacterDetailBulkRelease, swt_CheckLevel, swt_CheckRank, swt_CheckSkill, swt_UseRareItem,
                 btn_SwitchUseRareSkillItem, go_OverlaySwitchGradeMax, go_Money, txt_HaveMoneyNum, txt_MoneyNum,
                 afterRankMoneyColor, lst_ItemList, newLineCount, go_CautionText, go_LevelUpBtnDisable, btn_LevelUp)

namespace {

// False as well while the server's constants are absent, which keeps the switch for the rare item
// locked.
bool HasRareSkillItem() {
  return ServerConstants() && HeldItemNum(ServerConstants()->card_active_skill_rankup_cost_item3) > 0;
}

} // namespace

engine::Task<> CharacterDetailBulkRelease::OnInitialize(PageEvent& ev) {
  // The switches are set before the base page takes over, because Propose reads them.
  swt_CheckLevel->SetOn(true);
  swt_CheckRank->SetOn(true);
  swt_CheckSkill->SetOn(false);
  swt_UseRareItem->SetOn(false);
  return GrowthPage::OnInitialize(ev);
}

void CharacterDetailBulkRelease::Propose() {
  growStatus_ = card()->grow().bulk.CreateEditStatus({.hasLevel = swt_CheckLevel->IsOn(),
                                                      .hasPower = swt_CheckRank->IsOn(),
                                                      .hasSkill = swt_CheckSkill->IsOn(),
                                                      .usesRareItem = swt_UseRareItem->IsOn()});
}

void CharacterDetailBulkRelease::ShowProposal() {
  const bool isMissing = growStatus_->conditionInfo().IsFailure();
  // The rare item is spent on the skill alone, so its switch opens only while the skill takes part
  // and at least one such item is held.
  const bool canUseRareItem = swt_CheckSkill->IsOn() && HasRareSkillItem();
  Show(go_CautionText, isMissing);
  btn_SwitchUseRareSkillItem->SetInteractable(canUseRareItem);
  Show(go_OverlaySwitchGradeMax, !canUseRareItem);
  // While growth is closed the button still answers: the server says why.
  Show(go_LevelUpBtnDisable, isMissing || IsGrowthClosed());
  // Missing things alone turn the button off. If growth is closed too, it stays on under its
  // cover.
  btn_LevelUp->SetInteractable(!isMissing || IsGrowthClosed());
  ShowMoneyNeed();
  ExpMaterialIconEx::Lines{.newLineCount = newLineCount}.Show(*lst_ItemList,
                                                              growStatus_->conditionInfo().rewardConditions);
}

void CharacterDetailBulkRelease::ShowMoneyNeed() {
  // Money is among the conditions only when the proposal costs some. Without it the whole money
  // block is hidden and the numbers are not touched.
  const auto& values = growStatus_->conditionInfo().valueConditions;
  const auto money = std::ranges::find(values, GrowCardCondition::Money, &IGrowCardCondition::condType);
  Show(go_Money, money != values.end());
  if (money != values.end()) ShowMoney(txt_HaveMoneyNum, txt_MoneyNum, afterRankMoneyColor, (*money)->NeedValue());
}

bool CharacterDetailBulkRelease::OnEvent(PageEvent& ev) {
  const std::map<std::string_view, Switcher*> ways{
      {"CharaLevel", swt_CheckLevel.Get()}, {"Rank", swt_CheckRank.Get()}, {"Skill", swt_CheckSkill.Get()}};
  // The event's name finds the switch to turn; other names fall through to the rare item and the
  // base page.
  if (const auto way = ways.find(ev.name); way != ways.end()) {
    CheckLevelUp(*way->second);
  } else if (ev.name == "SwitchUseRareItem" && swt_CheckSkill->IsOn()) {
    swt_UseRareItem->Switch();
    Propose();
    ShowProposal();
  }
  // The base page gets the event in any case, also after a switch was turned here.
  return GrowthPage::OnEvent(ev);
}

// One of them stays on.
void CharacterDetailBulkRelease::CheckLevelUp(Switcher& way) {
  // With only the level on, a tap on it would leave all three off, so it is turned on again. The
  // proposal is rebuilt even then.
  way.Switch();
  if (!swt_CheckLevel->IsOn() && !swt_CheckRank->IsOn() && !swt_CheckSkill->IsOn()) way.SetOn(true);
  Propose();
  ShowProposal();
}

// The same condition shows the caution text, so what is refused here is already explained on the
// panel.
bool CharacterDetailBulkRelease::Refuses() const {
  return growStatus_->conditionInfo().IsFailure(); // the panel says why
}

void CharacterDetailBulkRelease::Send(const Done& onComplete, const Done& onFailed) const {
  growStatus_->Send(onComplete, onFailed);
}
