#pragma once

#include "ui/lists/DynamicListItemBase.h"

class CharacterCardIcon;

// A member of the deck that is being filled, as a row of the page that chooses its cards.
class DeckMemberListItem : public DynamicListItemBase {
 public:
  engine::Ref<CharacterCardIcon> cmp_BattleCardIcon;
  engine::Ref<CharacterCardIcon> cmp_AssistCardIcon_01;
  engine::Ref<CharacterCardIcon> cmp_AssistCardIcon_02;
  // Around the place that is being filled.
  engine::Ref<engine::SceneObject> go_BattleSelect;
  engine::Ref<engine::SceneObject> go_AssistSelect_01;
  engine::Ref<engine::SceneObject> go_AssistSelect_02;
  engine::Ref<engine::SceneObject> go_AssietLock;

  void UpdateItem(int index, int x, int y) override;
  void OnFrame() override;

  COMPONENT_CLASS(DeckMemberListItem, DynamicListItemBase)
};
