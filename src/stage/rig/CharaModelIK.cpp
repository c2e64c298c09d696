/*
 * Decides where an animator's hands reach and how strongly, in one of two ways. Battle leads the
 * left hand to the weapon's Wep01_At, with a weight from a tween that SetWepAtIK starts or from
 * the playing motion; Adv leads both hands to goals that the data of each state sets up.
 * OnAnimatorIK passes each call to Battle if there is one, otherwise to Adv, so without a
 * successful setup it does nothing. Goal objects are moved first and their world pose is read
 * afterwards, and the static SetWeight hands the result to the animator.
 */
#include "stage/rig/CharaModelIK.h"

#include <algorithm>
#include <vector>

#include "engine/math/Rotations.h"
#include "engine/math/Scalars.h"
#include "engine/motion/Animator.h"
#include "stage/model/CharaModel.h"
#include "stage/model/CharaModelAdvData.h"
#include "stage/model/CharaModelBattleData.h"
#include "stage/model/CharaModelUtil.h"
#include "ui/tweens/Tween.h"

using engine::Animator;
using engine::Hand;
using engine::MotionHash;
using engine::Quaternion;
using engine::Ref;
using engine::SceneObject;
using engine::Vector3;
using engine::Vector4;

namespace {

// A local pose and an IK weight. Place and weight share one Vector4, so that a single tween moves
// both at the same pace.
struct PosRotWeight {
  Vector4 posWeight{0, 0, 0, 0}; // w is the weight
  Quaternion rot;

  void Apply(SceneObject& object) const {
    object.SetLocalPosition(Vector3(posWeight));
    object.SetLocalRotation(rot);
  }
};

// Leads a hand with a goal that moves in its parent.
class IKTween {
 public:
  IKTween(Animator* animator, Hand hand, SceneObject* goal) : animator_(animator), hand_(hand), goal_(goal) {}

  float weight() const { return posWeight_.value.w; }
  // Writes into the tween's own value, so a later Play that starts from Get or weight goes on from
  // here.
  void SetWeight(float weight) { posWeight_.value.w = weight; }
  PosRotWeight Get() const { return {posWeight_.value.Vector4(), rot_.value.Quaternion()}; }

  void Play(const PosRotWeight& from, const PosRotWeight& to, float time) {
    constexpr float atOnce = 1e-5f; // a tween without any length never gets to its end
    posWeight_.Play(from.posWeight, to.posWeight, std::max(time, atOnce));
    rot_.Play(from.rot, to.rot, std::max(time, atOnce));
  }

  void Stop() {
    posWeight_.Stop();
    rot_.Stop();
    SetWeight(0);
  }

  // While the tween plays, the goal is moved before its world pose is read. Afterwards the goal is
  // no longer moved, but the weight is still handed on in each call, so the hand stays where it
  // was led.
  void Update() {
    if (!animator_ || !goal_) return;
    if (posWeight_.isPlaying()) {
      posWeight_.Update(animator_->StepSeconds());
      rot_.Update(animator_->StepSeconds());
      Get().Apply(*goal_);
    }
    CharaModelIK::SetWeight(*animator_, hand_, *goal_, weight());
  }

 private:
  Ref<Animator> animator_;
  Hand hand_;
  Ref<SceneObject> goal_;
  Tween posWeight_{Tween::ValueType::Vector4};
  Tween rot_{Tween::ValueType::Quaternion};
};

} // namespace

// The free hand holds the weapon at its Wep01_At.
class CharaModelIK::Battle {
 public:
  Battle(CharaModel& model, SceneObject& wepAt);

  void SetWepAtIK(const std::string& dataName, Process process, float time);
  void ClearWepAtIK();
  void OnAnimatorIK(int32_t state, int32_t tag, int32_t nextState, int32_t nextTag);

 private:
  using TargetMotion = MotionTransformTarget;

  // A bone that some motions place otherwise.
  struct MotionTransformWork {
    Ref<SceneObject> target; // null when the model has no such bone
    TargetMotion targetMotion;
    PosRotWeight motionPose, defaultPose;
    Vector3 motionScale, defaultScale;
    bool enabled = false; // it is in the motion's pose

    void Enable(bool isEnabled);
  };

  PosRotWeight GetWepAtPosWeightRot(const std::string& name, float weight) const;
  void FindMotionTransforms(const SceneObject& root);
  void UpdateWepAtIK(int32_t state, int32_t tag, int32_t nextState, int32_t nextTag);
  static TargetMotion MotionOf(int32_t tag);

  Ref<Animator> animator_;
  Ref<CharaModelBattleData> battleData_;
  Ref<SceneObject> wepAt_;
  Process process_ = Process::Off;
  std::string dataName_;
  IKTween tween_;
  std::vector<MotionTransformWork> motionTransformWorks_;
};

CharaModelIK::Battle::Battle(CharaModel& model, SceneObject& wepAt)
    : animator_(model.animator),
      battleData_(model.data.As<CharaModelBattleData>()),
      wepAt_(&wepAt),
      tween_(model.animator.Get(), Hand::Left, &wepAt) {
  ClearWepAtIK();
  FindMotionTransforms(model.Object());
}

// The local pose that a bone has at this moment is the one that Enable later goes back to, so the
// model must still be in its default pose. A path that leads to no bone gets no entry.
void CharaModelIK::Battle::FindMotionTransforms(const SceneObject& root) {
  if (!battleData_) return;
  for (const CharaModelBattleData::MotionTransform& transform : battleData_->motionTransforms) {
    SceneObject* bone = root.FindPath(transform.transformPath);
    if (!bone) continue;
    motionTransformWorks_.push_back({.target = bone,
                                     .targetMotion = transform.targetMotion,
                                     .motionPose = {Vector4(transform.pos, 0), engine::FromEuler(transform.rot)},
                                     .defaultPose = {Vector4(bone->LocalPosition(), 0), bone->LocalRotation()},
                                     .motionScale = transform.scl,
                                     .defaultScale = bone->LocalScale()});
  }
}

// Without battle data the result is the origin and no rotation, with the weight as given.
PosRotWeight CharaModelIK::Battle::GetWepAtPosWeightRot(const std::string& name, float weight) const {
  Vector3 position(0);
  Quaternion rotation;
  if (battleData_) battleData_->wepAtIK.GetPosRot(name, position, rotation);
  return {Vector4(position, weight), rotation};
}

void CharaModelIK::Battle::ClearWepAtIK() {
  if (wepAt_) GetWepAtPosWeightRot("", 0).Apply(*wepAt_);
  dataName_.clear();
  // Off lets UpdateWepAtIK take the weight from the motions again, if the data has auto_ set.
  process_ = Process::Off;
  tween_.Stop();
}

void CharaModelIK::Battle::SetWepAtIK(const std::string& dataName, Process process, float time) {
  // Any process other than On fades the hand out, while the goal still heads for the named pose.
  const PosRotWeight to = GetWepAtPosWeightRot(dataName, process == Process::On ? 1 : 0);
  PosRotWeight from = tween_.Get();
  if (process_ == Process::Off) { // only the weight changes
    from = to;
    // Goes on from the weight that the tween holds now, which may come from a motion: a hand held
    // at 0.6 starts at 0.6 and does not jump.
    from.posWeight.w = tween_.weight();
    if (wepAt_) to.Apply(*wepAt_);
  }
  tween_.Play(from, to, time);
  dataName_ = dataName;
  process_ = process;
}

void CharaModelIK::Battle::OnAnimatorIK(int32_t state, int32_t tag, int32_t nextState, int32_t nextTag) {
  if (!animator_) return;
  UpdateWepAtIK(state, tag, nextState, nextTag);
  if (animator_->LayerCount() > 1) {
    const auto isHit = [](int32_t name) { return CharaModelUtil::IsDmg(name) || CharaModelUtil::IsRcv(name); };
    // Layer 1 is switched fully on or off without a fade, and a hit in the coming state is enough
    // to switch it on.
    animator_->SetLayerWeight(1, isHit(state) || isHit(nextState) ? 1 : 0);
  }
  // During a change the coming motion decides already, so bones switch at the start of the fade
  // and not at its end.
  const TargetMotion motion = MotionOf(nextState != 0 ? nextTag : tag);
  for (MotionTransformWork& work : motionTransformWorks_) work.Enable(Has(work.targetMotion, motion));
}

void CharaModelIK::Battle::UpdateWepAtIK(int32_t state, int32_t tag, int32_t nextState, int32_t nextTag) {
  tween_.Update();
  // Motions set the weight only while the process is Off and the data asks for it; otherwise the
  // tween's result stands.
  if (process_ != Process::Off || !battleData_ || !battleData_->wepAtIK.auto_) return;
  float weight = CharaModelUtil::GetWeaponAttachIKWeight(state, tag);
  if (nextState != 0) {
    const float nextWeight = CharaModelUtil::GetWeaponAttachIKWeight(nextState, nextTag);
    // From a weight of 1 to one of 0, a fade share of 0.25 gives 0.75.
    weight += (nextWeight - weight) * animator_->FadeShare();
  }
  // A name is left over from SetWepAtIK, so its tween and pose are dropped once before the motion
  // takes over. This has to come before the weight is stored below, since clearing sets it to 0.
  if (!dataName_.empty()) ClearWepAtIK();
  animator_->GoalOf(Hand::Left) = {}; // in place of what the tween still wants
  if (weight > 0 && wepAt_) {
    // The weapon's object goes to its default pose first, because SetWeight reads its world pose.
    battleData_->wepAtIK.defaultPosRot.Apply(*wepAt_);
    CharaModelIK::SetWeight(*animator_, Hand::Left, *wepAt_, weight);
  }
  // Kept for SetWepAtIK, which starts its fade from this weight.
  tween_.SetWeight(weight);
}

// The table is static, so the names are hashed on the first call only. A tag that is not in it
// gives None.
MotionTransformTarget CharaModelIK::Battle::MotionOf(int32_t tag) {
  static const std::pair<int32_t, TargetMotion> motions[] = {{MotionHash("atk"), TargetMotion::atk},
                                                             {MotionHash("skl"), TargetMotion::skl},
                                                             {MotionHash("ceo"), TargetMotion::ceo},
                                                             {MotionHash("sp"), TargetMotion::sp}};
  const auto* found = std::ranges::find(motions, tag, &std::pair<int32_t, TargetMotion>::first);
  return found == std::end(motions) ? TargetMotion::None : found->second;
}

void CharaModelIK::Battle::MotionTransformWork::Enable(bool isEnabled) {
  // Acts only on a change, so it can be called in each pass; in between the bone is not written.
  if (isEnabled == enabled || !target) return;
  enabled = isEnabled;
  (enabled ? motionPose : defaultPose).Apply(*target);
  target->SetLocalScale(enabled ? motionScale : defaultScale);
}

// Both hands go to goals that hang on bones, as the data of the present motion and of the next one says.
class CharaModelIK::Adv {
 public:
  Adv(CharaModel& model, CharaModelAdvData& data);

  void OnAnimatorIK(int32_t state, int32_t nextState);

 private:
  using IKData = CharaModelAdvData::IKData;
  using IKParams = CharaModelAdvData::IKParams;

  // One of the two states, and what it wants of the hands.
  struct Playing {
    Ref<SceneObject> goals[2]; // of the left and the right hand
    int32_t hash = 0;
    // Filled in by the lookup in Follow. CalcWeight takes 0 as fading in, 1 as held and 2 as
    // fading out; other values give no weight.
    int step = -1;
    // Not owned; null when the state has no data, and then both hands are free.
    const IKData* ikData = nullptr;
    float weights[2] = {0, 0};
  };

  void Follow(Playing& playing, int32_t state, float time) const;
  void SetWeights(const Playing& playing, float share) const;
  static float CalcWeight(float t, int step, const IKParams& params, bool disable);

  CharaModel& model_;
  Ref<Animator> animator_;
  Ref<CharaModelAdvData> data_;
  Playing now_, next_;
};

CharaModelIK::Adv::Adv(CharaModel& model, CharaModelAdvData& data)
    : model_(model), animator_(model.animator), data_(&data) {
  // Each of the two states has its own pair of goals, since during a change both pairs are needed
  // at once to blend between them.
  now_.goals[0] = &SceneObject::Create("L_Hand_Goal", &model.Object());
  now_.goals[1] = &SceneObject::Create("R_Hand_Goal", &model.Object());
  next_.goals[0] = &SceneObject::Create("L_Hand_Goal2", &model.Object());
  next_.goals[1] = &SceneObject::Create("R_Hand_Goal2", &model.Object());
}

void CharaModelIK::Adv::OnAnimatorIK(int32_t state, int32_t nextState) {
  if (!animator_ || !data_) return;
  Follow(now_, state, animator_->Current().time);
  if (nextState == 0) {
    // Forgets the state, so that the next change looks up its data and step anew even if it leads
    // to the same state.
    next_.hash = 0;
    SetWeights(now_, 1);
    return;
  }
  Follow(next_, nextState, animator_->Next().time);
  const float share = animator_->FadeShare();
  if (!now_.ikData || !next_.ikData) { // to or from hands that are free: half of the time each
    // At a share of 0.25 the leaving goals keep 1 - 0.5, half of their weight; at 0.5 the hands
    // are free; at 0.75 the coming goals have half of theirs. With no data on either side the
    // weights are 0 anyway.
    next_.ikData ? SetWeights(next_, std::max(share * 2 - 1, 0.0f)) : SetWeights(now_, std::max(1 - share * 2, 0.0f));
    return;
  }
  for (const Hand hand : {Hand::Left, Hand::Right}) {
    // The value of the enum is the index into goals and weights, so Left has to be 0 and Right 1.
    const auto side = static_cast<size_t>(hand);
    const SceneObject *from = now_.goals[side].Get(), *to = next_.goals[side].Get();
    if (!from || !to) continue;
    // Blended in world space, because the two goals may hang on different bones.
    const Vector3 position = from->Position() + (to->Position() - from->Position()) * engine::Clamp01(share);
    const float weight = now_.weights[side] + (next_.weights[side] - now_.weights[side]) * share;
    CharaModelIK::SetWeight(*animator_, hand, position, engine::Slerp(from->Rotation(), to->Rotation(), share), weight);
  }
}

void CharaModelIK::Adv::Follow(Playing& playing, int32_t state, float time) const {
  if (playing.hash != state) {
    playing.hash = state;
    const IKData* found = data_->ik.Find(state, playing.step);
    // States can lead to the same data and differ only in their step. The goals are then already
    // in place and are not set up again.
    if (found && found != playing.ikData) {
      if (playing.goals[0]) found->leftHand.Setup(model_, *playing.goals[0]);
      if (playing.goals[1]) found->rightHand.Setup(model_, *playing.goals[1]);
    }
    playing.ikData = found;
  }
  const IKData* ikData = playing.ikData;
  // Weights are worked out in each call, unlike the lookup above, because they depend on the time
  // within the state.
  playing.weights[0] = ikData ? CalcWeight(time, playing.step, ikData->leftHand, ikData->disable) : 0;
  playing.weights[1] = ikData ? CalcWeight(time, playing.step, ikData->rightHand, ikData->disable) : 0;
}

void CharaModelIK::Adv::SetWeights(const Playing& playing, float share) const {
  for (const Hand hand : {Hand::Left, Hand::Right}) {
    const auto side = static_cast<size_t>(hand);
    const SceneObject* goal = playing.goals[side].Get();
    if (goal) CharaModelIK::SetWeight(*animator_, hand, *goal, playing.weights[side] * share);
  }
}

float CharaModelIK::Adv::CalcWeight(float t, int step, const IKParams& params, bool disable) {
  // This also keeps a negative weight from the data away from the fades below.
  if (params.weight <= 0 || disable) return 0;
  switch (step) {
    case 0:
      // With a weight of 1, an inStart of 0.2 and an inEnd of 0.6, a time of 0.3 gives 0.1 / 0.4 =
      // 0.25. Equal inStart and inEnd never reach the division, since each time is then caught by
      // one of the two tests.
      if (t >= params.inEnd) return params.weight;
      return t < params.inStart ? 0 : params.weight * (t - params.inStart) / (params.inEnd - params.inStart);
    case 1:
      return params.weight;
    case 2:
      // The mirror image of the fade in: with an outStart of 0.4 and an outEnd of 0.8, a time of
      // 0.7 leaves 0.1 / 0.4 = 0.25 of the weight. Equal limits do not reach the division here
      // either.
      if (t < params.outStart) return params.weight;
      return t >= params.outEnd ? 0 : params.weight * (params.outEnd - t) / (params.outEnd - params.outStart);
    default:
      return 0;
  }
}

// Constructor and destructor are defined down here because the owning pointers need Battle and Adv
// as complete types.
CharaModelIK::CharaModelIK() = default;
CharaModelIK::~CharaModelIK() = default;

void CharaModelIK::SetupBattle(CharaModel& model) {
  SceneObject* wepAt = model.GetTransform(CharaModel::TransformType::Wep01_At);
  // A model without this bone gets no Battle, and SetWepAtIK and ClearWepAtIK then do nothing.
  if (wepAt) battle_ = std::make_unique<Battle>(model, *wepAt);
}

void CharaModelIK::SetupAdv(CharaModel& model) {
  // The cast gives null for data of another type and for none at all, and then no Adv is made.
  if (auto* data = dynamic_cast<CharaModelAdvData*>(model.data.Get())) adv_ = std::make_unique<Adv>(model, *data);
}

void CharaModelIK::OnAnimatorIK(int32_t current_state_name_hash, int32_t current_state_tag_hash,
                                int32_t next_state_name_hash, int32_t next_state_tag_hash) {
  if (battle_) {
    battle_->OnAnimatorIK(current_state_name_hash, current_state_tag_hash, next_state_name_hash, next_state_tag_hash);
  } else if (adv_) {
    adv_->OnAnimatorIK(current_state_name_hash, next_state_name_hash);
  }
}

void CharaModelIK::SetWepAtIK(const std::string& dataName, Process process, float time) {
  if (battle_) battle_->SetWepAtIK(dataName, process, time);
}

void CharaModelIK::ClearWepAtIK() {
  if (battle_) battle_->ClearWepAtIK();
}

void CharaModelIK::SetWeight(Animator& animator, Hand hand, const SceneObject& goal, float weight) {
  SetWeight(animator, hand, goal.Position(), goal.Rotation(), weight);
}

void CharaModelIK::SetWeight(Animator& animator, Hand hand, const Vector3& position, const Quaternion& rotation,
                             float weight) {
  // A weight of 0 does not clear a goal that was set before; UpdateWepAtIK therefore empties it by
  // itself before it sets its own.
  if (weight > 0) animator.GoalOf(hand) = {position, weight, rotation, weight};
}
