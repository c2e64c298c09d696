/*
 * Draws the picture of a monitor as a single quad whose inner sides lean, and gives the angle for
 * the line drawn along such a side. Both follow from positionType, the rectangle and the same
 * slant, so line and edge agree.
 */
#include "battle/stage/InGameCEOMonitor.h"

#include <array>

#include "engine/math/Rotations.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/UiMesh.h"

namespace {

constexpr float slant = 35; // how far a line leans out at its top, and in at its bottom

} // namespace

float InGameCEOMonitor::splitLineAngle() const {
  const bool hasLine = positionType == SplitPositionType::Left || positionType == SplitPositionType::Center;
  if (!hasLine) return 0;
  const float angle = engine::AngleBetween(engine::Up, {slant * 2, Rectangle().LocalRect().Size().y, 0});
  // At a height of 700 the line leans 70 across, about 5.7 degrees: Left gives 354.3 and Center
  // 174.3, the same slope turned half round.
  return (positionType == SplitPositionType::Left ? 360 : 180) - angle;
}

void InGameCEOMonitor::OnPopulateMesh(engine::UiMesh& mesh) {
  if (positionType == SplitPositionType::None || GetColor().a == 0) return;
  const engine::Rect rect = Rectangle().LocalRect();
  const engine::Vector2 center = rect.Center(), half = rect.Size() * 0.5f;
  const bool isLeftSlanted = positionType == SplitPositionType::Center || positionType == SplitPositionType::Right;
  const bool isRightSlanted = positionType == SplitPositionType::Center || positionType == SplitPositionType::Left;
  const float left = isLeftSlanted ? slant : 0, right = isRightSlanted ? slant : 0;
  // From the lower left corner counterclockwise. A right side and the left side of the next window
  // shift alike, so frames that touch leave no gap.
  const std::array<engine::Vector2, 4> corners = {
      {{-half.x - left, -half.y}, {half.x - right, -half.y}, {half.x + right, half.y}, {-half.x + left, half.y}}};
  // What a slanted side leaves out of the picture where the window is narrowest there.
  const float width = half.x * 2;
  // Keeps the picture from being squeezed. With a width of 315 and one slanted side the quad spans
  // 350 in all and cut is 0.2: for Left the lower edge shows 0 to 0.8, the upper one 0 to 1. For
  // Single it is not used.
  const float cut = isLeftSlanted && isRightSlanted ? slant / width : slant * 2 / (width + slant);
  const std::array<float, 4> across = {0, isRightSlanted ? 1 - cut : 1, 1, isLeftSlanted ? cut : 0};
  std::array<engine::UiVertex, 4> quad;
  for (size_t i = 0; i < quad.size(); i++) {
    quad[i].position = {center + corners[i], 0};
    quad[i].color = engine::Color32(GetColor());
    quad[i].uv0 = {across[i], corners[i].y > 0 ? 1 : 0, 0, 0};
  }
  mesh.AddQuads(quad);
}
