/*
 * Draws lanterns on swaying ropes. Setup works out each rope's resting points, sway factors and
 * time shifts once; each frame Move adds the sway to the points and places the lanterns on them.
 * All lanterns of all groups share two instanced renderers, one for bodies and one for lower
 * parts, so a lantern is known by one running index across the groups, which colours and places
 * must follow alike.
 */
#include "stage/model/PaperLanternRenderer.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/device/Clock.h"
#include "engine/draw/Property.h"
#include "engine/math/Rotations.h"

using engine::Vector3;
using engine::Vector4;

namespace {

// Position in a row from 0 to 1: index 2 of 5 gives 0.5. A row of one gives 0 instead of dividing
// by zero.
float Share(int index, int count) {
  return count > 1 ? float(index) / float(count - 1) : 0;
}

} // namespace

void PaperLanternRenderer::OnCreated() {
  if (Setup()) {
    // No culling this once: the places start as identity matrices, and a rope out of sight would
    // otherwise leave its lanterns at the origin.
    UpdateAnim(false);
  } else {
    SetEnabled(false);
  }
}

bool PaperLanternRenderer::Setup() {
  ropes_.clear();
  std::vector<Vector4> mulColors, addColors;
  for (const Group& group : groups) {
    if (!group.lineRenderer || !group.linePointA || !group.linePointB) return false;
    ropes_.push_back(MakeRope(group));
    for (int i = 0; i < group.itemCount; i++) {
      auto colorAt = [at = Share(i, group.itemCount)](const engine::Gradient& gradient) {
        const engine::Color color = gradient.Evaluate(at);
        return Vector4(color.r, color.g, color.b, color.a);
      };
      mulColors.push_back(colorAt(group.itemMulColor));
      addColors.push_back(colorAt(group.itemAddColor));
    }
  }
  if (mulColors.empty()) return false;
  // Made only once, so that a repeated Setup reuses both renderers.
  if (!bodies_) {
    bodies_ = &AddItems(itemMesh1.Get());
    lowerParts_ = &AddItems(itemMesh2.Get());
  }
  for (auto& items : {bodies_, lowerParts_}) {
    items->places.resize(mulColors.size(), engine::Matrix4(1));
    items->properties.SetVectors(engine::Property<"_MainColor">, mulColors);
    items->properties.SetVectors(engine::Property<"_SubColor">, addColors);
  }
  return true;
}

engine::InstancedRenderer& PaperLanternRenderer::AddItems(engine::Mesh* mesh) {
  auto& items = Object().Add<engine::InstancedRenderer>();
  items.mesh = mesh;
  items.materials = {itemMaterial};
  return items;
}

PaperLanternRenderer::Rope PaperLanternRenderer::MakeRope(const Group& group) const {
  Rope rope;
  rope.axisX = engine::AngleAxis(group.itemAngleY, engine::Up) * engine::Right;
  for (int i = 0; i < group.itemCount; i++) {
    rope.itemTimeShifts.push_back(group.itemTimeShift.Evaluate(Share(i, group.itemCount)));
  }
  // The ends are read here only; if they move later, the rope follows after the next Setup.
  const Vector3 a = group.linePointA->Position(), b = group.linePointB->Position();
  auto add = [&](float at) {
    rope.rest.push_back(a + (b - a) * at + engine::Up * group.lineBaseY.Evaluate(at));
    rope.addXs.push_back(group.lineMoveX.Evaluate(at));
    rope.addYs.push_back(group.lineMoveY.Evaluate(at));
  };
  // From one end to the first lantern, from there to the last, and on to the other end.
  constexpr int ends = LineEndsPointCount;
  // Three steps from lantern to lantern and one closing point: 4 lanterns give 10 points, with the
  // 6 at each end 22. The outer loops leave out the first and last lantern's own points, so none
  // is doubled.
  const int between = std::max(group.itemCount - 1, 0) * LinePointDiv + 1;
  for (int i = 0; i < ends; i++) add(group.itemStart * float(i) / ends);
  for (int i = 0; i < between; i++) add(group.itemStart + (group.itemEnd - group.itemStart) * Share(i, between));
  for (int i = 1; i <= ends; i++) add(group.itemEnd + (1 - group.itemEnd) * float(i) / ends);
  return rope;
}

void PaperLanternRenderer::OnFrame() {
  UpdateAnim(true);
  // Setup succeeds only with at least one lantern, so there is a first group. Its rope decides for
  // the lanterns of all groups, as they share the renderers.
  const engine::LineRenderer* first = groups.front().lineRenderer.Get();
  for (auto& items : {bodies_, lowerParts_}) items->SetEnabled(first && first->IsEnabled());
}

void PaperLanternRenderer::UpdateAnim(bool enable_cull) {
  const float time = float(engine::Clock::Current().GameTime());
  size_t firstItem = 0;
  for (size_t i = 0; i < ropes_.size(); i++) {
    const Group& group = groups[i];
    if (group.lineRenderer && (!enable_cull || group.lineRenderer->IsVisible())) {
      Move(group, ropes_[i], time, firstItem);
    }
    // Counted for skipped ropes too, or later groups would write over the wrong lanterns: after
    // groups of 3 and 4, the third starts at 7.
    firstItem += size_t(group.itemCount);
  }
}

void PaperLanternRenderer::Move(const Group& group, const Rope& rope, float time, size_t firstItem) {
  const Vector3 side = rope.axisX * group.lineAnimX.Evaluate(time), up = engine::Up * group.lineAnimY.Evaluate(time);
  std::vector<Vector3>& points = group.lineRenderer->points;
  points.resize(rope.rest.size());
  for (size_t i = 0; i < points.size(); i++) points[i] = rope.rest[i] + side * rope.addXs[i] + up * rope.addYs[i];

  for (size_t i = 0; i < rope.itemTimeShifts.size(); i++) {
    // The point MakeRope laid at this lantern: with 6 points before the first and 3 per step,
    // lantern 2 hangs on point 12.
    const Vector3& point = points[LineEndsPointCount + i * LinePointDiv];
    const float itemTime = time + rope.itemTimeShifts[i];
    const engine::Quaternion body = engine::FromEuler({0, group.itemAngleY, group.item1RotAnimZ.Evaluate(itemTime)});
    // The lower part turns with the body first and then adds its own swing about z.
    const engine::Quaternion lower = engine::FromEuler({0, 0, group.item2RotAnimZ.Evaluate(itemTime)}) * body;
    auto place = [this](const Vector3& at, const engine::Quaternion& turn) {
      return glm::scale(glm::translate(engine::Matrix4(1), at) * glm::mat4_cast(turn), Vector3(itemScale));
    };
    bodies_->places[firstItem + i] = place(point, body);
    // The offset turns with the body, so the lower part stays attached as it swings. itemScale
    // shrinks the meshes but not this offset.
    lowerParts_->places[firstItem + i] = place(point + body * item2Pos, lower);
  }
}
