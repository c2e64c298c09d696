/*
 * Lists what a card gains at each rank from 2 to the highest and starts at the rank it reaches
 * next. OnInitialize lays out one element per rank and gives it the card and the rank; the item's
 * Refresh later turns these two into text, so nothing else has to be kept between them.
 */
#include "pages/characters/CharacterDetailRankupBonusList.h"

#include <algorithm>

#include "cards/CardUtility.h"
#include "cards/growth/GrowPowerCardStatus.h"
#include "cards/info/CardInfos.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/characters/CardDetail.h"
#include "ui/Widgets.h"
#include "ui/lists/DynamicElements.h"

COMPONENT_FIELDS(CharacterDetailRankupBonusList, lst_DynamicElements, spaceY)
COMPONENT_FIELDS(CharacterDetailRankupBonusListItem, txt_RankText, txt_BonusText, go_StatusWarningText,
                 txt_StatusWarningText, go_Already)

engine::Task<> CharacterDetailRankupBonusList::OnInitialize(PageEvent& ev) {
  const auto card = ev.Take<CardView>().card;
  if (!card) return {};
  DynamicElements& view = *lst_DynamicElements;
  engine::Vector2 total{0}, place{0};
  view.ClearElements();
  // An element stands for the step from the rank before it, so rank 1 has none.
  for (int32_t rank = 2; rank <= GrowPowerCardEx::GetMaxPowerLv(); rank++) {
    view.AddElement(0, total, place, rank, card);
    // With a model 100 high and a spaceY of 20 the elements lie at 0, 120 and 240.
    place.y += view.GetModelElementSize(0).y + spaceY;
  }
  view.ApplyElements(total);
  // The card's next rank; at the highest one the last.
  const auto last = static_cast<int32_t>(view.elements.size()) - 1;
  // Index i holds rank i + 2, so the rank after powerLv is at powerLv - 1: a card of rank 3
  // focuses index 2, which is rank 4. The inner max keeps the upper bound from falling below the
  // lower one when the list is empty, which clamp doesn't allow.
  view.SetFocus(std::clamp(card->status()->powerLv() - 1, 0, std::max(last, 0)), 0);
  return {};
}

CharacterDetailRankupBonusList::BonusTypeFlag CharacterDetailRankupBonusList::GetBonusType(int32_t prevRank,
                                                                                           int32_t afterRank) {
  const auto before = GrowPowerCardEx::GetPowerLvData(prevRank), after = GrowPowerCardEx::GetPowerLvData(afterRank);
  // A rank without data counts as no rise, so only Status is answered for it.
  const bool isRisen = before && after && before->passiveSkillRank != after->passiveSkillRank;
  return static_cast<BonusTypeFlag>(isRisen ? Status | PassiveSkillRank : Status);
}

void CharacterDetailRankupBonusListItem::Refresh(DynamicElements&, int, DynamicElement& element) {
  using Page = CharacterDetailRankupBonusList;
  const auto card = element.obj.GetShared<ICardInfo>();
  if (!card) return;
  const int32_t rank = element.id;
  SetText(txt_RankText, Words("card_param_label", 2) + " " + std::to_string(rank));

  const auto type = CardInfoEx::IsBattle(*card) ? CharacterType::Battle : CharacterType::Assist;
  CardUtility::StatusParams gains{};
  std::string bonus;
  if (CardUtility::GetDiffRankupStatusParam(type, 1, rank, 1, card->cardId(), gains)) {
    const auto gain = [&](StatusType status) { return gains.at(static_cast<size_t>(status)); };
    bonus = Words("rankup_bonus", 0, gain(StatusType::Hp), gain(StatusType::Atk), gain(StatusType::Def),
                  gain(StatusType::Support));
  }
  if (Page::GetBonusType(rank - 1, rank) & Page::PassiveSkillRank) bonus += "\n" + Words("rankup_bonus", 1);
  SetText(txt_BonusText, bonus);
  Show(go_StatusWarningText);
  SetText(txt_StatusWarningText, Words("rankup_bonus_warning", 1));
  // A card of rank 3 has the marks on ranks 2 and 3.
  Show(go_Already, card->status()->powerLv() >= rank);
}
