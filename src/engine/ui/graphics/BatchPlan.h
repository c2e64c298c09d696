#pragma once

#include <vector>

#include "engine/math/Rect.h"
#include "engine/ui/graphics/WidgetDrawing.h"

namespace engine {

// Decides which widgets of a canvas share a draw call. They come in their order, from the back to the front. Each joins
// the first batch that fits it and is not behind anything that it covers; where widgets don't overlap, their order is
// free. Two hundred rows of a picture and a text are thus two batches, or one.
class BatchPlan {
 public:
  // What all widgets of a batch have in common.
  struct Batch {
    Material* material;
    Texture* texture; // null as long as none of them uses one
    Texture* alphaTexture;
    bool usesTexture;
    bool isClipped;
    ClipArea clip;
    std::vector<size_t> widgets; // the numbers that Add was given
  };

  void Clear();
  // The place is where the widget draws, on the canvas.
  void Add(size_t widget, const WidgetDrawing& drawing, const Rect& place);
  std::span<const Batch> Batches() const { return {batches_.data(), batchCount_}; }

 private:
  // The canvas is cut into cells, so that a widget is compared only with those near it. The cells repeat: a plan serves
  // a canvas of any size.
  static constexpr int cellsAcross = 16;
  static constexpr float cellSize = 64;
  struct Placed {
    Rect place;
    size_t batch;
  };
  template <class Action>
  void ForEachCell(const Rect& place, Action action);
  size_t FrontmostBatchBelow(const Rect& place);
  Batch& Start(const WidgetDrawing& drawing);
  static bool Fits(const Batch& batch, const WidgetDrawing& drawing);

  std::vector<Placed> cells_[cellsAcross * cellsAcross];
  std::vector<Batch> batches_; // more than are in use: they keep their memory
  size_t batchCount_ = 0;
};

} // namespace engine
