/*
 * Writes what a card's first skill does at its present rank and at the rank of the grown status,
 * in an ordinary and a trigger version. Show decides once whether the card has a trigger version,
 * and that decision drives the texts, their visibility and the buttons that switch between the
 * versions.
 */
#include "pages/characters/SkillTexts.h"

#include "cards/info/ICardInfo.h"
#include "data/tables/SkillDescriptions.h"
#include "shared/icons/SkillDetail.h"
#include "ui/Widgets.h"

const SkillRow* GrowingSkillOf(const ICardInfo& card) {
  return SkillContainer::Find(card.data()->skillid1);
}

void SkillTexts::Show(const ICardInfo& card, const ICardStatus& then, bool isMax, bool isDrawTrigger) const {
  const int32_t skillId = card.data()->skillid1;
  const std::string tension =
      card.GetSkillTensionName(SkillDetail::GetTensionSkillTypeBySkillCategory(SkillDetailCategory::Special));
  // A trigger version takes both a tension name and a battle card; without either, isDrawTrigger
  // has no effect and the ordinary texts stay.
  const bool hasTrigger = !tension.empty() && card.data()->battleCard;
  const bool isTrigger = hasTrigger && isDrawTrigger;
  const auto describe = [&](int32_t rank) {
    using namespace SkillDescriptionGen2ContainerEx;
    return CreateSkillDescriptionString(SkillDescriptionGen2Container::instance(), true, skillId, rank,
                                        GetSkillChargeMinLv());
  };
  const auto describeTrigger = [&](int32_t rank) {
    return hasTrigger ? SkillDescriptionTensionGen2ContainerEx::CreateSkillDescriptionTensionString(
                            SkillDescriptionTensionGen2Container::instance(), true, skillId, tension, rank,
                            SkillDescriptionGen2ContainerEx::GetSkillChargeMinLv())
                      : "";
  };
  // The words are set even on a text that is being hidden, so visibility and content never depend
  // on each other.
  const auto show = [](const engine::Ref<engine::Text>& text, bool isShown, const std::string& words) {
    ::Show(text, isShown);
    SetText(text, words);
  };
  const int32_t now = card.status()->skillRank1();
  show(txt_BeforeSkillupInfo, !isTrigger, describe(now));
  // At the maximum there is no next rank to describe, so both "after" texts give way to
  // go_MaxSkillupInfo.
  show(txt_AfterSkillupInfo, !isTrigger && !isMax, describe(then.skillRank1()));
  show(txt_BeforTriggerSkillupInfo, isTrigger, describeTrigger(now));
  show(txt_AfterTriggerSkillupInfo, isTrigger && !isMax, describeTrigger(then.skillRank1()));
  ::Show(go_MaxSkillupInfo, isMax);
  // Button 0 shows beside the ordinary texts and leads to the trigger texts; button 1 shows beside
  // those and leads back. Without a trigger version both are hidden.
  for (size_t i = 0; i < go_TriggerButton.size(); i++)
    ::Show(go_TriggerButton[i], hasTrigger && isDrawTrigger == (i == 1));
}
