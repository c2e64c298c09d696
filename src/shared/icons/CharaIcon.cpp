/*
 * Draws a battle or assist card as a face with its element and its rarity stars. Each
 * SetRewardIcon and LoadImage ends in ShowCharaIcon, which remembers what is shown, picks the card
 * table by the reward type and passes the row to ShowCard. Unknown marks a picture or a count of
 * broken limits that the caller didn't give, and ShowCard then falls back on the card's own data.
 */
#include "shared/icons/CharaIcon.h"

#include "cards/CardManager.h"
#include "cards/CardUtility.h"
#include "data/tables/CardTables.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconPartsChara.h"
#include "shared/icons/IconPartsRarity.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaRawImage.h"

void CharaIcon::SetRewardIcon(const cache::RewardSimple& reward, const Done& on_loadIcon) {
  ShowCharaIcon(reward.id, reward.type, on_loadIcon, Unknown, Unknown);
}

void CharaIcon::SetRewardIcon(const cache::RewardCommon& reward, const Done& on_loadIcon) {
  ShowCharaIcon(reward.id, reward.type, on_loadIcon, Unknown, Unknown);
}

void CharaIcon::SetRewardIcon(const cache::RewardMinimal& reward, const Done& on_loadIcon) {
  ShowCharaIcon(First(reward.id), reward.type, on_loadIcon, Unknown, Unknown);
}

void CharaIcon::LoadImage(int32_t rewardID, RewardType rewardType, const Done& on_loadIcon) {
  ShowCharaIcon(rewardID, rewardType, on_loadIcon, GetLimitBreakCount(rewardID), Unknown);
}

void CharaIcon::LoadImage(int32_t rewardID, RewardType rewardType, int32_t limitBreakCount, const Done& on_loadIcon) {
  ShowCharaIcon(rewardID, rewardType, on_loadIcon, limitBreakCount, Unknown);
}

void CharaIcon::LoadImage(int32_t rewardID, int32_t imageID, RewardType rewardType, int32_t limitBreakCount,
                          const Done& on_loadIcon) {
  ShowCharaIcon(rewardID, rewardType, on_loadIcon, limitBreakCount, imageID);
}

void CharaIcon::ShowCharaIcon(int32_t rewardID, RewardType rewardType, const Done& on_loadIcon, int32_t limitBreakCount,
                              int32_t imageID) {
  rewardID_ = rewardID;
  rewardType_ = rewardType;
  limitBreakCount_ = limitBreakCount;
  icon().SetEnableFlags(UseIconFlags);
  if (rewardType == RewardType::BattleCard) {
    ShowCard<BattleCardRow>(BattleCardContainer::Find(rewardID), imageID, on_loadIcon);
  } else if (rewardType == RewardType::AssistCard) {
    ShowCard<AssistCardRow>(AssistCardContainer::Find(rewardID), imageID, on_loadIcon);
  } else {
    // For other types on_loadIcon is not handed on, so a caller can't count on it here.
    ShowEmptyIcon();
  }
}

template <class Card>
void CharaIcon::ShowCard(const Card* card, int32_t imageID, const Done& on_loadIcon) {
  // A given picture can be shown without a row in the table, and then has neither element nor
  // stars.
  if (!card && imageID == Unknown) return ShowEmptyIcon();
  // The check above leaves card non-null whenever imageID is Unknown, and the && relies on that
  // order. A picture given by the caller is never switched to the one for broken limits.
  const bool isMax = imageID == Unknown && card->rarity > Rarity::N && CardUtility::IsLimitBreakMax(limitBreakCount_);
  const AssetPath face = LoadSupportUtility::GetFaceImageAssetPath(imageID == Unknown ? card->imageid : imageID, isMax);
  if (const auto& part = icon().chara) {
    if (part->img_IconRawImage) {
      part->LoadIconRawImage(face, on_loadIcon);
    } else {
      part->LoadIconImage(face, on_loadIcon);
    }
    const ElementType element = card ? card->element : ElementType::None;
    part->SetVisbleElementBack(true);
    part->SetVisbleElement(element != ElementType::None);
    if (element != ElementType::None) part->LoadElementIconImage(element);
    // The ground is loaded for None as well; only the symbol on it is hidden.
    part->LoadElementBackImage(element);
  }
  if (!icon().rarity) return;
  if (!card || card->rarity == Rarity::None) {
    // Below 0 the count is Unknown and the rarity alone is drawn. 0 is a real count and goes along
    // with it.
    icon().rarity->SetVisble(false);
  } else if (limitBreakCount_ < 0) {
    icon().rarity->SetRarity(card->rarity);
  } else {
    icon().rarity->SetRarity(card->rarity, limitBreakCount_);
  }
}

int32_t CharaIcon::GetLimitBreakCount(int32_t cardID) {
  std::shared_ptr<ICardInfo> card;
  // The order matters: card is filled by GetCard, so isHave may be asked only after that has
  // succeeded.
  const bool isOwn = CardManager::isValid() && CardManager::instance()->GetCard(cardID, card) && card->isHave();
  return isOwn ? card->status()->limitBreak() : Unknown;
}
