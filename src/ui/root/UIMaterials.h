#pragma once

#include <cstdint>

#include "engine/describe/Description.h"

namespace engine {
class Material;
}

// The materials that all widgets of one kind share.
class UIMaterials {
 public:
  enum class Type : int32_t {
    Default, // that of the widget's class
    Basic,
    Font,
    SplitAlpha, // the opacity may be in a texture of its own
    Monitor,
    Opaque,
    Additive,
    SolidColor,
    Bokeh,
    SplitAlphaOneTexU, // it is in the same texture, for upright pictures
    SplitAlphaOneTexV, // and for wide ones
  };

  static inline bool forceClipping = false;

  // Null when its shader is missing: the widget then draws with the engine's own.
  static engine::Material* Get(Type type, bool clipping, Type default_type);
  static std::unique_ptr<engine::Material> Create(Type type, bool clipping);
};
ENUM_NAMES(UIMaterials::Type, Default, Basic, Font, SplitAlpha, Monitor, Opaque, Additive, SolidColor, Bokeh,
           SplitAlphaOneTexU, SplitAlphaOneTexV)
