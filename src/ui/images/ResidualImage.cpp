/*
 * Keeps timed snapshots of where the image was on its canvas and draws them, ageing, beneath the
 * image. OnLateFrame advances the clock, drops expired snapshots and has Emit add new ones;
 * OnPopulateMesh turns the list into sprites. Both use boundsOnCanvas_, which still holds the
 * previous frame's place during Emit and the current one afterwards.
 */
#include "ui/images/ResidualImage.h"

#include "core/math/Math.h"
#include "engine/device/Clock.h"
#include "engine/math/Scalars.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "ui/root/UIUtility.h"

using engine::Bounds;
using engine::Vector2;
using engine::Vector3;

engine::SceneObject* ResidualImage::CanvasObject() const {
  const engine::Canvas* canvas = UIUtility::GetParentCanvas(*this);
  return canvas ? &canvas->Object() : nullptr;
}

Bounds ResidualImage::GetBounds() const {
  if (!canvas_) return {};
  Bounds bounds = UIUtility::CalculateRelativeRectTransformBounds(*canvas_, Object());
  // Shifts the centre to the pivot: with pivot 0 a width of 100 moves it by -50, to the left edge.
  bounds.center += bounds.Size() * Vector3(Rectangle().Pivot() - 0.5f, 0);
  return bounds;
}

void ResidualImage::Clear() {
  residualList_.clear();
  time_ = emitTime_ = 0;
  boundsOnCanvas_ = GetBounds();
  lastBounds_ = {};
}

void ResidualImage::OnObjectDisabled() {
  SplitAlphaImage::OnObjectDisabled();
  Clear();
}

void ResidualImage::OnLateFrame() {
  engine::SceneObject* canvas = CanvasObject();
  if (!canvas) return;
  // Stored places are relative to canvas_, so with another canvas the list has to start anew.
  if (canvas_.Get() != canvas || !ShownSprite()) {
    canvas_ = canvas;
    return Clear();
  }
  const engine::Clock& clock = engine::Clock::Current();
  const double before = time_;
  time_ += realTime ? clock.UnscaledFrameTime() : clock.FrameTime();
  const Bounds now = GetBounds();
  const bool hasMoved = now != boundsOnCanvas_;
  const bool hadSome = !residualList_.empty();
  std::erase_if(residualList_, [&](const ResidualData& data) { return data.endTime <= time_; });
  if (emitSpan > 0 && emitActive && (hasMoved || emitAlways)) {
    Emit(now, before);
  } else {
    // Keeps the next emission a full span ahead, so that a pause isn't made up for in one burst
    // later.
    emitTime_ = time_ + emitSpan;
  }
  boundsOnCanvas_ = now;
  // hadSome brings one more rebuild after the last snapshot expires, which removes it from the
  // mesh.
  if (hasMoved || hadSome || !residualList_.empty()) SetVerticesDirty();
}

void ResidualImage::Emit(const Bounds& now, double before) {
  // Catches up on the emissions due in this frame: from 1.00 to 1.10, with the next due at 1.04
  // and a span of 0.05, they fall at shares 0.4 and 0.9 of the way.
  for (; emitTime_ <= time_; emitTime_ += emitSpan) {
    if (emitTime_ + life <= time_) continue; // after a long frame it would be gone already
    const float share = time_ > before ? float((emitTime_ - before) / (time_ - before)) : 1;
    const Bounds place = Kavik::Math::Lerp(boundsOnCanvas_, now, share);
    if (emitDistance <= 0 || distance(place.center, lastBounds_.center) >= emitDistance) {
      residualList_.push_back({place, emitTime_ + life});
    }
    lastBounds_ = place;
  }
}

void ResidualImage::OnPopulateMesh(engine::UiMesh& mesh) {
  const engine::Sprite* sprite = ShownSprite();
  if (!sprite) return SplitAlphaImage::OnPopulateMesh(mesh);
  const Vector2 pivot = Rectangle().Pivot();
  const auto add = [&](const engine::Rect& place, const engine::Color& color) {
    UIUtility::AddSimpleSprite(mesh, PreservesAspect(), sprite, pivot, place, color);
  };
  if (!residualList_.empty() && canvas_) {
    const Vector2 scale = Vector2(canvas_->LossyScale()) / Vector2(Object().LossyScale());
    for (const ResidualData& data : residualList_) {
      // Runs from 0 at birth to 1 at the end: with a life of 0.5 and 0.125 seconds left it is
      // 0.75.
      const float age = engine::Clamp01(1 - float(data.endTime - time_) / life);
      const Vector2 size = scale * Vector2(data.bounds.Size()) * engine::Lerp(Vector2(1), endScale, age);
      const Vector2 way = scale * Vector2(data.bounds.center - boundsOnCanvas_.center) + endOffset * age;
      add(engine::Rect::FromMinMax(way - pivot * size, way + (1.0f - pivot) * size),
          GetColor() * engine::Lerp(beginColor, endColor, age));
    }
  }
  if (drawBase) add(PixelAdjustedRect(), GetColor());
}
