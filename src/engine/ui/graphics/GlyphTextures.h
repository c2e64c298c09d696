#pragma once

namespace engine {

// The pages of the glyph atlas as textures, which all shaders see as _GlyphPage0 to _GlyphPage7.
class GlyphTextures {
 public:
  // Takes over what was drawn into the atlas since; comes before anything with texts is drawn.
  static void Update();
};

} // namespace engine
