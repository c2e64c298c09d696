/*
 * Places pictures in rows on the smallest texture found by doubling its sides, then copies them
 * there with a border. The constructor repeats Arrange with growing sizes until it succeeds, and
 * only then creates the pixels that Draw fills.
 */
#include "AtlasLayout.h"

#include <algorithm>
#include <stdexcept>
#include <vector>

using engine::Picture;

namespace {

constexpr int frame = 1;
constexpr int largest = 4096;

} // namespace

AtlasLayout::AtlasLayout(const std::map<std::string, Picture>& pictures) {
  int width = 16, height = 16;
  // The sides grow in turn: 16 by 16, 32 by 16, 32 by 32. A failed try leaves some places behind,
  // which Arrange clears at its next start.
  while (!Arrange(pictures, width, height)) {
    (width <= height ? width : height) *= 2;
    if (width > largest || height > largest) throw std::length_error("its pictures don't fit on one texture");
  }
  picture = {width, height, std::vector<engine::Color32>(size_t(width) * size_t(height), engine::Color32(0, 0, 0, 0))};
  for (const auto& [name, part] : pictures) Draw(part, places[name]);
}

bool AtlasLayout::Arrange(const std::map<std::string, Picture>& pictures, int width, int height) {
  std::vector<std::pair<int, std::string>> order; // the highest first, then by name
  for (const auto& [name, part] : pictures) order.emplace_back(-part.height, name);
  std::ranges::sort(order);

  places.clear();
  int x = 0, y = 0, rowHeight = 0;
  for (const auto& [_, name] : order) {
    const Picture& part = pictures.at(name);
    const int partWidth = part.width + 2 * frame, partHeight = part.height + 2 * frame;
    // Begins a new row below the highest picture of this one, which is its first, thanks to the
    // sorting.
    if (x + partWidth > width) {
      y += rowHeight;
      x = rowHeight = 0;
    }
    if (partWidth > width || y + partHeight > height) return false;
    places[name] = {x + frame, y + frame};
    x += partWidth;
    rowHeight = std::max(rowHeight, partHeight);
  }
  return true;
}

void AtlasLayout::Draw(const Picture& part, Place place) {
  for (int y = -frame; y < part.height + frame; y++) {
    for (int x = -frame; x < part.width + frame; x++) {
      // Clamping repeats the outermost pixels in the border, so smoothing at an edge doesn't mix
      // in a neighbor or the empty ground.
      const auto& color = part.At(std::clamp(x, 0, part.width - 1), std::clamp(y, 0, part.height - 1));
      picture.pixels[size_t(place.y + y) * size_t(picture.width) + size_t(place.x + x)] = color;
    }
  }
}
