#pragma once

#include <cstdint>

#include "engine/describe/Description.h"

namespace engine {

enum class BlendFactor : uint8_t {
  Zero,
  One,
  SourceColor,
  OneMinusSourceColor,
  TargetColor,
  OneMinusTargetColor,
  SourceAlpha,
  OneMinusSourceAlpha,
  TargetAlpha,
  OneMinusTargetAlpha,
};
ENUM_NAMES(BlendFactor, Zero, One, SourceColor, OneMinusSourceColor, TargetColor, OneMinusTargetColor, SourceAlpha,
           OneMinusSourceAlpha, TargetAlpha, OneMinusTargetAlpha)

// How the depth of a pixel must compare with what is there, for it to be drawn.
enum class DepthTest : uint8_t { Never, Less, Equal, LessEqual, Greater, NotEqual, GreaterEqual, Always };
ENUM_NAMES(DepthTest, Never, Less, Equal, LessEqual, Greater, NotEqual, GreaterEqual, Always)

// The side of triangles that is left out. The front is where their corners go clockwise.
enum class Cull : uint8_t { Off, Back, Front };
ENUM_NAMES(Cull, Off, Back, Front)

// New pixels times `source` plus old ones times `target`.
struct Blend {
  BlendFactor source = BlendFactor::One;
  BlendFactor target = BlendFactor::Zero;
  BlendFactor sourceAlpha = BlendFactor::One;
  BlendFactor targetAlpha = BlendFactor::Zero;

  // Keeps the opacity of the target right, so that what is drawn into a texture can be laid over something else.
  static constexpr Blend Alpha() {
    return {BlendFactor::SourceAlpha, BlendFactor::OneMinusSourceAlpha, BlendFactor::One,
            BlendFactor::OneMinusSourceAlpha};
  }
  friend bool operator==(const Blend&, const Blend&) = default;
};

// How pixels reach the target.
struct RenderState {
  Blend blend;
  DepthTest depthTest = DepthTest::LessEqual;
  bool writesDepth = true;
  bool writesColor = true;
  Cull cull = Cull::Back;

  friend bool operator==(const RenderState&, const RenderState&) = default;
};

} // namespace engine
