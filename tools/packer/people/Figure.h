#pragma once

#include "Character.h"
#include "Faces.h"
#include "Wardrobe.h"

namespace figures {

// Somebody in 3D.
struct Figure {
  Rig rig; // with what swings on them
  Parts parts;
};

// What all figures are made of.
struct Workshop {
  // People of a sketch lack the painted shade, which takes long. Throws a TextError.
  explicit Workshop(const ContentTexts& texts, bool isSketch = false);

  // Throws std::invalid_argument or a TextError with what is wrong.
  Figure Build(const Character& character) const;

  Look look;
  Rig rig;
  Faces faces;
  Wardrobe wardrobe;
  bool isSketch;
};

} // namespace figures
