#include "pages/decks/DeckMemberAssistIcon.h"

#include "assets/load/SingleAssetLoader.h"
#include "cards/CardImages.h"
#include "cards/CardUtility.h"
#include "cards/info/CardInfos.h"
#include "shared/icons/BonusEffectIcon.h"
#include "shared/icons/DeckBonusIconEffect.h"
#include "shared/icons/SkillIcon.h"
#include "ui/Widgets.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/widgets/LongDownableButton.h"

COMPONENT_FIELDS(DeckMemberAssistIcon, go_Card, go_Empty, img_CardCutin, img_ElementIcon, img_Chara_Stars,
                 cmp_SkillIcon, cmp_BonusElementEffectIcon, go_BonusElementEffectLabel, bonusIconEffect, btn_Card,
                 btn_Skill)

void DeckMemberAssistIcon::SetCardData(const AssistCardInfo* card, bool isMatch) {
  isMatch_ = card && isMatch;
  Show(go_Card, card != nullptr);
  Show(go_Empty, card == nullptr);
  Show(cmp_BonusElementEffectIcon, isMatch_);
  Show(go_BonusElementEffectLabel, isMatch_);
  if (cmp_SkillIcon) cmp_SkillIcon->LoadFirstSkill(card);
  if (bonusIconEffect) bonusIconEffect->SetCard(card);
  if (!card) return;
  const ICardData& data = *card->data();
  const int32_t limitBreak = card->status()->limitBreak();
  const bool isMax = data.rarity > Rarity::N && CardUtility::IsLimitBreakMax(limitBreak);
  CardUtility::SetCardCutinImage(Object().GetOrAdd<SingleAssetLoader>(), img_CardCutin.Get(), data.imageid, isMax);
  if (img_ElementIcon) LoadSupportUtility::LoadElementIcon(*img_ElementIcon, data.element);
  CardUtility::SetRarityImage(img_Chara_Stars, data.rarity, limitBreak);
}

void DeckMemberAssistIcon::PlayBonusEffect() {
  if (isMatch_ && cmp_BonusElementEffectIcon) cmp_BonusElementEffectIcon->PlayTween();
  if (bonusIconEffect) bonusIconEffect->PlayFade();
}
