#pragma once

#include <span>

#include "engine/math/Vectors.h"

// How the map of the recapture battle lies under the screen: its zoom, its place and how far it can be moved. The place
// is that of the map's origin, counted from the middle of the screen; what is far out on the map comes to the middle at
// most.
class RecaptureMapView {
 public:
  // How far the places on the map reach from its origin, and how much room is left below the lowest one.
  struct Extent {
    float top = 0, bottom = 0, left = 0, right = 0;
    float room = 0;
  };
  void SetExtent(const Extent& extent);
  void SetZoomLimits(float min, float max);

  float zoom() const { return zoom_; }
  const engine::Vector2& position() const { return position_; }

  // The point of the map under the pivot stays where it is.
  void Zoom(float scale, const engine::Vector2& pivot = {0, 0});
  // As two fingers do it that were so far from each other, and now are.
  void Pinch(float before, float now, const engine::Vector2& pivot);
  void Move(const engine::Vector2& way) { MoveTo(position_ + way); }
  // Brings a point of the map to a point that is counted in units of the map.
  void Center(const engine::Vector2& place, const engine::Vector2& offset) { MoveTo((offset - place) * zoom_); }
  // In units of the map, whatever the zoom is.
  engine::Vector2 MapPosition() const { return position_ / zoom_; }

  // From -1 at the left and the lower end to 1; 0 where there is no way to go.
  engine::Vector2 Share() const;
  // Which part of the town the view has come to: 0, or one more than the last start that it has passed.
  int Layer(std::span<const float> starts) const;

 private:
  void MoveTo(const engine::Vector2& position);
  engine::Vector2 Min() const;
  engine::Vector2 Max() const;

  Extent extent_;
  float zoomMin_ = 1, zoomMax_ = 1;
  float zoom_ = 1;
  engine::Vector2 position_{0};
};
