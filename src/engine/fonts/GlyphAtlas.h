#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "engine/math/Vectors.h"

namespace engine {

// The pictures of all glyphs of all fonts, one byte of coverage a pixel, in square pages. It only ever adds:
// texture coordinates once written stay true until Clear. The whole part of u is the page, the rest the place in it,
// so that one shader draws texts over all pages in one go. It knows no textures: whoever draws copies TakeChange.
class GlyphAtlas {
 public:
  static constexpr int PageSize = 2048;
  static constexpr int MaxPages = 8; // a shader can hold that many beside its other textures

  // Room for one picture. Rows go down from the top, PageSize bytes apart.
  struct Place {
    uint8_t* pixels;
    Vector2 uvTopLeft;
    Vector2 uvBottomRight;
  };

  // Whole rows of a page that differ from what was last taken; row 0 is at v = 0.
  struct Change {
    int page;
    int y;
    int height;
    std::span<const std::byte> pixels;
  };

  // The one that all fonts share.
  static GlyphAtlas& instance();

  // An empty place to be filled at once; nothing when the picture is too large or all pages are full.
  std::optional<Place> Reserve(int width, int height);

  int PageCount() const { return static_cast<int>(pages_.size()); }
  // One page's changes a call, until there are none. The pixels are valid until the next Reserve.
  std::optional<Change> TakeChange();

  // Counts up with each Clear: texts laid out before must be laid out again.
  uint32_t Epoch() const { return epoch_; }
  // Forgets all pictures. Only between frames, never while a mesh is being built.
  void Clear();
  // Clears when the last page has begun; true when it did.
  bool ClearWhenCrowded();

 private:
  struct Page {
    std::vector<uint8_t> pixels;
    int changedFrom = 0;
    int changedTo = 0;
    int usedHeight = 0;
  };
  // A row of pictures of about the same height.
  struct Shelf {
    int page;
    int y;
    int height;
    int usedWidth;
  };

  Shelf* FindShelf(int width, int height);
  Shelf* AddShelf(int height);

  std::vector<Page> pages_;
  std::vector<Shelf> shelves_;
  uint32_t epoch_ = 1;
};

} // namespace engine
