#pragma once

#include <cstdint>

namespace engine {

struct Color32;

// Red, green, blue and opacity, 0 to 1; bright light may go above. Without arguments: transparent black.
struct Color {
  float r = 0, g = 0, b = 0, a = 0;

  constexpr Color() = default;
  constexpr Color(float red, float green, float blue, float alpha = 1) : r(red), g(green), b(blue), a(alpha) {}
  constexpr Color(const Color32& bytes);

  static const Color White, Black, Clear;

  friend constexpr bool operator==(const Color&, const Color&) = default;
  friend constexpr Color operator+(const Color& p, const Color& q) {
    return {p.r + q.r, p.g + q.g, p.b + q.b, p.a + q.a};
  }
  friend constexpr Color operator-(const Color& p, const Color& q) {
    return {p.r - q.r, p.g - q.g, p.b - q.b, p.a - q.a};
  }
  friend constexpr Color operator*(const Color& p, const Color& q) {
    return {p.r * q.r, p.g * q.g, p.b * q.b, p.a * q.a};
  }
  friend constexpr Color operator*(const Color& p, float factor) {
    return {p.r * factor, p.g * factor, p.b * factor, p.a * factor};
  }
};

// The same in bytes, as pictures and vertices hold it.
struct Color32 {
  uint8_t r = 0, g = 0, b = 0, a = 0;

  constexpr Color32() = default;
  constexpr Color32(uint8_t red, uint8_t green, uint8_t blue, uint8_t alpha = 255)
      : r(red), g(green), b(blue), a(alpha) {}
  // Clamps each channel and rounds it to the nearest byte, halves to the even one.
  explicit Color32(const Color& color);

  friend constexpr bool operator==(const Color32&, const Color32&) = default;
};

constexpr Color::Color(const Color32& bytes)
    : r(bytes.r / 255.0f), g(bytes.g / 255.0f), b(bytes.b / 255.0f), a(bytes.a / 255.0f) {}

inline constexpr Color Color::White{1, 1, 1};
inline constexpr Color Color::Black{0, 0, 0};
inline constexpr Color Color::Clear{};

} // namespace engine
