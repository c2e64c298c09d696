#pragma once

#include <set>

#include "Motion.h"

namespace figures {

// Makes clips of motions: what an engine::AnimationClip holds, in JSON.
class ClipWriter {
 public:
  // Each clip places all bones and shows all faces that any of these motions does: so none keeps what another one left.
  ClipWriter(const Rig& rig, const Faces& faces, const std::vector<const Motion*>& motions);

  std::string Write(const Motion& motion) const;
  std::string Digest() const; // tells apart all that clips are made of besides their motions

 private:
  struct Sample;
  struct Shape { // of a face
    std::string renderer;
    int number; // from 1 on
    auto operator<=>(const Shape&) const = default;
  };
  struct Fields;

  static std::vector<Shape> ShapesOf(const Face& face);
  int BlinkAt(const Motion& motion, float time) const;
  std::vector<Sample> SamplesOf(const Motion& motion) const;
  static void Keep(const std::vector<Sample>& samples, size_t from, size_t to, std::vector<bool>& kept);
  void AddPlaces(const std::vector<Sample>& samples, Fields& fields) const;
  void AddFaces(const Motion& motion, Fields& fields) const;
  std::vector<engine::CurveKey> LooksOf(const Motion& motion, const Shape& shape) const;
  std::vector<engine::CurveKey> BlinksOf(const Motion& motion, const Shape& shape) const;

  const Rig& rig_;
  const Faces& faces_;
  std::vector<int> bones_;
  std::set<Shape> shapes_;
};

} // namespace figures
