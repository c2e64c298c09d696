#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/motion/AnimatorController.h"
#include "engine/motion/Puppet.h"
#include "engine/motion/StateBehaviour.h"

namespace engine {

// What a state is doing.
struct StateMoment {
  int32_t nameHash = 0; // 0: there is no state
  int32_t pathHash = 0; // of "<layer>.<state>"
  int32_t tagHash = 0;
  float length = 0; // of one run, in seconds at the animator's speed 1; infinite for a state that stands still
  float speed = 1;
  bool loops = false;
  float time = 0; // in runs: 1.5 is in the middle of the second one. Goes on after the end of a clip that doesn't loop
};

// The parameters of an animator.
class MotionParameters {
 public:
  struct Parameter {
    int32_t nameHash;
    ParameterKind kind;
    float value;
  };

  void Reset(const StateMachine& states);
  // Null when there is none of that name.
  Parameter* Find(MotionName name);
  const std::vector<Parameter>& All() const { return parameters_; }

  bool Hold(const std::vector<AnimatorCondition>& conditions);
  // Triggers that opened the way are used up.
  void UseUp(const std::vector<AnimatorCondition>& conditions);

 private:
  std::vector<Parameter> parameters_;
};

// What the layers of an animator share.
struct MotionContext {
  const AnimatorController& controller;
  MotionParameters& parameters;
};

// One layer of an animator: its states and the way from one to the next.
class MotionLayer {
 public:
  enum class News : uint8_t { Entered, Updated, Left };
  struct Notice {
    News news;
    StateMoment moment;
    std::vector<Ref<StateBehaviour>> behaviours;
  };
  // What was played in a step of time.
  struct Played {
    Ref<AnimationClip> clip;
    float from = 0, to = 0; // seconds since the clip's start; a looping one runs on beyond its length
    float weight = 1;
    bool isMirrored = false;
    bool isFirst = false; // it began with this step: what lies at its very start belongs to it
  };

  MotionLayer(const AnimatorLayer& layer, bool isLowest);

  // Fades to a state when the next step of time is made. Of several wishes the last one counts. False when there is no
  // state of that name; "Base Layer.idle" is one too.
  bool Wish(MotionName state, float fadeSeconds, std::optional<float> startSeconds, float startTime);

  // Makes a step of time; a state that a wish or a way begins starts with it. One way is taken in a step at most, so
  // that everybody who looks after each step sees every state.
  void Step(const MotionContext& context, float seconds);
  // Where that leaves the puppet. A layer that is alone may already have placed the joints: they aren't in the pose
  // then.
  const Pose& Take(const MotionContext& context, Puppet& puppet, bool isAlone);
  // The puppet was bound anew: a fade under way begins again from where everything is.
  void ForgetPoses();

  StateMoment Current() const { return MomentOf(current_); }
  StateMoment Next() const { return next_ ? MomentOf(*next_) : StateMoment(); }
  bool IsFading() const { return next_.has_value(); }
  float FadeShare() const;
  const AnimatorState* CurrentState() const { return current_.entry ? current_.entry->state : nullptr; }
  bool HasState(MotionName state) const { return Find(state) != nullptr; }

  const std::string& Name() const { return layer_.name; }
  const std::vector<Played>& LastPlayed() const { return played_; }
  std::vector<Notice> TakeNotices() { return std::exchange(notices_, {}); }
  template <class Use>
  void ForBehaviours(Use use) {
    for (Entry& entry : entries_) {
      for (auto& behaviour : entry.behaviours) use(*behaviour);
    }
  }

  float weight;

 private:
  struct Entry {
    const AnimatorState* state;
    int32_t nameHash, pathHash, tagHash;
    std::vector<std::unique_ptr<StateBehaviour>> behaviours;
  };
  struct Playing {
    Entry* entry = nullptr;
    double time = 0;  // in runs
    float length = 1; // of a run, in seconds
    bool loops = false;
    bool isNew = true; // no step was made since it began
  };
  struct Wished {
    Entry* entry;
    float fade;
    std::optional<float> startSeconds;
    float startTime;
  };

  const Entry* Find(MotionName state) const;
  StateMoment MomentOf(const Playing& playing) const;
  void Tell(News news, const Playing& playing);
  void Measure(const MotionContext& context, Playing& playing) const;
  void Record(const MotionContext& context, const Playing& playing, double from, float share, bool isFirst);
  void Advance(const MotionContext& context, Playing& playing, float seconds, float share);
  void Begin(const MotionContext& context, Playing next, float fade, float fadeTime);
  void FinishFade();
  void FollowWays(const MotionContext& context, double timeBefore);
  void Sample(const MotionContext& context, const Playing& playing, Puppet& puppet, Pose& pose) const;

  const AnimatorLayer& layer_;
  bool isLowest_;
  std::vector<Entry> entries_;
  Playing current_;
  std::optional<Playing> next_;
  std::vector<Playing> ended_;    // in this step: where the next states say nothing, all stays as these left it
  float fade_ = 0, fadeTime_ = 0; // seconds
  bool fadeBegins_ = false;       // the pose that it starts from isn't taken yet
  bool isInterrupted_ = false;    // it fades from a standing pose
  std::optional<Wished> wished_;
  std::vector<Played> played_;
  std::vector<Notice> notices_;
  Pose pose_, start_, to_;
};

} // namespace engine
