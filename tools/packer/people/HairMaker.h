#pragma once

#include <random>

#include "Character.h"
#include "Tubes.h"

namespace figures {

// Hair: a cap, and locks laid on it.
class HairMaker {
 public:
  HairMaker(Rig& rig, Part& part, const engine::Color32& colour, const engine::Color32& band);

  // fringe COUNT LOWEST, sweep DEGREES, sides LENGTH, back COUNT LENGTH, tail LENGTH [DEGREES], twin LENGTH, spiky
  // LENGTH, ahoge
  void Make(const Style& style);
  // Below a hat that begins at that height.
  void Flatten(float height);

 private:
  struct Shape {
    float width = 0.03f, thickness = 0.015f;
    float shade = 0;    // how dark it is
    float start = 0.6f; // its width at the root, a share
  };

  void AddCap();
  void AddFringe(int count, float lowest, float sweep);
  void AddSides(float length);
  void AddBack(int count, float length);
  void AddTail(float length, float where); // in degrees from the nose
  void AddSpikes(float length);
  void AddAhoge();
  void AddStrands();
  // A flat one along these points, which ends in a tip; it may swing with a chain of bones.
  void AddLock(const std::vector<engine::Vector3>& path, const Shape& shape, const BoneChain* chain = nullptr);
  float Vary(float size) { return size * (float(random_() % 2001) / 1000 - 1); } // the same ones each time

  Rig& rig_;
  Part& part_;
  engine::Color32 colour_, band_;
  BoneShares head_;
  std::minstd_rand random_{11};
};

} // namespace figures
