/*
 * Shows the values of one card, a row for each status type. OnInitialize takes the card and the
 * fully grown flag from the event and passes both to the rows, which hold their own statusType and
 * fill themselves in InitStatusDetail. Main values are split into the value itself and the rank
 * bonus beside it, other values are shown as a percentage alone.
 */
#include "pages/characters/CharacterDetailStatusDetail.h"

#include "cards/CardUtility.h"
#include "cards/info/ICardInfo.h"
#include "cards/status/CardStatus.h"
#include "cards/status/StatusCharaRankCalculator.h"
#include "data/EnumExtensions.h"
#include "data/player/PlayerFinders.h"
#include "data/player/ServerConstants.h"
#include "engine/ui/graphics/Text.h"
#include "game/characters/CardDetail.h"
#include "records/player/Cards.h"
#include "records/player/ServerConst.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(CharacterDetailStatusDetail, cmp_StatusDetailParams, go_StatusMaxMessage, txt_MaxStatusMessage)
COMPONENT_FIELDS(CharacterStatusDetailParam, statusType, txt_StatusName, txt_CardPureStatus, txt_CpBonus, txt_RuneValue,
                 txt_RuneRate)

namespace {

// What the character's rank adds, or will add in the end; 0 before the server has told how far ranks go.
int32_t RankBonus(const ICardInfo& card, StatusType type, bool isMax) {
  if (!ServerConstants()) return 0;
  if (isMax) return StatusCharaRankCalculator::Calc(type, ServerConstants()->chara_rank_max);
  // A card the player doesn't have, or a character without a record, counts as rank 1.
  const auto character = card.isHave() ? UserCharaInfoEx::GetCharaInfo(card.data()->charaid) : nullptr;
  return StatusCharaRankCalculator::Calc(type, character ? character->chara_rank : 1);
}

} // namespace

engine::Task<> CharacterDetailStatusDetail::OnInitialize(PageEvent& ev) {
  const auto [card, isMax, _] = ev.Take<CardView>();
  for (const auto& row : cmp_StatusDetailParams) {
    if (card) row->InitStatusDetail(*card, isMax);
  }
  Show(go_StatusMaxMessage, isMax);
  if (card && isMax) SetText(txt_MaxStatusMessage, CardUtility::GetMaxStatusMessage(*card));
  return {};
}

void CharacterStatusDetailParam::InitStatusDetail(const ICardInfo& cardInfo, bool isMax) {
  const auto status = isMax ? cardInfo.GetMaxStatus() : cardInfo.status();
  SetText(txt_StatusName, EnumExtensions::ToNameString(statusType));
  Hide(txt_RuneValue);
  Hide(txt_RuneRate);
  if (!CardStatus::IsMain(statusType)) {
    // These values come in thousandths: 125 becomes 0.125 and is shown as 12.5 percent.
    SetText(txt_CardPureStatus,
            engine::Format("{0:P1}", float(CardUtility::GetSubParam(&cardInfo, statusType)) / 1000));
    Hide(txt_CpBonus);
    return;
  }
  // The status value already holds what Calc gives for GetCP, so that is taken out first: 1200
  // with 200 included is shown as 1000.
  const int32_t included = StatusCharaRankCalculator::Calc(statusType, cardInfo.GetCP());
  SetNumber(txt_CardPureStatus, CardStatus::ValueOf(*status, statusType) - included);
  const int32_t bonus = RankBonus(cardInfo, statusType, isMax);
  Show(txt_CpBonus, bonus != 0);
  SetText(txt_CpBonus, "+" + std::to_string(bonus));
}
