/*
 * Reads the skeleton's bones from text and adds chains that swing. Places and axes are kept as
 * they are in the whole figure; what a bone has relative to its parent is worked out when asked
 * for. Bones name each other by index, so new ones go to the end and none may be moved or taken
 * out.
 */
#include "Rig.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <stdexcept>

using engine::Quaternion;
using engine::Vector3;

namespace figures {
namespace {

Vector3 TakeDirection(TextLine& line) {
  static const std::map<std::string, Vector3, std::less<>> directions = {
      {"right", engine::Right}, {"left", -engine::Right},     {"up", engine::Up},
      {"down", -engine::Up},    {"forward", engine::Forward}, {"back", -engine::Forward}};
  const auto found = directions.find(line.TakeWord());
  if (found == directions.end()) line.Fail("directions are right, left, up, down, forward and back");
  return found->second;
}

} // namespace

// `*` stands for both sides; the text tells the right one.
Rig::Rig(const ContentTexts& texts) {
  for (const TextLine& line : texts.Lines(".rig.txt")) {
    const bool isPaired = line.Peek().text.starts_with('*');
    Add(line, "L");
    // Add takes its line by value, so both sides read it from the start.
    if (isPaired) Add(line, "R");
  }
}

void Rig::Add(TextLine line, std::string_view side) {
  bool isPaired = false;
  const auto takeName = [&] {
    std::string name = line.TakeWord();
    if (name.starts_with('*')) {
      name.replace(0, 1, side);
      isPaired = true;
    }
    return name;
  };
  Bone bone;
  bone.name = takeName();
  // Settled before the parent is taken, because a star in the parent's name alone doesn't mirror
  // the bone. Only x is mirrored; the axes stay as written on both sides.
  const bool isLeftTwin = isPaired && side == "L";
  if (const std::string parent = takeName(); parent != "-") {
    if (!Has(parent)) line.Fail("the bone '" + parent + "' should stand above");
    bone.parent = Find(parent);
  }
  for (int i = 0; i < 3; i++) bone.place[i] = line.TakeNumber();
  if (isLeftTwin) bone.place.x *= -1;
  const Vector3 x = TakeDirection(line), y = TakeDirection(line);
  // The three directions are the columns of a rotation. The third follows from the first two,
  // which have to stand at right angles.
  bone.axes = glm::quat_cast(glm::mat3(x, y, cross(x, y)));
  bones.push_back(std::move(bone));
}

int Rig::Find(std::string_view name) const {
  const auto found = std::ranges::find(bones, name, &Bone::name);
  if (found == bones.end()) throw std::invalid_argument("there is no bone '" + std::string(name) + "'");
  return int(found - bones.begin());
}

bool Rig::Has(std::string_view name) const {
  return std::ranges::find(bones, name, &Bone::name) != bones.end();
}

// The second bone of the first chain is called Swing1_2. The first bone hangs on the given parent
// and each further one on the bone before it, so `parent` moves along in the loop.
BoneChain Rig::AddChain(int parent, const std::vector<Vector3>& places) {
  BoneChain chain{parent, {}};
  const std::string name = "Swing" + std::to_string(chains.size() + 1) + "_";
  for (const Vector3& place : places) {
    chain.bones.push_back(int(bones.size()));
    bones.push_back({name + std::to_string(chain.bones.size()), parent, place, Quaternion()});
    parent = chain.bones.back();
  }
  chains.push_back(chain);
  return chain;
}

BoneShares Rig::SharesAt(const BoneChain& chain, const Vector3& place) const {
  // How far along the chain that is, in joints; before the first one it is negative.
  const auto placeOf = [&](size_t joint) { return bones[size_t(chain.bones[joint])].place; };
  const size_t last = chain.bones.size() - 1;
  float along = 0, nearest = std::numeric_limits<float>::max();
  for (size_t i = 0; i < last; i++) {
    const Vector3 way = placeOf(i + 1) - placeOf(i);
    // Only the first piece reaches backwards, so that what lies before the chain goes over to the
    // parent.
    const float share = std::clamp(dot(place - placeOf(i), way) / dot(way, way), i == 0 ? -1.0f : 0.0f, 1.0f);
    const float distance = glm::length(placeOf(i) + way * share - place);
    if (distance >= nearest) continue;
    nearest = distance;
    along = float(i) + share;
  }
  // Each bone leads what lies between it and the next; they go over into each other from middle to middle.
  const float middle = std::clamp(along - 0.5f, -1.0f, float(last) - 1);
  const int first = int(std::floor(middle));
  const float second = middle - float(first);
  const auto boneOf = [&](int joint) { return joint < 0 ? chain.parent : chain.bones[size_t(joint)]; };
  if (second < 0.01f) return {{boneOf(first), 1}};
  return {{boneOf(first), 1 - second}, {boneOf(first + 1), second}};
}

std::string Rig::PathOf(int bone) const {
  const Bone& own = bones[size_t(bone)];
  return own.parent < 0 ? own.name : PathOf(own.parent) + "/" + own.name;
}

// The difference of the places is turned back by the parent's axes, which tells it in the parent's
// own directions.
Vector3 Rig::PlaceInParent(int bone) const {
  const Bone& own = bones[size_t(bone)];
  if (own.parent < 0) return own.place;
  const Bone& parent = bones[size_t(own.parent)];
  return inverse(parent.axes) * (own.place - parent.place);
}

Quaternion Rig::AxesInParent(int bone) const {
  const Bone& own = bones[size_t(bone)];
  return own.parent < 0 ? own.axes : inverse(bones[size_t(own.parent)].axes) * own.axes;
}

} // namespace figures
