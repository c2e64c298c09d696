#pragma once

#include <memory>
#include <vector>

#include "engine/base/Tracked.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Material.h"
#include "engine/ui/graphics/BatchPlan.h"

namespace engine {

class Canvas;
class MeshGraphic;

// Draws the widgets of a canvas, made and ended by it: all that are sorted with it lie in one mesh, a part of which is
// drawn for each batch. The mesh is put together anew only when a widget changed, came, went or moved on the canvas.
// Tracked, so that it outlasts a canvas that ends while it is drawn.
class CanvasDrawing final : public Tracked, public Drawable {
 public:
  explicit CanvasDrawing(Canvas& canvas) : canvas_(canvas) { StartDrawing(); }

  void AddTo(DrawList& list) override;

 private:
  struct Widget {
    MeshGraphic* graphic;
    uint32_t drawingVersion; // of what the mesh holds
    uint32_t placementVersion;
    Matrix4 toCanvas;
    Color tint;
  };
  // What the draw list points at.
  struct Call {
    Submesh part;
    Ref<Material> material;
    PropertyBlock properties;
    bool hasAlphaTexture;
    bool isClipped;
    bool isSoft;
    KeywordSet keywords; // the material's and those that follow from the above

    void SetKeywords();
  };

  // Of what the mesh holds so far.
  struct End {
    uint32_t vertex = 0;
    uint32_t index = 0;
  };

  bool HasChanged();
  void ListWidgets();
  void PlanBatches();
  void FillMesh();
  void AddToMesh(const Widget& widget, End& end);
  static void PrepareCall(Call& call, const BatchPlan::Batch& batch);

  Canvas& canvas_;
  uint32_t graphicsVersion_ = 0;
  std::vector<Widget> widgets_;
  BatchPlan plan_;

  std::vector<WidgetVertex> vertices_;
  std::vector<uint32_t> indices_;
  std::unique_ptr<Mesh> mesh_;
  std::vector<Call> calls_;
};

} // namespace engine
