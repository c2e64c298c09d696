/*
 * Derives both teammates' starting places by turning the own side's around the pivot's vertical
 * axis, unless fixed places are wanted.
 */
#include "stage/settings/CharaInitPositionSettings.h"

#include "engine/math/Rotations.h"

void CharaInitPositionSettings::UpdateFriendPosition() {
  if (useFixedPos) return;
  const auto turned = [this](float angle) {
    const engine::Quaternion turn = engine::AngleAxis(angle, engine::Up);
    // A copy, so the own side keeps its places.
    std::vector<PositionArray> sides = myside;
    for (PositionArray& side : sides) {
      for (size_t slot = 0; slot < side.positions.size(); slot++) {
        engine::Vector3& position = side.positions[slot];
        // With interval 2 and offset 3, slots 0, 1 and 2 get z -3, -5 and -7 before the turn.
        if (useMultiTest) position = {0, 0, -(multiTestInterval * float(slot) + multiTestOffset)};
        position = pivotPosition + turn * (position - pivotPosition);
      }
    }
    return sides;
  };
  friend1 = turned(friend1PivotRotateAngle);
  friend2 = turned(friend2PivotRotateAngle);
}
