#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Vectors.h"
#include "tools/packer/texts/ContentTexts.h"

namespace figures {

struct Bone {
  std::string name;
  int parent = -1;         // stands before it
  engine::Vector3 place;   // as somebody of 1.6 m stands at rest
  engine::Quaternion axes; // which way its own directions look there
};

// How far a corner follows a bone.
struct BoneShare {
  int bone;
  float share;
};
using BoneShares = std::vector<BoneShare>; // four at most

// Bones that hang on another one and swing by themselves. The last one is only the end.
struct BoneChain {
  int parent;
  std::vector<int> bones;
};

// The skeleton of all people, content/characters/*.rig.txt.
class Rig {
 public:
  explicit Rig(const ContentTexts& texts); // throws a TextError

  int Find(std::string_view name) const; // throws std::invalid_argument when there is none
  bool Has(std::string_view name) const;
  std::string PathOf(int bone) const; // "Root/Hip/Spine"
  engine::Vector3 PlaceInParent(int bone) const;
  engine::Quaternion AxesInParent(int bone) const;

  // Where the chain's joints are at rest.
  BoneChain AddChain(int parent, const std::vector<engine::Vector3>& places);
  // For something at that place, which hangs along the chain.
  BoneShares SharesAt(const BoneChain& chain, const engine::Vector3& place) const;

  std::vector<Bone> bones;
  std::vector<BoneChain> chains;

 private:
  void Add(TextLine line, std::string_view side);
};

} // namespace figures
