/*
 * Fills the icon from a card, or shows the empty place when there is none.
 */
#include "shared/icons/AssistCardIcon.h"

#include "assets/load/SingleAssetLoader.h"
#include "cards/CardImages.h"
#include "cards/CardUtility.h"
#include "cards/info/ICardInfo.h"
#include "shared/icons/SkillIcon.h"
#include "ui/Widgets.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/SplitAlphaImage.h"

COMPONENT_FIELDS(AssistCardIcon, go_Card, go_Empty, img_CardCutin, img_ElementIcon, img_Chara_Stars, cmp_SkillIcon)

void AssistCardIcon::SetCardData(const ICardInfo* card) {
  Show(go_Card, card != nullptr);
  Show(go_Empty, card == nullptr);
  // Stands before the early return, so the skill icon is told of a null card too.
  cmp_SkillIcon->LoadFirstSkill(card);
  if (!card) return;
  const ICardData& data = *card->data();
  const int32_t limitBreak = card->status()->limitBreak();
  // A card of rarity N doesn't count as fully broken, whatever its limitBreak is.
  const bool isMax = data.rarity > Rarity::N && CardUtility::IsLimitBreakMax(limitBreak);
  // The loader stays on the object and serves the next card as well.
  CardUtility::SetCardCutinImage(Object().GetOrAdd<SingleAssetLoader>(), img_CardCutin.Get(), data.imageid, isMax,
                                 data.rarity);
  LoadSupportUtility::LoadElementIcon(*img_ElementIcon, data.element);
  CardUtility::SetRarityImage(img_Chara_Stars, data.rarity, limitBreak);
}
