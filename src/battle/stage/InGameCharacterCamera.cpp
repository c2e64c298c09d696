// Where the motions of a battle character lead the camera: to a named place, or along a clip that was made for the
// motion.
#include "battle/stage/InGameCameraManager.h"
#include "battle/stage/InGameCharacterLoader.h"
#include "battle/stage/InGameCharacterObject.h"
#include "battle/stage/InGameCharacterObjectSharedParam.h"
#include "engine/math/Random.h"
#include "engine/text/Format.h"
#include "engine/text/Numbers.h"
#include "stage/camera/CameraAddAnimData.h"
#include "stage/settings/InGameSettings.h"

using ProceduralEventFormat::Camera_Type;
using enum ProceduralEventFormat::ID;

// What PlayCamera gathers before it plays anything. With a clip it goes to PlayAnimation and the
// preset is only passed along; without one the preset alone decides, and if that is empty too,
// nothing plays.
struct InGameCharacterObject::CameraRequest {
  std::string clip;
  std::string preset;
  CameraPointType point = CameraPointType::Position;
  engine::SceneObject* character = nullptr;
  engine::SceneObject* target = nullptr;
  float lerp = 0;             // seconds to get there
  bool isSynchronous = false; // the clip starts where the motion is
  float offset = 0;           // seconds
};

namespace {

struct MotionOfType {
  Camera_Type type;
  const char* motion;
  CameraPointType point;
};
// The motion name serves twice in PlayCameraType: as the end of the clip's name and, unchanged, as
// the preset. A type that isn't listed here gets neither from the table.
constexpr MotionOfType motionsOfTypes[] = {
    {Camera_Type::Win_01, "win_01", CameraPointType::Character},
    {Camera_Type::Win_02, "win_02", CameraPointType::Character},
    {Camera_Type::Skl_01_set, "skl_01_set", CameraPointType::CharacterHead},
    {Camera_Type::Skl_01_in, "skl_01_in", CameraPointType::CharacterHead},
    {Camera_Type::Skl_01_inaer, "skl_01_inaer", CameraPointType::CharacterHead},
    {Camera_Type::Skl_01_atk, "skl_01_atk", CameraPointType::CharacterHead},
    {Camera_Type::Skl_01_out, "skl_01_out", CameraPointType::CharacterHead},
    {Camera_Type::Skl_01_outaer, "skl_01_outaer", CameraPointType::CharacterHead},
    {Camera_Type::Skl_01_end, "skl_01_end", CameraPointType::CharacterHead},
    {Camera_Type::Skl_02_set, "skl_02_set", CameraPointType::CharacterHead},
    {Camera_Type::Skl_02_in, "skl_02_in", CameraPointType::CharacterHead},
    {Camera_Type::Skl_02_inaer, "skl_02_inaer", CameraPointType::CharacterHead},
    {Camera_Type::Skl_02_atk, "skl_02_atk", CameraPointType::CharacterHead},
    {Camera_Type::Skl_02_out, "skl_02_out", CameraPointType::CharacterHead},
    {Camera_Type::Skl_02_outaer, "skl_02_outaer", CameraPointType::CharacterHead},
    {Camera_Type::Skl_02_end, "skl_02_end", CameraPointType::CharacterHead},
    {Camera_Type::CEO_set, "ceo_set", CameraPointType::CharacterHead},
    {Camera_Type::CEO_in, "ceo_in", CameraPointType::CharacterHead},
    {Camera_Type::CEO_inaer, "ceo_inaer", CameraPointType::CharacterHead},
    {Camera_Type::CEO_atk, "ceo_atk", CameraPointType::CharacterHead},
    {Camera_Type::CEO_out, "ceo_out", CameraPointType::CharacterHead},
    {Camera_Type::CEO_outaer, "ceo_outaer", CameraPointType::CharacterHead},
    {Camera_Type::CEO_end, "ceo_end", CameraPointType::CharacterHead},
    {Camera_Type::CEO_Assist, "ceo_assist", CameraPointType::CharacterHead},
    {Camera_Type::Ent_01, "ent_01", CameraPointType::Position},
};

// From 1 to 10, without those that the text lists: "1,4". 0 when none is left. The last one that is left never comes.
int32_t DrawBuffCamera(const std::string& except) {
  std::vector<int32_t> left;
  for (int32_t number = 1; number <= 10; number++) left.push_back(number);
  // "1,4" leaves 2, 3 and 5 to 10. Pieces that aren't numbers are passed over, and a number
  // outside 1 to 10 removes nothing.
  for (const std::string_view number : engine::Split(except, ',')) {
    if (const auto drawn = engine::ParseInt(number)) std::erase(left, *drawn);
  }
  if (left.empty()) return 0;
  return left[engine::Random::instance().Int(0, int32_t(left.size()) - 1)];
}

} // namespace

// Also answers whether there is a manager at all. PlayCamera, ShakeCamera and PlayAddCamera use
// the instance without a check, so OnCameraEvent has to ask this before it calls them.
bool InGameCharacterObject::IsCameraDisabled() const {
  return !InGameCameraManager::isValid() || disableEventCamera || disableActionEventCamera;
}

// The id is filled up with zeros to nine digits: 1200 and "win_01" make
// "camera_battle_000001200_win_01". Without a loader the id is 0.
std::string InGameCharacterObject::CameraClip(std::string_view motion) const {
  const InGameCharacterLoader* files = battleLoader();
  return engine::Format("camera_battle_{0:D9}_{1}", files ? files->animId : 0, motion);
}

bool InGameCharacterObject::IsOverrideMotionCamera(std::string_view motion_name) const {
  const auto* camera = InGameCameraManager::instance();
  return camera && battleLoader() && camera->GetAnimationClip(battleLoader()->animId, std::string(motion_name));
}

float InGameCharacterObject::MotionSeconds() const {
  if (!animator) return 0;
  // During a fade the motion that is coming counts, not the one that is going, so that a clip is
  // matched to what will be seen.
  const engine::StateMoment motion = animator->IsFading() ? animator->Next() : animator->Current();
  const float seconds = motion.length * motion.speed * animator->speed * motion.time;
  // With length 2, both speeds 1 and time 0.25 this is 0.5. An infinite or undefined product
  // becomes 0, as it would be no use as an offset into a clip.
  return std::isfinite(seconds) ? seconds : 0;
}

// The result says whether the event is one for the camera, not whether anything was played: a
// teammate's PLAY_CAMERA is dropped here and still gives true.
bool InGameCharacterObject::OnCameraEvent(EventID id, ProceduralEventProcessor& processor, const EventInfo& event) {
  switch (id) {
    case PLAY_CAMERA:
    case PLAY_CAMERA_SYNC:
    case PLAY_CAMERA_SKILLSP:
    case PLAY_CAMERA_SKILLSP_POINT_TYPE:
    case PLAY_CAMERA_ENEMY_ENTRY:
    case PLAY_CAMERA_BEHIND:
    case PLAY_CAMERA_TRY:
    case PLAY_CAMERA_BUFF:
      if (!isTeammate() && !isPlayingSimpleDirection() && !IsCameraDisabled()) PlayCamera(id, event);
      return true;
    case PLAY_CAMERA_DELAY:
      // The wait starts even while cameras are disabled, as nothing is checked here. The event is
      // sent out anew once the time is over.
      StartTask(DoPlayCameraLater(event, event.GetFloatParamSafe(1)));
      return true;
    case SHAKE_CAMERA:
      // Unlike the other camera events, this one isn't held back for teammates.
      if (!IsCameraDisabled()) ShakeCamera(event);
      return true;
    case PLAY_ADD_CAMERA:
    case PLAY_ADD_CAMERA_CEO_LV:
      if (!isTeammate() && !IsCameraDisabled()) PlayAddCamera(id, processor, event);
      return true;
    case WAIT_SPSKILL_TO_DEFAULT_CAMERA:
      // Only kept here. The next DoPlayDefaultCamera uses it up.
      defaultCameraWait_ = event.GetFloatParamSafe(0);
      return true;
    case ADJUST_ATTACK_FOLLOW_CAMERA_OFFSET:
      if (auto* camera = InGameCameraManager::instance()) {
        camera->adjustAttackFollowCameraOffset = {event.GetFloatParamSafe(0), event.GetFloatParamSafe(1),
                                                  event.GetFloatParamSafe(2)};
      }
      return true;
    default:
      return false;
  }
}

// The event is taken by value: it has to outlive the caller during the wait, and renaming it must
// not change the caller's own.
engine::Task<> InGameCharacterObject::DoPlayCameraLater(EventInfo event, float delay) {
  co_await engine::Seconds(delay);
  event.name = "PLAY_CAMERA";
  event.Initialize();
  if (animEventProcessor) OnProceduralEvent(*animEventProcessor, event);
}

// Works in stages: the event id fills in the request, listeners are told, buffs and types that
// need no more are dealt with, and what remains is played as a preset or as a clip. The manager
// must exist.
void InGameCharacterObject::PlayCamera(EventID id, const EventInfo& event) {
  const InGameCharacterLoader* files = battleLoader();
  CameraRequest request;
  request.target = targetList.empty() || !targetList.front() ? nullptr : &targetList.front()->Object();
  Camera_Type type = Camera_Type::None;
  // The same parameter has two meanings: a step in the names of skill and entry clips, and the
  // Camera_Type itself in the default branch.
  const int32_t step = event.GetIntParamSafe(0);
  switch (id) {
    case PLAY_CAMERA_SKILLSP:
    case PLAY_CAMERA_SKILLSP_POINT_TYPE:
      request.point =
          id == PLAY_CAMERA_SKILLSP ? CameraPointType::Character : event.GetEnumParamSafe<CameraPointType>(1);
      // For spName "a" and step 2 the motion part is "skill_a_2", and "skill_a_2_e" for an enemy
      // NPC.
      request.clip =
          CameraClip(engine::Format("skill_{0}_{1}{2}", files ? files->spName : "", step, isEnemyNpc() ? "_e" : ""));
      if (modelBoxCollider_) modelBoxCollider_->SetEnabled(false); // the clip may go through it
      break;
    case PLAY_CAMERA_ENEMY_ENTRY:
      request.point = CameraPointType::Character;
      request.clip = CameraClip(engine::Format("enemy_entry_{0}", step));
      break;
    case PLAY_CAMERA_BEHIND:
      // The type stays None, which PlayCameraType doesn't know, so the preset filled in here
      // reaches camera.Play below.
      PlayCameraBehind(event, request);
      break;
    default:
      type = Camera_Type(step);
      // Leaves before onProceduralEvent is emitted, so listeners don't hear of this one either.
      if (id == PLAY_CAMERA_SYNC && type == Camera_Type::Ent_01 && isEnemyNpc()) return;
      if (id != PLAY_CAMERA_SYNC && id != PLAY_CAMERA_BUFF) request.lerp = event.GetFloatParamSafe(0);
  }
  if (!request.clip.empty()) request.character = &Object();
  // Only clips named above count here. Those from the table are added later by PlayCameraType, so
  // they start at offset 0 unless the event is PLAY_CAMERA_SYNC.
  request.isSynchronous = !request.clip.empty() || id == PLAY_CAMERA_SYNC;
  if (request.isSynchronous) request.offset = MotionSeconds();

  InGameCameraManager& camera = *InGameCameraManager::instance();
  // Emitted before the type is looked at, so listeners also hear of types that then play nothing,
  // such as PresetFar.
  camera.onProceduralEvent.Emit(type, event);
  // For anyone not on the friend side the buff types go on from here, find no entry in the table
  // and end below with an empty preset name.
  if (isFriendSide() && (type == Camera_Type::Buff_01 || type == Camera_Type::Buff_02)) {
    return PlayCameraBuff(type == Camera_Type::Buff_01 ? "buf_01" : "buf_02",
                          id == PLAY_CAMERA_BUFF ? event.GetStringParamSafe(0) : "", request);
  }
  if (PlayCameraType(type, request)) return;

  if (request.clip.empty()) {
    const std::string name = request.preset.empty() ? "" : camera.GetPresetNameModelSize(request.preset);
    // A preset that is already showing isn't started again, so repeating an event doesn't restart
    // its movement.
    if (name.empty() || name == camera.GetNowPresetName()) return;
    return camera.Play(name, request.character, request.target, 0, request.lerp,
                       request.isSynchronous ? std::optional(request.offset) : std::nullopt);
  }
  const bool isPlayed = camera.PlayAnimation("", request.clip, request.preset, request.point, request.character,
                                             request.target, request.lerp, request.offset);
  // A character may lack the clip. The default camera then takes over, except after
  // PLAY_CAMERA_TRY, which leaves the camera as it is.
  if (!isPlayed && id != PLAY_CAMERA_TRY) StartTask(DoPlayDefaultCamera());
}

// Fills in what the type says; true when that was all.
bool InGameCharacterObject::PlayCameraType(Camera_Type type, CameraRequest& request) {
  InGameCameraManager& camera = *InGameCameraManager::instance();
  switch (type) {
    case Camera_Type::Default:
      camera.PlayDefaultLerp(false, -1, false);
      return true;
    case Camera_Type::DefaultLerp:
      camera.PlayDefaultLerp(true, request.lerp, false);
      return true;
    case Camera_Type::PresetFar:
      return true;
    case Camera_Type::PresetSelf:
      request.preset = InGameMediator::GetPresetCameraName_Self(*this);
      return false;
    case Camera_Type::PresetMemberSelf:
      request.preset = InGameMediator::GetPresetCameraName_MemberSelf(*this);
      return false;
    case Camera_Type::PresetTarget:
      request.preset = InGameMediator::GetPresetCameraName_Target(*this);
      return false;
    case Camera_Type::AttackCharaFollow:
    case Camera_Type::CEOEndAdjust:
      // For others this still gives true: the type is dealt with, and PlayCamera must not go on to
      // look for a clip or preset.
      if (!isFriendSide()) return true;
      // The attack settings are filled in before PlayCamera starts the camera. CEOEndAdjust leaves
      // the lerp time as it was.
      camera.attack.actor = this;
      if (type == Camera_Type::AttackCharaFollow) camera.attack.lerpTime = request.lerp;
      camera.PlayCamera(type == Camera_Type::CEOEndAdjust ? InGameCameraManager::Type::CEOEndAdjust
                                                          : InGameCameraManager::Type::Attack);
      return true;
    default:
      break;
  }
  const auto* found = std::ranges::find(motionsOfTypes, type, &MotionOfType::type);
  if (found == std::end(motionsOfTypes)) return false;
  request.clip = CameraClip(found->motion);
  request.preset = found->motion;
  request.point = found->point;
  // Has to be set here as well, because PlayCamera's own test for a clip has already run when the
  // table supplies one.
  request.character = &Object();
  return false;
}

void InGameCharacterObject::PlayCameraBehind(const EventInfo& event, CameraRequest& request) {
  InGameCameraManager& camera = *InGameCameraManager::instance();
  request.preset = "temp";
  request.lerp = event.GetFloatParamSafe(0);
  // The camera is given the node that is gazed at, where the clips get the character's own object.
  request.character = InGameCameraManager::FindGazeTargetNodeCache(this);
  const CameraSettings* behind = camera.GetPreset("behind");
  if (!behind) return;
  // A copy, so "behind" itself keeps its values. Parameter 0 is the lerp time, 1 to 3 the position
  // and 4 to 6 the angles; the rest comes from "behind". SetPreset then stores it under the name
  // "temp", which PlayCamera goes on to play.
  CameraSettings settings = *behind;
  settings.name = request.preset;
  settings.lerpTime = request.lerp;
  settings.position = {event.GetFloatParamSafe(1), event.GetFloatParamSafe(2), event.GetFloatParamSafe(3)};
  settings.angleV = event.GetFloatParamSafe(4);
  settings.angleH = event.GetFloatParamSafe(5);
  settings.angleZ = event.GetFloatParamSafe(6);
  camera.SetPreset(settings);
}

void InGameCharacterObject::PlayCameraBuff(const std::string& motion, const std::string& except,
                                           const CameraRequest& request) {
  InGameCameraManager& camera = *InGameCameraManager::instance();
  // The character's own clip comes first. Only when it can't be played is a common one drawn, and
  // only then are models hidden through SetActionModelVisible.
  if (camera.PlayAnimation("", CameraClip(motion), request.preset, request.point, request.character, nullptr,
                           request.lerp, request.offset)) {
    return;
  }
  // The number is written with two digits: 3 gives "cam_battle_buf_03". When the exceptions leave
  // nothing, the name ends in "00".
  camera.PlayBuffAnimation("", engine::Format("cam_battle_buf_{0:D2}", DrawBuffCamera(except)), request.preset,
                           CameraPointType::CharacterHead, &Object(), nullptr, request.lerp, request.offset);
  InGameMediator::SetActionModelVisible(ProceduralEventFormat::SetModelVisible_Type::MemberOther, false, this);
}

engine::Task<> InGameCharacterObject::DoPlayDefaultCamera() {
  // The wait is taken and set back to 0 in one step, so it holds for one return to the default
  // camera and not for later ones.
  co_await engine::Seconds(std::exchange(defaultCameraWait_, 0));
  // Asked for again after the wait, since the manager may have gone in the meantime.
  if (auto* camera = InGameCameraManager::instance()) camera->PlayDefault(false);
}

void InGameCharacterObject::ShakeCamera(const EventInfo& event) {
  using Type = ProceduralEventFormat::ShakeCamera_Type;
  InGameCameraManager& camera = *InGameCameraManager::instance();
  const InGameSettings::InGameBattle& settings = InGameSettings::Current().inGameBattle;
  const auto number = [&event](int index) { return event.GetFloatParamSafe(index); };
  switch (event.GetEnumParamSafe<Type>(0)) {
    case Type::Default:
      return camera.ShakeCamera(settings.defaultShakeCameraSettings);
    case Type::Parameter:
      return camera.ShakeCamera(number(0), number(1), number(2), number(3));
    case Type::CeoEnd: {
      const auto& shakes = settings.ceoEndShakeActionSettings;
      // Must come before the clamp, whose upper bound would otherwise be 0 and lie below its lower
      // bound of 1, which std::clamp doesn't allow.
      if (shakes.empty()) return;
      // Levels count from 1 and the list from 0. With five entries level 7 takes the fifth, and
      // level 0 takes the first.
      const int32_t level = std::clamp(PlayEffectEventFormat::lastOfferLevel, 1, int32_t(shakes.size()));
      return camera.ShakeAction(shakes[level - 1], number(0));
    }
    case Type::ShakeAction:
      return camera.ShakeAction(number(0), number(1), engine::ToWhole(number(2)), number(4));
  }
}

void InGameCharacterObject::PlayAddCamera(EventID id, const ProceduralEventProcessor& processor,
                                          const EventInfo& event) {
  // The object parameter is looked up in the data of the motion's events, which only an
  // AnimEventProcessor has. An event from any other processor ends here without a movement.
  const auto* ofMotions = dynamic_cast<const AnimEventProcessor*>(&processor);
  const ProceduralEventData* data = ofMotions ? ofMotions->eventData() : nullptr;
  if (!data) return;
  const bool isByLevel = id == PLAY_ADD_CAMERA_CEO_LV; // one object for each
  const int32_t last = std::max(int32_t(event.stringParams.size()) - 1, 0);
  // Level 3 takes index 2, but with two names index 1. last is held at 0 or above so that the
  // bounds stay in order when there are no names.
  const int32_t index = isByLevel ? std::clamp(PlayEffectEventFormat::lastOfferLevel - 1, 0, last) : 0;
  auto* movement = dynamic_cast<CameraAddAnimData*>(event.GetObjectParamSafe(index, *data));
  if (!movement) return;
  const float seconds = event.GetFloatParamSafe(0);
  // By level the wait is done here and the movement then gets 0. Otherwise the seconds are handed
  // to PlayAddAnim as they are.
  if (isByLevel && seconds > 0) {
    StartTask(DoPlayAddAnim(movement, seconds));
  } else {
    InGameCameraManager::instance()->PlayAddAnim(movement, isByLevel ? 0 : seconds);
  }
}

engine::Task<> InGameCharacterObject::DoPlayAddAnim(engine::Ref<CameraAddAnimData> data, float delay) {
  co_await engine::Seconds(delay);
  if (auto* camera = InGameCameraManager::instance()) camera->PlayAddAnim(data.Get(), 0);
}
