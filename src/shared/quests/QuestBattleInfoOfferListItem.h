#pragma once

#include <string>

#include "ui/lists/FilledList.h"

// What may be asked of the player during the battle.
class QuestBattleInfoOfferListItem : public FilledListItem {
 public:
  engine::Ref<engine::Text> txt_Text;

  void Show(const std::string& description);

  COMPONENT_CLASS(QuestBattleInfoOfferListItem, FilledListItem)
};
