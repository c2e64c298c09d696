/*
 * Carries stage-wide changes from one model's motion to the renderer, the ground and the other
 * cards of the battle. An instance is created with each battle, takes its drawing defaults from
 * the quality settings and then listens for the stage being shown or hidden, so that bloom
 * follows. A change of background runs in two steps: PlaySpecialBG stores the wish and darkens the
 * ground, and ChangeBackground swaps the scenery once that fade calls back. Requests about targets
 * or visibility go to GachaDirectionSp while an instance of it exists, otherwise to the battle's
 * cards.
 */
#include "battle/stage/InGameCharacterObjectSharedParam.h"

#include "battle/stage/GachaDirectionSp.h"
#include "battle/stage/InGameCamera.h"
#include "battle/stage/InGameCardStageObjects.h"
#include "battle/stage/InGameVoicePlayer.h"
#include "battle/state/InGameEntities.h"
#include "engine/text/Format.h"
#include "sound/SoundManagerEx.h"
#include "stage/effect/EffectManager.h"
#include "stage/render/InGameQualitySettings.h"
#include "stage/render/RenderManager.h"
#include "stage/scene/StageGroundManager.h"
#include "stage/scene/StageGroundSettings.h"
#include "stage/scene/ZWriteFloor.h"
#include "stage/settings/InGameSettings.h"

using VisibleType = InGameCharacterObjectSharedParam::VisibleType;

namespace {

// Without a settings instance this returns default options; they are static, so the reference
// stays valid after the call.
const InGameQualitySettings::InGameOption& Quality() {
  static const InGameQualitySettings::InGameOption usual;
  return InGameQualitySettings::isValid() ? InGameQualitySettings::instance()->setting() : usual;
}

// What every battle has on the stage.
const engine::Connection battles = InGameManager::onCreate.Connect([](InGameManager& battle) {
  battle.camera = std::make_shared<InGameCamera>();
  battle.characterObjectSharedParam = std::make_shared<InGameCharacterObjectSharedParam>(battle);
  battle.characterObjectSharedParam->Initialize();
  if (!SoundManagerEx::isValid()) return;
  SoundManagerEx::instance()->isMissingVariationVoice = {&battle, [](int64_t dir_id, int32_t voice_category_id) {
                                                           return !InGameVoicePlayer::ExistsVariationVoice(
                                                               dir_id, voice_category_id);
                                                         }};
});

} // namespace

void InGameCharacterObjectSharedParam::Initialize() {
  enableOutline = Quality().defaultEnableOutline;
  enableZShift = Quality().defaultEnableZShift;
  stageVisible_ =
      StageGroundManager::onSetVisible.Connect({this, &InGameCharacterObjectSharedParam::OnSetStageVisible});
}

void InGameCharacterObjectSharedParam::Preload() {
  if (!EffectManager::isValid()) return;
  // This is the effect that ChangeBackground creates later, so both must keep reading the same
  // setting.
  EffectManager::instance()->LoadAhead(InGameSettings::Current().inGameBattle.specialBackGroundEffect);
}

// The glow

void InGameCharacterObjectSharedParam::SetBloomParam(float time, float threshold, float intensity,
                                                     float fxDynamicRangeScale) {
  if (!RenderManager::isValid()) return;
  RenderManager::instance()->SetBloomParams(threshold, intensity, fxDynamicRangeScale);
  RenderManager::instance()->ChangeBloom(true, time);
}

void InGameCharacterObjectSharedParam::ResetBloomParam(float time) {
  StageGroundManager* ground = StageGroundManager::instance().Get();
  if (!RenderManager::isValid() || !ground || !ground->sceneSettings) return;
  RenderManager& render = *RenderManager::instance();
  const StageGroundSettings::Bloom& bloom = ground->sceneSettings->bloom;
  const bool isSwitched = render.IsActiveBloom() != bloom.enabled;
  if (isSwitched || render.SetBloomParams(bloom.threshold, bloom.intensity, bloom.fxDynamicRangeScale)) {
    render.ChangeBloom(bloom.enabled, time);
  }
}

// Where the stage is hidden, its glow is not wanted either.
void InGameCharacterObjectSharedParam::OnSetStageVisible(bool is_visible) {
  if (is_visible) return ResetBloomParam(0);
  if (!RenderManager::isValid()) return;
  const ScreenPostProcessDefaultParams::Bloom& usual = RenderManager::instance()->defaultParams.bloom;
  SetBloomParam(0, usual.threshold, usual.intensity, usual.fxDynamicRangeScale);
}

// The background of special skills

void InGameCharacterObjectSharedParam::PlaySpecialBG(bool visible, float fade_out_time, float fade_in_time,
                                                     bool need_zwrite_floor) {
  StageGroundManager* ground = StageGroundManager::instance().Get();
  // Asking to hide does nothing when no background is shown or wanted, which spares a needless
  // fade to black. A hide that comes while the first fade to show is still running does pass,
  // because the wish alone already makes isSpecialBG true.
  if (!ground || (!visible && !isSpecialBG())) return;
  isSpecialBackgroundWanted_ = visible;
  hasFloor_ = need_zwrite_floor;
  // The callback captures only the fade-in time and reads the wish from the members. If show is
  // followed by hide before the ground is black, a callback that runs then finds false and leaves
  // the stage visible.
  ground->SetColor(engine::Color::Black, fade_out_time,
                   {this, [this, fade_in_time] { ChangeBackground(fade_in_time); }});
}

void InGameCharacterObjectSharedParam::ChangeBackground(float fade_in_time) {
  StageGroundManager* ground = StageGroundManager::instance().Get();
  if (!ground) return;
  const bool isShown = isStageHidden_ = isSpecialBackgroundWanted_;
  ground->SetVisible(!isShown);
  ZWriteFloor::Set(ZWriteFloor::Type::Ingame, isShown && hasFloor_);
  // The member is emptied and the old effect deleted before a new one is made, so showing twice in
  // a row doesn't leave two behind.
  if (const auto effect = std::exchange(specialBackgroundEffect_, nullptr)) effect->Delete();
  if (isShown && EffectManager::isValid()) {
    specialBackgroundEffect_ = EffectManager::instance()->Create(
        InGameSettings::Current().inGameBattle.specialBackGroundEffect, &manager_.Object());
  }
  // Comes last, so that the scenery is swapped before the ground gets its colour back.
  ground->ResetColor(fade_in_time);
}

// What one does to the others

std::vector<InGameCard*> InGameCharacterObjectSharedParam::GetActionTargetList(const InGameCharacterObject& owner) {
  return owner.inGameCard ? owner.inGameCard->actionTargetList : std::vector<InGameCard*>();
}

void InGameCharacterObjectSharedParam::ForOpponentTargets(
    const InGameCharacterObject& owner, const std::function<void(InGameCharacterObject& target)>& action) const {
  // The list is a copy, so an action that alters the card's own list doesn't disturb this loop.
  // Without a card it is empty, hence inGameCard can be used below unchecked.
  for (const InGameCard* card : GetActionTargetList(owner)) {
    if (card->side() != owner.inGameCard->side() && card->characterObject()) action(*card->characterObject());
  }
}

void InGameCharacterObjectSharedParam::ReactionTarget(InGameCharacterObject& owner, InGameDamageType damage_type) {
  if (const auto gacha = GachaDirectionSp::instance()) return gacha->OnReactionTarget(damage_type);
  ForOpponentTargets(owner, [&](InGameCharacterObject& target) { target.ActDamage(damage_type); });
}

void InGameCharacterObjectSharedParam::MotionTarget(const InGameCharacterObject& owner,
                                                    ProceduralEventFormat::MotionTargetState_Type motion,
                                                    float duration) {
  if (const auto gacha = GachaDirectionSp::instance()) return gacha->OnMotionTarget(motion, duration);
  ForOpponentTargets(owner, [&](InGameCharacterObject& target) {
    // The enumerator's name is itself the motion's name, so renaming one changes which motion is
    // asked for.
    target.ActBase(ActionObject::ActionID::General, engine::EnumName(motion), ActBaseFlag::None, duration);
  });
}

void InGameCharacterObjectSharedParam::SetActionModelVisible(VisibleType type, bool visible,
                                                             InGameCharacterObject* owner) {
  if (const auto gacha = GachaDirectionSp::instance()) return gacha->SetActionModelVisible(type, visible, owner);
  if (type == VisibleType::Self) return owner ? owner->SetVisibleByAction(visible) : void();
  const InGameCard* ownerCard = owner ? owner->inGameCard.Get() : nullptr;
  const bool seesTeammates = InGameSettings::Current().feature.fixModelVisibleCommand;
  const auto isMeant = [&](const InGameCard& card) {
    // Targets count on either side here, unlike in ForOpponentTargets, and the owner itself is
    // included if it is in its own list.
    if (type == VisibleType::Target) return ownerCard && std::ranges::count(GetActionTargetList(*owner), &card) > 0;
    if (card.characterObject() == owner || (card.player.isTeammate() && !seesTeammates)) return false;
    if (type == VisibleType::All) return true;
    // For MemberSelf a card on the owner's side gives true == true and is meant; for the remaining
    // types it gives true == false, so they mean the other side.
    return ownerCard && (card.side() == ownerCard->side()) == (type == VisibleType::MemberSelf);
  };
  for (const InGameCard* card : manager_.entities->cards) {
    if (card->characterObject() && isMeant(*card)) card->characterObject()->SetVisibleByAction(visible);
  }
}

// Places of the camera

std::string InGameCharacterObjectSharedParam::GetPresetCameraName_Self(const InGameCharacterObject& owner) const {
  if (!owner.inGameCard) return "";
  const bool isOwn = owner.isFriendSide();
  InGamePlayer* player = isOwn ? manager_.entities->self() : manager_.entities->opponent();
  const int32_t size = player ? player->GetPartyObjectNum() : 0;
  const bool isSmall = size <= 3;
  const int32_t place = owner.inGameCard->posIndex();
  // The party size is part of the name only from 1 to 3: place 1 in an own party of 3 gives
  // "preset_3player_1". Larger enemy parties are counted from the other end, so place 1 of 5 gives
  // "preset_enemy_3". Without a player the size is 0, which adds no number and leaves the place as
  // it is.
  return engine::Format("preset_{0}{1}_{2}", isSmall && size > 0 ? std::to_string(size) : "",
                        isOwn ? "player" : "enemy", isOwn || isSmall ? place : 4 - place);
}

std::string InGameCharacterObjectSharedParam::GetPresetCameraName_MemberSelf(const InGameCharacterObject& owner) const {
  if (!owner.inGameCard) return "";
  return owner.isFriendSide() ? "preset_player_member" : "preset_enemy_member";
}

std::string InGameCharacterObjectSharedParam::GetPresetCameraName_Target(const InGameCharacterObject& owner) const {
  const size_t count = GetActionTargetList(owner).size();
  // Counts targets of both sides. For a friendly owner one gives "preset_player_0" and three give
  // "preset_player_member"; for two there is no name.
  if (count == 0 || count == 2) return "";
  return engine::Format("preset_{0}_{1}", owner.isFriendSide() ? "player" : "enemy", count == 1 ? "0" : "member");
}

// How models are drawn

void InGameCharacterObjectSharedParam::SwitchCharacterObjectSheder(bool outline, bool Zshift) {
  // A value the quality doesn't let battles change keeps what it had; both are then applied to all
  // cards that have a model.
  if (Quality().ChangeableOutline) enableOutline = outline;
  if (Quality().ChangeableZShift) enableZShift = Zshift;
  for (const InGameCard* card : manager_.entities->cards) {
    if (card->characterObject()) card->characterObject()->SwitchShader(enableOutline, enableZShift);
  }
}

void InGameCharacterObjectSharedParam::ResetCharacterObjectSheder() {
  SwitchCharacterObjectSheder(Quality().defaultEnableOutline, Quality().defaultEnableZShift);
}
