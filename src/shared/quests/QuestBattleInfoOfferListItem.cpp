#include "shared/quests/QuestBattleInfoOfferListItem.h"

#include "engine/ui/graphics/Text.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(QuestBattleInfoOfferListItem, txt_Text)

void QuestBattleInfoOfferListItem::Show(const std::string& description) {
  SetText(txt_Text, description);
}
