/*
 * Plays the layered states of a controller and writes the outcome onto the object's parts. Two
 * world hooks run StepAll, which calls Evaluate on the animators in `running` whose rate fits.
 * Evaluate moves the layers on, combines their poses into one and writes it, and only then tells
 * behaviours, clip events, root motion and goal handlers. Those calls may come back into the
 * animator, restart it or end it, so lists are copied before anyone is told. Start builds the
 * layers from the controller's states, and Rebind has to follow whenever the parts below the
 * object change.
 */
#include "engine/motion/Animator.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Hold.h"
#include "engine/device/Clock.h"
#include "engine/motion/OwnMotion.h"
#include "engine/objects/World.h"

namespace engine {
namespace {

// Plain pointers that own nothing: enabling adds one and disabling erases it, so the list relies
// on the two calls being paired.
std::vector<Animator*> running;

float SecondsOf(AnimatorRate rate) {
  return rate == AnimatorRate::Frame ? Clock::Current().FrameTime() : Clock::Current().FixedStep();
}

void StepAll(AnimatorRate rate) {
  float seconds = SecondsOf(rate);
  // Evaluate calls handlers that may enable or disable animators and so change `running`, which
  // would break a walk over it. One that is added meanwhile waits for the next call, and one that
  // has stopped is passed over by the checks below.
  std::vector<Ref<Animator>> animators(running.begin(), running.end());
  for (const Ref<Animator>& animator : animators) {
    if (!animator || !animator->IsRunning() || animator->rate != rate) continue;
    try {
      animator->Evaluate(seconds);
    } catch (...) {
      ReportFailure("Animator");
    }
  }
}

void JoinWorld() {
  static Ref<World> joined;
  static Connection frames, steps;
  World& world = World::Current();
  // Enabling any animator comes through here, so the hooks are connected once for each world and
  // not once for each animator.
  if (joined.Get() == &world) return;
  joined = &world;
  frames = world.onAnimation.Connect([] { StepAll(AnimatorRate::Frame); });
  steps = world.onSimulation.Connect([] { StepAll(AnimatorRate::Physics); });
}

} // namespace

// Life

void Animator::OnObjectEnabled() {
  running.push_back(this);
  JoinWorld();
  Start();
}

void Animator::OnObjectDisabled() {
  // The layers are left as they are; Start throws them away when the object is enabled again.
  std::erase(running, this);
}

void Animator::Start() {
  // The layers point into the state machine that `states_` refers to, so they go before it is
  // exchanged.
  layers_.clear();
  states_ = controller_ ? controller_->States() : nullptr;
  if (!states_) return;
  parameters_.Reset(*states_);
  for (const AnimatorLayer& layer : states_->layers) {
    // `layers_` is empty only while the first layer is made, which marks that one as the lowest.
    layers_.push_back(std::make_unique<Layer>(layer, layers_.empty()));
  }
  Rebind();
}

void Animator::SetController(AnimatorController* controller) {
  controller_ = controller;
  // An animator that isn't running only keeps the controller; OnObjectEnabled starts it later.
  if (IsRunning()) Start();
}

void Animator::Rebind() {
  puppet_.Bind(Object());
  // Kept poses belong to the binding before, so the layers drop them and fill them anew in the
  // next step.
  for (const auto& layer : layers_) layer->ForgetPoses();
}

const std::vector<std::unique_ptr<MotionLayer>>& Animator::Layers() const {
  // Callers get a reference, so the empty list has to outlive the call. Once the controller is
  // gone, Evaluate sees no layers and returns before it uses `controller_`.
  static const std::vector<std::unique_ptr<Layer>> none;
  return states_ && controller_ ? layers_ : none;
}

MotionLayer* Animator::LayerAt(int layer) const {
  return layer >= 0 && layer < LayerCount() ? Layers()[size_t(layer)].get() : nullptr;
}

// States

std::string_view Animator::LayerName(int layer) const {
  const Layer* found = LayerAt(layer);
  return found ? std::string_view(found->Name()) : std::string_view();
}

void Animator::SetLayerWeight(int layer, float weight) {
  if (Layer* found = layer > 0 ? LayerAt(layer) : nullptr) found->weight = weight;
}

bool Animator::HasState(MotionName state, int layer) const {
  const Layer* found = LayerAt(layer);
  return found && found->HasState(state);
}

bool Animator::CrossFade(MotionName state, float fadeSeconds, int layer, float startSeconds) {
  Layer* found = LayerAt(layer);
  // The start in seconds takes the place of the last argument, which counts in runs. With a clip
  // of 2 seconds, a start of 0.5 here is the same spot as 0.25 in Play.
  return found && found->Wish(state, fadeSeconds, startSeconds, 0);
}

bool Animator::Play(MotionName state, int layer, float startTime) {
  Layer* found = LayerAt(layer);
  return found && found->Wish(state, 0, std::nullopt, startTime);
}

StateMoment Animator::Current(int layer) const {
  const Layer* found = LayerAt(layer);
  return found ? found->Current() : StateMoment();
}

StateMoment Animator::Next(int layer) const {
  const Layer* found = LayerAt(layer);
  return found ? found->Next() : StateMoment();
}

bool Animator::IsFading(int layer) const {
  const Layer* found = LayerAt(layer);
  return found && found->IsFading();
}

float Animator::FadeShare(int layer) const {
  const Layer* found = LayerAt(layer);
  return found ? found->FadeShare() : 0;
}

AnimationClip* Animator::CurrentClip(int layer) const {
  const Layer* found = LayerAt(layer);
  // Asks the controller, so an override's replacement comes back and not the clip that the state
  // names. A layer is only found while there is a controller.
  return found && found->CurrentState() ? controller_->Played(found->CurrentState()->clip.Get()) : nullptr;
}

float Animator::GetFloat(MotionName name) {
  const MotionParameters::Parameter* parameter = parameters_.Find(name);
  return parameter ? parameter->value : 0;
}

void Animator::SetFloat(MotionName name, float value) {
  // Every kind is kept as a float, so whole numbers are exact only up to 16777216.
  if (MotionParameters::Parameter* parameter = parameters_.Find(name)) parameter->value = value;
}

// A step

float Animator::StepSeconds() const {
  return SecondsOf(rate);
}

void Animator::Evaluate(float seconds) {
  if (Layers().empty()) return;
  RunningGuard guard; // whoever is told may end it
  // `speed` stretches the fades as well as the clips: at speed 2, a step of 0.02 seconds counts as
  // 0.04 for both.
  for (const auto& layer : layers_) layer->Step({*controller_, parameters_}, seconds * speed);
  // Has to come before the new pose is written; afterwards it would overwrite what the clips have
  // just set on those bones.
  PutBackLook();
  WritePose();
  FindDeltas();
  // Copied before anyone is told, because a behaviour may call Evaluate or SetController, and both
  // change what the layers last played.
  std::vector<Layer::Played> played;
  for (const auto& layer : layers_) {
    for (const Layer::Played& part : layer->LastPlayed()) {
      // Weight plays no part here: a clip that is just fading in with a share of 0 still tells its
      // events.
      if (part.clip && !part.clip->events.empty()) played.push_back(part);
    }
  }
  TellStates();
  TellEvents(played);
  // An Evaluate called out of OnRootMotion or OnIKPass poses and tells but stops here; otherwise
  // the handlers would be called within themselves without end.
  if (isSolving_ || IsRetired()) return; // asked for by one who is just being told
  ScopedValue solving(isSolving_, true);
  MoveRoot();
  SolveGoals();
}

void Animator::WritePose() {
  MotionContext context{*controller_, parameters_};
  // Points at the lowest layer's own pose, and nothing is copied as long as no upper layer has
  // weight.
  const Pose* shown = &layers_.front()->Take(context, puppet_, layers_.size() == 1);
  for (size_t i = 1; i < layers_.size(); i++) {
    // Taken even at weight 0, so that the layer's fade and kept poses are up to date when its
    // weight rises.
    const Pose& upper = layers_[i]->Take(context, puppet_, false);
    if (layers_[i]->weight <= 0) continue;
    // The first layer that covers something moves the result into `pose_`. Covering the lowest
    // layer's own pose would spoil it, since that layer starts its next fade from it.
    if (shown != &pose_) pose_ = *std::exchange(shown, &pose_);
    puppet_.Fit(pose_);
    pose_.Cover(upper, layers_[i]->weight);
  }
  puppet_.Write(*shown);
  for (const Puppet::Free& free : puppet_.FreeNumbers()) {
    // A number that no clip has set leaves its parameter alone.
    if (free.number >= shown->numbers.size() || shown->numbers[free.number].weight == 0) continue;
    // Clips can drive parameters in this way. The layers have made their step already, so
    // conditions see the value in the next one.
    SetFloat(free.nameHash, shown->numbers[free.number].value);
  }
}

void Animator::FindDeltas() {
  Vector3 way;
  Quaternion turn;
  // Only the lowest layer moves the object. Its parts count by their share: in a fade at one half,
  // ways of 1 and 3 give 0.5 + 1.5 = 2.
  for (const Layer::Played& played : layers_.front()->LastPlayed()) {
    const AnimationClip* clip = played.clip.Get();
    if (!clip || !clip->OwnTrack()) continue;
    OwnMotion motion = OwnMotion::Between(*clip, played.from, played.to);
    if (played.isMirrored) motion = motion.Mirrored();
    way += motion.way * played.weight;
    turn = turn * Slerp(Quaternion(), motion.turn, played.weight);
  }
  // The way is summed up in the object's own space; scale and rotation bring it into the world.
  // The turn stays relative to the object, as MoveRoot needs it.
  deltaPosition_ = way == Vector3(0) ? way : Object().Rotation() * (way * Object().LossyScale());
  deltaRotation_ = turn;
}

void Animator::TellStates() {
  // Gathered from all layers first: a behaviour may restart the animator, which destroys the
  // layers. Behaviours that went with them are skipped below.
  std::vector<std::pair<int, Layer::Notice>> all;
  for (int i = 0; i < int(layers_.size()); i++) {
    for (Layer::Notice& notice : layers_[size_t(i)]->TakeNotices()) all.emplace_back(i, std::move(notice));
  }
  for (const auto& [layer, notice] : all) {
    for (const Ref<StateBehaviour>& behaviour : notice.behaviours) {
      if (!behaviour) continue;
      try {
        switch (notice.news) {
          case Layer::News::Entered:
            behaviour->OnStateEntered(*this, notice.moment, layer);
            break;
          case Layer::News::Updated:
            behaviour->OnStateUpdated(*this, notice.moment, layer);
            break;
          case Layer::News::Left:
            behaviour->OnStateLeft(*this, notice.moment, layer);
            break;
        }
      } catch (...) {
        ReportFailure("StateBehaviour");
      }
    }
  }
}

void Animator::TellEvents(const std::vector<Layer::Played>& played) {
  for (const Layer::Played& part : played) {
    if (part.clip) TellClipEvents(Object(), *part.clip, part.from, part.to, part.isFirst);
  }
}

void Animator::MoveRoot() {
  std::vector<Ref<IRootMotionHandler>> handlers;
  // Handlers are asked even when `appliesRootMotion` is off, and a single one is enough to keep
  // the animator from moving the object itself, whatever the handler does.
  for (auto* handler : Object().GetAll<IRootMotionHandler>()) handlers.push_back(handler);
  for (const auto& handler : handlers) {
    if (handler) handler->OnRootMotion(*this);
  }
  if (!handlers.empty() || !appliesRootMotion) return;
  if (deltaPosition_ != Vector3(0)) Object().SetPosition(Object().Position() + deltaPosition_);
  // The turn stands on the right because it is meant in the object's own space. Normalizing keeps
  // rounding from adding up over many steps.
  if (deltaRotation_ != Quaternion()) Object().SetLocalRotation(normalize(Object().LocalRotation() * deltaRotation_));
}

void Animator::SolveGoals() {
  // Goals go back to weight 0 before the handlers are asked, so one that nobody sets this time has
  // no effect.
  leftHand_ = rightHand_ = {};
  look_ = {};
  std::vector<Ref<IIkHandler>> handlers;
  for (auto* handler : Object().GetAll<IIkHandler>()) handlers.push_back(handler);
  for (const auto& handler : handlers) {
    if (handler) handler->OnIKPass(*this);
  }
  if (handlers.empty()) return;
  // Looking may turn the spine and carry the shoulders along, so the arms are solved after it.
  LookAtGoal();
  Reach(body.leftArm, leftHand_);
  Reach(body.rightArm, rightHand_);
}

void Animator::LookAtGoal() {
  for (const auto& bone : {body.spine, body.head, body.leftEye, body.rightEye}) {
    // Noted before LookAt turns them, and even if it turns nothing; PutBackLook brings them back
    // at the next step.
    if (bone) turnedByLook_.emplace_back(bone, bone->LocalRotation());
  }
  LookAt(body, Object(), look_);
}

// Clips needn't move all of them, eyes least of all: they would turn further each time.
void Animator::PutBackLook() {
  for (const auto& [bone, rotation] : turnedByLook_) {
    if (bone) bone->SetLocalRotation(rotation);
  }
  turnedByLook_.clear();
}

} // namespace engine
