#pragma once

#include <string>

#include "engine/base/Callback.h"
#include "ui/lists/DynamicListItemBase.h"

// What may be asked of the player during the battle.
class QuestBattleInfoOfferListItem : public DynamicListItemBase {
 public:
  engine::Callback<std::string(int index)> onUpdateItem;
  engine::Ref<engine::Text> txt_Text;

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(QuestBattleInfoOfferListItem, DynamicListItemBase)
};
