#pragma once

#include <memory>

#include "ui/lists/DynamicElementBase.h"
#include "ui/navigation/Page.h"

class ICardInfo;

// What each rank brings to a card. It is opened with the card.
class CharacterDetailRankupBonusList : public Page {
 public:
  enum BonusTypeFlag : int32_t { Status = 1, PassiveSkillRank = 2, SlotNum = 4 };

  engine::Ref<DynamicElements> lst_DynamicElements;
  float spaceY = 20;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  static BonusTypeFlag GetBonusType(int32_t prevRank, int32_t afterRank);

  COMPONENT_CLASS(CharacterDetailRankupBonusList, Page)
};

// One rank. The object of its element is the card, the id is the rank.
class CharacterDetailRankupBonusListItem : public DynamicElementBase {
 public:
  engine::Ref<engine::Text> txt_RankText;
  engine::Ref<engine::Text> txt_BonusText;
  engine::Ref<engine::SceneObject> go_StatusWarningText;
  engine::Ref<engine::Text> txt_StatusWarningText;
  engine::Ref<engine::SceneObject> go_Already; // the card has it

  void Refresh(DynamicElements& view, int elementIndex, DynamicElement& element) override;

  COMPONENT_CLASS(CharacterDetailRankupBonusListItem, DynamicElementBase)
};
