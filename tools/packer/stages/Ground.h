#pragma once

#include "Palette.h"

namespace stages {

// From 0 to 1 while x goes from one to the other, without a corner.
float Smooth(float from, float to, float x);

// What a stage stands on: a wide square with hills and rivers, painted with ways and spots. Its middle lies at height
// 0.
class Ground {
 public:
  // Takes a line that tells of the ground; false for all others.
  bool Read(std::string_view word, TextLine& line, const Palette& palette);
  // When all is read.
  void AddTo(StageMesh& mesh);
  // The surfaces of all rivers, in their colours, as seen from their common height.
  StageMesh Water() const;
  static constexpr float waterHeight = -0.25f;

  Vector3 At(const Vector2& place) const;
  Color ColorAt(const Vector2& place) const;
  bool IsOnWay(const Vector2& place) const;

 private:
  struct Hill {
    Vector2 middle;
    float radius, height, flatRadius;
  };
  struct Spot {
    Color color;
    float radius;
    std::vector<Vector2> way; // one point for a round spot

    float DistanceTo(const Vector2& place) const;
  };

  float HeightAt(const Vector2& place) const;

  float size_ = 0; // half its width
  int cells_ = 48;
  Color color_;
  float roughFrom_ = 1e9f, roughness_ = 0;
  std::vector<Hill> hills_;
  std::vector<Spot> spots_;
  std::vector<Spot> rivers_;
  float middleHeight_ = 0;
};

// Soft random bumps from 0 to 1, the same for the same place. With a period they repeat along x.
float Noise(float x, float z, int period = 0);

} // namespace stages
