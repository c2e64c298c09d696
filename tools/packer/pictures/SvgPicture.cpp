/*
 * Draws an SVG with librsvg onto a cairo surface, then turns its pixels into the engine's kind:
 * alpha no longer multiplied in, and the lowest row first.
 */
#include "SvgPicture.h"

#include <librsvg/rsvg.h>

using engine::Color32;
using engine::Picture;

namespace {

template <class T, void (*release)(T*)>
struct Released {
  void operator()(T* thing) const { release(thing); }
};

void ReleaseHandle(RsvgHandle* handle) {
  // g_object_unref takes an untyped pointer, so it doesn't fit the template's parameter itself.
  g_object_unref(handle);
}

// The colour is stored as 0xAARRGGBB, multiplied by its alpha.
Color32 ColorOf(uint32_t pixel) {
  const uint32_t alpha = pixel >> 24;
  const auto part = [&](int shift) {
    // Divides the alpha out again, rounded: a part of 64 at alpha 128 becomes 128. Alpha 0 has no
    // colour left to restore.
    return alpha ? uint8_t(std::min(255u, (((pixel >> shift) & 255) * 255 + alpha / 2) / alpha)) : uint8_t(0);
  };
  return {part(16), part(8), part(0), uint8_t(alpha)};
}

} // namespace

Picture DrawSvg(const std::string& svg, int width, int height, std::string* reason) {
  GError* error = nullptr;
  const std::unique_ptr<RsvgHandle, Released<RsvgHandle, ReleaseHandle>> handle(
      rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error));
  // The surface draws straight into this memory, so it must outlive the surface. It starts at
  // zero, which is transparent.
  std::vector<uint32_t> pixels(size_t(width) * size_t(height)); // the upper row first
  bool isDrawn = false;
  if (handle) {
    const std::unique_ptr<cairo_surface_t, Released<cairo_surface_t, cairo_surface_destroy>> surface(
        cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(pixels.data()), CAIRO_FORMAT_ARGB32, width,
                                            height, width * 4));
    const std::unique_ptr<cairo_t, Released<cairo_t, cairo_destroy>> cairo(cairo_create(surface.get()));
    const RsvgRectangle view{0, 0, double(width), double(height)};
    isDrawn = rsvg_handle_render_document(handle.get(), cairo.get(), &view, &error);
    cairo_surface_flush(surface.get());
  }
  if (!isDrawn) {
    // Holds the message of loading or of drawing, whichever failed.
    if (reason) *reason = error ? error->message : "it can't be drawn";
    g_clear_error(&error);
    return {};
  }

  Picture picture{width, height, {}};
  picture.pixels.reserve(pixels.size());
  // Counts down, since cairo's upper row must come last.
  for (size_t row = size_t(height); row-- > 0;) {
    for (size_t x = 0; x < size_t(width); x++) picture.pixels.push_back(ColorOf(pixels[row * size_t(width) + x]));
  }
  return picture;
}
