#pragma once

#include "engine/ui/graphics/RectMask.h"

// The game's name for a mask with sharp edges.
class RectMask2DEx : public engine::RectMask {
  COMPONENT(RectMask2DEx, RectMask)
};

// A mask inside of whose edges everything fades out, each over its own width in units of the canvas.
class RectMask2DSoft : public RectMask2DEx {
 public:
  float left = 32, right = 32, top = 32, bottom = 32;

 protected:
  engine::Vector4 Softness() const override {
    return max(engine::Vector4(left, bottom, right, top), engine::Vector4(0));
  }

  COMPONENT(RectMask2DSoft, RectMask2DEx, left, right, top, bottom)
};
