/*
 * Draws the shapes of the screen into one texture and cuts sprites out of it. A shape is a
 * function from a point to a Paint; DrawAll gives each shape its place in the atlas, and Draw
 * samples it there pixel by pixel. Most shapes rest on a distance to an outline, in pixels. The
 * constructor draws the texture first and then makes the sprites, two of which, card and tile,
 * share the same pixels.
 */
#include "Pictures.h"

#include <functional>
#include <span>

#include "engine/draw/Picture.h"
#include "engine/math/Scalars.h"

namespace gallery {
namespace {

using namespace engine;

constexpr int atlasSize = 256;
// The places must not overlap, as Draw overwrites whatever is there, and must stay within
// atlasSize.
constexpr Rect cardPlace{0, 0, 48, 48}, outlinePlace{48, 0, 48, 48}, shadowPlace{96, 0, 128, 128},
    rodPlace{224, 0, 12, 12}, gemPlace{0, 48, 80, 80}, checkPlace{0, 128, 40, 40}, arrowPlace{40, 128, 40, 40};
// Has to stay below the border of 22 given to Cut, or the stretched middle would catch a piece of
// the round corner.
constexpr float cornerRadius = 18;

// Brightness and opacity of a point, which is measured from the middle of its shape.
struct Paint {
  float brightness = 1;
  float opacity = 0;
};
using Shape = std::function<Paint(Vector2 point)>;

// How far a point lies outside of a rectangle with round corners.
float OutsideCard(const Vector2& point, float halfSize, float radius) {
  // Negative inside, but never below -radius, since the inner part is cut off at 0. With halfSize
  // 23 and radius 18 the point (23, 0) gives 18 - 18 = 0, right on the edge.
  return length(max(abs(point) - halfSize + radius, Vector2(0))) - radius;
}

// Neighbouring corners must differ, because the share is divided by the squared length between
// them.
float DistanceToLine(const Vector2& point, std::span<const Vector2> corners) {
  float nearest = 1e9f;
  for (size_t i = 1; i < corners.size(); i++) {
    Vector2 way = corners[i] - corners[i - 1];
    float share = Clamp01(dot(point - corners[i - 1], way) / dot(way, way));
    nearest = std::min(nearest, distance(point, corners[i - 1] + way * share));
  }
  return nearest;
}

Paint Line(const Vector2& point, std::span<const Vector2> corners) {
  constexpr float halfWidth = 2.5f;
  // Full up to 2 pixels from the line, gone at 3, with a soft edge between.
  return {1, Clamp01(halfWidth + 0.5f - DistanceToLine(point, corners))};
}

// A cut stone seen from the side: a flat top, a girdle, a point below, each facet in a light of its own.
Paint Gem(const Vector2& point) {
  constexpr float top = 24, girdle = 10, tip = -30, halfTop = 18, halfGirdle = 32;
  bool isCrown = point.y > girdle;
  // Runs from 0 at the top to 1 at the girdle, and from 0 at the tip to 1 at the girdle.
  float height = isCrown ? (top - point.y) / (top - girdle) : (point.y - tip) / (girdle - tip);
  float halfWidth = isCrown ? Lerp(halfTop, halfGirdle, height) : halfGirdle * height;
  float inside = std::min({halfWidth - std::abs(point.x), top - point.y, point.y - tip});
  float across = halfWidth > 0 ? point.x / halfWidth : 0;
  // Thirds of the width, plus 3 in the crown. The point (0, 17) is halfway up the crown: across is
  // 0, the facet 1 + 3 = 4 and its light 1. Points outside the stone can leave the table, hence
  // the clamp below.
  int facet = int(std::floor((across + 1) * 1.5f)) + (isCrown ? 3 : 0);
  constexpr float lights[] = {0.78f, 0.92f, 0.62f, 0.95f, 1, 0.82f};
  return {lights[std::clamp(facet, 0, 5)], Clamp01(inside + 0.5f)};
}

void Draw(Picture& picture, const Rect& place, const Shape& shape) {
  constexpr int samples = 4; // across a pixel
  for (int i = 0; i < int(place.width * place.height); i++) {
    Vector2 pixel(i % int(place.width), i / int(place.width));
    float brightness = 0, opacity = 0;
    for (int k = 0; k < samples * samples; k++) {
      Vector2 within = (Vector2(k % samples, k / samples) + 0.5f) / float(samples);
      Paint paint = shape(pixel + within - place.Size() / 2.0f);
      // Weighted by opacity, so that clear samples don't darken the edge: 8 samples of 0.92 and 8
      // clear ones give a light of 0.92 at half opacity.
      brightness += paint.brightness * paint.opacity;
      opacity += paint.opacity;
    }
    float light = opacity > 0 ? brightness / opacity : 1;
    Vector2 at = place.Min() + pixel;
    picture.pixels[size_t(at.y) * atlasSize + size_t(at.x)] =
        Color32(Color(light, light, light, opacity / (samples * samples)));
  }
}

Picture DrawAll() {
  Picture picture{atlasSize, atlasSize, std::vector<Color32>(atlasSize * atlasSize)};
  Draw(picture, cardPlace, [](Vector2 point) {
    return Paint{1, OutsideCard(point, 23, cornerRadius) < 0 ? 1.0f : 0.0f};
  });
  Draw(picture, outlinePlace, [](Vector2 point) {
    float outside = OutsideCard(point, 23, cornerRadius);
    return Paint{1, outside < 0 && outside > -2 ? 1.0f : 0.0f};
  });
  Draw(picture, shadowPlace, [](Vector2 point) {
    // Fades to nothing 32 pixels outside, which is the edge of the place: 32 + 32 = 64 from its
    // middle.
    float share = 1 - Clamp01((OutsideCard(point, 32, cornerRadius) + 32) / 64);
    return Paint{1, share * share * (3 - 2 * share)};
  });
  Draw(picture, rodPlace, [](Vector2 point) { return Paint{1, length(point) < 6 ? 1.0f : 0.0f}; });
  Draw(picture, gemPlace, Gem);
  Draw(picture, checkPlace, [](Vector2 point) {
    constexpr Vector2 corners[] = {{-10, 0}, {-3, -7}, {10, 8}};
    return Line(point, corners);
  });
  Draw(picture, arrowPlace, [](Vector2 point) {
    constexpr Vector2 corners[] = {{-9, 4}, {0, -5}, {9, 4}};
    return Line(point, corners);
  });
  return picture;
}

// More pixels to a unit make smaller corners: 18 pixels are 9 units at 2, but 5 at 3.6.
Sprite Cut(Texture& texture, const Rect& place, float border = 0, float pixelsPerUnit = 2) {
  Sprite sprite(&texture, place, Vector4(border));
  sprite.pixelsPerUnit = pixelsPerUnit;
  return sprite;
}

} // namespace

// The sprites take the address of texture_, which is declared before them and so is initialised
// first.
Pictures::Pictures()
    : texture_(DrawAll()),
      card(Cut(texture_, cardPlace, 22)),
      outline(Cut(texture_, outlinePlace, 22)),
      tile(Cut(texture_, cardPlace, 22, 3.6f)),
      rod(Cut(texture_, rodPlace, 6)),
      shadow(Cut(texture_, shadowPlace, 62)),
      gem(Cut(texture_, gemPlace)),
      check(Cut(texture_, checkPlace)),
      arrow(Cut(texture_, arrowPlace)) {}

} // namespace gallery
