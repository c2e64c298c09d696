/*
 * Declares the panel that breaks one limit of a card, and the row of stars that it shows twice,
 * for the present count and the next. The panel fills in the steps of GrowthPage: propose, show,
 * refuse and send. They share one edit status, which the proposal creates.
 */
#pragma once

#include <vector>

#include "pages/characters/GrowthPage.h"
#include "pages/characters/GrowthWidgets.h"

class CharIconListItem;
class CharacterDetailBreakLimitCount;
class CharacterDetailLevelupStatus;
class GrowLimitBreakCardStatus;
class ItemIcon;
enum class Rarity : int32_t;

// Breaks the limit of a card once, with items of that very card.
class CharacterDetailBreakLimitReinforce : public GrowthPage {
 public:
  engine::Ref<engine::Text> txt_CardName;
  engine::Ref<engine::Text> txt_CardDegree;
  engine::Ref<engine::Text> txt_UseItemNum;
  engine::Ref<engine::Text> txt_BeforeItemNum;
  // What is held less what is needed, which can be negative.
  engine::Ref<engine::Text> txt_AfterItemNum;
  std::vector<engine::Color> afterItemNumColor; // enough, too few
  engine::Ref<ItemIcon> cmp_UseItemIcon;
  engine::Ref<CharIconListItem> cmp_CharIcon;
  // Takes its count from the card's status, while cmp_NextLimitCount takes it from the proposal.
  engine::Ref<CharacterDetailBreakLimitCount> cmp_LimitCount;
  engine::Ref<CharacterDetailBreakLimitCount> cmp_NextLimitCount;
  engine::Ref<CharacterDetailLevelupStatus> cmp_Status;
  engine::Ref<DynamicElements> lst_BounusList; // what else it brings
  // Shown when the condition fails or growth is closed.
  engine::Ref<engine::SceneObject> go_BreakLimitBtnDisable;

  COMPONENT_CLASS(CharacterDetailBreakLimitReinforce, GrowthPage)

 protected:
  void Propose() override;
  void ShowProposal() override;
  bool Refuses() const override;
  void Send(const Done& onComplete, const Done& onFailed) const override;
  int32_t SuccessId() const override { return 1; }

 private:
  void ShowCost();
  void ShowBonus();

  // Null until Propose has run; the other steps use it without a check.
  std::shared_ptr<GrowLimitBreakCardStatus> growStatus_;
};

// The stars of a card.
class CharacterDetailBreakLimitCount : public engine::Component {
 public:
  std::vector<engine::Ref<ImageEx>> img_Stars;

  void Set(Rarity rarity, int32_t count);

  COMPONENT_CLASS(CharacterDetailBreakLimitCount, Component)
};
