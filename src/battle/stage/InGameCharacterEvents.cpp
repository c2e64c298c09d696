// What the motions of a battle character let happen; InGameCharacterCamera.cpp has what they do with the camera.
#include "battle/stage/GachaDirectionSp.h"
#include "battle/stage/InGameCameraManager.h"
#include "battle/stage/InGameCharacterLoader.h"
#include "battle/stage/InGameCharacterObject.h"
#include "battle/stage/InGameCharacterObjectSharedParam.h"
#include "battle/state/InGameCard.h"
#include "battle/state/InGameExtension.h"
#include "battle/state/InGamePlayer.h"
#include "core/events/AnimEventProcessor.h"
#include "engine/draw/Property.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Texture.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "stage/camera/CaptureCameraOutput.h"
#include "stage/effect/EffectCtrl.h"
#include "stage/model/CharaModel.h"
#include "stage/model/CharaModelADVEffectCtrl.h"
#include "stage/posteffect/Controller.h"
#include "stage/render/RenderManager.h"
#include "stage/rig/Swinger.h"
#include "stage/scene/GachaScene.h"
#include "stage/scene/StageGroundManager.h"
#include "stage/scene/ZWriteFloor.h"

using engine::Color;
using engine::Vector3;
using ProceduralEventFormat::DisableBaseEvent;
using ProceduralEventFormat::PlayVoice_Type;
using enum ProceduralEventFormat::ID;

namespace {

// The number is masked to 0..31 and shifted as unsigned, so a number out of range wraps round
// instead of making the shift undefined: Bit(5) is 32 and Bit(33) is 2. Bit 31 comes out negative,
// so test a mask against zero and not with a greater-than.
constexpr int32_t Bit(int32_t number) {
  return int32_t(1u << (uint32_t(number) & 31));
}
template <class Enum>
constexpr int32_t Bit(Enum number)
  requires std::is_enum_v<Enum>
{
  return Bit(int32_t(number));
}

// Reads three floats in a row from index on, so the caller has to know how the event lays out its
// parameters.
Vector3 VectorAt(const ProceduralEventData::EventInfo& event, int index) {
  return {event.GetFloatParamSafe(index), event.GetFloatParamSafe(index + 1), event.GetFloatParamSafe(index + 2)};
}

// Takes four floats in a row, alpha last. SET_CHARA_LIGHT has its colour in 0 to 3, its angles in
// 4 to 6, then intensity in 7 and time in 8.
Color ColorAt(const ProceduralEventData::EventInfo& event, int index) {
  const Vector3 color = VectorAt(event, index);
  return {color.x, color.y, color.z, event.GetFloatParamSafe(index + 3)};
}

// Which of the kinds that can be switched off it is; All for none of them.
DisableBaseEvent KindOf(ProceduralEventFormat::ID id) {
  // An event that gets its own kind here can be switched off by that kind's bit. One left to the
  // default goes silent only when the bit of All is set.
  switch (id) {
    case PLAY_CAMERA:
    case PLAY_CAMERA_SYNC:
    case PLAY_CAMERA_SKILLSP:
    case PLAY_CAMERA_ENEMY_ENTRY:
    case SHAKE_CAMERA:
    case PLAY_ADD_CAMERA:
      return DisableBaseEvent::Camera;
    case PLAY_SE:
    case PLAY_SE_OBJ:
    case PLAY_VOICE:
      return DisableBaseEvent::Sound;
    case SET_CHARA_LIGHT:
    case RESET_CHARA_LIGHT:
    case SET_CHARA_LIGHT_LIMIT:
      return DisableBaseEvent::Light;
    case MOVE_TO_TARGET_START:
    case MOVE_END:
      return DisableBaseEvent::Move;
    case ROTATE_TO_TARGET_START:
    case ROTATE_ANGLE_START:
    case ROTATE_END:
    case ROTATE_RESET_TIME:
      return DisableBaseEvent::Rotate;
    default:
      return DisableBaseEvent::All;
  }
}

// Only events of motions bring objects.
const ProceduralEventData* DataOf(const ProceduralEventProcessor& processor) {
  // Other processors give null. Callers then play no object effects and find no textures, and
  // IsBaseEventOff lets the event through.
  const auto* ofMotions = dynamic_cast<const AnimEventProcessor*>(&processor);
  return ofMotions ? ofMotions->eventData() : nullptr;
}

// Holds a pointer to the member and not a number, so the category is looked up in the current
// sound settings each time a voice plays.
struct VoiceLine {
  PlayVoice_Type type;
  int32_t SoundSettings::CharaVoiceID::*category;
};
// A type without a line here stays silent. Special2Next shares its category with Special2;
// OnVoiceEvent tells them apart by the last argument it gives to PlayVoice.
constexpr VoiceLine voiceLines[] = {
    {PlayVoice_Type::Entry, &SoundSettings::CharaVoiceID::ingameEntry},
    {PlayVoice_Type::AttackSmall, &SoundSettings::CharaVoiceID::ingameAttackSmall},
    {PlayVoice_Type::AttackMiddle, &SoundSettings::CharaVoiceID::ingameAttackMiddle},
    {PlayVoice_Type::AttackLarge, &SoundSettings::CharaVoiceID::ingameAttackLarge},
    {PlayVoice_Type::DamageSmall, &SoundSettings::CharaVoiceID::ingameDamageSmall},
    {PlayVoice_Type::DamageMiddle, &SoundSettings::CharaVoiceID::ingameDamageMiddle},
    {PlayVoice_Type::DamageLarge, &SoundSettings::CharaVoiceID::ingameDamageLarge},
    {PlayVoice_Type::DamageDown, &SoundSettings::CharaVoiceID::ingameDamageDown},
    {PlayVoice_Type::CEOSet, &SoundSettings::CharaVoiceID::ingameCEO1},
    {PlayVoice_Type::CEOAssist, &SoundSettings::CharaVoiceID::ingameCEO2},
    {PlayVoice_Type::CEOFinish, &SoundSettings::CharaVoiceID::ingameCEO3},
    {PlayVoice_Type::DebuffInfluence, &SoundSettings::CharaVoiceID::ingameDebuffInfluence},
    {PlayVoice_Type::Win, &SoundSettings::CharaVoiceID::ingameWin},
    {PlayVoice_Type::Lose, &SoundSettings::CharaVoiceID::ingameLose},
    {PlayVoice_Type::Special1, &SoundSettings::CharaVoiceID::ingameSpecialSkill1},
    {PlayVoice_Type::Special2, &SoundSettings::CharaVoiceID::ingameSpecialSkill2},
    {PlayVoice_Type::Special2Next, &SoundSettings::CharaVoiceID::ingameSpecialSkill2},
};

} // namespace

// Every event passes here first. Those that are switched off, or whose tags do not fit, are
// dropped altogether and do not reach the base class either. The others are offered to the
// handlers in turn; the first that returns true ends the search, and only an event that none of
// them claims goes on to CharacterObject. A handler must therefore return true even where it knows
// the event but has nothing to do.
void InGameCharacterObject::OnProceduralEvent(ProceduralEventProcessor& processor, const EventInfo& event) {
  const auto id = EventID(event.enumValue);
  // Later steps rely on this check of the manager: OnVoiceEvent dereferences its instance without
  // asking again.
  if (!InGameManager::isValid() || IsBaseEventOff(processor, id) || !CheckEventPlayTag(event.tagFlag)) return;
  const bool isDone = OnEffectEvent(id, DataOf(processor), event) || OnCameraEvent(id, processor, event) ||
                      OnStageEvent(id, processor, event) || OnModelEvent(id, processor, event);
  if (!isDone) CharacterObject::OnProceduralEvent(processor, event);
}

// A special skill may do without what all motions have in common.
bool InGameCharacterObject::IsBaseEventOff(const ProceduralEventProcessor& processor, EventID id) const {
  // The loader is fetched only when something is switched off, which spares the usual event the
  // lookup.
  const InGameCharacterLoader* files = disabledBaseEvents_ != 0 ? battleLoader() : nullptr;
  // Only events from the shared data can be off, so a skill that disables the common camera or
  // sound still plays its own. The test for null data comes before the comparison, as two nulls
  // would otherwise count as the same data.
  if (!files || !DataOf(processor) || DataOf(processor) != files->animEventDataCommon.Get()) return false;
  if (disabledBaseEvents_ & Bit(DisableBaseEvent::All)) return true;
  const DisableBaseEvent kind = KindOf(id);
  // All means here that the event has no kind of its own, and its bit was already tested above.
  return kind != DisableBaseEvent::All && (disabledBaseEvents_ & Bit(kind));
}

// A tag that is not set asks nothing, so an event with tagFlag 0 passes. Tags that are set must
// all hold: PlaySelf with PlaySpecial plays only on the friend side and only during the Special
// action.
bool InGameCharacterObject::CheckEventPlayTag(int32_t tagFlag) const {
  using enum ProceduralEventFormat::Tag;
  const auto holds = [&](ProceduralEventFormat::Tag tag, bool isSo) { return !(tagFlag & Bit(tag)) || isSo; };
  const auto* camera = InGameCameraManager::instance();
  // The preset is compared with the default one for this model size. Without a camera manager it
  // counts as not being the default camera.
  const bool isDefaultCamera = camera && camera->GetNowPresetName() == camera->GetPresetNameModelSize("default");
  return holds(PlaySelf, isFriendSide()) && holds(PlayEnemy, isOpponentSide()) && holds(PlayStepValid, isStepMotion_) &&
         holds(PlayStepInvalid, !isStepMotion_) && holds(PlaySpecial, actionID == InGameActionID::Special) &&
         holds(PlayNotSpecial, actionID != InGameActionID::Special) && holds(PlayDefaultCameraValid, isDefaultCamera) &&
         holds(PlayDefaultCameraInvalid, !isDefaultCamera);
}

// Effects

bool InGameCharacterObject::OnEffectEvent(EventID id, const ProceduralEventData* data, const EventInfo& event) {
  using PlayEffectEventFormat::Flags;
  // This kind plays like PLAY_EFFECT_OBJ, and afterwards its materials receive the captured
  // picture.
  const bool isCaptured = id == PLAY_EFFECT_OBJ_REPLACE_TEXTURE;
  if (id != PLAY_EFFECT && id != PLAY_EFFECT_OBJ && id != PLAY_EFFECT_OBJ_CEO_LV && !isCaptured) return false;
  // PLAY_EFFECT needs nothing but the event, while the other kinds take their object from the
  // data. Without data they show nothing, yet the event still counts as done. The effect lies on
  // the model of the character passed in, which may be a target, but the left-handed setting is
  // that of the character whose motion it is.
  const auto play = [&](InGameCharacterObject& on) {
    const bool isOwn = &on == this;
    if (id == PLAY_EFFECT) {
      PlayEventEffect(on.model.Get(), event, &on, isOwn);
    } else if (data) {
      const auto effect = PlayEventEffectObj(data, on.model.Get(), event, &on, isOwn, IsLeftHanded());
      if (isCaptured) ShowCaptured(effect);
    }
  };
  const auto flags = event.GetEnumParamSafe<Flags>(0);
  // Without the Target flag the effect belongs to this character, and the side flags are not
  // looked at.
  if (!Has(flags, Flags::Target)) {
    play(*this);
    return true;
  }
  // Goes over a copy, so the loop stays valid if playing an effect changes targetList. Entries may
  // be null.
  for (const auto& target : std::vector(targetList)) {
    if (!target) continue;
    if (inGameCard && target->inGameCard) {
      const bool isSameSide = inGameCard->side() == target->inGameCard->side();
      // Looks for the flag that rules the target out: one on the same side is skipped by
      // OpponentSideOnly, one on the other side by FriendSideOnly. If either character has no
      // card, the sides are not compared and the effect plays.
      if (Has(flags, isSameSide ? Flags::OpponentSideOnly : Flags::FriendSideOnly)) continue;
    }
    play(*target);
  }
  return true;
}

// Parts of such an effect show what the camera saw before.
void InGameCharacterObject::ShowCaptured(const engine::Ref<EffectCtrl>& effect) const {
  // Without a capture the effect keeps its own texture and scale.
  if (!effect || !captured_) return;
  for (auto* renderer : effect->Object().GetAllBelow<engine::Renderer>(true)) {
    for (size_t i = 0; i < renderer->materials.size(); i++) {
      const engine::Material* material = renderer->MaterialAt(i);
      // Materials are picked by name, and the search is case-sensitive: the name must contain
      // "capture" in small letters.
      if (!material || material->Name().find("capture") == std::string::npos) continue;
      // The texture goes into the material that OwnMaterial returns, not into the one read above
      // for its name.
      renderer->OwnMaterial(i)->SetTexture(engine::Property<"_MainTex">, captured_.get());
    }
  }
  // The effect is widened by how much the picture's proportions differ from this. A capture of
  // 2340 by 1080 is 2.167 wide for its height, and 2.167 / 1.777 stretches x by about 1.22; one of
  // 1920 by 1080 stays practically as it is. The factor multiplies the present scale, so run this
  // once for each effect.
  constexpr float designed = 1.777f; // width to height
  Vector3 scale = effect->Object().LocalScale();
  scale.x *= float(captured_->Width()) / float(captured_->Height()) / designed;
  effect->Object().SetLocalScale(scale);
}

// Only asks for the picture. captured_ changes when the callback brings it, and until then
// ShowCaptured uses the earlier one, if there is one. The component on the camera is added at the
// first request and used again afterwards.
void InGameCharacterObject::CaptureTexture() {
  const auto* camera = InGameCameraManager::instance();
  if (!camera || !camera->mainCamera) return;
  auto& output = camera->mainCamera->Object().GetOrAdd<CaptureCameraOutput>();
  output.prepareCaptureTexture({this, [this](std::shared_ptr<engine::Texture> texture) { captured_ = texture; }});
}

// The character itself

bool InGameCharacterObject::OnModelEvent(EventID id, const ProceduralEventProcessor& processor,
                                         const EventInfo& event) {
  // Floats are counted apart from enums, bools and strings: MOTION_TARGET reads both enum 0 and
  // float 0, and these are different parameters.
  const auto number = [&event](int index) { return event.GetFloatParamSafe(index); };
  const std::string text = event.GetStringParamSafe(0);
  switch (id) {
    case ADV_PLAY_EFFECT:
      // Without data of a motion there is nothing to play, but the event is still done.
      if (const auto* data = DataOf(processor)) {
        CharaModelADVEffectCtrl::ADV_PLAY_EFFECT(charaModel.Get(), *data, event);
      }
      return true;
    case ADV_DELETE_EFFECT:
      if (const auto* data = DataOf(processor)) {
        CharaModelADVEffectCtrl::ADV_DELETE_EFFECT(charaModel.Get(), *data, event);
      }
      return true;
    case END_DIRECTION:
      EndDirection();
      return true;
    case SET_END_DIRECTION_OPTION:
      // Once an event has asked for the shake, a later one with another option does not take it
      // back.
      shakesAtEnd_ |=
          event.GetIntParamSafe(0) == int32_t(ProceduralEventFormat::SetEndDirectionOption_Type::ShakeCamera);
      return true;
    case DISABLE_BASE_EVENT:
      // Bits add up, so a skill can switch off several kinds with one event for each. The
      // parameter is the number of the kind, not a mask.
      disabledBaseEvents_ |= Bit(event.GetIntParamSafe(0));
      return true;
    case ENABLE_BASE_EVENT:
      disabledBaseEvents_ ^= Bit(event.GetIntParamSafe(0));
      return true;
    case REACTION_TARGET:
      InGameMediator::ReactionTarget(*this, DamageType::Normal);
      return true;
    case REACTION_TARGET_MOTION:
      InGameMediator::ReactionTarget(*this, event.GetIntParamSafe(0) == 1 ? DamageType::Strong : DamageType::Normal);
      return true;
    case MOTION_TARGET:
      InGameMediator::MotionTarget(*this, event.GetEnumParamSafe<ProceduralEventFormat::MotionTargetState_Type>(0),
                                   number(0));
      return true;
    case CHANGE_MOTION: {
      std::string motion(engine::EnumName(event.GetEnumParamSafe<ProceduralEventFormat::MotionState_Type>(0)));
      // States may be named in small letters in some animators. If the name of the enum is not
      // found as it is, it is tried in lower case, so Idle would become idle. The second name is
      // not checked here.
      if (animator && !animator->HasState(motion)) std::ranges::transform(motion, motion.begin(), ::tolower);
      ChangeMotion(motion, number(1));
      return true;
    }
    case PLAY_VOICE:
      OnVoiceEvent(event.GetEnumParamSafe<PlayVoice_Type>(0));
      return true;
    case SET_ALPHA:
      // The fade is dropped first, so that one still under way does not go on to replace the alpha
      // set here.
      fade_ = {};
      SetAlpha(number(0));
      return true;
    case SET_ALPHA_FADE:
      SetFade(event.GetIntParamSafe(0) == int32_t(ProceduralEventFormat::SetAlphaFade_Type::In), number(0), text);
      return true;
    case SET_MODEL_VISIBLE:
      // Teammates and simple directions leave the visibility of the models alone.
      if (isTeammate() || isPlayingSimpleDirection()) return true;
      InGameMediator::SetActionModelVisible(event.GetEnumParamSafe<ProceduralEventFormat::SetModelVisible_Type>(0),
                                            event.GetBoolParamSafe(1), this);
      return true;
    case SET_RIM_COLOR:
    case SET_MATERIAL_RIM_COLOR:
      // Only SET_MATERIAL_RIM_COLOR passes a name. An empty one means the rim of the whole
      // character.
      SetRimSettings({number(0), number(1), number(2)}, number(3), number(4), number(5),
                     id == SET_MATERIAL_RIM_COLOR ? text : "");
      return true;
    case RESET_RIM_COLOR:
      ResetRimSettings(number(0));
      return true;
    case SET_CHARA_LIGHT:
      SetCharaLight(VectorAt(event, 4), ColorAt(event, 0), number(7), number(8));
      return true;
    case RESET_CHARA_LIGHT:
      ResetCharaLight(number(0));
      return true;
    case SET_CHARA_LIGHT_LIMIT:
      SetCharaLightLimit(event.GetBoolParamSafe(0),
                         event.GetEnumParamSafe<ProceduralEventFormat::SetCharaLightLimit_Type>(1));
      return true;
    case SET_WIND:
      SetWind(event);
      return true;
    case RESET_WIND:
      // The wind is merely switched off. Its forces stay in place until the next SET_WIND replaces
      // them.
      if (charaModel && charaModel->swinger) charaModel->swinger->cycleWind.enable = false;
      return true;
    case SET_SWINGER_BLEND:
      if (charaModel) charaModel->SetSwingerBlend(number(0), number(1));
      return true;
    case RESET_SWINGER:
      if (charaModel) charaModel->ClearSwingerBonesMove();
      return true;
    case SET_WEPATIK:
    case RESET_WEPATIK: {
      using Process = CharaModelIK::Process;
      // There are three outcomes: SET gives On, RESET with a true parameter gives OffKeep, and
      // RESET with a false one gives Off. Only the last clears changes_.weaponIk.
      const bool isOn = id == SET_WEPATIK, isKept = isOn || event.GetBoolParamSafe(0);
      if (!charaModel) return true;
      charaModel->ik.SetWepAtIK(isOn ? text : "",
                                isOn     ? Process::On
                                : isKept ? Process::OffKeep
                                         : Process::Off,
                                number(0));
      changes_.weaponIk = isKept;
      return true;
    }
    case HIDE_NODE:
      HideNode(text, event.GetBoolParamSafe(0));
      return true;
    case RESET_HIDE_NODE:
      // Goes over a copy, so HideNode may alter hiddenNodes_ while the loop runs.
      for (const std::string& node : std::vector(hiddenNodes_)) HideNode(node, false);
      return true;
    case END_INTRODUCTION: // what only gachas show
      if (GachaDirectionSp::isValid()) StartTask(DoEndIntroduction(number(0)));
      return true;
    default:
      // Lets the event go on to the base class, as this is the last handler asked.
      return false;
  }
}

engine::Task<> InGameCharacterObject::DoEndIntroduction(float delay) {
  // The gacha direction is fetched after the wait and not before, since it may have ended in the
  // meantime.
  if (delay > 0) co_await engine::Seconds(delay);
  if (const auto gacha = GachaDirectionSp::instance()) gacha->OnEndIntroduction();
}

void InGameCharacterObject::SetWind(const EventInfo& event) {
  if (!charaModel || !charaModel->swinger) return;
  Kavik::CycleWind& wind = charaModel->swinger->cycleWind;
  // Replaces the whole wind, so a field not named here returns to its default instead of keeping a
  // value from an earlier event. Floats 0 to 2 are the least force and 3 to 5 the greatest.
  wind = {.enable = true,
          .minForce = VectorAt(event, 0),
          .maxForce = VectorAt(event, 3),
          .minFrequency = event.GetFloatParamSafe(6),
          .maxFrequency = event.GetFloatParamSafe(7),
          .noiseScale = event.GetFloatParamSafe(8)};
  // Has to follow the assignment, so that it works with the new values.
  wind.Setup();
}

void InGameCharacterObject::OnVoiceEvent(PlayVoice_Type type) {
  const auto* line = std::ranges::find(voiceLines, type, &VoiceLine::type);
  // Types missing from the table end here, as does every voice while the gacha scene is silent.
  if (line == std::end(voiceLines) || GachaScene::isSilent()) return;
  const bool isResult = type == PlayVoice_Type::Win || type == PlayVoice_Type::Lose;
  const bool isPickedUp = type == PlayVoice_Type::Entry || type == PlayVoice_Type::Lose;
  // At ultra speed only the voices for winning and losing remain.
  if (!isResult && InGameExtension::IsUltraSpeed(*InGameManager::instance())) return;
  // Entry and Lose are spoken only by a character that was picked for it. Win is not held back by
  // this.
  if (isPickedUp && !isVoicePickup) return;

  const SoundSettings::CharaVoiceID& voices = SoundSettings::Current().charaVoiceId;
  int32_t category = voices.*line->category;
  int flags = SoundManagerEx::None;
  switch (type) {
    case PlayVoice_Type::AttackSmall:
      // A critical hit turns the small attack voice into the large one. The other attack sizes
      // keep theirs.
      if (isCritical_) category = voices.ingameAttackLarge;
      break;
    case PlayVoice_Type::DamageSmall:
    case PlayVoice_Type::DamageMiddle:
    case PlayVoice_Type::DamageLarge:
      // While a line of this category is still being said, another hit of the same size adds none.
      // A hit of another size has a category of its own and is checked against that.
      if (IsSaying(category)) return;
      break;
    case PlayVoice_Type::DamageDown:
      // The last fall has its own line. Without a card the ordinary one is kept.
      if (inGameCard && inGameCard->player.isDead()) category = voices.ingameDamageDownLose;
      break;
    case PlayVoice_Type::Special2:
    case PlayVoice_Type::Special2Next:
      // The costume is left out of account when the special skill runs on any motion other than
      // SPECIAL.
      if (specialSkillMotion_ != SKILL_MOTION::SPECIAL) flags = SoundManagerEx::IgnoreCostumeID;
      break;
    default:
      break;
  }
  PlayVoice(category, flags, type == PlayVoice_Type::Special2Next);
}

// The stage. Teammates leave it as it is.

bool InGameCharacterObject::OnStageEvent(EventID id, const ProceduralEventProcessor& processor,
                                         const EventInfo& event) {
  const auto number = [&event](int index) { return event.GetFloatParamSafe(index); };
  const bool isOn = event.GetBoolParamSafe(0);
  // May be null. Most cases then still note the change in changes_ and only skip the call.
  StageGroundManager* ground = StageGroundManager::instance().Get();
  // Two switches, one after the other. The first carries out what holds for teammates too, and
  // sorts out which of the remaining events belong to the stage; the second carries those out. A
  // new event that teammates must not cause has to be added to both: missing from the first it
  // counts as unknown, and missing from the second it is treated as a camera effect.
  switch (id) {
    case SET_CHARA_AMBIENT:
      changes_.ambient = true;
      if (ground) ground->SetCharaAmbient(ColorAt(event, 0), number(4), false);
      return true;
    case RESET_CHARA_AMBIENT:
      changes_.ambient = false;
      if (ground) ground->SetSettingsCharaAmbient(number(0));
      return true;
    case TURN_OFF_LENS_FLARE:
      changes_.lensFlare = isOn;
      if (ground) ground->TurnOffLensFlare(isOn);
      return true;
    case CHANGE_SHADER_QUALITY: {
      using Type = ProceduralEventFormat::ChangeShaderQuality_Type;
      const auto type = event.GetEnumParamSafe<Type>(0);
      changes_.shader = type != Type::Reset;
      // Up passes true for both arguments, and any other type except Reset passes false for both.
      changes_.shader ? InGameMediator::SwitchCharacterObjectSheder(type == Type::Up, type == Type::Up)
                      : InGameMediator::ResetCharacterObjectSheder();
      return true;
    }
    case SET_CAMERA_NEAR:
      SetCameraNear(number(0));
      return true;
    case RESET_CAMERA_NEAR:
      // The saved distance must still be set during this call, or SetCameraNear would take the
      // changed distance for the original one. Clearing it afterwards lets the next
      // SET_CAMERA_NEAR save afresh.
      if (changes_.cameraNear > 0) SetCameraNear(changes_.cameraNear);
      changes_.cameraNear = 0;
      return true;
    case CAPTURE_TEXTURE:
      CaptureTexture();
      return true;
    case SET_STAGE_VISIBLE:
    case SET_STAGE_COLOR:
    case PLAY_SPECIAL_BG:
    case SET_BLOOM:
    case RESET_BLOOM:
    case ENABLE_DOF:
    case SET_DOF_DISTANCE:
    case SET_DOF_TARGET:
    case RESET_DOF:
    case CAMERA_EFFECT:
    case CAMERA_EFFECT_TEX:
    case CAMERA_EFFECT_TEX2:
    case CAMERA_EFFECT_DELAY:
      // Reported as done, so that the base class does not carry it out instead.
      if (isTeammate()) return true;
      break;
    default:
      return false;
  }
  switch (id) {
    case SET_STAGE_VISIBLE:
      if (ground) ground->SetVisible(isOn);
      // The outgame floor follows the stage: it is on while the stage is visible.
      ZWriteFloor::Set(ZWriteFloor::Type::Outgame, isOn);
      changes_.isStageHidden = !isOn;
      break;
    case SET_STAGE_COLOR:
      // Without scene settings there is no colour to change, and changes_.color stays as it was.
      if (!ground || !ground->sceneSettings) break;
      isOn ? ground->SetColor(ColorAt(event, 0), number(4)) : ground->ResetColor(number(4));
      changes_.color = isOn;
      break;
    case PLAY_SPECIAL_BG:
      PlaySpecialBackground(event);
      break;
    case SET_BLOOM:
      InGameMediator::SetBloomParam(number(0), number(1), number(2), number(3));
      changes_.bloom = true;
      break;
    case RESET_BLOOM:
      InGameMediator::ResetBloomParam(number(0));
      break;
    case ENABLE_DOF:
      if (ground) ground->EnableDofEvent(number(0), isOn, number(1));
      changes_.blur = true;
      break;
    case SET_DOF_DISTANCE:
      if (ground) ground->SetDofDistance(number(0), number(1));
      break;
    case SET_DOF_TARGET:
      // A false parameter clears the target.
      if (ground) ground->SetDofFocusTarget(isOn ? headTransform.Get() : nullptr);
      break;
    case RESET_DOF:
      if (ground) ground->DisableDofEvent();
      changes_.blur = false;
      break;
    default:
      // Only the four kinds of CAMERA_EFFECT are left at this point.
      ApplyCameraEffect(id, processor, event);
  }
  return true;
}

void InGameCharacterObject::PlaySpecialBackground(const EventInfo& event) {
  using Visible = ProceduralEventFormat::SpecialBGVisible;
  const auto visible = event.GetEnumParamSafe<Visible>(0);
  const float out = event.GetFloatParamSafe(0), in = event.GetFloatParamSafe(1);
  const bool isShown = visible != Visible::False, hasFloor = visible == Visible::TrueZFloor;
  if (GachaDirectionSp::isValid()) { // it has shown the background itself
    // In a gacha direction only the two floors are set; neither the mediator nor changes_ is
    // touched. The outgame floor is off while the background is shown.
    ZWriteFloor::Set(ZWriteFloor::Type::Outgame, !isShown);
    return ZWriteFloor::Set(ZWriteFloor::Type::Ingame, hasFloor);
  }
  // The background is already up and no fade is asked for, so it is not played again and only its
  // floor is brought up to date. With a time above 0 for either fade it does play again.
  if (isShown && out == 0 && in == 0 && changes_.specialBackground) {
    return ZWriteFloor::Set(ZWriteFloor::Type::Ingame, hasFloor);
  }
  InGameMediator::PlaySpecialBG(isShown, out, in, hasFloor);
  changes_.specialBackground = isShown;
  changes_.isStageHidden = !isShown;
  changes_.color = false;
}

void InGameCharacterObject::SetCameraNear(float distance) {
  if (!RenderManager::isValid() || !RenderManager::instance()->mainCamera) return;
  engine::Camera& camera = *RenderManager::instance()->mainCamera;
  // Saves the camera's own distance at the first change only, with 0 meaning that nothing is
  // saved. From 0.3, setting 0.1 and then 0.05 keeps 0.3, and RESET_CAMERA_NEAR brings 0.3 back.
  if (changes_.cameraNear == 0) changes_.cameraNear = camera.nearPlane;
  camera.nearPlane = distance;
}

void InGameCharacterObject::ApplyCameraEffect(EventID id, const ProceduralEventProcessor& processor,
                                              const EventInfo& event) {
  if (!RenderManager::isValid()) return;
  const std::string code = event.GetStringParamSafe(0);
  const float time = event.GetFloatParamSafe(0);
  // Noted from the names inside the code, before the effect runs and even when it is delayed. A
  // later code without these names does not clear the marks.
  changes_.bloom |= code.find("Bloom") != code.npos;
  changes_.blur |= code.find("DepthOfField") != code.npos;
  // A delayed effect carries no textures. Returning here also keeps it from counting as one with a
  // texture below.
  if (id == CAMERA_EFFECT_DELAY) {
    StartTask(DoCameraEffect(code, time, event.GetFloatParamSafe(1)));
    return;
  }
  const ProceduralEventData* data = DataOf(processor);
  const auto texture = [&](int index) {
    // Null as well when the object at that index is not a texture.
    return data ? dynamic_cast<engine::Texture*>(event.GetObjectParamSafe(index, *data)) : nullptr;
  };
  // CAMERA_EFFECT has no texture, CAMERA_EFFECT_TEX has the first and CAMERA_EFFECT_TEX2 has both,
  // at object indices 1 and 2. The flags follow the kind of event, so a texture that was not found
  // is passed as present but null.
  const bool hasFirst = id != CAMERA_EFFECT, hasSecond = id == CAMERA_EFFECT_TEX2;
  RenderManager::instance()->cameraEffect->controller().ApplyCode(code, time, hasFirst, hasFirst ? texture(1) : nullptr,
                                                                  hasSecond, hasSecond ? texture(2) : nullptr);
}

// The code is taken by value because the task outlives the event it came from. The render manager
// is asked for again after the wait, since it may be gone by then.
engine::Task<> InGameCharacterObject::DoCameraEffect(std::string code, float time, float delay) {
  if (delay > 0) co_await engine::Seconds(delay);
  if (RenderManager::isValid()) RenderManager::instance()->cameraEffect->controller().ApplyCode(code, time);
}
