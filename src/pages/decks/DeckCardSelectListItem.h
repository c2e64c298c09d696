#pragma once

#include <memory>

#include "records/enums/Cards.h"
#include "ui/lists/FilledList.h"

class CharacterCardIcon;
class ICardInfo;

// A card of the player that can be put into the deck, with what it does there already. The first one of the list takes
// a card out.
class DeckCardSelectListItem : public FilledListItem {
 public:
  engine::Ref<LongDownableButton> btn;
  engine::Ref<CharacterCardIcon> cmp_CharIcon;
  engine::Ref<engine::SceneObject> go_RemoveButton;
  engine::Ref<engine::SceneObject> go_Select; // it is in the place that is being filled
  engine::Ref<engine::SceneObject> go_NoSelect;
  engine::Ref<engine::SceneObject> go_InDeck;
  engine::Ref<engine::SceneObject> go_AssistSlot_1; // with the member that is being filled
  engine::Ref<engine::SceneObject> go_AssistSlot_2;
  engine::Ref<engine::SceneObject> go_RecaptureBattleNotSelect; // another deck has it
  engine::Ref<engine::Text> txt_RecaptureBattleNotSelect;

  // Beside a battle card of that element.
  void Show(const std::shared_ptr<ICardInfo>& card, ElementType element);
  void OnFrame() override;

  COMPONENT_CLASS(DeckCardSelectListItem, FilledListItem)

 private:
  void ShowUse(const ICardInfo& card);
};
