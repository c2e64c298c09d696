#pragma once

#include "shared/icons/AssistCardIcon.h"

class AssistCardInfo;
class BonusEffectIcon;
class ButtonEx;
class DeckBonusIconEffect;
class DeckViewParam;
class LongDownableButton;

// An assist card of a deck's member. It shines while its element is that of the battle card.
class DeckMemberAssistIcon : public AssistCardIcon {
 public:
  engine::Ref<BonusEffectIcon> cmp_BonusElementEffectIcon;
  engine::Ref<engine::SceneObject> go_BonusElementEffectLabel;
  engine::Ref<DeckBonusIconEffect> bonusIconEffect;
  engine::Ref<DeckViewParam> go_ViewParam;
  engine::Ref<LongDownableButton> btn_Card;
  engine::Ref<ButtonEx> btn_Skill; // to its details

  void SetCardData(const AssistCardInfo* card, bool isMatch); // null empties it
  void PlayBonusEffect();

  COMPONENT_CLASS(DeckMemberAssistIcon, AssistCardIcon)

 private:
  bool isMatch_ = false;
};
