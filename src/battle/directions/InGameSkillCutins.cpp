/*
 * Announces a skill by its name, its voice and the pictures of the cards behind it. The overlay of
 * the battle page draws the cutins, while the tasks here only set how long the battle waits for
 * them. The skill is passed to the tasks by value, as they go on after the call that made them.
 */
#include "battle/directions/InGameSkillCutins.h"

#include "battle/screen/InGameTop.h"
#include "battle/stage/InGameVoicePlayer.h"
#include "battle/state/InGameActionsvPackGenExtension.h"
#include "battle/state/InGameCardEx.h"
#include "data/tables/BattleTables.h"
#include "data/tables/SkillTables.h"
#include "settings/FeatureSettings.h"
#include "stage/settings/InGameSettings.h"

namespace InGameExtension {

InGameCardImageLoadData GetAssistImageData(const InGameCard& card, const InGameCard::ActionSkill& skill) {
  // The card named by the skill itself is used only with the feature on; otherwise the helper is
  // worked out from the command that skill_idx stands for.
  if (skill.assist_cardid != 0 && FeatureSettings::IsFix(Feature::Type::InGameFixTeammateCutinAssist)) {
    return InGameCardEx::GetAssistCardImageLoadData(card, skill.assist_cardid);
  }
  const GameCardSelectSkill command = InGameActionsvPackGenExtension::ToSelectSkill(skill.skill_idx);
  return InGameActionsvPackGenExtension::GetImageLoadData(InGameSkillOrder::GetAssistCardFromCommand(&card, command));
}

void PlaySkillNameCutin(InGameCard& card, const InGameCard::ActionSkill& skill, bool showsCards) {
  const auto row = SkillContainer::Find(skill.skillid);
  InGameOverlay* overlay = PartOf(card.manager, &InGameTop::cmp_Overlay);
  if (!row || !overlay) return;
  // Without cards, the overlay gets blank image data in both places and shows the name alone.
  const InGameCardImageLoadData none;
  overlay->PushMultiLogCutin(row->name, showsCards ? card.imageLoadData() : none,
                             showsCards ? GetAssistImageData(card, skill) : none, skill.is_tension,
                             InGameCardEx::IsFestivalPassive(skill));
}

engine::Task<> DoPlaySkillNameCutin(InGameCard& card, InGameCard::ActionSkill skill) {
  PlaySkillNameCutin(card, skill, false);
  // The pause passes even if no cutin could be shown.
  co_await engine::Seconds(InGameSettings::Current().times.waitTimeSkillNameCutin);
}

engine::Task<> DoPlaySkillNameCutinTeammate(InGameCard& card, InGameCard::ActionSkill skill) {
  PlaySkillNameCutin(card, skill, true);
  co_await engine::Seconds(InGameSettings::Current().times.waitTimeFriendlySkillCutin);
}

engine::Task<> DoPlayAssistSkillCutin(InGameCard& card, InGameCard::ActionSkill skill) {
  const auto row = SkillContainer::Find(skill.skillid);
  // A missing skill row is looked up as cutin 0. Without a cutin row, the picture comes from the
  // command instead.
  const auto cutin = EnemySkillCutinContainer::Find(row ? row->cutinid : 0);
  const InGameCardImageLoadData image = cutin ? InGameCardImageLoadData(cutin->imageid, 0, false)
                                              : InGameSkillOrder::GetImageLoadDataFromCommand(&card, skill.skill_idx);
  if (!InGameVoicePlayer::TryPlayEnemySkill(card, cutin)) InGameVoicePlayer::PlayAssistSkill(card, skill.skill_idx);
  // An enemy without a cutin row gets the plain name, after its voice has been started.
  if (card.isEnemy() && !cutin) {
    co_await DoPlaySkillNameCutin(card, skill);
    co_return;
  }
  if (InGameOverlay* overlay = PartOf(card.manager, &InGameTop::cmp_Overlay)) {
    card.isEnemy() ? overlay->PlayAssistCutin(image, row ? row->name : "")
                   : overlay->PlayAssistCutin(image, skill.skillid);
  }
  // The overlay is looked up at each check, so the wait also ends when the page goes away.
  co_await engine::Until([&card] {
    const InGameOverlay* overlay = PartOf(card.manager, &InGameTop::cmp_Overlay);
    return !overlay || !overlay->IsPlayingAssistCutin();
  });
}

} // namespace InGameExtension
