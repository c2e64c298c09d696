/*
 * Keeps a list of points in the world and turns it into a strip of quads between two edges. Each
 * step drops the points whose life is over, ages the rest, may add one for where the object is
 * now, and rebuilds the vertices. Steps come from the physics or from the late frame, as
 * isUpdateWithFixedUpdate says. Since the vertices are in the object's space and the points are
 * not, a moving object needs the rebuild even when no point came or went.
 */
#include "stage/effect/Trail.h"

#include <algorithm>
#include <utility>

#include "core/math/Math.h"
#include "engine/device/Clock.h"
#include "engine/objects/FramePlace.h"
#include "engine/objects/SceneObject.h"

using engine::Vector3;

namespace {

// Behind all that moves bones, and behind the camera.
const engine::PlacedInFrame<Trail> trailPlace(engine::FramePlace::Trails);

} // namespace

// Its life

void Trail::SetActive(bool is_active) {
  if (is_active == active_) return;
  active_ = is_active;
  if (!is_active || !IsRunning()) return;
  Release();
  Setup();
}

void Trail::Setup() {
  // The mesh is made once and outlives a Release; the renderer beside it is just handed the
  // pointer.
  if (!mesh_) mesh_ = std::make_unique<engine::Mesh>(engine::MeshUse::Changes);
  if (auto* renderer = Get<engine::MeshRenderer>()) {
    renderer->mesh = mesh_.get();
    renderer->SetMaterial(material.Get());
  }
  // The first movement is measured from here, not from where the object was before it was enabled.
  prevPos_ = EdgeOf(PointNow(), endPointAnim, 0);
}

void Trail::Release() {
  points_.clear();
  Rebuild();
}

void Trail::OnPhysicsStep() {
  if (isUpdateWithFixedUpdate) Step(engine::Clock::Current().FixedStep());
}

void Trail::OnLateFrame() {
  if (!isUpdateWithFixedUpdate) Step(engine::Clock::Current().FrameTime());
}

void Trail::Step(float seconds) {
  // This runs before the ageing, hence life less the step: with a life of 0.5 and a step of 0.1, a
  // point aged 0.45 goes now instead of reaching 0.55. Emit comes after the ageing, so a new point
  // is drawn at age 0.
  std::erase_if(points_, [&](const Point& point) { return point.elapsed >= life - seconds; });
  for (Point& point : points_) point.elapsed += seconds;
  if (active_) Emit();
  Rebuild();
}

// Points

Trail::Point Trail::PointNow() const {
  return {.pos = Object().Position(), .dir = Object().Rotation() * axis};
}

Vector3 Trail::EdgeOf(const Point& point, const engine::Curve& curve, float age) const {
  // With a width of 2, an offset of 0.5 and a curve value of 1, the edge lies 2.5 axis lengths
  // from the object.
  return point.pos + point.dir * (curve.Evaluate(age) * width + offset);
}

void Trail::Emit() {
  const Vector3 scale = Object().LossyScale();
  // The mean of the three scales counts: 0.1 at a scale of (1, 2, 3) makes a step of 0.2.
  const float step = minVertexDistance * (scale.x + scale.y + scale.z) / 3;
  // The floor of 1 keeps a limit of zero or less from erasing out of an empty list.
  if (points_.size() >= size_t(std::max(limitTrail, 1))) points_.erase(points_.begin());
  const Point newest = PointNow();
  const Vector3 edge = EdgeOf(newest, endPointAnim, 0), moved = edge - prevPos_;
  if (dot(moved, moved) <= step * step) return;
  // When this fails, prevPos_ stays as it is, and the next step measures from the same edge.
  if (isComplement && points_.size() >= 2 && !FillGaps(newest, step)) return;
  points_.push_back(newest);
  prevPos_ = edge;
}

bool Trail::FillGaps(const Point& newest, float step) {
  const auto isEmitted = [](const Point& point) { return !point.isComplement; };
  const auto last = std::find_if(points_.rbegin(), points_.rend(), isEmitted);
  const auto before = last == points_.rend() ? last : std::find_if(std::next(last), points_.rend(), isEmitted);
  if (before == points_.rend()) return false;
  const Point begin = *before, middle = *last; // they may have to make room
  // The first two points were added without a curve, as that takes three. The middle one is lifted
  // off while the stretch before it is filled, which keeps the list in order from old to new.
  if (points_.size() == 2) {
    points_.pop_back();
    FillGap(begin, middle, newest, false, step);
    points_.push_back(middle);
  }
  FillGap(begin, middle, newest, true, step);
  return true;
}

void Trail::FillGap(const Point& begin, const Point& middle, const Point& end, bool isSecond, float step) {
  namespace Math = Kavik::Math;
  const Point& from = isSecond ? middle : begin;
  const Point& to = isSecond ? end : middle;
  // Keeps zero, negative and NaN steps out of the division; the newest point is still added by
  // Emit.
  if (!(step > 0)) return;
  // A gap of ten steps with complementDivisionMax at 2 gives 3 parts, so two points go in, at 1/3
  // and 2/3.
  const int parts = std::min(complementDivisionMax, engine::ToWhole(Math::Distance(from.pos, to.pos) / step)) + 1;
  Vector3 way, turn;
  Math::CalcWayOfSpline(way, begin.pos, middle.pos, end.pos);
  Math::CalcWayOfSpline(turn, begin.dir, middle.dir, end.dir);
  for (int i = 1; i < parts; i++) {
    // The whole curve runs from 0 to 1 with the middle point at 0.5: half way through the second
    // half is 0.75.
    const float share = float(i) / float(parts), t = share * 0.5f + (isSecond ? 0.5f : 0);
    Point point;
    Math::CalcSpline(point.pos, begin.pos, way, end.pos, t);
    Math::CalcSpline(point.dir, begin.dir, turn, end.dir, t);
    Math::Normalize(point.dir);
    // Ages between those of the neighbours let the filled stretch fade in step with them.
    point.elapsed = engine::LerpUnclamped(from.elapsed, to.elapsed, share);
    point.isComplement = true;
    // Staying two below the limit leaves room for the middle and the newest point.
    if (int(points_.size()) >= std::max(limitTrail - 2, 1)) points_.erase(points_.begin());
    points_.push_back(point);
  }
}

// Mesh

void Trail::Rebuild() {
  if (!mesh_) return;
  const size_t first = isComplementThreePoint ? 1 : 0;
  const float newest = points_.empty() ? 0 : points_.back().elapsed;
  // Ages are stretched over the whole ribbon: with the oldest at 0.4 and the newest at 0.1, a
  // point at 0.25 gets 0.5.
  const float ages = points_.empty() ? 0 : points_.front().elapsed - newest;
  // Five points make four quads and ten vertices. Points that all have the same age draw nothing,
  // which also avoids a division by zero.
  const size_t quads = points_.size() > first + 1 && ages > 0 ? points_.size() - first - 1 : 0;

  vertices_.clear();
  for (size_t i = first; i < first + quads + 1 && quads > 0; i++) {
    const Point& point = points_[i];
    const float age = (point.elapsed - newest) / ages;
    engine::MeshVertex vertex;
    vertex.color = engine::Color32(color.Evaluate(age));
    vertex.position = Object().ToLocal(EdgeOf(point, endPointAnim, age));
    vertex.uv0 = {age, 1};
    vertices_.push_back(vertex);
    vertex.position = Object().ToLocal(EdgeOf(point, startPointAnim, age));
    vertex.uv0 = {age, 0};
    vertices_.push_back(vertex);
  }
  mesh_->SetVertices(vertices_);

  const size_t count = quads * 6;
  const bool isAsLong = indices_.size() == count;
  // The indices of a quad depend on its number alone, so a longer ribbon just appends and a
  // shorter one cuts off the end. Quad 1 gets 5, 4, 2, 5, 2, 3.
  for (size_t quad = indices_.size() / 6; quad < quads; quad++) {
    for (uint32_t corner : {3, 2, 0, 3, 0, 1}) indices_.push_back(uint32_t(quad) * 2 + corner);
  }
  indices_.resize(count);
  if (!isAsLong) mesh_->SetIndices(indices_);
  if (!isAsLong || updateBounds) FindBounds();
}

void Trail::FindBounds() {
  if (vertices_.empty()) return;
  // Begins at a vertex, since a box begun at the origin would take that in as well.
  mesh_->bounds = {vertices_.front().position, {}};
  for (const engine::MeshVertex& vertex : vertices_) mesh_->bounds.Encapsulate(vertex.position);
}
