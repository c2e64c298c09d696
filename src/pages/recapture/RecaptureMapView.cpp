/*
 * Keeps the zoom and place of the map within bounds, as plain numbers that the page applies to its
 * objects. Changes of extent, limits, zoom or place end in MoveTo, which clamps to Min and Max;
 * both grow with the zoom.
 */
#include "pages/recapture/RecaptureMapView.h"

#include <algorithm>
#include <cmath>

using engine::Vector2;

void RecaptureMapView::SetExtent(const Extent& extent) {
  extent_ = extent;
  MoveTo(position_);
}

void RecaptureMapView::SetZoomLimits(float min, float max) {
  zoomMin_ = min;
  zoomMax_ = max;
  Zoom(zoom_);
}

void RecaptureMapView::Zoom(float scale, const Vector2& pivot) {
  const float before = std::exchange(zoom_, std::max(std::min(scale, zoomMax_), zoomMin_));
  // With the place at 10, the pivot at 30 and the zoom going from 1 to 2, the place becomes 30 -
  // 20 * 2 = -10.
  MoveTo(pivot + (position_ - pivot) * (zoom_ / before));
}

void RecaptureMapView::Pinch(float before, float now, const Vector2& pivot) {
  constexpr float noise = 0.01f, zoomPerUnit = 0.01f, mostInAFrame = 0.2f;
  const float way = now - before;
  // Fingers 30 units further apart would add 0.3; a single call adds 0.2 at most.
  if (std::abs(way) >= noise) Zoom(zoom_ + std::clamp(way * zoomPerUnit, -mostInAFrame, mostInAFrame), pivot);
}

Vector2 RecaptureMapView::Min() const {
  return Vector2(-extent_.right, -extent_.top) * zoom_;
}

Vector2 RecaptureMapView::Max() const {
  return Vector2(-extent_.left, extent_.room - extent_.bottom) * zoom_;
}

void RecaptureMapView::MoveTo(const Vector2& position) {
  const Vector2 min = Min(), max = Max();
  // std::clamp needs ordered bounds, so where max is below min the place is held at min.
  position_ = {std::clamp(position.x, min.x, std::max(min.x, max.x)),
               std::clamp(position.y, min.y, std::max(min.y, max.y))};
}

// Moving the map to the left shows what lies to the right.
Vector2 RecaptureMapView::Share() const {
  const Vector2 min = Min(), max = Max();
  const auto share = [](float at, float from, float to) { return from == to ? 0 : 2 * (at - from) / (to - from) - 1; };
  return {share(position_.x, max.x, min.x), share(position_.y, min.y, max.y)};
}

int RecaptureMapView::Layer(std::span<const float> starts) const {
  constexpr float early = 5;
  for (size_t i = starts.size(); i > 0; i--) {
    // A start at 400 with zoom 2 counts as passed from -795 on, 5 units early.
    if (position_.x <= early - zoom_ * starts[i - 1]) return int(i);
  }
  return 0;
}
