/*
 * Shows one card of a party, or the empty place when the pointer is null. The card is kept, and
 * all widgets are filled from it anew on each call.
 */
#include "shared/icons/DeckMemberIcon.h"

#include "cards/CardImages.h"
#include "cards/CardUtility.h"
#include "cards/info/ICardInfo.h"
#include "shared/icons/SkillIcon.h"
#include "ui/Widgets.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaImage.h"

COMPONENT_FIELDS(DeckMemberIcon, go_ParameterIconTop, img_AttributeIcon, cmp_SkillIcon, img_Stars, go_CardLabel,
                 go_EmptySlot)

void DeckMemberIcon::SetCardData(std::shared_ptr<ICardInfo> cardInfo) {
  // The parameter is moved from here, so everything below has to read the member.
  cardInfo_ = std::move(cardInfo);
  const bool isThere = cardInfo_ != nullptr;
  Show(go_ParameterIconTop, isThere);
  Show(go_CardLabel, !isThere);
  Show(go_EmptySlot, !isThere);
  if (!isThere) {
    ForgetIconImage();
    return ShowIconImage(false);
  }
  const ICardData& card = *cardInfo_->data();
  const int32_t limitBreak = cardInfo_->status()->limitBreak();
  // Cards of rarity N never count as fully broken through, whatever their limit break, and so keep
  // the ordinary bust picture.
  const bool isMax = card.rarity > Rarity::N && CardUtility::IsLimitBreakMax(limitBreak);
  LoadIconImage(LoadSupportUtility::GetCardBustImageAssetPath(card.imageid, isMax));
  LoadSupportUtility::LoadElementIcon(*img_AttributeIcon, card.element);
  CardUtility::SetRarityImage(img_Stars, card.rarity, limitBreak);
  cmp_SkillIcon->LoadFirstSkill(cardInfo_.get());
}
