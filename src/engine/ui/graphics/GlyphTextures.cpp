/*
 * Carries changes of the glyph atlas over to one texture for each page and offers these to shaders
 * as global properties. A page's texture is made when it is first asked for.
 */
#include "engine/ui/graphics/GlyphTextures.h"

#include <memory>
#include <string>

#include "engine/draw/Properties.h"
#include "engine/draw/Texture.h"
#include "engine/fonts/GlyphAtlas.h"

namespace engine {
namespace {

// The first change tells all its pixels.
class PageTexture final : public Texture {
 public:
  PageTexture() : Texture(GlyphAtlas::PageSize, GlyphAtlas::PageSize, TextureFormat::R8, Mipmaps::No, Unfilled()) {}
};

struct Page {
  std::unique_ptr<Texture> texture;
  int id = 0;
};
Page& PageAt(int index) {
  // The array is never resized, so references to its pages stay valid; the index must be below
  // MaxPages.
  static Page* pages = new Page[GlyphAtlas::MaxPages]; // live as long as the context
  Page& page = pages[index];
  if (!page.texture) {
    page.texture = std::make_unique<PageTexture>();
    page.id = PropertyId("_GlyphPage" + std::to_string(index));
  }
  return page;
}

} // namespace

void GlyphTextures::Update() {
  GlyphAtlas& atlas = GlyphAtlas::instance();
  while (auto change = atlas.TakeChange()) {
    // Only the changed rows are written, across the full width of the page.
    PageAt(change->page).texture->SetPixels(0, change->y, GlyphAtlas::PageSize, change->height, change->pixels);
  }
  for (int i = 0; i < atlas.PageCount(); i++) {
    Page& page = PageAt(i);
    GlobalProperties().SetTexture(page.id, page.texture.get());
  }
}

} // namespace engine
