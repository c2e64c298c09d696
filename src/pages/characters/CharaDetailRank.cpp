#include "pages/characters/CharaDetailRank.h"

#include "cards/growth/GrowPowerCardStatus.h"
#include "cards/info/ICardInfo.h"
#include "data/tables/TextTables.h"
#include "pages/characters/CharacterDetailTop.h"
#include "shared/cards/ExpMaterialIcon.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"

COMPONENT_FIELDS(CharaDetailRank, txt_Rank, txt_MaxRank, txt_AfterLevel, txt_RankLevel, txt_RankMaxLabel, go_RankMoney,
                 txt_BeforeRankMoney, txt_AfterRankMoney, afterRankMoneyColor, cmp_Materials, gains,
                 go_RankReleaseButto, go_Disable, go_RankLvUpBadge, go_RankMaxLvUpBadge)

bool CharaDetailRank::HasNews() const {
  return card()->grow().power.condition().IsSuccess();
}

void CharaDetailRank::Show() {
  growStatus_ = card()->grow().power.CreateEditStatus();
  const auto status = isMaxStatus() ? card()->GetMaxStatus() : card()->status();
  const bool canRise = !isMaxStatus() && !growStatus_->IsMax();
  SetNumber(txt_Rank, status->powerLv());
  SetText(txt_MaxRank, "/" + std::to_string(GrowPowerCardEx::GetMaxPowerLv()));
  SetNumber(txt_AfterLevel, growStatus_->powerLv());
  gains.Show(*status, isMaxStatus() ? *status : *growStatus_);

  ::Show(txt_RankMaxLabel, growStatus_->IsMax());
  ::Show(txt_RankLevel, canRise);
  ::Show(go_RankMoney, canRise);
  ::Show(go_RankReleaseButto, canRise);
  for (const auto& material : cmp_Materials) ::Show(material, canRise);
  if (canRise) ShowNeeds();
}

void CharaDetailRank::ShowNeeds() {
  const IGrowCardValueCondition& level = growStatus_->levelCondition();
  SetText(txt_RankLevel, Words("card_rankup_need_level", level.IsComplete() ? 1 : 2, level.NeedValue()));
  ShowMoney(txt_BeforeRankMoney, txt_AfterRankMoney, afterRankMoneyColor, growStatus_->moneyCondition().NeedValue(),
            "{0:N0}");
  ExpMaterialIconEx::Set(cmp_Materials, growStatus_->conditionInfo()->rewardConditions);
  ::Show(go_Disable, growStatus_->conditionInfo()->IsFailure() || IsGrowthClosed());
  ::Show(go_RankLvUpBadge, HasNews());
  ::Show(go_RankMaxLvUpBadge, HasNews());
}

bool CharaDetailRank::OnEvent(PageEvent& ev) {
  if (ev.name != "RankUp") return false;
  RankUp();
  return true;
}

void CharaDetailRank::RankUp() {
  if (card()->grow().power.condition().IsSuccess()) {
    page->Send(*growStatus_, CharacterDetailTop::Grown::Rank);
  } else {
    ShowBelt("card_rankup_warning", growStatus_->IsMax() ? 2 : 1);
  }
}
