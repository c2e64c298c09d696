#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/motion/AnimationClip.h"

namespace engine {

// The number that stands for the name of a state, a tag or a parameter, the same everywhere. 0 only for an empty name.
int32_t MotionHash(std::string_view name);

// A name, or its number found earlier.
struct MotionName {
  int32_t hash = 0;

  MotionName(int32_t hash) : hash(hash) {}
  MotionName(std::string_view name) : hash(MotionHash(name)) {}
  MotionName(const char* name) : hash(MotionHash(name)) {}
  MotionName(const std::string& name) : hash(MotionHash(name)) {}
};

enum class ParameterKind : int32_t { Float, Int, Bool, Trigger };
ENUM_NAMES(ParameterKind, Float, Int, Bool, Trigger)

struct AnimatorParameter {
  std::string name;
  ParameterKind kind = ParameterKind::Float;
  float value = 0; // at first; 1 for true
  DESCRIBE(AnimatorParameter, name, kind, value)
};

enum class ParameterTest : int32_t { IsSet, IsNotSet, Equals, Differs, IsAbove, IsBelow };
ENUM_NAMES(ParameterTest, IsSet, IsNotSet, Equals, Differs, IsAbove, IsBelow)

struct AnimatorCondition {
  std::string parameter;
  ParameterTest test = ParameterTest::IsSet;
  float value = 0;
  DESCRIBE(AnimatorCondition, parameter, test, value)
};

// A way from one state to another, taken when all its conditions hold.
struct AnimatorTransition {
  std::string to;
  std::vector<AnimatorCondition> conditions;
  // When it may be taken, in runs of the clip: 1 at its end, at each end of one that loops. Below 0: at any time.
  float exitTime = 1;
  float fade = 0; // seconds from one motion to the other
  DESCRIBE(AnimatorTransition, to, conditions, exitTime, fade)
};

struct AnimatorState {
  std::string name;
  std::string tag;
  // One without a clip leaves everything as the state before it did.
  Ref<AnimationClip> clip;
  std::string placeholder; // the name of a clip that isn't there yet: an OverrideController puts one in its place
  float speed = 1;
  bool isMirrored = false;                     // with left and right exchanged,
  std::string mirroredBy;                      // also while this parameter is set
  std::vector<AnimatorTransition> transitions; // the first that can be taken is
  std::vector<std::string> behaviours;         // classes of StateBehaviours
  DESCRIBE(AnimatorState, name, tag, clip, placeholder, speed, isMirrored, mirroredBy, transitions, behaviours)
};

// Layers play at the same time. Each covers those before it, as far as its weight goes, where its clips move something.
struct AnimatorLayer {
  std::string name = "Base Layer";
  float weight = 1;                  // at first; the lowest layer always has 1
  std::vector<AnimatorState> states; // it begins with the first
  DESCRIBE(AnimatorLayer, name, weight, states)
};

class StateMachine;

// What an animator plays.
class AnimatorController : public Asset {
 public:
  // Its states; null for an override that has lost what it stands on.
  virtual const StateMachine* States() const = 0;
  // What is played where the states say that clip.
  virtual AnimationClip* Played(AnimationClip* clip) const = 0;
};

// States and the ways between them.
class StateMachine final : public AnimatorController {
 public:
  std::vector<AnimatorParameter> parameters;
  std::vector<AnimatorLayer> layers;

  // Makes the placeholders. Who fills a state machine by hand calls it too.
  void OnCreated() override;

  const StateMachine* States() const override { return this; }
  AnimationClip* Played(AnimationClip* clip) const override { return clip; }
  // Each of its clips once.
  std::vector<AnimationClip*> Clips() const;

  DESCRIBE(StateMachine, parameters, layers)

 private:
  std::vector<std::unique_ptr<AnimationClip>> placeholders_;
};

struct ClipReplacement {
  Ref<AnimationClip> original;
  Ref<AnimationClip> clip;
  DESCRIBE(ClipReplacement, original, clip)
};

// Another controller with other clips. What it doesn't replace is as there, which may be an override itself.
class OverrideController final : public AnimatorController {
 public:
  Ref<AnimatorController> base;
  std::vector<ClipReplacement> replacements;

  OverrideController() = default;
  explicit OverrideController(AnimatorController* base) : base(base) {}

  // Null gives back the clip of the base.
  void Replace(AnimationClip* original, AnimationClip* clip);
  // By the name of the clip that the states have; false when they have none of that name.
  bool Replace(std::string_view original, AnimationClip* clip);

  const StateMachine* States() const override { return base ? base->States() : nullptr; }
  AnimationClip* Played(AnimationClip* clip) const override;

  DESCRIBE(OverrideController, base, replacements)
};

} // namespace engine
