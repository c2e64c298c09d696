/*
 * Drives a character's motions and face in stories. Setup chooses the animator controller and
 * notes which steps of motions have clips; it must run before anything is played. PlayAnim then
 * starts a task that waits for the tags of the animator's states and steers it by the parameters
 * Motion_Type and Loop, or by direct plays and fades. Looks go another way: SetFace stores a
 * target, which OnLateFrame hands to the face each frame.
 */
#include "stage/model/CharaModelAdv.h"

#include <algorithm>
#include <cstdlib>

#include "engine/device/Clock.h"
#include "engine/math/Scalars.h"
#include "engine/objects/FramePlace.h"
#include "stage/effect/EffectManager.h"
#include "stage/model/CharaModel.h"
#include "stage/model/CharaModelAdvData.h"
#include "stage/model/CharaModelAnimationEventProcessor.h"
#include "stage/model/ModelParams.h"
#include "stage/story/AdventureFacade.h"
#include "stage/story/MotionAdventureLinker.h"

using engine::AnimatorController;
using engine::MotionHash;
using engine::NextFrame;
using engine::OverrideController;
using engine::Until;

namespace {

const engine::PlacedInFrame<CharaModelAdv> charaModelAdvPlace(engine::FramePlace::Faces);

const engine::MotionName motionType("Motion_Type"), loop("Loop");
const int32_t loopTags[] = {MotionHash("loop"), MotionHash("loop mirror")};
const int32_t outTags[] = {MotionHash("out"), MotionHash("out mirror")};
const int32_t mirrorTags[] = {MotionHash("in mirror"), MotionHash("loop mirror"), MotionHash("out mirror")};

template <size_t Count>
bool IsAmong(int32_t tag, const int32_t (&tags)[Count]) {
  return std::ranges::find(tags, tag) != std::end(tags);
}

// Of the state that the lowest layer is in, or on its way to.
int32_t LatestTag(const engine::Animator& animator) {
  // During a fade the state being entered counts, so a wait for a loop is over as soon as the fade
  // into it begins.
  return (animator.IsFading() ? animator.Next() : animator.Current()).tagHash;
}

template <class T>
T* AssetOf(const engine::Ref<AssetLoadObject>& load) {
  return load ? load->GetAsset<T>() : nullptr;
}

// The motion that a placeholder of the controller stands for. Mirrored ones use the same clips; -99 is the mirrored 0.
std::string LinkNameOf(const engine::AnimationClip& placeholder) {
  constexpr size_t dummy = 6; // "DUMMY_"
  // The limit keeps substr from throwing on names shorter than the prefix. "DUMMY_-5_1" becomes
  // "5_1", and "DUMMY_-99_1" becomes "0_1".
  std::string name = placeholder.Name().substr(std::min(dummy, placeholder.Name().size()));
  if (name.starts_with("-99_")) return "0_" + name.substr(4);
  return name.starts_with('-') ? name.substr(1) : name;
}

// Puts the table's clips in the place of the controller's. Answers the names of those that it has.
std::vector<std::string> LinkMotions(OverrideController& controller, const MotionAdventureLinker& table) {
  std::vector<std::string> linked;
  const engine::StateMachine* states = controller.States();
  if (!states) return linked;
  for (engine::AnimationClip* placeholder : states->Clips()) {
    std::string name = LinkNameOf(*placeholder);
    const auto* link = table.GetLinkInfo(name);
    // A placeholder without a clip stays as it is and is not listed, so that IsLinkedStateName can
    // tell that this step is lacking.
    if (!link || !link->data) continue;
    controller.Replace(placeholder, link->data.Get());
    linked.push_back(std::move(name));
  }
  return linked;
}

} // namespace

// Set-up

void CharaModelAdv::Setup(CharaModel& model, const Load& load, bool lookat_mode) {
  charaModel_ = &model;
  animator_ = model.animator;
  modelID_ = load.modelID;
  animatorController_ = MakeController(load);
  model.SetData(AssetOf<CharaModelAdvData>(load.loAddData));
  faceAdventureData_ = AssetOf<FaceAdventureData>(load.loFaceData);
  effectListener_ = load.effectListener;
  if (!effectListener_) effectListener_ = this;
  // Without face data faceCtrl stays null: motions still play, while the methods for looks and
  // mouth do nothing.
  if (!faceAdventureData_) return;
  faceCtrl = std::make_unique<CharaModelFace>();
  faceCtrl->Initialize(&model, faceAdventureData_->randomMouthIDs, effectListener_.Get(), this, lookat_mode);
}

AnimatorController* CharaModelAdv::MakeController(const Load& load) {
  auto* controller = AssetOf<AnimatorController>(load.loAnimCtrl);
  if (!controller) return nullptr;
  const auto* table = AssetOf<MotionAdventureLinker>(load.loMotionLinker);
  hasAnimCtrlAll = !table;
  // Without a table, the same asset may be a finished override controller; failing that, the plain
  // one serves. Either way linkedStateNames_ stays unset, which makes every step count as present.
  if (!table) {
    auto* ready = AssetOf<OverrideController>(load.loMotionLinker);
    return ready ? ready : controller;
  }
  ownController_ = std::make_unique<OverrideController>(controller);
  linkedStateNames_ = LinkMotions(*ownController_, *table);
  return ownController_.get();
}

void CharaModelAdv::SetupAnimatorController() {
  if (animator_ && !animator_->Controller()) animator_->SetController(animatorController_.Get());
}

// Motions

std::string CharaModelAdv::GetStateName(int motion_id, int step) {
  // Up to 99 the step follows an underscore: 5 and 1 give "5_1". Above that it is the last digit:
  // 227 and 2 give "2272", and -227 and 2 give "-2272", the step being subtracted so that the
  // digits match.
  if (std::abs(motion_id) <= 99) return std::to_string(motion_id) + "_" + std::to_string(step);
  return std::to_string(motion_id * 10 + (motion_id > 0 ? step : -step));
}

bool CharaModelAdv::IsLinkedStateName(const std::string& state_name) const {
  return !linkedStateNames_ || std::ranges::find(*linkedStateNames_, state_name) != linkedStateNames_->end();
}

bool CharaModelAdv::isPlayingLoopAnim() const {
  return animator_ && !animator_->IsFading() && IsAmong(animator_->Current().tagHash, loopTags);
}

void CharaModelAdv::PlayAnim(int motion_id, float param, const Action& on_complete, bool is_force_loopout,
                             bool instant) {
  if (!animator_) return;
  const bool leavesPhone = std::abs(playingAnimID_) == SmartphoneMotion && std::abs(motion_id) != SmartphoneMotion;
  // A negative parameter skips the end of the phone motion, so its effect is stopped here. The
  // mirrored motion counts as well.
  if (param < 0 && leavesPhone && charaModel_ && charaModel_->animationEventProcessor) {
    charaModel_->animationEventProcessor->FX_STOP(SmartphoneEffect);
  }
  SetupAnimatorController();
  // A change that still waits is dropped, so only the latest request writes to the animator.
  // playingAnimID_ keeps naming the motion that was really reached.
  coPlay_.Stop();
  coPlay_ = StartTask(DoPlayAnim(motion_id, param, is_force_loopout, instant));
  // This wait runs apart from coPlay_, and a later PlayAnim doesn't cancel it.
  if (on_complete) StartTask(DoWait(motion_id, on_complete));
}

engine::Task<> CharaModelAdv::DoPlayAnim(int motion_id, float param, bool is_force_loopout, bool instant) {
  animator_->speed = 1;
  // 100005 stands still in motion 5, and -100005 in -5. InitMotionID lies just below the limit and
  // is not taken for such a number.
  if (std::abs(motion_id) >= StopID) {
    StandStill(motion_id > 0 ? motion_id - StopID : motion_id + StopID);
    co_return;
  }
  // Forgetting the present motion skips the waits below and makes BeginMotion play the new loop
  // without a fade.
  if (instant) playingAnimID_ = InitMotionID;
  const bool isPlaying = playingAnimID_ != InitMotionID;
  if (isPlaying && param >= 0) {
    co_await Until([this] { return IsAmong(LatestTag(*animator_), loopTags); });
    // Loop stays on only when the same motion is asked for again without a forced end. Otherwise
    // it is turned off, and the animator gets a frame to act on it.
    animator_->SetBool(loop, playingAnimID_ == motion_id && !is_force_loopout);
    co_await NextFrame();
  }
  // Where the present motion has an end, the controller goes there, and from there to the new one.
  const bool goesByItself = isPlaying && param == 0 && IsLinkedStateName(GetStateName(playingAnimID_, 2));
  if (!goesByItself) {
    BeginMotion(motion_id, param);
  } else if (playingAnimID_ != motion_id) {
    // Its end leads on by the number below, however short it is: that is told before it is over.
    co_await Until([this] { return IsAmong(LatestTag(*animator_), outTags); });
  }
  animator_->SetInt(motionType, motion_id);
  animator_->SetBool(loop, true);
  // Set last, because until here the waits and comparisons need the number of the old motion.
  playingAnimID_ = motion_id;
}

void CharaModelAdv::StandStill(int motion_id) {
  animator_->Play(GetStateName(motion_id, 1));
  animator_->SetInt(motionType, motion_id);
  animator_->SetBool(loop, true);
  // Takes up the pose at once without moving time on, before the speed of 0 freezes it.
  animator_->Evaluate(0);
  animator_->speed = 0;
  if (charaModel_) charaModel_->ClearSwingerBonesMove();
  // Kept without StopID, so that the next change compares it with ordinary motion numbers.
  playingAnimID_ = motion_id;
}

void CharaModelAdv::BeginMotion(int motion_id, float param) {
  const std::string begin = GetStateName(motion_id, 0), looping = GetStateName(motion_id, 1);
  const bool hasBegin = IsLinkedStateName(begin);
  if (playingAnimID_ == InitMotionID) {
    animator_->Play(looping);
  } else if (param > 0) {
    // For example, 0.3 fades to the loop in 0.3 seconds, -1.5 fades to the beginning in 0.5
    // seconds, and -0.25 starts the beginning at 0.75 of its length.
    animator_->CrossFade(looping, param);
  } else if (param < -1) {
    animator_->CrossFade(begin, -1 - param);
  } else if (param < 0 && hasBegin) {
    animator_->Play(begin, 0, 1 + param);
  } else {
    // Reached with 0 when the present motion has no end to play, or with -1 to below 0 when the
    // new one lacks a beginning.
    const bool isOther = param == 0 && playingAnimID_ != motion_id;
    animator_->CrossFade(isOther && hasBegin ? begin : looping, DefaultFadeTime);
  }
}

engine::Task<> CharaModelAdv::DoWait(int motion_id, Action on_complete) {
  const int32_t looping = MotionHash(GetStateName(motion_id, 1));
  // Once no change is pending and another motion plays, the awaited loop may never come. The
  // callback then runs all the same, so callers can't take it as proof that their motion was
  // reached.
  const auto isReplaced = [&] { return !coPlay_ && playingAnimID_ != motion_id; };
  // A frozen animator would not move on to another state, so there is no waiting.
  if (animator_->speed > 0) {
    co_await Until([&] { return animator_->Current().nameHash == looping || isReplaced(); });
  }
  on_complete();
}

// Looks

void CharaModelAdv::SetFace(FaceType face_type, bool keep_lookat, float speed_scale) {
  // A face type without data leaves the present look as it was.
  const auto* group = faceAdventureData_ ? faceAdventureData_->GetFaceData(face_type) : nullptr;
  if (!group || !faceCtrl) return;
  targetFaceShape_ = *group;
  // The table's first four numbers are lowered by one, so 1 becomes index 0 and 0 becomes -1.
  const CharaModelFace::Expression expression{group->e - 1,     group->m - 1,  group->eye - 1,
                                              group->blink - 1, group->effect, group->eyeAngles};
  faceCtrl->SetActive(expression, keep_lookat, speed_scale);
}

void CharaModelAdv::SetRandomMouth(bool active, bool speak) {
  // A frozen character can't start moving its mouth, but switching the mouth off still works.
  const bool standsStill = animator_ && animator_->speed == 0;
  if (faceCtrl && !(active && standsStill)) faceCtrl->SetRandomMouth(active, speak);
}

void CharaModelAdv::SetRandomMouthWeightScale(float scale) {
  if (faceCtrl) faceCtrl->SetRandomMouthWeightScale(scale);
}

void CharaModelAdv::PlayEmotionEffect(const std::string& effect_name) {
  emotionEffect_.Play(effectListener_.Get(), effect_name, charaModel_.Get());
}

void CharaModelAdv::OnIKPass(engine::Animator& animator) {
  if (faceCtrl) faceCtrl->ApplyIK(animator);
}

void CharaModelAdv::OnLateFrame() {
  if (!faceCtrl || !charaModel_) return;
  const float dt = engine::Clock::Current().SmoothedFrameTime();
  // Until a first look is set, only the mouth is updated and the painted face is left alone.
  if (targetFaceShape_) {
    charaModel_->SetTexFace(targetFaceShape_->tex);
    faceCtrl->Update(dt);
  } else {
    faceCtrl->UpdateMouthOnly(dt);
  }
}

// For effects and looks

engine::SceneObject* CharaModelAdv::GetEffectTarget(EffectSettingsData::Target target) {
  return charaModel_ ? charaModel_->GetEffectTarget(target) : nullptr;
}

engine::Ref<EffectCtrl> CharaModelAdv::CreateEffect(const std::string& name) {
  return EffectManager::isValid() ? EffectManager::instance()->Create(name) : nullptr;
}

void CharaModelAdv::GetAttachInfo(std::string& key, bool& is_mirror) {
  const ModelPhysique physique = ModelParams::GetPhysique(modelID_);
  key = engine::EnumName(physique == ModelPhysique::Unknown ? ModelPhysique::f16 : physique);
  // Read from the animator's state, not from the sign of playingAnimID_, so it fits what is shown
  // while a change is still waiting.
  is_mirror = animator_ && IsAmong(LatestTag(*animator_), mirrorTags);
}

engine::Vector3 CharaModelAdv::GetLookAtPos(int id) {
  return AdventureFacade::isValid() ? AdventureFacade::instance()->GetLookAtPos(id) : engine::Vector3(0);
}

engine::Vector3 CharaModelAdv::GetLookAtPos(const std::string& name) {
  return AdventureFacade::isValid() ? AdventureFacade::instance()->GetLookAtPos(name) : engine::Vector3(0);
}
