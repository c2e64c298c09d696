#pragma once

#include <cstdint>

#include "ui/WidgetClasses.h"
#include "ui/lists/DynamicElementBase.h"

class CharIconListItem;
class ICardInfo;
enum class CardSortType : int32_t;

// A card in the list of all: what can be done with it, and whether the player owns it.
class CharacterList2Item : public DynamicElementBase {
 public:
  engine::Ref<CharIconListItem> cmp_CharIcon;
  engine::Ref<engine::SceneObject> go_InDeck;
  engine::Ref<engine::SceneObject> go_Disable;
  engine::Ref<engine::SceneObject> go_Available;
  engine::Ref<engine::SceneObject> go_OpenRuneSlot;
  engine::Ref<engine::SceneObject> go_CompleteRuneSlot;
  engine::Ref<LongDownableButton> btn;

  void Refresh(DynamicElements& view, int elementIndex, DynamicElement& element) override;

  COMPONENT_CLASS(CharacterList2Item, DynamicElementBase)

 private:
  void ShowCard(const std::shared_ptr<ICardInfo>& card, CardSortType param);
  void ShowRuneSlots(const ICardInfo& card);

  int32_t beforeLimitBreak_ = -1; // the picture depends on it
};

// The line between the player's cards and the others.
class CharacterList2LabelItem : public DynamicElementBase {
 public:
  engine::Ref<engine::Text> txt_Label;

  void Refresh(DynamicElements& view, int elementIndex, DynamicElement& element) override;

  COMPONENT_CLASS(CharacterList2LabelItem, DynamicElementBase)
};

// How many of them the player has.
class NumOfCardsPossession : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_Num;

  void Set(int32_t num, int32_t max);
  void Set(int32_t num) { Set(num, max_); }

  COMPONENT_CLASS(NumOfCardsPossession, Component)

 private:
  int32_t max_ = 0;
};
