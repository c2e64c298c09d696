#pragma once

#include "shared/icons/AssistCardIcon.h"
#include "ui/WidgetClasses.h"

class AssistCardInfo;
class BonusEffectIcon;
class DeckBonusIconEffect;
class DeckViewParam;

// An assist card of a deck's member. It shines while its element is that of the battle card.
class DeckMemberAssistIcon : public AssistCardIcon {
 public:
  engine::Ref<BonusEffectIcon> cmp_BonusElementEffectIcon;
  engine::Ref<engine::SceneObject> go_BonusElementEffectLabel;
  engine::Ref<DeckBonusIconEffect> bonusIconEffect;
  engine::Ref<DeckViewParam> go_ViewParam;
  engine::Ref<LongDownableButton> btn_Card;

  void SetCardData(const AssistCardInfo* card, bool isMatch); // null empties it
  void PlayBonusEffect();

  COMPONENT_CLASS(DeckMemberAssistIcon, AssistCardIcon)

 private:
  bool isMatch_ = false;
};
