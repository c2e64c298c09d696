#pragma once

#include "engine/draw/Sprite.h"

namespace gallery {

// The few shapes that the screen is made of, drawn by code into one texture: white, to be coloured by the widgets.
// Two of their pixels are a unit of the canvas.
class Pictures {
 public:
  Pictures();

 private:
  engine::Texture texture_;

 public:
  engine::Sprite card;    // round corners, any size
  engine::Sprite outline; // the edge of such a card
  engine::Sprite tile;    // a card with smaller corners
  engine::Sprite rod;     // a line with round ends, 6 units thick
  engine::Sprite shadow;  // soft, reaches 16 units beyond what throws it
  engine::Sprite gem;
  engine::Sprite check;
  engine::Sprite arrow; // downwards
};

} // namespace gallery
