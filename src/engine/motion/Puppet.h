#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "engine/motion/AnimationClip.h"
#include "engine/motion/NumberField.h"

namespace engine {

// A value of a pose, and how far it counts: 0 when the pose says nothing of it.
template <class T>
struct Posed {
  T value{};
  float weight = 0;
};

struct PosedJoint {
  Posed<Vector3> position;
  Posed<Quaternion> rotation;
  Posed<Vector3> scale;
};

// Where the joints of a puppet are, and its numbers.
struct Pose {
  std::vector<PosedJoint> joints;
  std::vector<Posed<float>> numbers;

  void Clear();
  // This one, covered by another one.
  void Cover(const Pose& upper, float weight);
  // What lies between two poses. Where one of them says nothing, the other's value fades.
  static void Mix(const Pose& from, const Pose& to, float share, Pose& result);
};

// An object with all that clips move below it: joints, which are objects, and numbers. What a clip names is looked up
// when it is first asked for.
class Puppet {
 public:
  // Looks everything up anew; poses made before fit no more.
  void Bind(SceneObject& root);

  // What the clip says at that time, over what the pose says so far.
  void Sample(const AnimationClip& clip, float seconds, bool isMirrored, Pose& pose);
  // The same without the way through a pose: places the joints at once, and gives the pose only the numbers.
  void Show(const AnimationClip& clip, float seconds, Pose& numbers);
  // Where the pose says nothing and the clip will, it takes what is there now.
  void FillFor(const AnimationClip& clip, bool isMirrored, Pose& pose);
  void Write(const Pose& pose) const;
  void Fit(Pose& pose) const; // gives it room for all that is known

  // Numbers that belong to no component, with the hashes of their names.
  struct Free {
    size_t number;
    int32_t nameHash;
  };
  const std::vector<Free>& FreeNumbers() const { return free_; }

 private:
  // How an object stood before it was posed for the first time.
  struct Rest {
    Ref<SceneObject> object;
    Vector3 position;
    Quaternion rotation;
  };
  struct Joint {
    Ref<SceneObject> object;
    int parent = -1; // stands before it
    int partner = 0; // the same one on the other side, or itself
    Vector3 restPosition;
    Quaternion restRotation, restInRoot;
  };
  // What a clip's tracks move.
  struct String {
    size_t track;
    size_t target; // a joint or a number
  };
  struct Strings {
    Ref<const AnimationClip> clip;
    std::vector<String> positions, rotations, scales, numbers;
  };

  const Strings& StringsOf(const AnimationClip& clip);
  int JointOf(SceneObject* object);
  int NumberOf(const NumberTrack& track);
  void Mirror(Pose& pose) const;
  template <class Joints>
  static void Follow(const Strings& strings, const AnimationClip& clip, float seconds, Joints& joints, Pose& numbers);

  Ref<SceneObject> root_;
  std::vector<Rest> rests_;
  std::vector<Joint> joints_;
  struct Number {
    std::string name;
    std::optional<NumberField> field;
  };
  std::vector<Number> numbers_;
  std::vector<Free> free_;
  std::unordered_map<const AnimationClip*, Strings> strings_;
  Pose mirrored_; // kept for its memory
};

} // namespace engine
