#include "shared/quests/QuestBattleInfoOfferListItem.h"

#include "engine/ui/graphics/Text.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(QuestBattleInfoOfferListItem, txt_Text)

void QuestBattleInfoOfferListItem::UpdateItem(int index, int, int) {
  SetText(txt_Text, onUpdateItem(index));
}
