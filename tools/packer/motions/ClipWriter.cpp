/*
 * Turns motions into clips by taking the figure's stance at close, even times and dropping the
 * samples that a straight way between others replaces. The constructor first gathers the bones and
 * face shapes of the whole group of motions, and Write then goes through these same lists for
 * whichever motion it gets. The bones become tracks that share one list of times; the shapes
 * become curves of their own, made from blinks or from the faces of the poses.
 */
#include "ClipWriter.h"

#include <algorithm>
#include <cmath>

#include "Stance.h"
#include "engine/describe/Json.h"
#include "engine/math/Rotations.h"
#include "tools/packer/Digest.h"

using engine::Quaternion;
using engine::Vector3;

namespace figures {
namespace {

constexpr float sampleSeconds = 1 / 60.0f;
// What lies between two kept samples may differ so much from a straight way.
constexpr float toleratedDegrees = 0.4f, toleratedMetres = 0.001f;
constexpr float faceSeconds = 0.1f; // from one face to the next

// Keeps five decimals: 0.123456 becomes 0.12346. Values that differ by less than that mostly
// become equal, which lets DropRepeated find them.
template <class T>
T Rounded(const T& value) {
  constexpr float fineness = 1e5f;
  T rounded = value;
  for (int i = 0; i < rounded.length(); i++) rounded[i] = std::round(rounded[i] * fineness) / fineness;
  return rounded;
}

// A track that stays the same shrinks to one value, so it can be shorter than the list of times.
// There must be one value at least.
template <class T>
void DropRepeated(std::vector<T>& values) {
  if (std::ranges::count(values, values[0]) == ptrdiff_t(values.size())) values.resize(1);
}

} // namespace

struct ClipWriter::Sample {
  float time;
  // In the same order: rotations[i] belongs to the bone bones_[i].
  std::vector<Quaternion> rotations; // of bones_
  Vector3 hip;
};

// As in engine::AnimationClip.
struct ClipWriter::Fields {
  float length = 1;
  bool loops = false;
  std::vector<float> times;
  std::vector<engine::PlaceTrack> places;
  std::vector<engine::NumberTrack> numbers;
  std::vector<engine::ClipEvent> events;
  DESCRIBE(Fields, length, loops, times, places, numbers, events)
};

// The rig and the faces are kept by reference and have to outlive the writer. The bones named here
// get tracks even if no pose mentions them.
ClipWriter::ClipWriter(const Rig& rig, const Faces& faces, const std::vector<const Motion*>& motions)
    : rig_(rig), faces_(faces) {
  std::set<std::string, std::less<>> moved = {"Hip", "Spine01", "Spine02", "SkirtFront", "SkirtBack"};
  for (const Motion* motion : motions) {
    for (const Motion::Key& key : motion->keys) {
      for (const auto& [bone, _] : key.pose.bones) moved.insert(bone);
      for (const Shape& shape : ShapesOf(faces.Find(key.pose.face))) shapes_.insert(shape);
    }
    for (const float time : motion->blinks) {
      // The shape depends on the face at the time of the blink, so it may be one that no pose
      // shows by itself.
      if (const int blink = BlinkAt(*motion, time)) shapes_.insert({"face_eye", blink});
    }
  }
  // Going through the rig gives the order of the rig, whatever the order of the motions. Names
  // that the rig lacks drop out.
  for (int bone = 0; bone < int(rig.bones.size()); bone++) {
    if (moved.contains(rig.bones[size_t(bone)].name)) bones_.push_back(bone);
  }
}

// A bone or shape that one motion brings in is added to the clips of the others too, so their
// digest has to change with it.
std::string ClipWriter::Digest() const {
  ::Digest digest;
  for (const int bone : bones_) digest.Add(rig_.bones[size_t(bone)].name);
  for (const Shape& shape : shapes_) digest.Add(shape.renderer + std::to_string(shape.number));
  return digest.Text();
}

std::vector<ClipWriter::Shape> ClipWriter::ShapesOf(const Face& face) {
  return {{"face_eye", face.eyes}, {"face_mouth", face.mouth}, {"eye", face.iris}};
}

// The shape that shuts the eyes as they are then; 0 when they are shut.
int ClipWriter::BlinkAt(const Motion& motion, float time) const {
  return faces_.Find(motion.At(time).face).blink;
}

std::string ClipWriter::Write(const Motion& motion) const {
  Fields fields;
  fields.length = motion.length;
  fields.loops = motion.loops;
  fields.events = motion.events;
  AddPlaces(SamplesOf(motion), fields);
  AddFaces(motion, fields);
  return engine::ToJson(fields);
}

// Close together, then without those that say nothing new.
std::vector<ClipWriter::Sample> ClipWriter::SamplesOf(const Motion& motion) const {
  // Rounded up, so that the steps are no longer than sampleSeconds and the last sample falls on
  // the end: 0.51 s take 31 steps and 32 samples. Two are the least, since the time is divided by
  // count - 1.
  const int count = std::max(2, int(std::ceil(motion.length / sampleSeconds)) + 1);
  std::vector<Sample> samples;
  for (int i = 0; i < count; i++) {
    const float time = motion.length * float(i) / float(count - 1);
    const Stance stance(rig_, motion.At(time));
    Sample& sample = samples.emplace_back(Sample{time, {}, stance.hip});
    for (const int bone : bones_) sample.rotations.push_back(stance.rotations[size_t(bone)]);
  }
  std::vector<bool> kept(samples.size());
  // The ends stay, whatever Keep finds, so the clip covers its whole length. Keep itself marks
  // just samples between them.
  kept.front() = kept.back() = true;
  Keep(samples, 0, samples.size() - 1, kept);
  std::vector<Sample> needed;
  for (size_t i = 0; i < samples.size(); i++) {
    if (kept[i]) needed.push_back(std::move(samples[i]));
  }
  return needed;
}

// Of the samples between two, keeps the one that is furthest from the way between them, and goes on on both sides.
void ClipWriter::Keep(const std::vector<Sample>& samples, size_t from, size_t to, std::vector<bool>& kept) {
  // Errors are counted in tolerances, so metres and degrees can be compared: a hip 0.003 m off
  // counts 3, a bone 0.2 degrees off 0.5, and the greater one stands for the sample. Starting at 1
  // passes over whatever is within tolerance.
  float worst = 1;
  size_t furthest = 0;
  for (size_t i = from + 1; i < to; i++) {
    const float share = (samples[i].time - samples[from].time) / (samples[to].time - samples[from].time);
    float error = glm::length(glm::mix(samples[from].hip, samples[to].hip, share) - samples[i].hip) / toleratedMetres;
    for (size_t bone = 0; bone < samples[i].rotations.size(); bone++) {
      const Quaternion between = engine::Slerp(samples[from].rotations[bone], samples[to].rotations[bone], share);
      error = std::max(error, engine::AngleBetween(between, samples[i].rotations[bone]) / toleratedDegrees);
    }
    if (error > worst) {
      worst = error;
      furthest = i;
    }
  }
  // 0 means that none was too far off, as i starts at 1 or later. This also ends the recursion
  // when nothing lies between the two.
  if (furthest == 0) return;
  kept[furthest] = true;
  Keep(samples, from, furthest, kept);
  Keep(samples, furthest, to, kept);
}

void ClipWriter::AddPlaces(const std::vector<Sample>& samples, Fields& fields) const {
  for (const Sample& sample : samples) fields.times.push_back(sample.time);
  for (size_t i = 0; i < bones_.size(); i++) {
    engine::PlaceTrack& track = fields.places.emplace_back();
    track.path = rig_.PathOf(bones_[i]);
    for (const Sample& sample : samples) track.rotations.push_back(Rounded(sample.rotations[i]));
    DropRepeated(track.rotations);
    // The other bones only turn; the hip also carries the figure's place.
    if (rig_.bones[size_t(bones_[i])].name != "Hip") continue;
    for (const Sample& sample : samples) track.positions.push_back(Rounded(sample.hip));
    DropRepeated(track.positions);
  }
}

void ClipWriter::AddFaces(const Motion& motion, Fields& fields) const {
  for (const Shape& shape : shapes_) {
    std::vector<engine::CurveKey> keys = BlinksOf(motion, shape);
    // A shape that blinks in this motion follows its blinks alone. One that the motion doesn't use
    // still gets a curve, with the weight 0.
    if (keys.empty()) keys = LooksOf(motion, shape);
    // Shapes count from 1 here, blend shapes from 0.
    const std::string field = "blendShapeWeights[" + std::to_string(shape.number - 1) + "]";
    fields.numbers.push_back({shape.renderer, "SkinnedMeshRenderer", field, engine::Curve{std::move(keys)}});
  }
}

// Each face is there when its pose begins.
std::vector<engine::CurveKey> ClipWriter::LooksOf(const Motion& motion, const Shape& shape) const {
  std::vector<engine::CurveKey> keys;
  for (const Motion::Key& key : motion.keys) {
    const std::vector<Shape> shown = ShapesOf(faces_.Find(key.pose.face));
    const float weight = std::ranges::count(shown, shape) > 0 ? 100 : 0;
    if (keys.empty()) {
      keys.push_back({key.time, weight, 0, 0});
    } else if (const engine::CurveKey before = keys.back(); before.value != weight) {
      // The change ends when the pose begins: from 0 to 100 at 0.5 s, it starts at 0.4 with a
      // slope of 1000 per second. If the last change was at 0.45, it starts there, twice as steep.
      const float start = std::max(key.time - faceSeconds, before.time);
      const float slope = (weight - before.value) / (key.time - start);
      if (start > before.time) keys.push_back({start, before.value, 0, 0});
      // The last key is either the one just added or, when the time was short, the one of the last
      // change.
      keys.back().outTangent = slope;
      keys.push_back({key.time, weight, slope, 0});
    }
  }
  return keys;
}

std::vector<engine::CurveKey> ClipWriter::BlinksOf(const Motion& motion, const Shape& shape) const {
  // A blink at 1 s has the weights 0, 100 and 0 at 1, 1.07 and 1.14 s. The slopes on both sides of
  // a stretch are equal, which makes it straight. For keys in the order of time, blinks have to be
  // in order too and at least 0.14 s apart.
  constexpr float closing = 0.07f, speed = 100 / closing;
  std::vector<engine::CurveKey> keys;
  for (const float time : motion.blinks) {
    if (Shape{"face_eye", BlinkAt(motion, time)} != shape) continue;
    keys.push_back({time, 0, 0, speed});
    keys.push_back({time + closing, 100, speed, -speed});
    keys.push_back({time + 2 * closing, 0, -speed, 0});
  }
  return keys;
}

} // namespace figures
