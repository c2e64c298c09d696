#include "pages/decks/DeckMemberStatusParam.h"

#include "data/EnumExtensions.h"
#include "engine/ui/graphics/Text.h"
#include "game/decks/DeckMembers.h"
#include "game/items/RuneManager.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(DeckMemberStatusParam, txt_StatusName, txt_CardPureStatus, statusType)

void DeckMemberStatusParam::InitStatusDetail(const DeckMemberCards& member) {
  int32_t value = member.Status(statusType);
  if (DeckMemberCards::IsMainStatus(statusType)) {
    value += RuneManager::instance()->GetRuneStatus(value, member.runes, statusType);
  }
  SetText(txt_StatusName, EnumExtensions::ToNameString(statusType));
  SetText(txt_CardPureStatus, DeckMemberCards::StatusText(statusType, value));
}
