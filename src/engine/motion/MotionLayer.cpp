/*
 * Runs the states of one layer and poses them. Step moves the current state on, and during a fade
 * the next one too, then begins a wished state or follows a transition; on the way it notes which
 * stretches of clips were played and what behaviours are to be told. Take turns the outcome into a
 * pose and relies on the Step before it, since it needs the states that ended there. Times of
 * states count in runs of their clip and go on past 1 in loops.
 */
#include "engine/motion/MotionLayer.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/base/Log.h"
#include "engine/math/Scalars.h"

namespace engine {
namespace {

bool IsMirrored(const MotionContext& context, const AnimatorState& state) {
  const auto* mirrors = state.mirroredBy.empty() ? nullptr : context.parameters.Find(state.mirroredBy);
  // The two cancel each other: a state that is mirrored already plays unmirrored while the
  // parameter is set.
  return state.isMirrored != (mirrors && mirrors->value != 0);
}

} // namespace

// Parameters

void MotionParameters::Reset(const StateMachine& states) {
  parameters_.clear();
  for (const AnimatorParameter& parameter : states.parameters) {
    parameters_.push_back({MotionHash(parameter.name), parameter.kind, parameter.value});
  }
}

MotionParameters::Parameter* MotionParameters::Find(MotionName name) {
  auto found = std::ranges::find(parameters_, name.hash, &Parameter::nameHash);
  return found == parameters_.end() ? nullptr : &*found;
}

bool MotionParameters::Hold(const std::vector<AnimatorCondition>& conditions) {
  // No conditions at all hold. A parameter that isn't there counts as 0, so IsNotSet holds for it
  // and IsAbove 0 doesn't.
  return std::ranges::all_of(conditions, [this](const AnimatorCondition& condition) {
    const Parameter* parameter = Find(condition.parameter);
    float value = parameter ? parameter->value : 0;
    switch (condition.test) {
      case ParameterTest::IsSet:
        return value != 0;
      case ParameterTest::IsNotSet:
        return value == 0;
      case ParameterTest::Equals:
        return value == condition.value;
      case ParameterTest::Differs:
        return value != condition.value;
      case ParameterTest::IsAbove:
        return value > condition.value;
      case ParameterTest::IsBelow:
        return value < condition.value;
    }
    return false;
  });
}

void MotionParameters::UseUp(const std::vector<AnimatorCondition>& conditions) {
  for (const AnimatorCondition& condition : conditions) {
    Parameter* parameter = Find(condition.parameter);
    // Only triggers are used up, and only by the transition that is taken; until then they stay
    // set from step to step.
    if (parameter && parameter->kind == ParameterKind::Trigger) parameter->value = 0;
  }
}

// States

MotionLayer::MotionLayer(const AnimatorLayer& layer, bool isLowest)
    : weight(isLowest ? 1 : layer.weight), layer_(layer), isLowest_(isLowest) {
  // Entries are made only here: the current, next and wished states point at them, so the list
  // mustn't change later.
  for (const AnimatorState& state : layer.states) {
    Entry& entry = entries_.emplace_back(
        Entry{&state, MotionHash(state.name), MotionHash(layer.name + '.' + state.name), MotionHash(state.tag), {}});
    for (const std::string& name : state.behaviours) {
      if (auto behaviour = StateBehaviour::Create(name)) {
        entry.behaviours.push_back(std::move(behaviour));
      } else {
        LogError("motion", "the state '" + state.name + "' wants a behaviour '" + name + "', which there isn't");
      }
    }
  }
  // A layer without states keeps a null entry; Step and Take both check for it.
  if (!entries_.empty()) current_.entry = &entries_.front();
}

const MotionLayer::Entry* MotionLayer::Find(MotionName state) const {
  // 0 stands for the empty name and would otherwise find a state that has none.
  if (state.hash == 0) return nullptr;
  auto found = std::ranges::find_if(
      entries_, [&](const Entry& entry) { return entry.nameHash == state.hash || entry.pathHash == state.hash; });
  return found == entries_.end() ? nullptr : &*found;
}

bool MotionLayer::Wish(MotionName state, float fadeSeconds, std::optional<float> startSeconds, float startTime) {
  auto* entry = const_cast<Entry*>(Find(state));
  // Only noted until the next Step. A later wish replaces an earlier one, but one for an unknown
  // state leaves it standing.
  if (entry) wished_ = {entry, fadeSeconds, startSeconds, startTime};
  return entry != nullptr;
}

StateMoment MotionLayer::MomentOf(const Playing& playing) const {
  if (!playing.entry) return {};
  float speed = playing.entry->state->speed;
  // As long as one run really takes: 3 seconds at speed 2 are 1.5, and at speed 0 it never ends.
  float length = speed == 0 ? std::numeric_limits<float>::infinity() : playing.length / std::abs(speed);
  return {playing.entry->nameHash, playing.entry->pathHash, playing.entry->tagHash, length, speed,
          playing.loops,           float(playing.time)};
}

float MotionLayer::FadeShare() const {
  // A fade of no length counts as done, which also avoids dividing by 0.
  return !next_ ? 0 : fade_ > 0 ? Clamp01(fadeTime_ / fade_) : 1;
}

void MotionLayer::Tell(News news, const Playing& playing) {
  if (playing.entry->behaviours.empty()) return;
  // The moment is taken now, while telling comes later; by then the state may have moved on.
  Notice& notice = notices_.emplace_back(Notice{news, MomentOf(playing), {}});
  for (const auto& behaviour : playing.entry->behaviours) notice.behaviours.push_back(behaviour.get());
}

// The clip may have been replaced since the last step.
void MotionLayer::Measure(const MotionContext& context, Playing& playing) const {
  const AnimationClip* clip = context.controller.Played(playing.entry->state->clip.Get());
  // Without a usable clip, one run lasts a second, so divisions work and exit times can still be
  // reached.
  playing.length = clip && clip->length > 0 ? clip->length : 1;
  playing.loops = clip && clip->loops;
}

void MotionLayer::Record(const MotionContext& context, const Playing& playing, double from, float share, bool isFirst) {
  const AnimatorState& state = *playing.entry->state;
  played_.push_back({.clip = context.controller.Played(state.clip.Get()),
                     .from = float(from * playing.length),
                     .to = float(playing.time * playing.length),
                     .weight = share,
                     .isMirrored = IsMirrored(context, state),
                     .isFirst = isFirst});
  Tell(isFirst ? News::Entered : News::Updated, playing);
}

void MotionLayer::Advance(const MotionContext& context, Playing& playing, float seconds, float share) {
  Measure(context, playing);
  double before = playing.time;
  bool isFirst = std::exchange(playing.isNew, false);
  // A new state is shown at its start before it moves. After that, 0.1 seconds at speed 2 in a
  // clip of 4 add 0.05 runs.
  if (!isFirst) playing.time += double(seconds) * playing.entry->state->speed / playing.length;
  Record(context, playing, before, share, isFirst);
}

// The next state has been going on for `fadeTime` seconds already.
void MotionLayer::Begin(const MotionContext& context, Playing next, float fade, float fadeTime) {
  bool isImmediate = fade <= fadeTime;
  // A fade that is cut short can't start from a single state. Take then fades from the mixed pose
  // as it last stood.
  isInterrupted_ = next_.has_value();
  if (next_) Tell(News::Left, *next_);
  next_.reset();
  // A state that was never stepped has told no Entered, so it tells no Left either.
  if (isImmediate && !current_.isNew) Tell(News::Left, current_);

  Measure(context, next);
  double start = next.time;
  // Catches up on the part of the step that lay behind the exit of the state before.
  next.time += double(fadeTime) * next.entry->state->speed / next.length;
  next.isNew = false;
  Record(context, next, start, isImmediate ? 1 : 0, true);
  if (isImmediate) {
    // Take still needs its last pose for whatever the new clip doesn't move.
    ended_.push_back(current_);
    current_ = next;
    return;
  }
  next_ = next;
  fade_ = fade;
  fadeTime_ = fadeTime;
  fadeBegins_ = true;
}

void MotionLayer::FinishFade() {
  Tell(News::Left, current_);
  // After an interruption, the fade came from a kept pose and not from this state, so its end must
  // not show.
  if (!isInterrupted_) ended_.push_back(current_);
  current_ = *next_;
  next_.reset();
}

void MotionLayer::Step(const MotionContext& context, float seconds) {
  played_.clear();
  ended_.clear();
  if (!current_.entry) return;
  std::optional<Wished> wished = std::exchange(wished_, std::nullopt);
  // Play before the first step replaces the first state without a trace: it isn't recorded and its
  // behaviours hear nothing.
  bool isSkipped = wished && wished->fade <= 0 && current_.isNew; // nobody saw the first state
  double before = current_.time;
  // Both shares are read before `fadeTime_` grows, so they add up to 1.
  if (!isSkipped) Advance(context, current_, seconds, 1 - FadeShare());
  if (next_) {
    double nextBefore = next_->time;
    Advance(context, *next_, seconds, FadeShare());
    fadeTime_ += seconds;
    if (fadeTime_ >= fade_) {
      FinishFade();
      // The state that faded in is the current one now, so FollowWays has to measure from its time
      // and not from that of the one that left.
      before = nextBefore;
    }
  }
  // A wish goes before the transitions and may cut a fade short; transitions wait until no fade is
  // under way.
  if (wished) {
    Playing next{.entry = wished->entry, .time = wished->startTime};
    Measure(context, next);
    // From seconds to runs: 0.5 seconds into a clip of 2 is 0.25.
    if (wished->startSeconds) next.time = *wished->startSeconds / next.length;
    Begin(context, next, wished->fade, 0);
  } else if (!next_) {
    FollowWays(context, before);
  }
}

void MotionLayer::FollowWays(const MotionContext& context, double timeBefore) {
  for (const AnimatorTransition& way : current_.entry->state->transitions) {
    double exit = way.exitTime;
    if (current_.loops && exit >= 0 && exit <= 1) {
      // An exit of 0.5 at time 2.7 becomes 0.5 + floor(2.2) = 2.5. It counts if the step began at
      // 2.4, but not if it began at 2.6. Exits above 1 aren't repeated: they are open from that
      // time on.
      exit += std::floor(current_.time - exit); // the last one that was passed
      if (exit <= timeBefore) continue;
    }
    if (exit >= 0 && current_.time < exit) continue;
    if (!context.parameters.Hold(way.conditions)) continue;
    auto* entry = const_cast<Entry*>(Find(way.to));
    if (!entry) continue;

    // Comes before the return below, so triggers are used up even when the state simply goes on.
    context.parameters.UseUp(way.conditions);
    if (entry == current_.entry && current_.loops && way.exitTime == 1) return; // it goes on there by itself
    // What is left of this step belongs to the next state.
    float speed = std::abs(current_.entry->state->speed), left = 0;
    // Time 2.7 with the exit at 2.5, in a clip of 2 seconds at speed 1, leaves 0.4 seconds. If the
    // exit was passed in an earlier step and the conditions only hold now, nothing is left over.
    if (exit > timeBefore && speed > 0) left = float((current_.time - exit) * current_.length / speed);
    // When the fade fits into what is left, the old state ends exactly at its exit. Its last
    // stretch is cut there too, from 5.4 to 5 seconds in the same example, so events and root
    // motion behind the exit don't count.
    if (way.fade <= left && exit > timeBefore) {
      current_.time = exit;
      played_.back().to = float(exit * current_.length);
    }
    Begin(context, {.entry = entry}, way.fade, left);
    return;
  }
}

// Poses

void MotionLayer::Sample(const MotionContext& context, const Playing& playing, Puppet& puppet, Pose& pose) const {
  const AnimatorState& state = *playing.entry->state;
  const AnimationClip* clip = context.controller.Played(state.clip.Get());
  // A state without a clip adds nothing, so what is in the pose already stays.
  if (clip) puppet.Sample(*clip, float(playing.time * playing.length), IsMirrored(context, state), pose);
}

void MotionLayer::ForgetPoses() {
  pose_ = start_ = to_ = {};
  // A fade under way has lost its starting pose, so Take has to make a new one.
  fadeBegins_ = next_.has_value();
}

const Pose& MotionLayer::Take(const MotionContext& context, Puppet& puppet, bool isAlone) {
  // The short way needs one layer and one unmirrored state, with nothing that ended in this step,
  // since there is then nothing to mix or cover.
  if (isAlone && current_.entry && !next_ && ended_.empty() && !IsMirrored(context, *current_.entry->state)) {
    pose_.joints.clear();
    pose_.Clear();
    const AnimationClip* clip = context.controller.Played(current_.entry->state->clip.Get());
    if (clip) puppet.Show(*clip, float(current_.time * current_.length), pose_);
    return pose_;
  }
  puppet.Fit(pose_);
  if (!current_.entry) return pose_;
  if (!next_) {
    pose_.Clear();
    for (const Playing& ended : ended_) {
      // States that ended in this step go in first, and the current one over them, so parts that
      // only the old clip moved come to rest at its end. Upper layers leave such parts to the
      // layers below.
      if (isLowest_ && !ended.isNew) Sample(context, ended, puppet, pose_);
    }
    Sample(context, current_, puppet, pose_);
    return pose_;
  }
  if (std::exchange(fadeBegins_, false)) {
    start_ = pose_;
    // Where nothing was posed so far, the lowest layer fades from what is there.
    const AnimatorState& next = *next_->entry->state;
    const AnimationClip* clip = context.controller.Played(next.clip.Get());
    if (clip && isLowest_) puppet.FillFor(*clip, IsMirrored(context, next), start_);
  }
  // A state that fades out normally keeps moving and is sampled again each time; after an
  // interruption `start_` stays as it was.
  if (!isInterrupted_) Sample(context, current_, puppet, start_);
  puppet.Fit(to_);
  to_.Clear();
  Sample(context, *next_, puppet, to_);
  for (Pose* pose : {&start_, &to_, &pose_}) puppet.Fit(*pose);
  // 0.1 seconds into a fade of 0.4 the share is 0.25, so the pose is still three quarters the old
  // one.
  Pose::Mix(start_, to_, FadeShare(), pose_);
  return pose_;
}

} // namespace engine
