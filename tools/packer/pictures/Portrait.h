#pragma once

#include "PictureSheet.h"
#include "tools/packer/people/Character.h"
#include "tools/packer/people/Faces.h"

class SvgPen;

// Draws a character from the waist up, on 400 x 480 units. The head's middle is at 200, 190, and 480 units are a metre
// of the 3D model's head, so the numbers of hair and face mean the same in both. Clothes are the pictures that have a
// `wear` of the wardrobe; `layer` tells how they lie over each other.
class Portrait {
 public:
  Portrait(const Character& character, const Face& face, const PictureSheet& sheet)
      : character_(character), face_(face), sheet_(sheet) {}

  // `turn`, -1 to 1, is where the head looks; `isArmed` shows what is in the hand.
  PictureSource Draw(float turn, bool isArmed) const;

 private:
  // Hair, in PortraitHair.cpp. All count from the head's middle.
  std::string HairBehind() const;
  std::string Tails() const;
  std::string Fringe() const;
  std::string HairAtSides() const;
  void AddDome(SvgPen& pen) const;

  // The face, in PortraitFace.cpp.
  std::string Head() const;
  std::string Eyes() const;
  std::string Eye(double side) const;
  std::string OpenEye(double side, double lids, double tall, double tilt) const;
  std::string Mouth() const;

  bool Wears(std::string_view piece) const;
  // All that it wears on that layer, as pictures to be put in.
  std::string Layer(std::string_view layer) const;
  std::string Marks(std::string_view place) const;

  const Character& character_;
  const Face& face_;
  const PictureSheet& sheet_;
};
