/*
 * Works out two spans for each object, one across and one down, from the page's root to its
 * leaves. Each object is first placed by its own layout values; a parent with a flow then
 * overwrites its children's spans as a grid or a line. Edges are kept as a share of the parent's
 * length plus a distance, so that nothing needs the parent's real size.
 */
#include "PagePlacement.h"

using Span = PageObject::Span;

namespace {

// One direction: "lrwx" from left to right, "tbhy" from top to bottom.
Span SpanOf(const PageValues& layout, std::string_view names) {
  // The fourth letter is the shift, read at the end.
  const std::string_view start = names.substr(0, 1), end = names.substr(1, 1), size = names.substr(2, 1);
  // Its share of the parent's length, or its distance.
  const auto placeOf = [&](std::string_view name) {
    const float number = NumberOf(layout, name);
    // The name must be in the layout, as both callers check first.
    const bool isShare = layout.find(name)->second.text.ends_with('%');
    return std::pair(isShare ? number / 100 : 0, isShare ? 0 : number);
  };
  Span span;
  if (layout.contains(start)) std::tie(span.startShare, span.start) = placeOf(start);
  if (layout.contains(end)) {
    const auto [share, distance] = placeOf(end);
    // The far edge is measured inwards: "r24" gives share 1 and distance -24, "r25%" gives share
    // 0.75.
    span.endShare = 1 - share;
    span.end = -distance;
  }
  // A size counts from the start edge, even if an end is given too: "l24 w100" spans 24 to 124.
  // With "r24 w100" it runs from -124 to -24 at share 1, and "w100" alone is centred from -50 to
  // 50.
  if (layout.contains(size)) {
    const float length = NumberOf(layout, size);
    if (layout.contains(start)) {
      span.endShare = span.startShare;
      span.end = span.start + length;
    } else if (layout.contains(end)) {
      span.startShare = span.endShare;
      span.start = span.end - length;
    } else {
      span = {0.5f, -length / 2, 0.5f, length / 2};
    }
  }
  const float moved = NumberOf(layout, names.substr(3, 1));
  span.start += moved;
  span.end += moved;
  return span;
}

// Its columns share the room; with align=start each child keeps its own width.
void PlaceGrid(PageObject& grid, float gap, float pad) {
  const size_t columns = size_t(std::max(1.0f, NumberOf(grid.layout, "columns", 2)));
  const auto align = grid.layout.find("align");
  const bool isFixed = align != grid.layout.end() && align->second.text == "start";
  const float count = float(columns), taken = gap * (count - 1) + 2 * pad;
  float top = pad, highest = 0; // of this row
  for (size_t i = 0; i < grid.children.size(); i++) {
    PageObject& child = *grid.children[i];
    const float column = float(i % columns), height = NumberOf(child.layout, "h", 40);
    // The first child of a new row moves the top down by the highest of the last row, and resets
    // that height.
    if (i > 0 && i % columns == 0) top += std::exchange(highest, 0.0f) + gap;
    highest = std::max(highest, height);
    // Each column gives up an equal part of the gaps and pads. With 2 columns, gap 10 and pad 5,
    // 20 are taken: in a parent of 100 the columns lie at 5 to 45 and 55 to 95.
    child.x = {column / count, pad + column * gap - taken * column / count, (column + 1) / count,
               pad + column * gap - taken * (column + 1) / count};
    if (isFixed) {
      const float width = NumberOf(child.layout, "w", 100), left = pad + column * (width + gap);
      child.x = {0, left, 0, left + width};
    }
    child.y = {0, top, 0, top + height};
  }
}

// One after the other; those without a size share what is left.
void PlaceLine(PageObject& line, bool isRow, float gap, float pad) {
  const std::string_view size = isRow ? "w" : "h";
  const bool fills = line.layout.contains("fill"); // all share the room, whatever their own size
  const auto isFixed = [&](const PageObject& child) {
    return !fills && child.layout.contains(size) && !child.layout.contains("grow");
  };
  // There must be a child, or the size less one would wrap around; PlaceInside sees to that.
  float fixed = 2 * pad + gap * float(line.children.size() - 1), weights = 0;
  for (const auto& child : line.children) {
    if (isFixed(*child)) {
      fixed += NumberOf(child->layout, size);
    } else {
      weights += NumberOf(child->layout, "grow", 1);
    }
  }
  const auto align = line.layout.find("align");
  // Alignment matters only if no child takes the room that is left. Values other than "start" and
  // "center" push the line to the end.
  const float slack = weights > 0 || align == line.layout.end() || align->second.text == "start" ? 0
                      : align->second.text == "center"                                           ? 0.5f
                                                                                                 : 1;
  // Two centred children of 100 with gap 10 and no pad are 210 long, so the first starts at share
  // 0.5 and -105.
  float share = slack, at = pad - slack * fixed;
  for (const auto& child : line.children) {
    Span& span = isRow ? child->x : child->y;
    span = {share, at, share, at};
    if (isFixed(*child)) {
      span.end = at += NumberOf(child->layout, size);
    } else {
      const float part = NumberOf(child->layout, "grow", 1) / weights;
      // Each takes its part of the whole length and gives back the same part of what is fixed.
      // After a child of 100 and a gap of 10, a single growing one runs from 110 to share 1 and
      // distance 0.
      span.endShare = share += part;
      span.end = at -= part * fixed;
    }
    at += gap;
  }
}

void Place(PageObject& object) {
  object.x = SpanOf(object.layout, "lrwx");
  object.y = SpanOf(object.layout, "tbhy");
}

void PlaceInside(PageObject& object) {
  // The greyed look of a button lies above all that a page puts into it.
  std::ranges::stable_partition(object.children, [](const auto& child) { return child->name != "Disable"; });
  // Comes before the flow, as a row or column sets only its own direction and leaves the other as
  // placed here.
  for (auto& child : object.children) Place(*child);
  const auto flow = object.layout.find("flow");
  if (flow != object.layout.end() && !object.children.empty()) {
    const float gap = NumberOf(object.layout, "gap"), pad = NumberOf(object.layout, "pad");
    if (flow->second.text == "grid") {
      PlaceGrid(object, gap, pad);
    } else {
      PlaceLine(object, flow->second.text == "row", gap, pad);
    }
  }
  for (auto& child : object.children) PlaceInside(*child);
}

} // namespace

void PlaceObjects(PageObject& root) {
  Place(root);
  PlaceInside(root);
}
