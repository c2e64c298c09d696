#pragma once

#include <cstdint>
#include <vector>

#include "engine/describe/Description.h"
#include "engine/math/Gradient.h"

// How a form follows the size of its widget: stretched, or with corners that keep their size.
enum class UIMeshSplitType : int32_t { Single, Sliced9 };
ENUM_NAMES(UIMeshSplitType, Single, Sliced9)

// How a picture covers a form.
enum class UIMeshImageType : int32_t {
  Simple,       // stretched
  Tiled,        // repeated from the lower left corner
  SnapTiled,    // the same; the form takes a size at which no tile is cut off
  MirrorTiled,  // repeated from all corners; the tiles meet mirrored in the middle
  MirrorTiledH, // so from left to right, and stretched upwards
  MirrorTiledV, // so upwards, and stretched from left to right
};
ENUM_NAMES(UIMeshImageType, Simple, Tiled, SnapTiled, MirrorTiled, MirrorTiledH, MirrorTiledV)

// What designers say of one part of a form. Four-part values are left, bottom, right, top.
struct UIMeshStaticDraw {
  struct Vertex {
    engine::Vector2 position{0, 0};

    DESCRIBE(Vertex, position)
  };
  struct Part {
    std::vector<int32_t> indexList; // three a triangle

    DESCRIBE(Part, indexList)
  };
  struct GradientEx {
    engine::Gradient x, y; // from left to right, and from top to bottom

    DESCRIBE(GradientEx, x, y)
  };
  struct SpriteEx {
    engine::Vector4 innerUV{0, 0, 1, 1}; // texture coordinates inside the border
    engine::Vector4 border{0};           // in pixels
    engine::Vector2 size{0, 0};          // in pixels, with the border
    UIMeshImageType imageType = UIMeshImageType::Simple;

    DESCRIBE(SpriteEx, innerUV, border, size, imageType)
  };

  UIMeshSplitType splitType = UIMeshSplitType::Single;
  std::vector<Vertex> vertices;
  std::vector<Part> parts;             // nine, row by row from the top, where edges and centre are repeated
  std::vector<GradientEx> gradientExs; // the first one counts
  std::vector<SpriteEx> spriteExs;     // so it does here

  DESCRIBE(UIMeshStaticDraw, splitType, vertices, parts, gradientExs, spriteExs)
};
