/*
 * Plays what a card does on stage when the server reports a skill, a teammate's special or the
 * last blow of an offer. For a skill, the targets are stored on the card first, then come cutin,
 * camera, motion, assist effect and the return of the UI, each step waiting where the next one
 * needs it. The card that acts in the rules may differ from the one whose model moves, which is
 * why ActorOf is asked before the stage is used. Page, overlay and camera may be absent, and the
 * steps that need them are then skipped.
 */
#include <algorithm>

#include "battle/directions/InGameCardDirections.h"
#include "battle/directions/InGameSkillCutins.h"
#include "battle/screen/InGameTimelineIcon.h"
#include "battle/screen/InGameTop.h"
#include "battle/stage/InGameCEOCutin.h"
#include "battle/stage/InGameCameraManager.h"
#include "battle/stage/InGameCardStageObjects.h"
#include "battle/stage/InGameCharacterObjectSharedParam.h"
#include "battle/stage/InGameVoicePlayer.h"
#include "battle/state/InGameCardEx.h"
#include "battle/state/InGameEntities.h"
#include "data/tables/SkillTables.h"
#include "settings/FeatureSettings.h"
#include "stage/settings/InGameSettings.h"

using engine::Seconds;
using engine::Until;

namespace InGameCardDirections {
namespace {

bool IsCameraOver() {
  // Without a camera manager this is true, so a wait on it can't hang.
  return !InGameCameraManager::isValid() || !InGameCameraManager::instance()->isPlayingTask();
}

// Who takes part in the last blow of an offer: one leads, the others answer.
void GetCEOCharas(const InGameCard& card, InGameCharacterObject*& main, std::vector<InGameCharacterObject*>& subs) {
  // Dead cards, cards that aren't actors and cards without a model are left out of the answer.
  const auto addSub = [&](const InGameCard* one) {
    if (!one || one->isDead() || !one->isActorCard()) return;
    if (auto* character = one->characterObject()) subs.push_back(character);
  };
  const InGameCard* actor = card.actorCard();
  main = actor ? actor->characterObject() : nullptr;
  // With one player taking part, the other cards of that player answer.
  if (!card.NeedsPlayCEOMulti()) {
    for (const InGameCard* one : card.player.cards) {
      if (one != &card) addSub(one);
    }
    return;
  }
  // Of several players, the own one leads.
  InGamePlayer* self = card.manager.entities->self();
  // The card that acted last leads if it still works, else the first working one of the party. If
  // neither has a model, the actor found above stays the leader.
  const InGameCard* leader = self->latestActionCard;
  if (!leader || !leader->isWorking()) {
    const auto& party = self->party().datas;
    const auto found = std::ranges::find_if(party, &InGameCard::isWorking);
    leader = found != party.end() ? *found : nullptr;
  }
  if (leader && leader->hasCharacterObject()) main = leader->characterObject();
  for (InGamePlayer* one : card.manager.entities->players) {
    // Every other player of the same side adds at most one model, that of its single actor card.
    if (one->side() == card.side() && !one->isSelf()) addSub(one->GetSingleActorCard());
  }
}

engine::Task<> DoPlaySkillCutin(InGameCard& card, ActionSkill skill) {
  const auto row = SkillContainer::Find(skill.skillid);
  if (!row) co_return;
  // The order of the cases matters: a teammate's skill gets the teammate cutin whatever its index
  // or type, and the index is judged before the type.
  if (card.player.isTeammate()) {
    co_await InGameExtension::DoPlaySkillNameCutinTeammate(card, skill);
  } else if (skill.skill_idx == int32_t(GameCardSelectSkill::Attack)) {
    co_return;
  } else if (skill.skill_idx < 0) {
    // Among skills with a negative index, only passives and offers are announced.
    if (row->type != SkillType::Passive && row->type != SkillType::Offer) co_return;
    if (auto* overlay = PartOf(card.manager, &InGameTop::cmp_Overlay)) {
      const InGameCardImageLoadData assist = skill.assist_cardid != 0
                                                 ? InGameCardEx::GetAssistCardImageLoadData(card, skill.assist_cardid)
                                                 : InGameCardImageLoadData();
      // A tag name sent with the skill goes before the name in the table.
      overlay->PlayPassiveSkillCutin(skill.skilltag_name.empty() ? row->name : skill.skilltag_name,
                                     InGameCardEx::IsFestivalPassive(skill), card.imageLoadData(), assist,
                                     !card.player.isFriendSide());
    }
    co_await Seconds(InGameSettings::Current().times.waitTimePassiveSkill);
  } else if (row->type == SkillType::Special) {
    co_await InGameExtension::DoPlaySkillNameCutin(card, skill);
  } else if (row->type == SkillType::Normal) {
    // This runs beside the motion instead of before it; only where an enemy has its own assist
    // cutin does the motion wait for a set time.
    card.manager.StartTask(InGameExtension::DoPlayAssistSkillCutin(card, skill));
    if (InGameCardEx::IsEnemyAssistSkillCutin(card, skill.skillid)) {
      co_await Seconds(InGameSettings::Current().times.waitTimeEnemyAssistCutin);
    }
  }
}

} // namespace

engine::Task<> DoOnRecvActionSkill(InGameCard& card, ActionSkill skill) {
  const auto row = SkillContainer::Find(skill.skillid);
  if (!row) co_return;
  const bool isSpecial = row->type == SkillType::Special;
  if (card.player.isSelf()) {
    if (auto* overlay = PartOf(card.manager, &InGameTop::cmp_Overlay)) overlay->PlayTriggerScreenFx(skill.is_tension);
    if (skill.is_tension && !card.isUsedSkillManualCache && card.stageObjects) {
      co_await card.stageObjects->DoOnPlayAutoModeTensionSkill();
    }
  }
  // The cutin, the camera and the motion below work with this list, so it is filled before them.
  card.actionTargetList = card.manager.entities->GetCardsFromObjids(skill.target_objids);
  std::vector<InGameCard*> opponents;
  std::ranges::copy_if(card.actionTargetList, std::back_inserter(opponents), [&card](const InGameCard* target) {
    return card.player.GetRelativeSide(target->player) == InGame::RelativeSide::Opponent;
  });
  if (row->type != SkillType::Passive) {
    for (const InGameCard* target : card.actionTargetList) {
      if (target->timelineIcon) target->timelineIcon->SetSelected(true);
    }
  }
  co_await DoPlaySkillCutin(card, skill);

  SKILL_MOTION motion = SkillContainerEx::GetSkillMotionEnum(row->skill_motion);
  // A normal skill under tension moves as an attack, which also gives it the attack camera on the
  // friendly side.
  if (row->type == SkillType::Normal && skill.is_tension) motion = SKILL_MOTION::SKILL_ATTACK;
  const bool isAttackCamera =
      card.player.isFriendSide() &&
      (motion == SKILL_MOTION::ATTACK || motion == SKILL_MOTION::CEO || motion == SKILL_MOTION::SKILL_ATTACK);
  if (isAttackCamera && InGameCameraManager::isValid()) {
    // The camera takes the opponents if there are some. With two opponents and one ally as targets
    // it gets the two; with allies alone it gets the allies.
    InGameCameraManager::instance()->SetAttack(card, opponents.empty() ? card.actionTargetList : opponents);
  }
  if (card.manager.pageTop) {
    if (isAttackCamera) card.manager.pageTop->SetVisibleCardsMyside(true);
    // The UI hidden here comes back at the end of the function, after the motion and the assist
    // effect.
    if (isSpecial) card.manager.pageTop->SetUIGroupVisible(false);
  }
  if (!isAttackCamera && !isSpecial) InGameCameraManager::TryPlayCamera(InGameCameraManager::Type::Default);

  InGameCard& actor = ActorOf(card);
  // Without stage objects nothing is played, but the rest of the sequence still goes on.
  if (actor.stageObjects && actor.stageObjects->NeedsPlaySkillAction(row->type)) {
    actor.stageObjects->PlaySkillAction(row->type, motion, opponents, card.actionTargetList, skill.is_critical,
                                        skill.isCover());
  }
  if (isSpecial) {
    // With the feature fixed, the voice is started here only for a buff; otherwise for every
    // special skill.
    if (FeatureSettings::IsUnfix(Feature::Type::InGameFixSpVoiceBuff) || motion == SKILL_MOTION::SKILL_BUFF) {
      InGameVoicePlayer::PlaySpecialSkill(card);
    }
    if (auto* model = actor.characterObject()) {
      for (const auto& target : model->targetList) {
        const InGameCard* other = target ? target->inGameCard.Get() : nullptr;
        // Only targets outside the card's side and the friendly side are turned towards the card;
        // empty entries are passed over.
        if (!other || other->side() == card.side() || other->player.isFriendSide()) continue;
        if (auto* own = card.characterObject()) target->LookAtTarget(*own);
        target->RequestClearBonesMove();
      }
    }
  }
  // Whatever follows, the camera's return included, must wait for the motion to end.
  co_await Until([&actor] { return IsEndDirection(actor); });

  // Specials and attack cameras skip this. For a buff, the other members' models are made visible
  // before the default camera shows them.
  if (!isSpecial && !isAttackCamera) {
    if (motion == SKILL_MOTION::SKILL_BUFF) {
      card.manager.characterObjectSharedParam->SetActionModelVisible(
          InGameCharacterObjectSharedParam::VisibleType::MemberOther, true, actor.characterObject());
    }
    InGameCameraManager::TryPlayCamera(InGameCameraManager::Type::Default);
    co_await Until(&IsCameraOver);
  }
  int32_t assist = 0;
  if (actor.stageObjects && SkillContainerEx::TryGetAssistMotionIndex(row, assist)) {
    // The effect reports how long it needs, and zero means no pause.
    const float wait = actor.stageObjects->PlayAssistSkillFx(opponents, assist);
    if (wait > 0) co_await Seconds(wait);
  }
  if (isSpecial && card.manager.pageTop) card.manager.pageTop->SetUIGroupVisible(true);
}

engine::Task<> DoOnRecvActionTeammateSpecial(InGameCard& card, ActionSkill skill) {
  if (!SkillContainer::Find(skill.skillid)) co_return;
  co_await InGameExtension::DoPlaySkillNameCutinTeammate(card, skill);
  co_await Seconds(InGameSettings::Current().times.waitTimeFriendlySkillCutin);
  // Voice and default camera are left out for teammates, whose action plays without them.
  if (!card.player.isTeammate()) {
    InGameVoicePlayer::PlaySpecialSkill(card);
    InGameCameraManager::TryPlayCamera(InGameCameraManager::Type::Default);
  }
  InGameCard& actor = ActorOf(card);
  if (actor.stageObjects) co_await actor.stageObjects->DoPlayTeammateSpecialAction();
  card.actionTargetList = card.manager.entities->GetCardsFromObjids(skill.target_objids);
  for (InGameCard* target : card.actionTargetList) {
    // Targets on the card's own side stay in the list but get no hit effect. The target's actor is
    // what the hit is shown on.
    if (target->side() != card.side() && actor.hasCharacterObject()) {
      actor.stageObjects->PlayMultiSPAttack(ActorOf(*target));
    }
  }
}

engine::Task<> DoOnRecvActionCEO(InGameCard& card, int32_t skill_rank) {
  const auto& names = InGameSettings::Current().effect.ceoStartEffectNames;
  if (card.manager.pageTop && !names.empty()) {
    // Ranks count from 1 and the last name serves for all higher ones: with three names, rank 0
    // gives the first, 2 the second and 5 the third. The inner max comes before the change to
    // size_t, where a negative rank would turn into a huge one. The list must not be empty, or the
    // clamp would have no valid range.
    card.manager.pageTop->CreateEffect(names[std::clamp<size_t>(std::max(skill_rank, 1), 1, names.size()) - 1]);
  }
  co_await Seconds(0.5);

  InGameCharacterObject* main = nullptr;
  std::vector<InGameCharacterObject*> subs;
  GetCEOCharas(card, main, subs);
  // The page and the models may go while the rest is shown.
  const engine::Ref<InGameCharacterObject> model(main);
  const std::vector<engine::Ref<InGameCharacterObject>> others(subs.begin(), subs.end());
  const InGameOverlay* overlay = PartOf(card.manager, &InGameTop::cmp_Overlay);
  const engine::Ref<InGameCEOCutin> cutin = overlay ? overlay->ceoCutin() : nullptr;
  // The cutin is played only if its setup with the answering models succeeds.
  const bool hasCutin = cutin && cutin->Setup(subs);
  if (model) {
    model->ActCEOSet();
    // A model that has gone counts as finished, so the task can't wait for it forever; the same
    // holds for the waits below.
    co_await Until([&model] { return !model || model->IsMotionOver(); });
    if (model) model->ExecuteEndEvent();
  }
  if (hasCutin && cutin) cutin->Play();
  co_await Until([cutin] { return !cutin || !cutin->isPlaying(); });
  if (hasCutin && cutin) cutin->EndPlay();
  // The others get their trigger before the leader strikes, and only the leader's end is waited
  // for.
  for (const auto& other : others) {
    if (other) other->SetTrigger("ceo_next");
  }
  if (model) model->ActCEOAttack();
  co_await Until([&model] { return !model || model->IsEndDirection(); });
}
} // namespace InGameCardDirections
