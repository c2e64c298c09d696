/*
 * Offers one limit break of the card, with its price, the statuses before and after, and the tag
 * it opens. Propose creates the edit status that the price, the comparison, the bonus and the
 * sending all read, so it has to run before them. The card's present status stays beside it as the
 * side to compare with.
 */
#include "pages/characters/CharacterDetailBreakLimitReinforce.h"

#include "cards/growth/GrowLimitBreakCardStatus.h"
#include "cards/info/ICardInfo.h"
#include "data/tables/TextTables.h"
#include "pages/characters/CharacterBonusSkillTagListItem.h"
#include "pages/characters/GrowthNumbers.h"
#include "shared/icons/CharIconListItem.h"
#include "shared/icons/CharacterCardIcon.h"
#include "shared/icons/ItemIcon.h"
#include "shared/icons/LimitBreakStars.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/lists/DynamicElements.h"

COMPONENT_FIELDS(CharacterDetailBreakLimitReinforce, txt_CardName, txt_CardDegree, txt_UseItemNum, txt_BeforeItemNum,
                 txt_AfterItemNum, afterItemNumColor, cmp_UseItemIcon, cmp_CharIcon, cmp_LimitCount, cmp_NextLimitCount,
                 cmp_Status, lst_BounusList, go_BreakLimitBtnDisable)
COMPONENT_FIELDS(CharacterDetailBreakLimitCount, img_Stars)

void CharacterDetailBreakLimitReinforce::Propose() {
  // Made anew at each call, so an earlier proposal is dropped.
  growStatus_ = card()->grow().limitBreak.CreateEditStatus();
}

void CharacterDetailBreakLimitReinforce::ShowProposal() {
  const ICardData& data = *card()->data();
  SetText(txt_CardName, data.name);
  SetText(txt_CardDegree, Words("ingame_name", 2, data.secondName));
  CharacterCardIcon& icon = *cmp_CharIcon->Icon();
  icon.SetCard(card(), false);
  icon.SetViewStatus(CardSortType::Level);
  icon.ShowRarity(false);
  icon.ShowElement(false);
  icon.ShowSkillIcon(false);
  ShowCost();

  const ICardStatus& now = *card()->status();
  cmp_Status->Set(now, *growStatus_);
  cmp_LimitCount->Set(data.rarity, now.limitBreak());
  cmp_NextLimitCount->Set(data.rarity, growStatus_->limitBreak());
  ShowBonus();

  const bool isMissing = growStatus_->conditionInfo()->IsFailure();
  // The caution is worded only while a further limit can be broken; at the highest one the text is
  // empty even if the condition fails.
  ShowMissing(isMissing, isMissing && !growStatus_->IsMax() ? Words("limit_break_item_caution", 4) : "");
  Show(go_BreakLimitBtnDisable, isMissing || IsGrowthClosed());
}

void CharacterDetailBreakLimitReinforce::ShowCost() {
  const IGrowCardRewardCondition& cost = growStatus_->rewardCondition();
  const int32_t need = cost.NeedReward().num, have = cost.HaveRewardNum();
  SetNumber(txt_UseItemNum, need);
  SetNumber(txt_BeforeItemNum, have);
  // The rest may fall below zero: holding 1 with 3 needed shows -2 in the second colour. Holding
  // exactly enough shows 0 in the first.
  SetNumber(txt_AfterItemNum, have - need);
  SetColor(txt_AfterItemNum, afterItemNumColor, have < need);

  ShowLimitBreakItem(*cmp_UseItemIcon, *card());
}

// Each broken limit opens one of the card's own tags.
void CharacterDetailBreakLimitReinforce::ShowBonus() {
  // The label goes in before the tag. Both calls share the running total and place, and the total
  // then sizes the list.
  constexpr int labelModel = 0, tagModel = 1;
  engine::Vector2 total{0}, place{0};
  lst_BounusList->ClearElements();
  const std::vector<SkillTagData>& tags = card()->data()->skillTags;
  // Tags count from 0, so reaching limit break 3 opens tags[2]. A limit break of 0 would turn into
  // a huge index, which the size check below turns away.
  const auto opened = static_cast<size_t>(growStatus_->limitBreak() - 1);
  if (opened < tags.size() && !tags[opened].name.empty()) {
    lst_BounusList->AddElementPositionMove(labelModel, total, place, 0, {}, 1);
    lst_BounusList->AddElementPositionMove(tagModel, total, place, 0, std::make_shared<SkillTagData>(tags[opened]), 1);
  }
  // Applied even when no tag was added, so the list is emptied for a step that opens none.
  lst_BounusList->ApplyElements(total);
}

// Asks the card's own condition and not the edit status.
bool CharacterDetailBreakLimitReinforce::Refuses() const {
  return card()->grow().limitBreak.condition().IsFailure(); // the panel says why
}

// Needs a proposal; the outcome comes back through the two callbacks.
void CharacterDetailBreakLimitReinforce::Send(const Done& onComplete, const Done& onFailed) const {
  growStatus_->Send(onComplete, onFailed);
}

void CharacterDetailBreakLimitCount::Set(Rarity rarity, int32_t count) {
  std::vector<ImageEx*> stars;
  for (const auto& star : img_Stars) stars.push_back(star.Get());
  ShowLimitBreakStars(stars, count, rarity, false);
}
