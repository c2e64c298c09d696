/*
 * Gathers widgets into batches while keeping the order of those that overlap. Add asks a grid of
 * cells for the frontmost batch that the widget covers, searches from there for one that fits,
 * starts a new one if none does, and enters the widget in the grid for those that follow. Clear
 * begins a new plan.
 */
#include "engine/ui/graphics/BatchPlan.h"

#include <algorithm>
#include <cmath>

#include "engine/math/Scalars.h"

namespace engine {

void BatchPlan::Clear() {
  batchCount_ = 0;
  for (std::vector<Placed>& cell : cells_) cell.clear();
}

void BatchPlan::Add(size_t widget, const WidgetDrawing& drawing, const Rect& place) {
  // Neighbours that touch don't cover each other.
  constexpr float touching = 0.01f;
  Rect inner = Rect::FromMinMax(place.Min() + touching, place.Max() - touching);
  // The batch found may itself be joined, since its widgets keep the order in which they were
  // added.
  size_t index = FrontmostBatchBelow(inner);
  while (index < batchCount_ && !Fits(batches_[index], drawing)) index++;
  Batch& batch = index < batchCount_ ? batches_[index] : Start(drawing);
  // A batch begun without a texture takes that of the first widget that uses one.
  if (drawing.usesTexture && !batch.usesTexture) {
    batch.usesTexture = true;
    batch.texture = drawing.texture.Get();
  }
  batch.widgets.push_back(widget);
  ForEachCell(inner, [&](std::vector<Placed>& cell) { cell.push_back({inner, index}); });
}

size_t BatchPlan::FrontmostBatchBelow(const Rect& place) {
  size_t frontmost = 0;
  if (batchCount_ < 2) return frontmost;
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

template <class Action>
void BatchPlan::ForEachCell(const Rect& place, Action action) {
  auto first = [](float position) { return ToWhole(std::floor(position / cellSize)); };
  // Two more cells cover the cut ones at both ends: a length of 65 from 63 on touches cells 0, 1
  // and 2. Beyond 16 the cells repeat and would be visited twice.
  auto count = [](float length) { return ToWhole(std::min(length / cellSize + 2, float(cellsAcross))); };
  int left = first(place.x), bottom = first(place.y), columns = count(place.width), rows = count(place.height);
  for (int y = 0; y < rows; y++) {
    for (int x = 0; x < columns; x++) {
      // The mask wraps negative positions too: cell -1 becomes 15, and 16 becomes 0. Distant
      // widgets may thus share a cell, which the overlap test sorts out.
      action(cells_[((bottom + y) & (cellsAcross - 1)) * cellsAcross + ((left + x) & (cellsAcross - 1))]);
    }
  }
}

} // namespace engine
