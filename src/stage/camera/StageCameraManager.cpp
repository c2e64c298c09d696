// How the stage camera gets from one place to the next; StageCameraView.cpp shows what it sees on the way.
#include "stage/camera/StageCameraManager.h"

#include <algorithm>

#include "assets/load/AssetLoader.h"
#include "engine/base/Hold.h"
#include "engine/base/Log.h"
#include "engine/math/Scalars.h"
#include "engine/objects/FramePlace.h"
#include "engine/text/Format.h"
#include "stage/camera/CameraAddAnimProcessor.h"
#include "stage/camera/CameraAngles.h"
#include "stage/camera/StageCameraTargets.h"
#include "stage/model/CharaLayer.h"
#include "stage/render/RenderManager.h"
#include "stage/settings/InGameSettings.h"

using engine::SceneObject;
using engine::Vector3;
using StageCameraTargets::GetTargetRotationY;

namespace {

// OnLerpEnd compares next with this name before it looks among the presets, so a preset of the
// same name could not be reached through next.
constexpr const char* secondClip = "_temp2"; // stands for the second of two clips

const engine::PlacedInFrame<StageCameraManager> stageCameraManagerPlace(engine::FramePlace::Cameras);

} // namespace

StageCameraManager::StageCameraManager() = default;
StageCameraManager::~StageCameraManager() = default;

// Must run before clips are loaded or played, since IsLoading and LoadAnimation use loader_ and
// TakeClip uses overrideController_ without a check.
void StageCameraManager::OnCreated() {
  ComponentSingleton::OnCreated();
  loader_ = &Object().Add<AssetLoader>();
  if (RenderManager::isValid()) mainCamera = RenderManager::instance()->mainCamera;
  if (mainCamera) {
    mainCamera->nearPlane = 0.1f;
    mainCamera->farPlane = 500;
  }

  SceneObject& chara = SceneObject::Create("CharaCamera", &Object());
  charaCamera = &chara.Add<engine::Camera>();
  charaCamera->SetEnabled(false);
  charaCamera->depth = 45;
  // Only depth is cleared, so the colours already drawn stay behind the characters, and what was
  // drawn before can't hide them.
  charaCamera->clear = engine::CameraClear::Depth;
  charaCamera->layers = 1u << charaLayer;
  cameraGazeTarget = &SceneObject::Create("CameraGazeTarget", &Object());

  overrideController_ = std::make_unique<engine::OverrideController>(animatorController.Get());
  if (cameraAnimator) {
    cameraAnimator->SetController(overrideController_.get());
    // The animator stands still until TakeClip has put a clip in.
    cameraAnimator->speed = 0;
    cameraAnimator->rate = engine::AnimatorRate::Physics;
  }
  for (const auto& clip : animationClips) {
    if (clip) AddAnimation(clip->Name(), clip.Get());
  }
}

void StageCameraManager::EnableCharaCamera(bool enable) {
  charaCamera->SetEnabled(enable);
}

// What to play

const CameraSettings* StageCameraManager::GetPreset(const std::string& name) const {
  const auto found = std::ranges::find(presetSettings, name, &CameraSettings::name);
  return found == presetSettings.end() ? nullptr : &*found;
}

// Works on a copy in play_settings_, so the values given here don't change the preset. A start
// that still waits is stopped even if the name is unknown; the way that already runs then goes on.
void StageCameraManager::Play(const std::string& name, SceneObject* transform1, SceneObject* transform2, float delay,
                              std::optional<float> lerp_time, std::optional<float> anim_offset,
                              std::optional<bool> is_keep_animation) {
  playTask_.Stop();
  const CameraSettings* preset = GetPreset(name);
  if (!preset) return;
  play_settings_ = *preset;
  if (lerp_time) play_settings_.lerpTime = *lerp_time;
  if (anim_offset) play_settings_.animationOffsetTime = *anim_offset;
  if (is_keep_animation) play_settings_.isKeepAnimation = *is_keep_animation;
  StartPlay(play_settings_, transform1, transform2, delay);
}

bool StageCameraManager::PlayAnimation(const std::string& animeFolder, const std::string& animation,
                                       CameraPointType type, SceneObject* transform1, SceneObject* transform2,
                                       float lerp_time, float anim_offset) {
  // The clip must be there already: while LoadAnimation still waits for it, its entry is null and
  // this returns false. Play, in contrast, waits for the loading in DoPlay.
  const engine::AnimationClip* clip = FindClip(animation);
  if (!clip) return false;
  play_settings_ = ClipSettings("_temp", animeFolder, animation, type);
  play_settings_.animationOffsetTime = anim_offset;
  play_settings_.waitTime = clip->length - lerp_time;
  play_settings_.lerpTime = lerp_time;
  StartPlay(play_settings_, transform1, transform2, 0);
  return true;
}

bool StageCameraManager::PlayAnimation(const std::string& animeFolder, const std::string& animation,
                                       const std::string& animation2, CameraPointType type, SceneObject* transform1,
                                       SceneObject* transform2, float lerp_time) {
  const engine::AnimationClip *first = FindClip(animation), *second = FindClip(animation2);
  if (!first || !second) return false;
  play_settings_ = ClipSettings("_temp", animeFolder, animation, type);
  // The clip already runs during the lerp, so only the rest of it is waited for: with 3 seconds of
  // clip and a lerp of 0.5, the second clip starts 2.5 seconds after the lerp ends. It has no lerp
  // time of its own and cuts in at once.
  play_settings_.waitTime = first->length - lerp_time;
  play_settings_.lerpTime = lerp_time;
  play_settings_.next = secondClip;
  play_settings2_ = ClipSettings(secondClip, animeFolder, animation2, type);
  play_settings2_.waitTime = second->length;
  StartPlay(play_settings_, transform1, transform2, 0);
  return true;
}

// Only the closing float sets this overload apart from the one with two clips, where the third
// text names a clip. With a preset found, its own type counts and the type given here is ignored;
// an empty or unknown preset name falls back to the clip alone.
bool StageCameraManager::PlayAnimation(const std::string& animeFolder, const std::string& animation,
                                       const std::string& preset_name, CameraPointType type, SceneObject* transform1,
                                       SceneObject* transform2, float lerp_time, float anim_offset) {
  const CameraSettings* preset = preset_name.empty() ? nullptr : GetPreset(preset_name);
  if (!preset) return PlayAnimation(animeFolder, animation, type, transform1, transform2, lerp_time, anim_offset);
  if (!FindClip(animation)) return false;
  play_settings_ = *preset;
  play_settings_.animationBundle = animeFolder;
  play_settings_.animation = animation;
  play_settings_.lerpTime = lerp_time;
  play_settings_.animationOffsetTime = anim_offset;
  StartPlay(play_settings_, transform1, transform2, preset->waitTime);
  return true;
}

CameraSettings StageCameraManager::ClipSettings(const std::string& name, const std::string& animeFolder,
                                                const std::string& animation, CameraPointType type) {
  CameraSettings settings;
  // Angles and field of view are added to those of the clip in Lerp, so the defaults, such as 45
  // degrees, would shift the picture that the clip sets.
  settings.Reset();
  settings.name = name;
  settings.type = type;
  settings.animationBundle = animeFolder;
  settings.animation = animation;
  return settings;
}

// Holds the tween and the clip but not a start that still waits in playTask_. If that one comes
// due with a clip, TakeClip sets the speed to 1 again.
void StageCameraManager::Stop() {
  tween_.Stop();
  if (cameraAnimator) cameraAnimator->speed = 0;
}

void StageCameraManager::Restart() {
  tween_.Play();
  if (cameraAnimator) cameraAnimator->speed = 1;
}

// The way there

void StageCameraManager::StartPlay(CameraSettings& play_settings, SceneObject* transform1, SceneObject* transform2,
                                   float delay) {
  // Cleared before the start and not after it: without a delay or loading, DoPlay runs through
  // inside StartTask, and OnLerpEnd may there store the handle of the settings that follow.
  playTask_ = {};
  const engine::TaskHandle task = StartTask(DoPlay(&play_settings, transform1, transform2, delay));
  if (task) playTask_ = task; // else it is over, and may have begun the next one
}

// The pointer is kept across the waits, so it has to point at something that lasts, as
// play_settings_ and play_settings2_ do. What they hold when the wait ends is what plays.
engine::Task<> StageCameraManager::DoPlay(CameraSettings* play_settings, engine::Ref<SceneObject> transform1,
                                          engine::Ref<SceneObject> transform2, float delay) {
  if (delay > 0) co_await engine::Seconds(delay);
  while (IsLoading()) co_await engine::NextFrame();
  tween_.Stop();
  // Where the camera stands now is read before the target, the clip and the rig change below,
  // because the way has to begin at the old picture.
  const Vector3 basePoint = NowBasePoint();
  const View now = NowView();
  // Compares with the old target_, so it has to come before the assignment. It holds only for a
  // camera at rest, without a clip, that already stands by the same character.
  const bool followsTarget = !isPlaying_ && !settings.isAnime && settings.type == CameraPointType::Character &&
                             target_ && target_ == transform1;
  target_ = transform1;
  target2_ = transform2;
  nextSettings_ = play_settings;
  OverwriteNextSettings();
  TakeClip();
  PlaceRig();
  OnLerpBegin();
  if (nextSettings_->lerpTime > 0) {
    BeginLerp(now, basePoint, followsTarget);
  } else {
    OnLerpEnd();
  }
}

// While the player picks an opponent, the camera stands beside the card whose turn it is.
void StageCameraManager::OverwriteNextSettings() {
  if (nextSettings_->type != CameraPointType::GazeSelectOpponent) return;
  UpdateCameraGazeTarget(-1);
  const Vector3 place = GetActiveCardPosition();
  // A card position of zero gives no direction to work with, so the position in the settings
  // stays.
  if (engine::Normalized(place) == Vector3()) return;
  const InGameCameraSettings::GazeTargetSettings& gaze = InGameSettings::Current().model.camera.gazeTargetSettings;
  Vector3 way = engine::Normalized(cameraGazeTargetPosition - place);
  way.y = 0;
  way = engine::AngleAxis(gaze.cameraAngle, engine::Up) * way * gaze.cameraDist;
  // Changes the working copy, not the designers' preset. The height is taken as it is and not
  // added to that of the card.
  nextSettings_->position = {place.x + way.x, gaze.cameraHeight, place.z + way.z};
}

void StageCameraManager::TakeClip() {
  CameraSettings& next = *nextSettings_;
  // The animator isn't touched here, so its clip runs on from where it is; the new settings only
  // take over what describes it.
  if (next.isKeepAnimation) {
    next.isAnime = settings.isAnime;
    next.animation = settings.animation;
    next.animationBundle = settings.animationBundle;
    return;
  }
  engine::AnimationClip* clip = next.animation.empty() ? nullptr : FindClip(next.animation);
  const engine::StateMachine* states = overrideController_->States();
  const std::vector<engine::AnimationClip*> placeholders =
      states ? states->Clips() : std::vector<engine::AnimationClip*>();
  // Without a clip, an animator or a placeholder in the state machine to replace, the settings
  // play as a fixed camera.
  next.isAnime = clip && cameraAnimator && !placeholders.empty();
  if (!cameraAnimator) return;
  cameraAnimator->speed = next.isAnime ? 1 : 0;
  if (!next.isAnime) return;
  overrideController_->Replace(placeholders[0], clip);
  // Play takes the start as a share of the clip: an offset of 0.5 seconds in a clip of 2 gives
  // 0.25. A clip without length starts at 0.
  cameraAnimator->Play(cameraAnimator->Current().nameHash, 0,
                       clip->length > 0 ? next.animationOffsetTime / clip->length : 0);
  // Poses the rig at once without moving the time on, so that later steps don't read the pose of
  // the clip before.
  cameraAnimator->Evaluate(0);
}

void StageCameraManager::PlaceRig() {
  const CameraSettings& next = *nextSettings_;
  if (SceneObject* parent = cameraAnimator ? cameraAnimator->Object().Parent() : nullptr) {
    // The clip's movement grows with the character it plays for. In all other cases the scale goes
    // back to 1, so that the size of an earlier target doesn't remain.
    const bool isSized = next.type == CameraPointType::Character && target_ && next.isAnime;
    parent->SetLocalScale(isSized ? target_->LocalScale() : Vector3(1));
  }
  if (!t_AnimationBase) return;
  t_AnimationBase->SetPosition(TargetPosition(next.type));
  if (!next.isAnime) return;
  t_AnimationBase->SetRotation(engine::FromEuler({0, GetTargetRotationY(next.type, target_.Get(), target2_.Get()), 0}));
}

void StageCameraManager::BeginLerp(const View& now, const Vector3& basePoint, bool followsTarget) {
  const CameraSettings& next = *nextSettings_;
  from_ = now;
  from_.angles = ClampDegrees(now.angles);
  // The shorter way round: from 350 to 10 degrees it is +20, not -340. With a clip only the
  // distance of way_ is used, since Lerp then follows the rig for angles and field of view.
  way_.angles = SubDegrees({next.angleV, next.angleH, next.angleZ}, from_.angles);
  way_.fieldOfView = next.fieldOfView - from_.fieldOfView;
  way_.distance = next.distance - from_.distance;

  // What follows its target goes on with that; all others begin where they are.
  const Vector3 position = followsTarget ? settings.position : settings.position + basePoint;
  // From here on settings holds what the camera shows on its way and nextSettings_ the goal. The
  // old position had to be worked out before this line overwrites it. Moving the base point into
  // it changes nothing in the picture: position (0, 1, 0) at base (5, 0, 0) becomes (5, 1, 0) at
  // base zero.
  settings = next;
  settings.position = position;
  settings.basePosition = followsTarget ? basePoint : Vector3();
  SetView(from_);

  isPlaying_ = true;
  tween_.Play(0, 1, next.lerpTime, 0, next.curves.get(), {this, [this] { OnLerpEnd(); }});
  oldLerp_ = 0;
  tween_.Update();
}

// The rest of the way gets shorter by the same share everywhere, so that the camera arrives also where targets move.
void StageCameraManager::Lerp() {
  tween_.Update();
  // Once the way is over, settings must stay as OnLerpEnd left them. The tween's end may also
  // start other settings, which is why nextSettings_ is read only after the update.
  if (!tween_.isPlaying()) return;
  const float way = tween_.value.Float(), rest = 1 - oldLerp_;
  // If way goes from 0.5 to 0.75, the share is 0.25 / 0.5 = 0.5. A position on its way from 0 to 8
  // then goes from 4 to 6, or to 7 if the goal has meanwhile moved to 10. With nothing left to go,
  // the share is 1 instead of a division by zero.
  const float share = std::abs(rest) < 1e-6f ? 1 : (way - oldLerp_) / rest;
  oldLerp_ = way;

  const CameraSettings& next = *nextSettings_;
  View view;
  view.distance = from_.distance + way_.distance * way;
  Vector3 basePoint;
  // A clip moves the goal in each frame, so angles and field of view go by the share from their
  // present values. Fixed settings have a fixed goal and go by way from the start.
  if (next.isAnime) {
    const View now = {{settings.angleV, settings.angleH, settings.angleZ}, settings.fieldOfView};
    Vector3 angles = RigAngles() + Vector3(next.angleV, next.angleH, next.angleZ);
    angles.y += GetTargetRotationY(next.type, target_.Get(), target2_.Get());
    view.angles = now.angles + SubDegrees(angles, now.angles) * share;
    view.fieldOfView = engine::LerpUnclamped(now.fieldOfView, RigFieldOfView() + next.fieldOfView, share);
    basePoint = animatorTransform->Position();
  } else {
    view.angles = from_.angles + way_.angles * way;
    view.fieldOfView = from_.fieldOfView + way_.fieldOfView * way;
    basePoint = TargetPosition(next.type);
  }
  view.angles = ClampDegrees(view.angles);
  SetView(view);
  // Unclamped, because a curve may run past 1 and come back. At 1.2 on the way from 0 to 8 the
  // position is 9.6; back at 1.1 the share is -0.1 / -0.2 = 0.5, which gives 8.8.
  settings.position = engine::LerpUnclamped(settings.position, next.position, share);
  settings.basePosition = engine::LerpUnclamped(settings.basePosition, basePoint, share);
}

void StageCameraManager::OnLerpEnd() {
  isPlaying_ = false;
  playTask_ = {};
  // A copy, since Play below writes the next preset into play_settings_, to which nextSettings_
  // may point. It also has to come before the next start, which takes settings as its beginning.
  settings = *nextSettings_;
  if (settings.next.empty()) return;
  // Settings without lerp and wait time call this method again from within itself, and chained_
  // counts how deep. With three presets the fifth nested call stops. A ring that takes time may go
  // round for as long as it likes, because each wait lets the calls return and the count fall
  // back.
  if (chained_ > presetSettings.size()) {
    engine::LogError("StageCamera", "the settings behind " + settings.name + " go in a ring and take no time");
    return;
  }
  const engine::ScopedValue<size_t> chained(chained_, chained_ + 1);
  if (settings.next == secondClip) {
    StartPlay(play_settings2_, target_.Get(), target2_.Get(), settings.waitTime);
  } else {
    Play(std::string(settings.next), target_.Get(), target2_.Get(), settings.waitTime);
  }
}

// Clips

void StageCameraManager::AddAnimation(const std::string& animation_name, engine::AnimationClip* clip) {
  animationDic_.SetItem(animation_name, clip);
}

engine::AnimationClip* StageCameraManager::FindClip(const std::string& name) const {
  return animationDic_.Item(name).Get();
}

// An id of 42 with the name "start" gives "camera_battle_000000042_start".
engine::AnimationClip* StageCameraManager::GetAnimationClip(int32_t animationId,
                                                            const std::string& animationName) const {
  return FindClip(engine::Format("camera_battle_{0:D9}_{1}", animationId, animationName));
}

bool StageCameraManager::IsLoading() const {
  return loader_->isLoading();
}

void StageCameraManager::LoadAnimation(const std::string& folder, const std::string& animation) {
  // The null entry marks the clip as asked for, so it is loaded once. Only the clip's name counts,
  // not its folder. If the bundle doesn't exist, the entry stays null and later calls return here
  // as well.
  if (!animationDic_.Add(animation, nullptr)) return;
  const AssetPath path{AsciiString(folder), AsciiString(animation), AsciiString()};
  AsciiString bundle;
  path.ToAssetBundleName(bundle);
  if (!AssetLoadManager::instance()->CheckBundleExist(bundle)) return;
  loader_->Load<engine::AnimationClip>(
      path, AssetLoadFlag::None,
      {this,
       [this, animation] { AddAnimation(animation, AssetLoadManager::current->GetAsset<engine::AnimationClip>()); }});
}

// Loads the clips of the preset and of all that follow it through next, up to an unknown name or
// one already seen: A to B and back to A loads A and B. Play itself loads nothing, so this has to
// be called before it.
void StageCameraManager::LoadAnimation(const std::string& presetName) {
  std::vector<std::string> loaded; // what follows may lead back
  for (std::string name = presetName; !name.empty() && !std::ranges::count(loaded, name);) {
    loaded.push_back(name);
    const CameraSettings* preset = GetPreset(name);
    if (!preset) return;
    if (!preset->animation.empty()) LoadAnimation(preset->animationBundle, preset->animation);
    name = preset->next;
  }
}
