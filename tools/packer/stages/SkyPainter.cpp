/*
 * Paints a sky pixel by pixel: each pixel becomes a direction, and the painter layers a gradient,
 * the sun, the stars and then the clouds, which cover what came before. Stars and clouds come from
 * hashes and noise of the direction, so the same hours and sun give the same picture.
 */
#include "SkyPainter.h"

#include <cmath>
#include <numbers>

#include "Ground.h"
#include "engine/math/Scalars.h"

namespace stages {
namespace {

using engine::Lerp;

float Fraction(float x) {
  return x - std::floor(x);
}

float AnyOf(const Vector2& cell) {
  return Fraction(std::sin(dot(cell, Vector2(12.71f, 31.17f))) * 4375.85f);
}

class SkyPainter {
 public:
  // Keeps a reference to the hours, which must outlive the painter; the sun's direction is copied.
  SkyPainter(const Hours& hours, const Vector3& towardsSun) : hours_(hours), towardsSun_(towardsSun) {}

  Color At(const Vector3& way) const {
    Color sky = Lerp(hours_.horizon, hours_.top, Smooth(-0.02f, 0.6f, way.y)) + SunAt(way);
    if (hours_.stars > 0) sky = sky + Color::White * StarsAt(way);
    if (hours_.clouds > 0 && way.y > 0) sky = WithClouds(sky, way);
    return sky;
  }

 private:
  // Its disc and the shine around it.
  Color SunAt(const Vector3& way) const {
    // The cosine of the angle to the sun. The disc is full within about 2 degrees and gone at
    // about 2.6; the power makes the wide shine.
    const float near = std::max(dot(way, towardsSun_), 0.0f);
    return hours_.sun * (Smooth(0.9990f, 0.9994f, near) * 0.8f + std::pow(near, 24.0f) * 0.22f);
  }

  float StarsAt(const Vector3& way) const {
    // Flattens the direction onto a plane of cells, each with one star at most. The 0.35 keeps the
    // divisor from reaching zero at the horizon.
    const Vector2 place = Vector2(way.x, way.z) / (std::abs(way.y) + 0.35f) * 26.0f, cell = floor(place);
    const float any = AnyOf(cell), other = Fraction(any * 57.31f);
    if (any < 0.72f) return 0;
    // Lies 0.2 to 0.8 into the cell, and a star is at most 0.15 in radius, so it never crosses
    // into a neighbour and one cell is enough to look at.
    const Vector2 star = cell + Vector2(0.2f) + Vector2(other, Fraction(any * 91.7f)) * 0.6f;
    const float size = 0.05f + 0.1f * other * other;
    return hours_.stars * Smooth(size, 0, distance(place, star)) * Smooth(0.03f, 0.3f, way.y);
  }

  // Flat below, heaped above.
  Color WithClouds(const Color& sky, const Vector3& way) const {
    const float around = std::atan2(way.x, way.z) / (2 * std::numbers::pi_v<float>)+0.5f, height = way.y * 11;
    const float heap = BumpsAt(around, height) + CloudNoise(around, height, 5) * 0.16f;
    // `heap` is at most 1, so with clouds near 0 nothing reaches the threshold; with 1 cover
    // starts at 0.27 and is full at 0.39. The other factors fade clouds out at the horizon and
    // high up.
    const float cover = Smooth(0, 0.12f, heap - 1.02f + hours_.clouds * 0.75f) * Smooth(0.02f, 0.12f, way.y) *
                        Smooth(0.62f, 0.3f, way.y);
    const Color lit = Lerp(hours_.horizon, Color::White, 0.35f) + hours_.sun * 0.12f;
    const Color shaded = Lerp(hours_.horizon, hours_.top, 0.35f);
    // Looks a little higher up: much cloud above means shade here.
    const float shade = std::clamp((BumpsAt(around, height + 0.45f) - 0.35f) * 2.2f, 0.0f, 0.8f);
    return Lerp(sky, Lerp(lit, shaded, shade), cover * 0.85f);
  }

  static float BumpsAt(float around, float height) {
    return CloudNoise(around, height, 1) * 0.56f + CloudNoise(around, height, 2.3f) * 0.28f;
  }

  // Meets itself behind the viewer.
  static float CloudNoise(float around, float height, float fineness) {
    // A whole number, so that the noise can repeat after one turn: a fineness of 5 gives 100 bumps
    // around.
    const int bumps = int(20 * fineness);
    return Noise(around * float(bumps), height * fineness + 7 * fineness, bumps);
  }

  const Hours& hours_;
  const Vector3 towardsSun_;
};

} // namespace

engine::Picture PaintSky(const Hours& hours, const Vector3& towardsSun, int size) {
  const SkyPainter painter(hours, towardsSun);
  engine::Picture picture{size, size, {}};
  picture.pixels.reserve(size_t(size) * size_t(size));
  for (int y = 0; y < size; y++) {
    for (int x = 0; x < size; x++) {
      const Vector2 place = (Vector2(x, y) + 0.5f) / float(size) * 2.0f - 1.0f;
      // Corners of the square lie outside the circle; the limit gives them the height of the
      // horizon.
      const float r = std::min(dot(place, place), 1.0f);
      // Inside the circle this gives a direction of length 1. Halfway out, r is 0.25, the height
      // 0.6 and the flat part 0.5 * 1.6 = 0.8.
      const Vector2 flat = place * (1 + (1 - r) / (1 + r));
      picture.pixels.emplace_back(painter.At({flat.x, (1 - r) / (1 + r), flat.y}));
    }
  }
  return picture;
}

} // namespace stages
