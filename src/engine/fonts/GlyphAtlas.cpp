/*
 * Packs glyph pictures into shelves, rows of roughly equal height stacked down square pages.
 * Reserve picks or opens a shelf, hands out a place on it and widens that page's range of changed
 * rows, which TakeChange later gives out and resets. Clear drops pages and shelves and raises the
 * epoch, by which holders of texture coordinates can tell that theirs are stale.
 */
#include "engine/fonts/GlyphAtlas.h"

#include <algorithm>
#include <utility>

namespace engine {
namespace {

// Empty pixels around each picture: filtering at its edge never meets a neighbour.
constexpr int Gap = 1;

} // namespace

GlyphAtlas& GlyphAtlas::instance() {
  static GlyphAtlas atlas;
  return atlas;
}

std::optional<GlyphAtlas::Place> GlyphAtlas::Reserve(int width, int height) {
  if (std::max(width, height) > PageSize - 2 * Gap) return std::nullopt;
  Shelf* shelf = FindShelf(width + Gap, height + Gap);
  if (!shelf) shelf = AddShelf(height + Gap);
  if (!shelf) return std::nullopt;

  Page& page = pages_[shelf->page];
  // The picture starts where the shelf was used up to: with usedWidth 1 and width 10, x is 1 and
  // the next picture starts at 12.
  int x = std::exchange(shelf->usedWidth, shelf->usedWidth + width + Gap);
  // Both ends are 0 after TakeChange; taking the minimum with that 0 would mark all rows from the
  // top as changed.
  bool unchanged = page.changedFrom == page.changedTo;
  page.changedFrom = unchanged ? shelf->y : std::min(page.changedFrom, shelf->y);
  page.changedTo = std::max(page.changedTo, shelf->y + height);

  constexpr float pixel = 1.0f / PageSize;
  auto left = static_cast<float>(shelf->page);
  return Place{
      .pixels = &page.pixels[static_cast<size_t>(shelf->y) * PageSize + x],
      .uvTopLeft = {left + x * pixel, shelf->y * pixel},
      .uvBottomRight = {left + (x + width) * pixel, (shelf->y + height) * pixel},
  };
}

// The lowest one with room, unless it is so much higher than the picture that space would be wasted.
GlyphAtlas::Shelf* GlyphAtlas::FindShelf(int width, int height) {
  Shelf* best = nullptr;
  for (Shelf& shelf : shelves_) {
    // A picture 20 high with its gap takes shelves from 20 to 27 high.
    bool fits = shelf.height >= height && shelf.height <= height + height / 4 + 2;
    if (!fits || shelf.usedWidth + width > PageSize) continue;
    if (!best || shelf.height < best->height) best = &shelf;
  }
  return best;
}

GlyphAtlas::Shelf* GlyphAtlas::AddShelf(int height) {
  if (pages_.empty() || pages_.back().usedHeight + height > PageSize) {
    if (pages_.size() == MaxPages) return nullptr;
    // All of it counts as changed: the texture may still show what stood here before a Clear.
    pages_.push_back({.pixels = std::vector<uint8_t>(PageSize * PageSize), .changedTo = PageSize, .usedHeight = Gap});
  }
  Page& page = pages_.back();
  // Rounded up to a multiple of 4, so 21 opens a shelf of 24 that slightly higher pictures can use
  // too, but never past the page's end.
  height = std::min((height + 3) / 4 * 4, PageSize - page.usedHeight);
  shelves_.push_back({PageCount() - 1, page.usedHeight, height, Gap});
  page.usedHeight += height;
  return &shelves_.back();
}

std::optional<GlyphAtlas::Change> GlyphAtlas::TakeChange() {
  for (Page& page : pages_) {
    int y = std::exchange(page.changedFrom, 0);
    int height = std::exchange(page.changedTo, 0) - y;
    if (height == 0) continue;
    std::span rows(&page.pixels[static_cast<size_t>(y) * PageSize], static_cast<size_t>(height) * PageSize);
    return Change{static_cast<int>(&page - pages_.data()), y, height, std::as_bytes(rows)};
  }
  return std::nullopt;
}

void GlyphAtlas::Clear() {
  pages_.clear();
  shelves_.clear();
  epoch_++;
}

bool GlyphAtlas::ClearWhenCrowded() {
  if (PageCount() < MaxPages) return false;
  Clear();
  return true;
}

} // namespace engine
