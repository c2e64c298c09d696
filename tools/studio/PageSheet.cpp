/*
 * Puts small copies of pictures into a grid of up to six across, each with its name drawn below.
 * Add shrinks a picture at once, so the large one isn't kept. Draw takes the cell size from the
 * first picture, so the others should be no larger, or they reach into their neighbours.
 */
#include "PageSheet.h"

#include "tools/packer/pictures/SvgPicture.h"

using engine::Color32;
using engine::Picture;

namespace {

constexpr int shrunk = 4, columns = 6, gap = 6, nameHeight = 15;
const Color32 back(43, 54, 112);

Picture Shrink(const Picture& large) {
  // Pixels that don't fill a whole block are left out: a width of 1138 gives 284, and the last 2
  // columns are dropped.
  Picture small{large.width / shrunk, large.height / shrunk, {}};
  for (int y = 0; y < small.height; y++) {
    for (int x = 0; x < small.width; x++) {
      int sums[3] = {};
      // Goes through a block of 4 by 4 pixels: i = 6 is column 2 of row 1.
      for (int i = 0; i < shrunk * shrunk; i++) {
        const Color32& pixel = large.At(x * shrunk + i % shrunk, y * shrunk + i / shrunk);
        sums[0] += pixel.r;
        sums[1] += pixel.g;
        sums[2] += pixel.b;
      }
      const auto mean = [&](int part) { return uint8_t(sums[part] / (shrunk * shrunk)); };
      small.pixels.push_back({mean(0), mean(1), mean(2)});
    }
  }
  return small;
}

// `top` counts from above.
void Lay(Picture& sheet, const Picture& picture, int left, int top) {
  for (int row = 0; row < picture.height; row++) {
    // Rows of a picture count from below. In a sheet 100 high, a picture 20 high with a top of 6
    // fills rows 74 to 93, which leaves 6 above it. It must fit into the sheet, as nothing is
    // clipped.
    const int y = sheet.height - top - picture.height + row;
    for (int column = 0; column < picture.width; column++) {
      const Color32& above = picture.At(column, row);
      Color32& below = sheet.pixels[size_t(y) * size_t(sheet.width) + size_t(left + column)];
      // With an alpha of 51, 200 over 100 gives (200 * 51 + 100 * 204) / 255 = 120.
      const auto mix = [&](uint8_t a, uint8_t b) { return uint8_t((a * above.a + b * (255 - above.a)) / 255); };
      below = {mix(above.r, below.r), mix(above.g, below.g), mix(above.b, below.b)};
    }
  }
}

Picture DrawName(const std::string& name, int width) {
  const std::string middle = std::to_string(width / 2), size = name.size() > 34 ? "8" : "11";
  return DrawSvg("<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 " + std::to_string(width) + " 15'><text x='" +
                     middle +
                     "' y='11' font-family='DejaVu Sans' text-anchor='middle' fill='#c4cce8' "
                     "font-size='" +
                     size + "'>" + name + "</text></svg>",
                 width, nameHeight);
}

} // namespace

void PageSheet::Add(const Picture& picture, const std::string& name) {
  cells_.push_back({Shrink(picture), name});
}

Picture PageSheet::Draw() const {
  if (cells_.empty()) return {};
  // 8 pictures make 6 across and 2 down; fewer than 6 make the sheet narrower.
  const int count = int(cells_.size()), across = std::min(count, columns), down = (count + columns - 1) / columns;
  const int cellWidth = cells_[0].picture.width + gap, cellHeight = cells_[0].picture.height + nameHeight + gap;
  Picture sheet{gap + across * cellWidth, gap + down * cellHeight, {}};
  sheet.pixels.assign(size_t(sheet.width) * size_t(sheet.height), back);
  for (int i = 0; i < count; i++) {
    const auto& [picture, name] = cells_[size_t(i)];
    const int left = gap + i % columns * cellWidth, top = gap + i / columns * cellHeight;
    Lay(sheet, picture, left, top);
    if (const Picture label = DrawName(name, picture.width); !label.pixels.empty()) {
      Lay(sheet, label, left, top + picture.height);
    }
  }
  return sheet;
}
