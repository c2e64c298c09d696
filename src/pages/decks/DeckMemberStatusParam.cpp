/*
 * Writes one status of a member as name and value, adding rune and rank bonuses to the main
 * statuses only.
 */
#include "pages/decks/DeckMemberStatusParam.h"

#include "cards/status/CardStatus.h"
#include "cards/status/StatusCharaRankCalculator.h"
#include "data/EnumExtensions.h"
#include "data/player/ServerConstants.h"
#include "engine/ui/graphics/Text.h"
#include "game/decks/DeckMembers.h"
#include "game/items/RuneManager.h"
#include "records/player/ServerConst.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(DeckMemberStatusParam, txt_StatusName, txt_CardPureStatus, statusType)

void DeckMemberStatusParam::InitStatusDetail(const DeckMemberCards& member, bool isMax) {
  int32_t value = member.Status(statusType, isMax);
  if (CardStatus::IsMain(statusType)) {
    // The rune bonus is reckoned from the member's present status, even with isMax.
    value += RuneManager::instance()->GetRuneStatus(member.Status(statusType), member.runes, statusType);
    const auto* constants = ServerConstants();
    // The highest rank counts only with isMax, and is left out while there are no constants.
    if (isMax && constants) value += StatusCharaRankCalculator::Calc(statusType, constants->chara_rank_max);
  }
  SetText(txt_StatusName, EnumExtensions::ToNameString(statusType));
  SetText(txt_CardPureStatus, DeckMemberCards::StatusText(statusType, value));
}
