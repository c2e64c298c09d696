/*
 * Plays clips on a tree of objects by way of poses. StringsOf matches a clip's tracks to indexes
 * in joints_ and numbers_, and poses use those same indexes. Bind comes first, and again when the
 * tree is to be matched anew. Sample then fills poses, Mix and Cover join them, FillFor supplies
 * present values where a pose has none, and Write puts the result on the objects; Show skips the
 * pose for the joints. A weight of 0 means throughout that there is no value.
 */
#include "engine/motion/Puppet.h"

#include <algorithm>

#include "engine/motion/AnimatorController.h"

namespace engine {
namespace {

Vector3 Blend(const Vector3& from, const Vector3& to, float share) {
  return from + (to - from) * share;
}
float Blend(float from, float to, float share) {
  return from + (to - from) * share;
}
// q and -q are the same turn; flipping one when the dot product is negative makes the blend take
// the shorter way.
Quaternion Blend(const Quaternion& from, const Quaternion& to, float share) {
  return normalize(from * (1 - share) + (dot(from, to) < 0 ? -to : to) * share);
}

template <class T>
void Mix(const Posed<T>& from, const Posed<T>& to, float share, Posed<T>& result) {
  // A value that only one side has is kept whole and just its weight fades: from 1 to 0 at a share
  // of 0.25 leaves 0.75.
  result.value = from.weight == 0 ? to.value : to.weight == 0 ? from.value : Blend(from.value, to.value, share);
  result.weight = Blend(from.weight, to.weight, share);
}

template <class T>
void Cover(Posed<T>& lower, const Posed<T>& upper, float layerWeight) {
  float weight = upper.weight * layerWeight;
  if (weight <= 0) return;
  // Where nothing lies below there is nothing to blend with, so the upper value counts in full.
  // Otherwise 10 below and 20 above, at 0.5 * 0.5, give 12.5.
  lower.value = lower.weight == 0 || weight >= 1 ? upper.value : Blend(lower.value, upper.value, weight);
  lower.weight = std::max(lower.weight, weight);
}

template <class T>
void Fill(Posed<T>& posed, const T& value) {
  if (posed.weight == 0) posed = {value, 1};
}

// "L_Arm" for "R_Arm".
std::string OtherSide(std::string_view name) {
  std::string other(name);
  if (name.starts_with("L_")) other[0] = 'R';
  if (name.starts_with("R_")) other[0] = 'L';
  return other;
}

// As seen in a mirror that stands between left and right.
Vector3 Reflected(const Vector3& way) {
  return {-way.x, way.y, way.z};
}
Quaternion Reflected(const Quaternion& turn) {
  return MakeQuaternion(turn.x, -turn.y, -turn.z, turn.w);
}

} // namespace

// Only the weights go; the old values stay but count for nothing while their weight is 0.
void Pose::Clear() {
  for (PosedJoint& joint : joints) joint.position.weight = joint.rotation.weight = joint.scale.weight = 0;
  for (Posed<float>& number : numbers) number.weight = 0;
}

void Pose::Cover(const Pose& upper, float weight) {
  for (size_t i = 0; i < joints.size(); i++) {
    engine::Cover(joints[i].position, upper.joints[i].position, weight);
    engine::Cover(joints[i].rotation, upper.joints[i].rotation, weight);
    engine::Cover(joints[i].scale, upper.joints[i].scale, weight);
  }
  for (size_t i = 0; i < numbers.size(); i++) engine::Cover(numbers[i], upper.numbers[i], weight);
}

// Nothing is resized here: `to` and `result` must be at least as long as `from`.
void Pose::Mix(const Pose& from, const Pose& to, float share, Pose& result) {
  for (size_t i = 0; i < from.joints.size(); i++) {
    engine::Mix(from.joints[i].position, to.joints[i].position, share, result.joints[i].position);
    engine::Mix(from.joints[i].rotation, to.joints[i].rotation, share, result.joints[i].rotation);
    engine::Mix(from.joints[i].scale, to.joints[i].scale, share, result.joints[i].scale);
  }
  for (size_t i = 0; i < from.numbers.size(); i++) {
    engine::Mix(from.numbers[i], to.numbers[i], share, result.numbers[i]);
  }
}

void Puppet::Bind(SceneObject& root) {
  root_ = &root;
  joints_.clear();
  strings_.clear();
  numbers_.clear();
  free_.clear();
  // Rests outlive a new binding: an object that an animation has already moved would otherwise
  // take its moved place for its rest.
  std::erase_if(rests_, [](const Rest& rest) { return !rest.object; });
}

// Adds the object with its parents up to the root, parents first, so a parent's index is lower
// than its child's; Mirror relies on that. The object must be the root or lie below it.
int Puppet::JointOf(SceneObject* object) {
  if (!object) return -1;
  auto known = std::ranges::find(joints_, Ref<SceneObject>(object), &Joint::object);
  if (known != joints_.end()) return int(known - joints_.begin());

  auto rest = std::ranges::find(rests_, Ref<SceneObject>(object), &Rest::object);
  if (rest == rests_.end()) rest = rests_.insert(rest, {object, object->LocalPosition(), object->LocalRotation()});
  // Copies the rest before the climb to the parent, which may add to rests_ and so invalidate the
  // iterator.
  Joint joint{.object = object, .restPosition = rest->position, .restRotation = rest->rotation};
  if (object != root_.Get()) {
    joint.parent = JointOf(object->Parent());
    joint.restInRoot = joints_[size_t(joint.parent)].restInRoot * joint.restRotation;
  }
  int index = int(joints_.size());
  joint.partner = index;
  // It must be listed before its partner is looked up: L_Arm asks for R_Arm, which asks for L_Arm
  // again and has to find it known.
  joints_.push_back(joint);

  std::string other = OtherSide(object->Name());
  if (other != object->Name()) {
    if (int partner = JointOf(root_->FindDeep(other)); partner >= 0) {
      joints_[size_t(index)].partner = partner;
      joints_[size_t(partner)].partner = index;
    }
  }
  return index;
}

int Puppet::NumberOf(const NumberTrack& track) {
  std::string name = track.path + ':' + track.component + ':' + track.field;
  auto known = std::ranges::find(numbers_, name, &Number::name);
  if (known != numbers_.end()) return int(known - numbers_.begin());

  Number number{std::move(name), {}};
  if (track.component.empty()) {
    free_.push_back({numbers_.size(), MotionHash(track.field)});
  } else {
    const SceneObject* object = track.path.empty() ? root_.Get() : root_->FindPath(track.path);
    if (object) number.field = NumberField::Find(*object, track.component, track.field);
    // The track is then left out of the clip's strings and isn't tried again until they are built
    // anew.
    if (!number.field) return -1;
  }
  numbers_.push_back(std::move(number));
  return int(numbers_.size()) - 1;
}

const Puppet::Strings& Puppet::StringsOf(const AnimationClip& clip) {
  Strings& strings = strings_[&clip];
  // The key is a mere address, which a new clip may get after an old one is gone; the Ref tells
  // them apart.
  if (strings.clip.Get() == &clip) return strings;
  strings = {};
  strings.clip = &clip;
  for (size_t i = 0; i < clip.places.size(); i++) {
    const PlaceTrack& track = clip.places[i];
    // The root's own way through the world is nothing of a pose.
    int joint = track.path.empty() ? -1 : JointOf(root_->FindPath(track.path));
    if (joint < 0) continue;
    if (!track.positions.empty()) strings.positions.push_back({i, size_t(joint)});
    if (!track.rotations.empty()) strings.rotations.push_back({i, size_t(joint)});
    if (!track.scales.empty()) strings.scales.push_back({i, size_t(joint)});
  }
  for (size_t i = 0; i < clip.numbers.size(); i++) {
    if (int number = NumberOf(clip.numbers[i]); number >= 0) strings.numbers.push_back({i, size_t(number)});
  }
  return strings;
}

void Puppet::Fit(Pose& pose) const {
  pose.joints.resize(joints_.size());
  pose.numbers.resize(numbers_.size());
}

template <class Joints>
void Puppet::Follow(const Strings& strings, const AnimationClip& clip, float seconds, Joints& joints, Pose& numbers) {
  seconds = clip.Wrap(seconds);
  AnimationClip::Moment moment = clip.At(seconds);
  for (const String& string : strings.positions) {
    joints.Move(string.target, ValueAt(clip.places[string.track].positions, moment));
  }
  for (const String& string : strings.rotations) {
    joints.Turn(string.target, ValueAt(clip.places[string.track].rotations, moment));
  }
  for (const String& string : strings.scales) {
    joints.Stretch(string.target, ValueAt(clip.places[string.track].scales, moment));
  }
  for (const String& string : strings.numbers) {
    numbers.numbers[string.target] = {clip.numbers[string.track].curve.Evaluate(seconds), 1};
  }
}

void Puppet::Sample(const AnimationClip& clip, float seconds, bool isMirrored, Pose& pose) {
  struct IntoPose {
    std::vector<PosedJoint>& joints;
    void Move(size_t joint, const Vector3& position) { joints[joint].position = {position, 1}; }
    void Turn(size_t joint, const Quaternion& rotation) { joints[joint].rotation = {rotation, 1}; }
    void Stretch(size_t joint, const Vector3& scale) { joints[joint].scale = {scale, 1}; }
  };
  // Comes before Fit, because matching a clip may add joints and numbers.
  const Strings& strings = StringsOf(clip);
  Fit(pose);
  if (isMirrored) {
    Fit(mirrored_);
    // The samples of this puppet share mirrored_; weights left from another clip would pass for
    // values of this one.
    mirrored_.Clear();
  }
  // Only joints take the way round by mirrored_; numbers go straight into the pose.
  IntoPose into{isMirrored ? mirrored_.joints : pose.joints};
  Follow(strings, clip, seconds, into, pose);
  if (isMirrored) Mirror(pose);
}

// Joints are set on the objects at once, without weight or mirror, so the pose gets the numbers
// alone.
void Puppet::Show(const AnimationClip& clip, float seconds, Pose& numbers) {
  struct IntoObjects {
    std::vector<Joint>& joints;
    void Move(size_t joint, const Vector3& position) {
      if (SceneObject* object = joints[joint].object.Get()) object->SetLocalPosition(position);
    }
    void Turn(size_t joint, const Quaternion& rotation) {
      if (SceneObject* object = joints[joint].object.Get()) object->SetLocalRotation(rotation);
    }
    void Stretch(size_t joint, const Vector3& scale) {
      if (SceneObject* object = joints[joint].object.Get()) object->SetLocalScale(scale);
    }
  };
  const Strings& strings = StringsOf(clip);
  numbers.numbers.resize(numbers_.size());
  IntoObjects into{joints_};
  Follow(strings, clip, seconds, into, numbers);
}

// Each joint turns away from its rest as its partner does, seen in the mirror; so the axes of the joints need not
// mirror each other.
void Puppet::Mirror(Pose& pose) const {
  std::vector<Quaternion> inRoot(joints_.size()), mirrored(joints_.size());
  auto parentOf = [](const std::vector<Quaternion>& rotations, const Joint& joint) {
    return joint.parent < 0 ? Quaternion() : rotations[size_t(joint.parent)];
  };
  for (size_t i = 0; i < joints_.size(); i++) {
    const Posed<Quaternion>& rotation = mirrored_.joints[i].rotation;
    if (joints_[i].parent < 0) continue; // the root's own place doesn't count
    // A joint that the clip doesn't turn stands at its rest, yet its children still need its
    // rotation in the root.
    inRoot[i] = parentOf(inRoot, joints_[i]) * (rotation.weight > 0 ? rotation.value : joints_[i].restRotation);
  }
  for (size_t i = 0; i < joints_.size(); i++) {
    const Joint& joint = joints_[i];
    if (joint.parent < 0) continue;
    const Joint& partner = joints_[size_t(joint.partner)];
    const PosedJoint& from = mirrored_.joints[size_t(joint.partner)];
    // The turn that leads the partner from its rest to where it is now, in the axes of the root.
    // If that is 30 degrees about y, the joint gets -30 about y on top of its own rest.
    Quaternion turn = inRoot[size_t(joint.partner)] * conjugate(partner.restInRoot);
    mirrored[i] = Reflected(turn) * joint.restInRoot;
    Quaternion toParent = conjugate(parentOf(mirrored, joint));
    PosedJoint& to = pose.joints[i];
    if (from.rotation.weight > 0) to.rotation = {toParent * mirrored[i], 1};
    if (from.position.weight > 0) {
      // The partner's shift from its rest, brought into the root's axes; (0.1, 0, 0) there moves
      // the joint by (-0.1, 0, 0) from its own rest.
      Vector3 way = parentOf(inRoot, partner) * (from.position.value - partner.restPosition);
      to.position = {joint.restPosition + toParent * Reflected(way), 1};
    }
    if (from.scale.weight > 0) to.scale = from.scale;
  }
}

// Gives what the clip moves, and the pose leaves empty, the object's present value at full weight,
// so that a partial blend has something to start from.
void Puppet::FillFor(const AnimationClip& clip, bool isMirrored, Pose& pose) {
  const Strings& strings = StringsOf(clip);
  Fit(pose);
  auto jointOf = [&](const String& string) {
    // A mirrored clip moves the partner of the joint that its track names.
    return isMirrored ? size_t(joints_[string.target].partner) : string.target;
  };
  auto fill = [&](const std::vector<String>& some, auto PosedJoint::*part, auto valueOf) {
    for (const String& string : some) {
      size_t joint = jointOf(string);
      const SceneObject* object = joints_[joint].object.Get();
      if (object) Fill(pose.joints[joint].*part, valueOf(*object));
    }
  };
  fill(strings.positions, &PosedJoint::position, [](const SceneObject& object) { return object.LocalPosition(); });
  fill(strings.rotations, &PosedJoint::rotation, [](const SceneObject& object) { return object.LocalRotation(); });
  fill(strings.scales, &PosedJoint::scale, [](const SceneObject& object) { return object.LocalScale(); });
  for (const String& string : strings.numbers) {
    const std::optional<NumberField>& field = numbers_[string.target].field;
    if (field) Fill(pose.numbers[string.target], field->Get());
  }
}

// Weights only decide whether a value is written, not how much of it, so blending has to be over
// by then. The pose must come from the present binding, as indexes from an older one may mean
// other joints.
void Puppet::Write(const Pose& pose) const {
  for (size_t i = 0; i < pose.joints.size(); i++) {
    const PosedJoint& joint = pose.joints[i];
    SceneObject* object = joints_[i].object.Get();
    if (!object) continue;
    if (joint.position.weight > 0) object->SetLocalPosition(joint.position.value);
    if (joint.rotation.weight > 0) object->SetLocalRotation(joint.rotation.value);
    if (joint.scale.weight > 0) object->SetLocalScale(joint.scale.value);
  }
  for (size_t i = 0; i < pose.numbers.size(); i++) {
    if (pose.numbers[i].weight > 0 && numbers_[i].field) numbers_[i].field->Set(pose.numbers[i].value);
  }
}

} // namespace engine
