#pragma once

#include <memory>
#include <vector>

#include "engine/draw/Renderer.h"
#include "engine/math/Curve.h"
#include "engine/math/Gradient.h"

// Draws a ribbon behind a moving object, such as a weapon, with the mesh renderer beside it. Where the object went too
// fast for one step, it fills the gap along a curve. Begins anew whenever its object is enabled.
class Trail : public engine::Component {
 public:
  engine::Ref<engine::Material> material;
  engine::Vector3 axis{0, 0, 1}; // across the ribbon, in the object's space
  int32_t limitTrail = 32;       // points at most
  float life = 0.5f;             // of a point, in seconds
  // Both edges lie along the axis, so far from the object: by age from 0 to 1, times the width, plus the offset.
  float offset = 0;
  float width = 1;
  engine::Curve startPointAnim{{{0, 0}}};
  engine::Curve endPointAnim{{{0, 1}}};
  engine::Gradient color;              // by age
  bool isComplementThreePoint = false; // leaves out the oldest point
  bool isUpdateWithFixedUpdate = false;
  bool isComplement = true; // fills gaps
  int32_t complementDivisionMax = 2;
  float minVertexDistance = 0.1f; // less than that, times the object's scale, is no movement
  bool updateBounds = false;      // at each step, not only when it gets longer or shorter

  // One that isn't active makes no new points; those that are there fade away.
  bool active() const { return active_; }
  void SetActive(bool is_active);
  bool isAlive() const { return !points_.empty(); }

  void OnObjectEnabled() override { Setup(); }
  void OnPhysicsStep() override;
  void OnLateFrame() override;
  void OnObjectDisabled() override { Release(); }

 private:
  struct Point {
    engine::Vector3 pos; // in the world
    engine::Vector3 dir; // of the axis
    float elapsed = 0;
    bool isComplement = false;
  };

  void Setup();
  void Release();
  void Step(float seconds);
  void Emit();
  // False where there is nothing to bend the ribbon by.
  bool FillGaps(const Point& newest, float step);
  // Along the curve through three points: its first or its second half.
  void FillGap(const Point& begin, const Point& middle, const Point& end, bool isSecond, float step);
  Point PointNow() const;
  engine::Vector3 EdgeOf(const Point& point, const engine::Curve& curve, float age) const;
  void Rebuild();
  void FindBounds();

  bool active_ = true;
  std::vector<Point> points_; // the oldest first
  engine::Vector3 prevPos_;   // the far edge of the last one that was emitted
  std::unique_ptr<engine::Mesh> mesh_;
  std::vector<engine::MeshVertex> vertices_;
  std::vector<uint32_t> indices_;

  COMPONENT(Trail, Component, material, axis, limitTrail, life, offset, width, startPointAnim, endPointAnim, color,
            isComplementThreePoint, isUpdateWithFixedUpdate, isComplement, complementDivisionMax, minVertexDistance,
            updateBounds)
};
