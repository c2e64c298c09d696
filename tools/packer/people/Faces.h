#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Vectors.h"
#include "tools/packer/texts/ContentTexts.h"

// How a face looks, drawn or in 3D.
struct FaceShape {
  // Eyes: how far open, how shut ones bend (1: up, as in laughing), inner ends of the brows, their height.
  float lids = 1, arch = -0.4f, brow = 0, lift = 0;
  float blush = 0, tears = 0, wink = 0;
  // Mouth.
  float wide = 0.7f, open = 0, smile = 0.7f;
  // Iris.
  float size = 1;
};

// One of the faces that stories name: the numbers of its blend shapes, from 1 on; 0 stands for none.
struct Face {
  std::string name;
  int eyes = 1, mouth = 1, iris = 1, blink = 0;
  engine::Vector2 gaze{0, 0};
  std::vector<std::string> marks; // beside drawn faces
  FaceShape shape;                // all of it together
};

// The faces of all people, content/characters/*.faces.txt.
class Faces {
 public:
  Faces() = default;
  explicit Faces(const ContentTexts& texts); // throws a TextError

  // The plain one when there is none of that name.
  const Face& Find(std::string_view name) const;

  struct Named {
    std::string name;
    FaceShape shape;
  };
  std::vector<Named> eyes, mouths, irises;
  std::vector<Face> faces{1};

 private:
  void ReadFace(TextLine& line);
};
