/*
 * Computes three square textures pixel by pixel from formulas. Each function hands Draw a colour
 * formula and keeps the result in a static reference, so the first call does the work and later
 * calls return the same texture.
 */
#include "stage/posteffect/UsualTextures.h"

#include <cmath>

#include "engine/draw/Picture.h"
#include "engine/math/Random.h"
#include "engine/math/Scalars.h"

namespace camera_effect {
namespace {

// Asks for the colour of each pixel by its place, -1 to 1.
template <class ColorAt>
engine::Texture& Draw(int size, engine::TextureWrap wrap, ColorAt colorAt) {
  engine::Picture picture{size, size, {}};
  // Takes the middle of the pixel: with size 64, pixel 0 gives -0.984 and pixel 63 gives 0.984,
  // equally far from the centre.
  auto place = [size](int pixel) { return (float(pixel) + 0.5f) / float(size) * 2 - 1; };
  for (int y = 0; y < size; y++) {
    for (int x = 0; x < size; x++) picture.pixels.emplace_back(colorAt(place(x), place(y)));
  }
  auto* texture = new engine::Texture(picture);
  texture->SetWrap(wrap);
  return *texture;
}

} // namespace

engine::Texture& Ripples() {
  static engine::Texture& texture = Draw(64, engine::TextureWrap::Repeat, [](float x, float y) {
    // Whole factors let each wave end where it began between -1 and 1, so the repeated texture has
    // no seam.
    auto wave = [&](int across, int up) {
      return std::sin((x * float(across) + y * float(up)) * std::numbers::pi_v<float>);
    };
    return engine::Color(0.5f + 0.04f * (wave(1, 1) + wave(2, -1)), 0.5f + 0.04f * (wave(1, -1) + wave(1, 2)), 0);
  });
  return texture;
}

engine::Texture& FilmGrain() {
  engine::Random random(1);
  static engine::Texture& texture = Draw(128, engine::TextureWrap::Repeat, [&](float, float) {
    const float gray = 0.25f + (random.Unit() + random.Unit()) / 4;
    return engine::Color(gray, gray, gray);
  });
  return texture;
}

engine::Texture& DarkCorners() {
  static engine::Texture& texture = Draw(64, engine::TextureWrap::Clamp, [](float x, float y) {
    const float far = engine::InverseLerp(0.6f, 1.5f, std::sqrt(x * x + y * y));
    // A smooth step scaled to 0.7: in a corner pixel the distance is 1.392, far is 0.88 and white
    // is 0.672.
    const float white = 0.7f * far * far * (3 - 2 * far);
    return engine::Color(white, white, white);
  });
  return texture;
}

} // namespace camera_effect
