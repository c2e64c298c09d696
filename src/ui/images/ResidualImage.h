#pragma once

#include <vector>

#include "engine/math/Bounds.h"
#include "ui/images/SplitAlphaImage.h"

// An image that leaves fading pictures of itself behind while it moves over its canvas.
class ResidualImage : public SplitAlphaImage {
 public:
  bool drawBase = true; // the image itself, too
  bool realTime = false;
  bool emitActive = true;
  bool emitAlways = false; // also while it stands still
  float emitSpan = 0.05f;  // seconds from one to the next; 0 for none
  float emitDistance = 0;  // leaves out those nearer to the one before
  float life = 0.5f;       // seconds
  engine::Color beginColor = engine::Color::White;
  engine::Color endColor{1, 1, 1, 0};
  engine::Vector2 endScale{1, 1};
  engine::Vector2 endOffset{0, 0};

  void Clear();

  void OnLateFrame() override;
  void OnObjectDisabled() override;

 protected:
  void OnPopulateMesh(engine::UiMesh& mesh) override;

 private:
  struct ResidualData {
    engine::Bounds bounds; // on the canvas, around the pivot
    double endTime;
  };
  engine::SceneObject* CanvasObject() const;
  engine::Bounds GetBounds() const;
  void Emit(const engine::Bounds& now, double before);

  double time_ = 0;
  double emitTime_ = 0;
  engine::Ref<engine::SceneObject> canvas_; // on which the below lie
  engine::Bounds boundsOnCanvas_;
  engine::Bounds lastBounds_;
  std::vector<ResidualData> residualList_;

  COMPONENT(ResidualImage, SplitAlphaImage, drawBase, realTime, emitActive, emitAlways, emitSpan, emitDistance, life,
            beginColor, endColor, endScale, endOffset)
};
