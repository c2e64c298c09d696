/*
 * Holds what all kinds of cards share: the picture's traits, the fully grown status and the plain
 * pair bonus, which UserCardInfo overrides to pass its record along.
 */
#include "cards/info/ICardInfo.h"

#include "cards/CardUtility.h"
#include "cards/growth/GrowLimitBreakCardStatus.h"
#include "cards/growth/GrowSkill1CardStatus.h"
#include "cards/status/BonusCardStatus.h"
#include "cards/status/CardStatus.h"
#include "data/tables/CardId.h"

// The two marks have different thresholds: a fully broken R card shines but has no special frame,
// and an N card never shines.
ICardIllustInfo::ICardIllustInfo(Rarity rarity, int32_t imageId, int32_t limitBreak, const std::string& effectMaterial)
    : isSpecial(rarity > Rarity::R),
      isEffect(CardUtility::IsLimitBreakMax(limitBreak) && rarity > Rarity::N),
      imageId(imageId),
      effectMaterial(effectMaterial) {}

ICardInfo::ICardInfo(int32_t cardId, std::shared_ptr<const ICardData> data)
    : cardId_(cardId), cardType_(CardId::GetType(cardId)), data_(std::move(data)) {}

// Built from the maxima alone, whatever the player's card has reached. Growth fields not set here,
// such as the unique skill tags, keep their defaults.
std::shared_ptr<const ICardStatus> ICardInfo::GetMaxStatus() const {
  CardGrowth growth;
  growth.cardId = cardId_;
  growth.level = CardStatus::CardRankMax();
  growth.limitBreak = static_cast<int8_t>(GrowLimitBreakCardEx::GetMaxLimitBreak());
  growth.powerLv = CardStatus::CardStatusRankMax();
  growth.skillRank1 = GrowSKill1CardEx::GetSkillRankMax();
  return std::make_shared<LiveCardStatus>(growth);
}

std::shared_ptr<const ICardStatus> ICardInfo::GetPairBonusStatus(bool is_match_element) const {
  return BonusCardStatus::CreatePairBonusCardStatus(*status_, is_match_element);
}
