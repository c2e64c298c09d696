/*
 * Follows layers of an animator and fires the events of AnimEventData at their times in the
 * motion. At each step a layer's state is compared with the one it follows: ChangeState ends the
 * old one and begins the new, then ProgressState fires what has come due since the last look.
 * Steps come from hooks in the state machine where there are some, else from OnUpdate. Handling an
 * event may change the motion or clear the processor, so layers are shared objects and a false
 * result stops the work at once.
 */
#include "core/events/AnimEventProcessor.h"

#include <algorithm>
#include <cmath>

#include "core/text/Hash.h"
#include "engine/base/Hold.h"

namespace {

// For the passes at the very start and end, which ignore the run that an event asks for.
constexpr int anyLoop = -1;

const engine::StateBehaviourClass<AnimEventStateHook> hookClass("AnimEventStateHook");

// The whole 1.0 is still the end of the first run.
int LoopOf(double time) {
  const double loop = std::floor(time);
  // 0 and 1.0 give run 0, while 1.25 and 2.0 give run 1.
  return static_cast<int>(loop == time && time > 0 ? loop - 1 : loop);
}

} // namespace

struct AnimEventProcessor::LayerInfo : ReflexiveCalls {
  // Events of the state, as far as they have fired.
  struct EventParam {
    engine::Ref<AnimEventData> baseAnimEventData;
    // Points into a vector of baseAnimEventData, so it is good only while that data lives and its
    // vectors stay unchanged.
    const AnimEventData::AnimInfo* animInfo;
    size_t eventIndex = 0; // of the next one
  };

  int layerIndex = 0;
  int32_t layerHash = 0;
  int32_t stateHash = 0; // of the state that it follows
  bool hasBegun = false; // its first events may have fired
  std::vector<EventParam> eventParams;

  // The last change: the animator may not have made it yet.
  bool chengeMotionFlag = false;
  // Where the animator stood at the change; UpdateLayer waits until it has left this moment.
  engine::StateMoment changeMotionState;
  int32_t changingStateHash = 0; // when it came by code

  // Emptied at each change; a nameHash of 0 then tells that the new state hasn't been looked at
  // yet.
  engine::StateMoment beforeAnimatorState; // as it was last looked at
  // Keeps FinishState from progressing the state a second time when one of its own events changes
  // the motion.
  bool isProgressing = false;              // it is just being looked at
  // Events are then used up without being fired. A change by code lifts this, one that the
  // animator makes itself doesn't.
  bool disableToNextChange = false;
};

AnimEventProcessor::AnimEventProcessor() = default;
AnimEventProcessor::~AnimEventProcessor() = default;

// Life

void AnimEventProcessor::Initialize(IProceduralEventProcessor* newOwner, AnimEventData* data,
                                    engine::Animator* newAnimator, std::span<const int> eventLayers) {
  Initialize(newOwner, std::span(&data, 1), newAnimator, eventLayers);
}

void AnimEventProcessor::Initialize(IProceduralEventProcessor* newOwner, std::span<AnimEventData* const> datas,
                                    engine::Animator* newAnimator, std::span<const int> eventLayers,
                                    bool isSingleEventMode) {
  Clear();
  for (AnimEventData* data : datas) {
    if (!data) continue;
    // Computes the hashes that CollectEvents compares.
    data->Initialize();
    animEventDataList.Add(data);
  }
  owner = newOwner;
  animator = newAnimator;
  singleEventMode = isSingleEventMode;
  // Without an animator no layer is followed, but GetObject still works.
  if (!newAnimator) return;
  if (eventLayers.empty()) AddLayer(0);
  for (const int layerIndex : eventLayers) AddLayer(layerIndex);
  AttachHooks();
}

void AnimEventProcessor::AddLayer(int layerIndex) {
  auto layer = std::make_shared<LayerInfo>();
  layer->layerIndex = layerIndex;
  // Layer 0 gets the base hash whatever its real name is, so events named without a layer find it.
  // Other layers need their name from the controller and are left out when it has no such layer.
  if (layerIndex == 0) {
    layer->layerHash = AnimEventData::baseLayerHash();
  } else {
    const engine::AnimatorController* controller = animator->Controller();
    const engine::StateMachine* states = controller ? controller->States() : nullptr;
    if (!states || layerIndex < 0 || static_cast<size_t>(layerIndex) >= states->layers.size()) return;
    layer->layerHash = Hash::GetHashCode(states->layers[layerIndex].name);
  }
  layerInfos_.push_back(std::move(layer));
}

void AnimEventProcessor::Clear() {
  // Calls may still be running when an event leads here, so they are suspended before the layers
  // go.
  SuspendReflexive();
  for (const auto& layer : layerInfos_) layer->SuspendReflexive();
  layerInfos_.clear();
  animEventDataList.Clear();
  owner = nullptr;
  animator = nullptr;
  hook_ = nullptr;
  isExistStateMachine_ = false;
}

// The animator makes its behaviours anew whenever it begins anew.
void AnimEventProcessor::AttachHooks() {
  const engine::Animator* follower = animator.Get();
  const auto hooks = follower ? follower->Behaviours<AnimEventStateHook>() : std::vector<AnimEventStateHook*>();
  for (AnimEventStateHook* hook : hooks) hook->animEventProcessor = this;
  isExistStateMachine_ = !hooks.empty();
  // One hook is enough to notice in OnUpdate that the behaviours have been replaced.
  hook_ = hooks.empty() ? nullptr : hooks.front();
}

engine::Object* AnimEventProcessor::GetObject(std::string_view name) const {
  // The first data that knows the name wins, whereas CollectEvents begins with the last.
  for (const auto& data : animEventDataList) {
    engine::Object* found = data ? data->GetObject(name) : nullptr;
    if (found) return found;
  }
  return nullptr;
}

// Steps

void AnimEventProcessor::OnUpdate() {
  if (isExistStateMachine_ && !hook_) AttachHooks();
  // Asked again because AttachHooks may have found none; polling then takes over in this same
  // step.
  if (!isExistStateMachine_) OnUpdateEvent();
}

void AnimEventStateHook::OnStateEntered(engine::Animator&, const engine::StateMoment&, int) {
  if (AnimEventProcessor* processor = animEventProcessor.Get()) processor->OnUpdateStateMachine();
}

void AnimEventStateHook::OnStateUpdated(engine::Animator& animator, const engine::StateMoment& moment, int layer) {
  OnStateEntered(animator, moment, layer);
}

void AnimEventProcessor::OnUpdateEvent() {
  if (!owner || !animator) return;
  const engine::RunningGuard running; // the owner may end it
  for (size_t i = 0; i < layerInfos_.size(); i++) {
    // Holds the layer while it is at work, as an event may empty layerInfos_; the loop reads the
    // size afresh for the same reason.
    const std::shared_ptr<LayerInfo> layer = layerInfos_[i];
    if (!Call([&] { UpdateLayer(*layer); })) return;
  }
}

void AnimEventProcessor::UpdateLayer(LayerInfo& layer) {
  const engine::StateMoment current = animator->Current(layer.layerIndex);
  const engine::StateMoment next = animator->Next(layer.layerIndex);
  const bool isFading = animator->IsFading(layer.layerIndex);
  // While the target of a fade has the same path and time as the current state, the two can't be
  // told apart.
  if (isFading && next.pathHash == current.pathHash && next.time == current.time) return;
  if (layer.chengeMotionFlag) {
    const engine::StateMoment& then = layer.changeMotionState;
    // The animator hasn't moved since the change. Going on would take the old state for a new one
    // and undo a change made by code.
    if (current.pathHash == then.pathHash && current.time == then.time) return;
    layer.chengeMotionFlag = false;
    layer.changingStateHash = 0;
  }
  // During a fade the target already counts as the state to follow.
  const engine::StateMoment& state = isFading ? next : current;
  if (state.nameHash != layer.stateHash && !ChangeState(layer, state.nameHash, false, 0)) return;
  ProgressState(layer, state, 0);
}

// Changes

void AnimEventProcessor::ChangeMotion(engine::MotionName state, float transitionDuration, int layerIndex,
                                      float fixedTime) {
  if (!animator) return;
  // The animator is told first, as ChangeState records where it stands after the request.
  animator->CrossFade(state, transitionDuration, layerIndex, fixedTime);
  OnChangeMotion(state, layerIndex, fixedTime);
}

void AnimEventProcessor::OnChangeMotion(engine::MotionName state, int layerIndex, float fixedTime) {
  const engine::RunningGuard running;
  const auto found = std::ranges::find(layerInfos_, layerIndex, [](const auto& layer) { return layer->layerIndex; });
  if (!animator || found == layerInfos_.end()) return;
  const std::shared_ptr<LayerInfo> layer = *found;
  ChangeState(*layer, state.hash, true, fixedTime);
}

// Gives 0 once the animator has moved on after the change, and also when the change didn't come by
// code.
int32_t AnimEventProcessor::GetChangingStateHash(int layerIndex) const {
  const auto found = std::ranges::find(layerInfos_, layerIndex, [](const auto& layer) { return layer->layerIndex; });
  return found == layerInfos_.end() ? 0 : (*found)->changingStateHash;
}

void AnimEventProcessor::SetDisabled(int layerIndex, bool isDisabled) {
  for (const auto& layer : layerInfos_) {
    // A negative index means all layers.
    if (layerIndex < 0 || layer->layerIndex == layerIndex) layer->disableToNextChange = isDisabled;
  }
}

void AnimEventProcessor::ExecuteEndEvent(int layerIndex, bool isDisableToNextChange) {
  const engine::RunningGuard running;
  for (size_t i = 0; i < layerInfos_.size(); i++) {
    const std::shared_ptr<LayerInfo> layer = layerInfos_[i];
    if (!layer->hasBegun || (layerIndex >= 0 && layer->layerIndex != layerIndex)) continue;
    layer->SuspendReflexive();
    // FinishState uses up all events that are left. A looping motion takes them up again in its
    // next run, unless the layer is disabled here.
    if (FinishState(*layer) && isDisableToNextChange) layer->disableToNextChange = true;
  }
}

// False means that an event or the callback broke the change off; the caller must then leave the
// layer alone, since it may already follow another state.
bool AnimEventProcessor::ChangeState(LayerInfo& layer, int32_t stateHash, bool isByCode, float fixedTime) {
  layer.SuspendReflexive();
  if (!FinishState(layer)) return false;

  layer.stateHash = stateHash;
  // Stays false until the callback is done: a further change made there must not fire end events
  // of a state that never began.
  layer.hasBegun = false;
  layer.eventParams.clear();
  layer.beforeAnimatorState = {};
  layer.changingStateHash = isByCode ? stateHash : 0;
  layer.changeMotionState = animator ? animator->Current(layer.layerIndex) : engine::StateMoment();
  layer.chengeMotionFlag = true;
  if (isByCode) layer.disableToNextChange = false;
  CollectEvents(layer);
  if (!layer.Call([&] { onChangeMotionCallback(stateHash, layer.layerIndex); })) return false;

  layer.hasBegun = true;
  if (!ExecuteEvents(layer, AnimEventData::firstFrameTime, anyLoop)) return false;
  if (!isByCode || fixedTime <= 0) return ExecuteEvents(layer, 0, 0);
  // A motion that begins later passes over the earlier events without firing them: with events at
  // 0.2, 0.5 and 0.9 and a fixedTime of 0.5, the next one is that at 0.5.
  for (LayerInfo::EventParam& events : layer.eventParams) {
    const auto& infos = events.animInfo->eventInfos;
    while (events.eventIndex < infos.size() && infos[events.eventIndex].time < fixedTime) events.eventIndex++;
  }
  return true;
}

// The animator has gone on since it was last looked at: what the motion did in its last step still counts.
bool AnimEventProcessor::FinishState(LayerInfo& layer) {
  if (!layer.hasBegun) return true;
  const engine::StateMoment last = layer.beforeAnimatorState;
  // Moves the last seen moment on by one step, to fire what lay in between before the end events.
  if (!layer.isProgressing && animator && !ProgressState(layer, last, animator->StepSeconds())) return false;
  return ExecuteEvents(layer, AnimEventData::lastFrameTime, anyLoop);
}

bool AnimEventProcessor::ProgressState(LayerInfo& layer, const engine::StateMoment& state, float addedSeconds) {
  // True here means that there is nothing to do, not that something fired.
  if (!animator || layer.eventParams.empty() || state.nameHash != layer.stateHash) return true;
  // State times count whole runs while events count seconds: a state.length of 0.5 at speed 2
  // makes 1 second of motion.
  const float length = state.length * std::abs(state.speed); // of the motion as its events count it
  if (!std::isfinite(length) || length <= 0 || animator->speed <= 0) return true;
  const engine::ScopedValue progressing(layer.isProgressing, true);

  double time = state.time;
  // At animator speed 1, a step of 0.02 seconds in a state of length 0.5 adds 0.04 runs. The check
  // above has ruled out a length of 0.
  if (addedSeconds > 0) time += double(animator->speed) * addedSeconds / state.length;
  const engine::StateMoment last = std::exchange(layer.beforeAnimatorState, state);
  // The motion has jumped back: nothing fires, and the next look counts from the new moment.
  if (time < last.time) return true;
  int loop = LoopOf(time);
  int loopBefore = LoopOf(last.time);
  // First seen at 3.4, a motion would otherwise fire the events of runs 0 to 2 all at once.
  if (last.nameHash == 0 && state.time * state.length > animator->StepSeconds() * animator->speed) {
    loopBefore = loop; // it had played for long before it was followed
  } else if (loop > loopBefore && addedSeconds > 0) {
    // From 0.95 an added 0.1 leads to 1.05; this is cut to 1, the end of run 0.
    loop = loopBefore; // the next run is none of it any more
    time = loop + 1;
  }
  // From 0.9 to 2.3, runs 0 and 1 are played to their end here, and the call below goes on to 0.3
  // of run 2. Without looping the index isn't set back, so events don't repeat.
  for (int passed = loopBefore; passed < loop; passed++) {
    if (!ExecuteEvents(layer, length, passed)) return false;
    if (!state.loops) continue;
    for (LayerInfo::EventParam& events : layer.eventParams) events.eventIndex = 0;
  }
  return ExecuteEvents(layer, static_cast<float>(length * (time - loop)), loop);
}

// Events

// Fires what is due: at firstFrameTime only the events at the start, at lastFrameTime only those at the end, else all
// from the last one on up to that time.
bool AnimEventProcessor::ExecuteEvents(LayerInfo& layer, float time, int loop) {
  for (size_t i = 0; i < layer.eventParams.size(); i++) {
    LayerInfo::EventParam& events = layer.eventParams[i];
    // The events must stand in rising order of time, because the search stops at the first one
    // that isn't due.
    while (events.baseAnimEventData && events.eventIndex < events.animInfo->eventInfos.size()) {
      const ProceduralEventData::EventInfo& event = events.animInfo->eventInfos[events.eventIndex];
      const bool isInPass = time == AnimEventData::lastFrameTime    ? event.time == AnimEventData::lastFrameTime
                            : time == AnimEventData::firstFrameTime ? true
                                                                    : event.time != AnimEventData::firstFrameTime;
      const bool isInLoop = loop == anyLoop || event.loop < 0 || event.loop == loop;
      // Only an event that belongs to this pass and run can hold up those behind it; others are
      // passed over and, in a looping motion, get their turn after the index is set back.
      if (isInPass && isInLoop && event.time > time) break;
      events.eventIndex++; // first, so that an event that ends the motion isn't one of its end again
      if (!isInPass || !isInLoop || layer.disableToNextChange) continue;
      const engine::ScopedValue current(currentAnimEventData, events.baseAnimEventData);
      // After a false, eventParams may have been cleared by a new change, so neither it nor the
      // reference is touched again.
      if (!Fire(event, layer)) return false;
    }
  }
  return true;
}

void AnimEventProcessor::CollectEvents(LayerInfo& layer) const {
  const engine::AnimationClip* clip = ClipOf(layer);
  const int32_t clipHash = clip ? AnimEventData::ClipInfo::GetHashCode(clip->Name()) : 0;
  // Later data come first; in single event mode the last one with a match supplies all the events,
  // those of state and clip alike.
  for (int i = animEventDataList.Count() - 1; i >= 0; i--) {
    const engine::Ref<AnimEventData>& data = animEventDataList.datas[i];
    if (!data) continue;
    const auto ofState = std::ranges::find_if(data->stateInfos, [&](const AnimEventData::StateInfo& info) {
      return info.nameHash == layer.stateHash && info.layerHash == layer.layerHash;
    });
    if (ofState != data->stateInfos.end()) layer.eventParams.push_back({data, &*ofState});
    // Only the name counts for clips: their events fire in whichever layer plays them.
    const auto ofClip = std::ranges::find(data->clipInfos, clipHash, &AnimEventData::ClipInfo::nameHash);
    if (clipHash != 0 && ofClip != data->clipInfos.end()) layer.eventParams.push_back({data, &*ofClip});
    if (singleEventMode && !layer.eventParams.empty()) return;
  }
}

// What the state plays now that the animator's controller may have other clips.
const engine::AnimationClip* AnimEventProcessor::ClipOf(const LayerInfo& layer) const {
  const engine::AnimatorController* controller = animator ? animator->Controller() : nullptr;
  const engine::StateMachine* machine = controller ? controller->States() : nullptr;
  // AddLayer accepts layer 0 without asking the state machine, so the index is checked here.
  if (!machine || static_cast<size_t>(layer.layerIndex) >= machine->layers.size()) return nullptr;
  const auto& states = machine->layers[layer.layerIndex].states;
  const auto state = std::ranges::find(
      states, layer.stateHash, [](const engine::AnimatorState& state) { return engine::MotionHash(state.name); });
  // The controller is asked last, so that the events follow the clip it really plays for this
  // state.
  return state == states.end() ? nullptr : controller->Played(state->clip.Get());
}
