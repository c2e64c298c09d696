#include "engine/ui/graphics/BatchPlan.h"

#include <algorithm>

#include "engine/math/Scalars.h"

namespace engine {

void BatchPlan::Begin(const Rect& canvas) {
  canvas_ = canvas;
  batchCount_ = 0;
  for (std::vector<Placed>& cell : cells_) cell.clear();
}

void BatchPlan::Add(size_t widget, const WidgetDrawing& drawing, const Rect& place) {
  // Neighbours that touch don't cover each other.
  constexpr float touching = 0.01f;
  Rect inner = Rect::FromMinMax(place.Min() + touching, place.Max() - touching);
  size_t index = FrontmostBatchBelow(inner);
  while (index < batchCount_ && !Fits(batches_[index], drawing)) index++;
  Batch& batch = index < batchCount_ ? batches_[index] : Start(drawing);
  if (drawing.usesTexture && !batch.usesTexture) {
    batch.usesTexture = true;
    batch.texture = drawing.texture.Get();
  }
  batch.widgets.push_back(widget);
  ForEachCell(inner, [&](std::vector<Placed>& cell) { cell.push_back({inner, index}); });
}

size_t BatchPlan::FrontmostBatchBelow(const Rect& place) {
  size_t frontmost = 0;
  ForEachCell(place, [&](const std::vector<Placed>& cell) {
    for (const Placed& other : cell) {
      if (other.batch > frontmost && other.place.Overlaps(place)) frontmost = other.batch;
    }
  });
  return frontmost;
}

BatchPlan::Batch& BatchPlan::Start(const WidgetDrawing& drawing) {
  if (batchCount_ == batches_.size()) batches_.emplace_back();
  Batch& batch = batches_[batchCount_++];
  batch.material = drawing.material.Get();
  batch.texture = nullptr;
  batch.alphaTexture = drawing.alphaTexture.Get();
  batch.usesTexture = false;
  batch.isClipped = drawing.isClipped;
  batch.clip = drawing.clip;
  batch.widgets.clear();
  return batch;
}

bool BatchPlan::Fits(const Batch& batch, const WidgetDrawing& drawing) {
  return batch.material == drawing.material.Get() && batch.alphaTexture == drawing.alphaTexture.Get() &&
         (!batch.usesTexture || !drawing.usesTexture || batch.texture == drawing.texture.Get()) &&
         batch.isClipped == drawing.isClipped && (!batch.isClipped || batch.clip == drawing.clip);
}

BatchPlan::CellRange BatchPlan::CellsOf(const Rect& place) const {
  Vector2 cellSize = max(canvas_.Size(), Vector2(1)) / float(cellsAcross);
  Vector2 min = (place.Min() - canvas_.Min()) / cellSize, max = (place.Max() - canvas_.Min()) / cellSize;
  auto cell = [](float position) { return std::clamp(ToWhole(position), 0, cellsAcross - 1); };
  return {cell(min.x), cell(min.y), cell(max.x), cell(max.y)};
}

template <class Action>
void BatchPlan::ForEachCell(const Rect& place, Action action) {
  CellRange range = CellsOf(place);
  for (int y = range.bottom; y <= range.top; y++) {
    for (int x = range.left; x <= range.right; x++) action(cells_[y * cellsAcross + x]);
  }
}

} // namespace engine
