/*
 * Chooses the one picture that a skill icon shows and sets the marks around it. LoadFirstSkill
 * picks a skill and category from the card and passes them to LoadImage by id, which looks up the
 * row and goes on to LoadImage by row. There the card's own tension picture comes first, then the
 * skill's picture, then none.
 */
#include "shared/icons/SkillIcon.h"

#include "cards/info/ICardInfo.h"
#include "data/EnumExtensions.h"
#include "data/tables/SkillTables.h"
#include "shared/icons/SkillDetail.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaImage.h"

COMPONENT_FIELDS(SkillIcon, go_Trigger, img_TriggerImage, go_LockImage, go_LockPassiveImage, go_SelectImage)

void SkillIcon::LoadImage(int32_t skillId, const ICardInfo* cardInfo, SkillDetailCategory category, bool isTension,
                          const Done& on_complete) {
  LoadImage(SkillContainer::Find(skillId), cardInfo, category, isTension, on_complete);
}

void SkillIcon::LoadImage(const SkillRow* skill, const ICardInfo* cardInfo, SkillDetailCategory category,
                          bool isTension, const Done& on_complete) {
  const SkillType tension = SkillDetail::GetTensionSkillTypeBySkillCategory(category);
  const auto* card = cardInfo && cardInfo->data() ? cardInfo->data()->battleCard : nullptr;
  // A card alone is enough to show the object, since its tension picture needs no skill row.
  Object().SetActive(skill || card);
  // The mark depends on the card and category, not on isTension.
  IsTrigger(cardInfo && cardInfo->HaveSkillTension(tension));
  if (isTension && card && !cardInfo->GetSkillTensionName(tension).empty()) {
    LoadIconImage(LoadSupportUtility::GetSkillIconAssetPath(card->skillTensionIconid), on_complete);
  } else if (skill) {
    LoadIconImage(skill->type == SkillType::Passive ? LoadSupportUtility::GetLatentAbilityIconAssetPath(skill->iconid)
                                                    : LoadSupportUtility::GetSkillIconAssetPath(skill->iconid),
                  on_complete);
  } else {
    // Without this the picture of the former card could stay with this one.
    ForgetIconImage(); // that of another card
    ShowIconImage(false);
    on_complete();
  }
}

void SkillIcon::LoadFirstSkill(const ICardInfo* cardInfo) {
  const bool isBattle = cardInfo && EnumExtensions::IsBattleCharaType(cardInfo->cardType());
  const bool isAssist = cardInfo && EnumExtensions::IsAssistCharaType(cardInfo->cardType());
  if (!isBattle && !isAssist) return SetEmpty();
  // A battle card is asked for its Special category first, so AssistNormal is left for cards that
  // are only assist ones.
  LoadImage(cardInfo->data()->skillid1, cardInfo,
            isBattle ? SkillDetailCategory::Special : SkillDetailCategory::AssistNormal, false);
}
