#pragma once

#include <functional>

#include "Faces.h"
#include "Tubes.h"

namespace figures {

// Draws a face as flat shapes that lie on the skull, one above the other. Each blend shape is the same face with
// another look.
class FaceMaker {
 public:
  engine::Color32 skin, iris, hair;
  bool isFemale = true;
  float tall = 1, tilt = 0; // of the eyes; the outer corners go up
  BoneShares bone, leftEye, rightEye;

  // The plain face with all shapes, numbered as in the text; behind those of the eyes come their blinks.
  void Draw(const Faces& faces, Parts& parts) const;

 private:
  using Edge = std::function<float(float x)>;
  using ToFace = std::function<engine::Vector2(float x, float y)>;
  // How something lies on the face: layers count outwards, in metres.
  struct Paint {
    float layer = 0;
    engine::Color32 colour;
    bool isSkin = false; // lit like the skin around it
    bool isThroughHair = false;
  };
  class Eye;

  void DrawOne(const FaceShape& look, Parts& parts) const;
  void DrawMouth(const FaceShape& look, Part& part) const;
  // A disc that goes over from one colour into another.
  struct Disc {
    engine::Vector2 middle, radius;
    int corners = 12;
    float layer = 0;
    engine::Color32 inner, outer;
    bool isSkin = false;
  };
  static void AddDisc(Part& part, const Disc& disc, const BoneShares& bones);
  // What lies between two lines, from x0 to x1.
  void AddBand(Part& part, float x0, float x1, const Edge& low, const Edge& high, const ToFace& toFace,
               const Paint& paint) const;
};

} // namespace figures
