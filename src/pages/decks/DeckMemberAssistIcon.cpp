/*
 * Shows an assist card with its bonus and view values, and lights the element effect when the
 * caller says that it matches the battle card.
 */
#include "pages/decks/DeckMemberAssistIcon.h"

#include "cards/info/CardInfos.h"
#include "pages/decks/DeckViewParam.h"
#include "shared/icons/BonusEffectIcon.h"
#include "shared/icons/DeckBonusIconEffect.h"
#include "ui/Widgets.h"
#include "ui/widgets/LongDownableButton.h"

COMPONENT_FIELDS(DeckMemberAssistIcon, cmp_BonusElementEffectIcon, go_BonusElementEffectLabel, bonusIconEffect,
                 go_ViewParam, btn_Card)

void DeckMemberAssistIcon::SetCardData(const AssistCardInfo* card, bool isMatch) {
  // Remembered for PlayBonusEffect, which gets no card. Null makes it false, so an emptied icon
  // plays no element effect.
  isMatch_ = card && isMatch;
  Show(cmp_BonusElementEffectIcon, isMatch_);
  Show(go_BonusElementEffectLabel, isMatch_);
  if (bonusIconEffect) bonusIconEffect->SetCard(card);
  go_ViewParam->SetCard(card);
  AssistCardIcon::SetCardData(card);
}

void DeckMemberAssistIcon::PlayBonusEffect() {
  if (isMatch_) cmp_BonusElementEffectIcon->PlayTween();
  if (bonusIconEffect) bonusIconEffect->PlayFade();
}
